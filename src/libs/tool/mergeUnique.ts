/** All of them at once. */
type Both<Union> = (Union extends unknown ? (each: Union) => void : never) extends (all: infer All) => void
  ? All
  : never;

/** The subjects of one whole as a single object. A name that stands in two of them would silently switch one off. */
export function mergeUnique<Subjects extends Record<string, object>>(
  subjects: Subjects,
): Both<Subjects[keyof Subjects]> {
  const merged: Record<string, unknown> = {};
  const homes: Record<string, string> = {};
  for (const [home, subject] of Object.entries(subjects)) {
    for (const [name, value] of Object.entries(subject)) {
      if (name in merged) throw new Error(`"${name}" stands in ${homes[name]} and in ${home}`);
      merged[name] = value;
      homes[name] = home;
    }
  }
  return merged as Both<Subjects[keyof Subjects]>;
}

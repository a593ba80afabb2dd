/** All of them at once. */
type UnionToIntersection<Union> = (Union extends unknown ? (each: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never;

/** Merges the parts of a class, such as the hub's, into one object. Throws when two of them have a method of the same name. */
export function mergeUnique<Subjects extends Record<string, object>>(
  subjects: Subjects,
): UnionToIntersection<Subjects[keyof Subjects]> {
  const merged: Record<string, unknown> = {};
  const definedIn: Record<string, string> = {};
  for (const [subjectName, subject] of Object.entries(subjects)) {
    for (const [name, value] of Object.entries(subject)) {
      if (name in merged) throw new Error(`"${name}" stands in ${definedIn[name]} and in ${subjectName}`);
      merged[name] = value;
      definedIn[name] = subjectName;
    }
  }
  return merged as UnionToIntersection<Subjects[keyof Subjects]>;
}

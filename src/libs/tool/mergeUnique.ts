/** Converts a union type to the intersection of its members. */
type UnionToIntersection<Union> = (Union extends unknown ? (each: Union) => void : never) extends (
  all: infer All,
) => void
  ? All
  : never;

/**
 * Merges several objects, such as the parts of the hub, into one. Throws if two of them have a property with the same
 * name.
 */
export function mergeUnique<Subjects extends Record<string, object>>(
  subjects: Subjects,
): UnionToIntersection<Subjects[keyof Subjects]> {
  const merged: Record<string, unknown> = {};
  const definedIn: Record<string, string> = {};
  for (const [subjectName, subject] of Object.entries(subjects)) {
    for (const [name, value] of Object.entries(subject)) {
      if (name in merged) throw new Error(`"${name}" is defined in both ${definedIn[name]} and ${subjectName}`);
      merged[name] = value;
      definedIn[name] = subjectName;
    }
  }
  return merged as UnionToIntersection<Subjects[keyof Subjects]>;
}

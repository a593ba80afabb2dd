/**
 * Returns at most `lines` faults and a summary line for the rest. Faults that differ only in numbers and quoted texts
 * are combined.
 */
export function summarizeFaults(faults: readonly string[], lines: number): string[] {
  const groups = new Map<string, { first: string; more: number }>();
  for (const text of new Set(faults)) {
    const shape = text.replace(/\d+/g, '#').replace(/"[^"]*"/g, '"…"');
    const group = groups.get(shape);
    if (group) group.more++;
    else groups.set(shape, { first: text, more: 0 });
  }
  const told = [...groups.values()].map(({ first, more }) => (more ? `${first} (and ${more} more like it)` : first));
  return told.length > lines ? [...told.slice(0, lines), `other kinds of faults: ${told.length - lines}`] : told;
}

import { readdirSync, readFileSync } from 'node:fs';

/** What a new day brings isn't a player's doing: whoever shows it may ask for it. */
const TIME = 'hub/days.ts';
/** It writes into the record, or marks it to be saved. */
const WRITES = /\bnetData\b[\w.[\]]*(\+\+|--| [-+*/|&?]*= )|\bsendNetData\(/;

/** Operations of the hub that change the save, by themselves or by others that they call. */
export function changes(folder) {
  const operations = new Map();
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    const text = readFileSync(`${folder}/${file}`, 'utf8');
    if (!text.includes('hubMixin(')) continue;
    for (const [body, name] of text.matchAll(/^ {2}(\w+)\(.*?^ {2}\},$/gms)) operations.set(name, { body, file });
  }
  const found = new Set([...operations.keys()].filter((name) => WRITES.test(operations.get(name).body)));
  // Whoever is added is looked for in turn.
  for (const change of found) {
    const call = new RegExp(`\\bthis\\.${change}\\(`);
    for (const [name, { body }] of operations) if (call.test(body)) found.add(name);
  }
  return [...found].filter((name) => !operations.get(name).file.endsWith(TIME));
}

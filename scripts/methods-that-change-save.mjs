import { readdirSync, readFileSync } from 'node:fs';

/** Changes of a new day are no player's action: screens may ask for them. */
const DAY_CHANGE_FILE = 'hub/days.ts';
/** Code that writes into the save, or marks it to be saved. */
const WRITES = /\bnetData\b[\w.[\]]*(\+\+|--| [-+*/|&?]*= )|\bsendNetData\(/;

/** Names of the hub's methods that change the save, directly or through other methods. */
export function methodsThatChangeSave(folder) {
  const methods = new Map();
  for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts')) continue;
    const text = readFileSync(`${folder}/${file}`, 'utf8');
    if (!text.includes('hubMixin(')) continue;
    for (const [body, name] of text.matchAll(/^ {2}(\w+)\(.*?^ {2}\},$/gms)) methods.set(name, { body, file });
  }
  const found = new Set([...methods.keys()].filter((name) => WRITES.test(methods.get(name).body)));
  // Methods that are added here are visited, too: their callers are added in turn.
  for (const change of found) {
    const call = new RegExp(`\\bthis\\.${change}\\(`);
    for (const [name, { body }] of methods) if (call.test(body)) found.add(name);
  }
  return [...found].filter((name) => !methods.get(name).file.endsWith(DAY_CHANGE_FILE));
}

/** Writes a line to the server's log, with the machine's local time. */
export function log(line: string): void {
  console.log(`${new Date().toLocaleString('sv')} ${line}`);
}

/** One line of the server's log, with the machine's own time. */
export function log(line: string): void {
  console.log(`${new Date().toLocaleString('sv')} ${line}`);
}

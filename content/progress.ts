/** Tells how far a long work is: in one line of a terminal, else in a line for each tenth of it. */
export function progressOf(work: string, total: number): (done: number) => void {
  const { stderr } = process;
  let tenths = -1;
  const tell = (done: number) => {
    if (total === 0) return;
    const line = `${work}: ${done} of ${total}`;
    if (stderr.isTTY) stderr.write(`\r${line}${done === total ? '\n' : ''}`);
    else if (Math.floor((done / total) * 10) > tenths) stderr.write(`${line}\n`);
    tenths = Math.max(tenths, Math.floor((done / total) * 10));
  };
  tell(0);
  return tell;
}

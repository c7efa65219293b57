/** Ends the process with one sentence that says what to do. */
export function stopWith(sentence: string): never {
  console.error(sentence);
  process.exit(1);
}

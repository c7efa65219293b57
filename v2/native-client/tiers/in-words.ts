/** Readers fail by codes. Gives what the player reads instead, by how a code begins: the first that fits counts. */
export async function inWords<Value>(words: Readonly<Record<string, string>>, reading: Promise<Value>): Promise<Value> {
  try {
    return await reading;
  } catch (cause) {
    const code = cause instanceof Error ? cause.message : '';
    const start = Object.keys(words).find((each) => code.startsWith(each));
    throw start === undefined ? cause : new Error(words[start], { cause });
  }
}

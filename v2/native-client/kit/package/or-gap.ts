/** What a reading gives. Where a room does without it, its failure becomes a line in the list of gaps. */
export async function orGap<Value>(gaps: string[], what: string, reading: Promise<Value>): Promise<Value | undefined> {
  try {
    return await reading;
  } catch (error) {
    gaps.push(`${what}: ${error instanceof Error ? error.message : String(error)}`);
    return undefined;
  }
}

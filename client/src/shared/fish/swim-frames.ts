/** The numbered pictures of a swim animation; a still has no numbers. */
export function swimFrames(pictures: string, numbers: readonly number[]): string[] {
  if (numbers.length === 0) return [`${pictures}.png`];
  return numbers.map((number) => `${pictures}_${String(number).padStart(2, '0')}.png`);
}

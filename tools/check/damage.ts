/** How files begin that tell where they end, whatever their names say, and whether they are whole. */
const KINDS: readonly (readonly [begins: string, isWhole: (bytes: Buffer) => boolean])[] = [
  ['\x89PNG', (bytes) => endsWith(bytes, 'IEND')],
  ['\xff\xd8\xff', (bytes) => endsWith(bytes, '\xff\xd9')],
  // WebP. Sounds begin so, too, but not all of them know their length.
  ['RIFF', (bytes) => bytes.includes('WAVE', 8) || bytes.length >= 8 + numberAt(bytes, 4)],
  ['CCON', (bytes) => bytes.length === numberAt(bytes, 8)],
];

/** Some tools leave notes of their own behind a picture. */
const NOTES = 65_536;

const endsWith = (bytes: Buffer, mark: string) => bytes.includes(mark, -NOTES, 'latin1');
const numberAt = (bytes: Buffer, place: number) => (bytes.length < place + 4 ? Infinity : bytes.readUInt32LE(place));

/** Scripts and styles may say nothing. */
const MAY_BE_EMPTY = /\.(?:js|css)$/;

/** What is wrong with a file that was cut short on its way; nothing where it is whole, or where that doesn't show. */
export function damageOf(file: string, bytes: Buffer): string | undefined {
  if (bytes.length === 0) return MAY_BE_EMPTY.test(file) ? undefined : 'it is empty';
  if (file.endsWith('.json')) return jsonDamage(bytes);
  const kind = KINDS.find(([begins]) => bytes.subarray(0, begins.length).equals(Buffer.from(begins, 'latin1')));
  return !kind || kind[1](bytes) ? undefined : 'it ends too early';
}

function jsonDamage(bytes: Buffer): string | undefined {
  try {
    JSON.parse(new TextDecoder().decode(bytes));
    return undefined;
  } catch (error) {
    return (error as Error).message;
  }
}

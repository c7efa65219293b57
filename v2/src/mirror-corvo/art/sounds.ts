/**
 * Turns sound numbers into paths, with the number padded to three digits: 7 in `se` gives
 * sound/all/se/21008007.
 */
const clip = (folder: string, number: number) => `sound/all/${folder}/21008${String(number).padStart(3, '0')}`;
/**
 * Both ends count: span(6, 10) gives 6, 7, 8, 9 and 10.
 */
const span = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

export const corvoSoundPath = (number: number): string => clip('se', number);

/** Numbers of the sounds that the room plays. */
export const CORVO_SOUNDS: readonly number[] = [
  span(6, 10),
  span(12, 15),
  span(20, 25),
  [27, 28, 32],
  span(34, 56),
  [58, 59, 61, 63],
  span(65, 86),
].flat();

/** Music by background. */
export const CORVO_MUSIC: readonly string[] = [101, 101, 102, 103].map((number) => clip('bgm', number));

/**
 * The music here comes from `se` too, not from `bgm`.
 */
export const CORVO_LOBBY_SOUNDS = {
  enter: corvoSoundPath(4),
  turn: corvoSoundPath(5),
  music: corvoSoundPath(7),
} as const;

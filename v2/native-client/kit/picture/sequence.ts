import type { VoskSourceArt } from '../../vosk/art/package/VoskSourceArt';
import type { VoskClip } from './clip-art';

/** The number at the end of a path. */
export const lastNumber = (path: string): number => Number(/\d*$/.exec(path)![0]);

/** Pictures one after the other, by the numbers at the ends of their names. */
export async function sequence(source: VoskSourceArt, names: readonly string[], fps: number): Promise<VoskClip> {
  const ordered = names.toSorted((one, other) => lastNumber(one) - lastNumber(other));
  const frames = ordered.map(async (name, i) => ({ at: i / fps, art: await source.frame(name) }));
  return { duration: names.length / fps, speed: 1, tracks: [{ layer: 'fish', frames: await Promise.all(frames) }] };
}

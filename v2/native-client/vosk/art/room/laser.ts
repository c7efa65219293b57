/*
 * Loads up to two clips for the laser and returns them under 'laser' and 'laser-spark', leaving
 * out a key whose art is absent.
 */
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { type ClipArt, sequence } from '../../../kit/picture/clip-art';

const FPS = 30;

/** The laser's beam, from its clip or else from loose pictures, and the spark where it strikes. */
export async function readLaser(source: VoskSourceArt): Promise<ReadonlyMap<string, ClipArt>> {
  const pictures = async (name: string) => {
    const names = source.matching('cc.SpriteFrame', new RegExp(`/ani_laser_${name}_\\d+$`));
    return names.length ? source.optional(`laser ${name}`, sequence(source, names, FPS)) : undefined;
  };
  const [clip, spark] = await Promise.all([
    source.optional('laser clip', source.clip('animation/bonus/Laser/LaserClip')),
    pictures('spark'),
  ]);
  // A clip that loads but has no frames in its tracks counts as absent, just like a failed one,
  // and the loose beam pictures are then tried.
  const shows = clip?.tracks.some(({ frames }) => frames.length > 0);
  const beam = shows ? clip : await pictures('beam');
  return new Map([...(beam ? [['laser', beam] as const] : []), ...(spark ? [['laser-spark', spark] as const] : [])]);
}

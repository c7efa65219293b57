import { orGap } from '../../../kit/package/or-gap';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { VoskClip } from '../../../kit/picture/clip-art';
import { sequence } from '../../../kit/picture/sequence';

const FPS = 30;

/** The laser's beam, from its clip or else from loose pictures, and the spark where it strikes. */
export async function readLaser(source: VoskSourceArt, gaps: string[]): Promise<ReadonlyMap<string, VoskClip>> {
  const pictures = async (name: string) => {
    const names = source.matching('cc.SpriteFrame', new RegExp(`/ani_laser_${name}_\\d+$`));
    return names.length ? sequence(source, names, FPS) : undefined;
  };
  const [clip, spark] = await Promise.all([
    orGap(gaps, 'laser clip', source.clip('animation/bonus/Laser/LaserClip')),
    pictures('spark'),
  ]);
  const shows = clip?.tracks.some(({ frames }) => frames.length > 0);
  const beam = shows ? clip : await pictures('beam');
  return new Map([...(beam ? [['laser', beam] as const] : []), ...(spark ? [['laser-spark', spark] as const] : [])]);
}

/*
 * Draws a shower of coins without running a skeleton for each. The spinning clips are sampled
 * beforehand into plain triangles, and a burst only picks the sample for each coin and moves it.
 * Coins spread from the start, drift a little further, then gather at the target or fade where
 * they are. Every call rebuilds the whole picture from the seconds given, with one batch of
 * triangles for each texture.
 */
import type { SceneNode, Texture } from '../../../../engine/index';
import { clamped } from '../../../src/presentation/easing';
import { applyAnimation, Skeleton } from '../../../src/skeleton';
import type { Point } from '../../../src/records/geometry';
import { fail } from '../../../src/primitives';
import type { DecodedSkeleton } from '../../kit/skeleton';

/** What rains when a fish is caught. Times are seconds. */
export interface CorvoCoinLevel {
  readonly count: number;
  /** How far they fly apart. */
  readonly scope: number;
  readonly firstMoveTiming: number;
  readonly secondMoveTiming: number;
  readonly collectMoveTiming: number;
  /** They fade where they are, and don't fly to the winner. */
  readonly fadeOut: boolean;
}

interface CoinPart {
  readonly texture: Texture;
  /** y upwards. */
  readonly vertices: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
}

/** A spinning coin as it looks from frame to frame. */
export interface CoinTrack {
  readonly duration: number;
  readonly frames: readonly (readonly CoinPart[])[];
}

const SAMPLE_RATE = 60;
const CLIPS = ['coin_01', 'coin_02'];

/** Films the coins once, so that bursts cost no skeletons while they fly. */
export function corvoCoinAnimations({ skeleton: data, textures }: DecodedSkeleton): CoinTrack[] {
  return CLIPS.map((name) => {
    const animation = data.findAnimation(name);
    // A clip without length would give no frames, and the remainder by its duration would be no
    // number.
    if (!animation || !(animation.duration > 0)) return fail('CORVO_NATIVE_COIN_CLIP');
    const skeleton = new Skeleton(data);
    const { duration } = animation;
    // Samples start at 0 and stay before the end, so the loop doesn't show its seam twice. A clip
    // of 0.51 seconds gives 31 of them, the last at 0.5.
    const frames = Array.from({ length: Math.ceil(duration * SAMPLE_RATE) }, (_, i) => {
      applyAnimation(skeleton, animation, i / SAMPLE_RATE);
      // The corners are read from the world transforms, so these must follow the pose just
      // applied.
      skeleton.updateWorldTransform();
      return partsOf(skeleton, textures);
    });
    return { duration, frames };
  });
}

function partsOf(skeleton: Skeleton, textures: ReadonlyMap<string, Texture>): CoinPart[] {
  return skeleton.drawOrder.flatMap((slot) => {
    const { picture } = slot;
    const texture = picture && textures.get(picture.page);
    // Slots that show nothing, or whose page has no texture here, leave no part.
    if (!texture) return [];
    const { corners, uvs, triangles } = picture;
    const vertices = new Float32Array(corners.count * 2);
    skeleton.worldCorners(slot, corners, vertices);
    return [{ texture, vertices, uvs: Float32Array.from(uvs), indices: Uint16Array.from(triangles) }];
  });
}

interface Coin {
  readonly x: number;
  readonly y: number;
  readonly cos: number;
  readonly sin: number;
  /** How fast it spins. */
  readonly rate: number;
  readonly track: CoinTrack;
}

function coinOf(i: number, scope: number, tracks: readonly CoinTrack[]): Coin {
  // Four coins in a row go to four different quarters, which keeps small bursts even: right above,
  // left above, left below, right below. With a scope of 100 a coin lies up to 160 to the side and
  // 90 up or down.
  const side = i % 4 === 0 || i % 4 === 3 ? 1 : -1;
  const below = i % 4 > 1 ? 1 : -1;
  const angle = (Math.floor(Math.random() * 360) * Math.PI) / 180;
  return {
    x: side * Math.random() * scope * 1.6,
    y: below * Math.random() * scope * 0.9,
    cos: Math.cos(angle),
    sin: Math.sin(angle),
    rate: 0.5 + Math.random() * 0.5,
    track: tracks[Math.floor(Math.random() * tracks.length)]!,
  };
}

export const burstSeconds = ({ firstMoveTiming, secondMoveTiming, collectMoveTiming }: CorvoCoinLevel): number =>
  firstMoveTiming + secondMoveTiming + collectMoveTiming;

/** Coins that burst out of a place and fly to another, or fade. Gives what draws them at so many seconds. */
export function corvoCoinBurst(
  node: SceneNode,
  tracks: readonly CoinTrack[],
  level: CorvoCoinLevel,
  from: Point,
  to: Point | undefined,
  opacity: number,
): (seconds: number) => void {
  const coins = Array.from({ length: level.count }, (_, i) => coinOf(i, level.scope, tracks));
  const { firstMoveTiming, secondMoveTiming, collectMoveTiming } = level;
  const collectAt = firstMoveTiming + secondMoveTiming;
  return (seconds) => {
    // Fast at first and slowing to 1, then evenly on to 1.3. Halfway through the first move it is
    // 1 - 0.25 = 0.75.
    const spread =
      1 -
      (1 - Math.min(1, seconds / firstMoveTiming)) ** 2 +
      0.3 * clamped((seconds - firstMoveTiming) / secondMoveTiming);
    const progress = clamped((seconds - collectAt) / collectMoveTiming);
    const batches = new Map<Texture, CoinBatch>();
    for (const coin of coins) {
      let x = from.x + coin.x * spread;
      let y = from.y + coin.y * spread;
      // The target pulls from the place already spread out, so all coins arrive together when
      // progress is 1, wherever they were.
      if (to) {
        x += (to.x - x) * progress;
        y += (to.y - y) * progress;
      }
      const { duration, frames } = coin.track;
      // Coins that fly to a target stop spinning when they set off; fading ones spin to the end.
      const turning = ((to ? Math.min(seconds, collectAt) : seconds) * coin.rate) % duration;
      // Should rounding point past the last sample, the first one stands in.
      for (const part of frames[Math.floor(turning * SAMPLE_RATE)] ?? frames[0]!) {
        const batch = batches.get(part.texture) ?? { points: [], uvs: [], indices: [] };
        batches.set(part.texture, batch);
        addCoin(batch, part, coin, x, y);
      }
    }
    node.draw.clear();
    const alpha = to ? opacity : opacity * (1 - progress);
    // Indices have 16 bits, so the coins of one burst may have at most 65536 corners on a texture.
    for (const [texture, { points, uvs, indices }] of batches)
      node.draw.triangles(texture, Float32Array.from(points), Float32Array.from(uvs), Uint16Array.from(indices), {
        alpha,
      });
  };
}

interface CoinBatch {
  readonly points: number[];
  readonly uvs: number[];
  readonly indices: number[];
}

function addCoin({ points, uvs, indices }: CoinBatch, part: CoinPart, { cos, sin }: Coin, x: number, y: number): void {
  // Taken before the corners are pushed: a part that comes after four corners has its triangle 0,
  // 1, 2 stored as 4, 5, 6.
  const first = points.length / 2;
  const { vertices } = part;
  for (let i = 0; i < vertices.length; i += 2) {
    // Samples have y upwards, the node downwards, so y is turned over before the coin's tilt.
    const [vx, vy] = [vertices[i]!, -vertices[i + 1]!];
    points.push(x + cos * vx - sin * vy, y + sin * vx + cos * vy);
  }
  for (const uv of part.uvs) uvs.push(uv);
  for (const index of part.indices) indices.push(first + index);
}

/*
 * Draws a group of coins as a pure function of age: they spread from one point, hop in step, and
 * leave one after another for the target. The random landing places are chosen once in the
 * constructor, so each frame finds the same ones and draw can be called with any age.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import { lastKeyAt, sampleVoskChannel, type VoskCurveKey } from '../../../../../src/packages';
import { requireValue } from '../../../../../src/primitives';
import { type ClipArt, channelOf } from '../../../../kit/picture/clip-art';
import { clipSeconds } from '../../../../kit/picture/draw-clip';
import { drawArt } from '../../../../kit/picture/frame-art';
import { clamp, STAGE } from '../../stage';

const SPREAD = 100;
/** A coin jumps aside, waits, and flies off a little after the one before it. */
const SPREAD_MS = 200;
const LEAVES_AT = 600;
const NEXT_AFTER = 10;
const FLIGHT_MS = 300;

/**
 * Not the CoinFlight of prize-coins.ts, which describes a win; here start, target and count are
 * already worked out.
 */
export interface CoinFlight {
  /** Points with y upwards. */
  readonly from: Point;
  readonly to: Point;
  readonly count: number;
}

/**
 * The age at which the last coin arrives: 900 ms for one coin and 10 more for each further one, so
 * 10 coins take 990.
 */
export const burstMs = (count: number): number => LEAVES_AT + FLIGHT_MS + NEXT_AFTER * (count - 1);

export const checkCoinClip = (clip: ClipArt, code: string): void => requireValue(clip.tracks[0]?.frames.length, code);

/** Coins that jump out of a fish and fly to the winner, all in one drawing. */
export class CoinBurst {
  /** Where each coin lands, x before y. */
  private readonly landings: Float64Array;

  constructor(
    private readonly node: SceneNode,
    private readonly clip: ClipArt,
    private readonly flight: CoinFlight,
    /** How high the coins hop. */
    private readonly hop: readonly VoskCurveKey[] | undefined,
    random: () => number = Math.random,
  ) {
    // A whole number from -100 to 100, drawn anew for each coordinate.
    const aside = () => Math.floor(random() * (2 * SPREAD + 1)) - SPREAD;
    const { from, count } = flight;
    this.landings = Float64Array.from({ length: 2 * count }, (_, i) => (i % 2 ? from.y : from.x) + aside());
  }

  draw(ageMs: number): void {
    const { node, clip, hop, landings } = this;
    const { from, to, count } = this.flight;
    node.draw.clear();
    const seconds = clipSeconds(clip, ageMs);
    const { frames } = clip.tracks[0]!;
    // Before the first key the lookup may find no frame, and the first one is shown then.
    const art = frames[Math.max(0, lastKeyAt(frames, seconds))]!.art;
    if (!art) return;
    const height = hop ? sampleVoskChannel(hop, seconds) : 0;
    const spread = clamp(ageMs / SPREAD_MS, 0, 1);
    for (let i = 0; i < count; i++) {
      // Stays 0 until the coin's turn. Coin 2 leaves at 620, so at age 770 it is halfway, with a
      // scale of 0.75.
      const flown = Math.max(0, (ageMs - LEAVES_AT - NEXT_AFTER * i) / FLIGHT_MS);
      if (flown >= 1) continue;
      let x = from.x + (landings[2 * i]! - from.x) * spread;
      let y = from.y + (landings[2 * i + 1]! - from.y) * spread;
      // The flight starts from the landing place, which is reached at 200 ms, long before the
      // first coin leaves.
      x += (to.x - x) * flown;
      y += (to.y - y) * flown;
      const scale = 1 - flown / 2;
      drawArt(node, art, x, STAGE.height - y - height * scale, scale);
    }
  }
}

export const hopOf = ({ channels }: ClipArt, layer: string): readonly VoskCurveKey[] | undefined =>
  channelOf(channels?.get(layer), 'position', 1)?.keys;

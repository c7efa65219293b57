/*
 * Shows a laser shot as a streak that follows its flight path around bounces. The constructor
 * makes one effect for each segment and notes how much path lies before it. Each tick finds how
 * far the head has flown, then gives every piece the part of the last 200 units that falls on its
 * segment.
 */
import type { SceneNode } from '../../../../engine/index';
import type { Point } from '../../../../v2/src/records/geometry';
import { flownShare, type FlightPath } from '../../room/FishingProjectilePath';
import { FISHING_WEAPON_EFFECT_ART_V2 } from '../../shared/effects/fishingWeaponEffectArtV2';
import { RecoveredEffect } from '../clips/RecoveredEffect';
import type { ProjectileAnimation } from './projectile';

export const LASER_CLIP = 'bullet7';
const LENGTH = 200;

const lengthOf = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y);

/** A streak of light that runs along the flight and bends around its bounces: a piece for each segment that it covers. */
export class LaserStreak implements ProjectileAnimation {
  /**
   * Runs parallel to `flight.segments`: `tick` pairs the two by index.
   */
  private readonly pieces: { readonly effect: RecoveredEffect; readonly length: number; readonly before: number }[] =
    [];
  /** How long the art is. */
  private readonly authored: number;

  constructor(
    private readonly node: SceneNode,
    private readonly origin: Point,
    private readonly flight: FlightPath,
  ) {
    // At least 1, because `tick` divides by it.
    this.authored = Math.max(1, FISHING_WEAPON_EFFECT_ART_V2.effects[LASER_CLIP]?.nodes[0]?.drawHeight ?? LENGTH);
    let before = 0;
    for (const { from, to } of flight.segments) {
      const effect = new RecoveredEffect(LASER_CLIP, node, FISHING_WEAPON_EFFECT_ART_V2);
      const length = lengthOf(from, to);
      this.pieces.push({ effect, length, before });
      before += length;
    }
  }

  tick(age: number): void {
    const { node, origin, flight, pieces, authored } = this;
    // The pieces carry their own headings and places relative to the origin, so a turned node
    // would turn them twice.
    node.at(origin.x, origin.y).rotation = 0;
    const head = pieces.reduce((sum, { length }, index) => sum + length * flownShare(flight.segments[index]!, age), 0);
    pieces.forEach(({ effect, length, before }, index) => {
      const { from, to, angle } = flight.segments[index]!;
      // With segments of 300 and 500 and the head at 350, the first piece covers 150 to 300 and
      // the second 300 to 350, a tenth of its way.
      const start = Math.max(before, head - LENGTH);
      const end = Math.min(before + length, head);
      // A segment without length gets share 0 instead of a division by zero.
      const share = length > 0 ? Math.min(1, Math.max(0, (end - before) / length)) : 0;
      effect.draw(0);
      // Segments not yet reached, or already left by the tail, have an end at or before their
      // start and hide.
      effect.root.visible = end > start;
      // The art hangs back from the streak's head.
      effect.root
        .at(from.x + (to.x - from.x) * share - origin.x, from.y + (to.y - from.y) * share - origin.y)
        .scale(1, Math.max(0, end - start) / authored).rotation = angle;
    });
  }

  dispose(): void {
    for (const { effect } of this.pieces) effect.dispose();
  }
}

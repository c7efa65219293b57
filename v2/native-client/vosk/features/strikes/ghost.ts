/*
 * Plays a caught fish's hit clip, or its swimming clip if it has none, once at the place of its
 * capture and fades it out.
 */
import type { Point } from '../../../../../engine/index';
import type { VoskHit } from '../../../../src/vosk/records';
import { clipMs } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { drawClip, type ClipLook } from '../../../kit/picture/draw-clip';
import type { VoskPond } from '../../room/VoskPond';

const SHORTEST_MS = 240;
const FADES_FROM = 0.6;
const SHADOW: ClipLook = { shadowX: -15, shadowY: 15 };

/** A fish that has gone long since is seen once more, where it was caught. One that is still there shows it itself. */
export function showGhost({ art, game, shoal, effects, view }: VoskPond, hit: VoskHit, at: Point): void {
  if (shoal.find({ id: hit.fishId, generation: hit.generation })) return;
  const { fishType, level, setFishId, isBonus } = hit.fish.vosk;
  const looks = art.fish(fishType, level, setFishId, isBonus);
  if (!looks) return;
  const clip = looks.hit ?? looks.swim;
  // The type must lie below the limit: with 24, type 23 has a shadow and 24 has none. Without
  // bonus rules the limit is 0.
  const look = fishType < (game.bonus?.ghostShadowsBelow ?? 0) ? SHADOW : undefined;
  const node = view.placeFx(effectNode(effects.layer, 'ghost'), at);
  const duration = Math.max(SHORTEST_MS, clipMs(clip));
  effects.animateRoomEffect({
    node,
    duration,
    draw(age) {
      drawClip(node, clip, age, false, look);
      // Full until 60 % of the time, then down evenly: at 800 of 1000 ms it is 0.5. The cap keeps
      // it from going above 1 earlier.
      node.alpha = Math.min(1, (1 - age / duration) / (1 - FADES_FROM));
    },
  });
}

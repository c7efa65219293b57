import type { Point, SceneNode } from '../../../../../../engine/index';
import { clipMs } from '../../../../kit/picture/clip-art';
import { drawClip } from '../../../../kit/picture/draw-clip';
import { clamp, isTop, STAGE } from '../../stage';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import type { VoskWendEnvelopeArt } from './envelope-art';

const BURSTS_MS = 200;
const FLIES_MS = 500;

/** The envelope bursts out of its fish and flies to the cannon. */
export function createVoskWendEnvelopeArrival(
  parent: SceneNode,
  art: VoskWendEnvelopeArt,
  fish: Point,
  cannon: Point,
): VoskRoomEffect {
  const node = effectNode(parent, 'envelope');
  return {
    node,
    duration: BURSTS_MS + FLIES_MS,
    draw(ageMs) {
      const flown = clamp((ageMs - BURSTS_MS) / FLIES_MS, 0, 1);
      node.at(fish.x + (cannon.x - fish.x) * flown, STAGE.height - fish.y - (cannon.y - fish.y) * flown);
      if (ageMs < BURSTS_MS) drawClip(node, art.explosion, ageMs);
      else drawClip(node, art.flyBall, ageMs - BURSTS_MS);
    },
  };
}

/** How far from a cannon the envelope stands, towards the middle of the stage. */
const ASIDE = 200;

/** The envelope beside another player's cannon, for as long as he picks. */
export function createVoskWendEnvelopePeer(
  parent: SceneNode,
  art: VoskWendEnvelopeArt,
  cannon: Point,
  flipped = false,
): VoskRoomEffect {
  const y = STAGE.height - cannon.y + (isTop(cannon) ? ASIDE : -ASIDE);
  const node = effectNode(parent, 'envelope').at(cannon.x, y);
  node.rotation = flipped ? 180 : 0;
  const duration = clipMs(art.playing);
  return { node, duration, draw: (ageMs) => drawClip(node, art.playing, Math.max(0, ageMs) % duration) };
}

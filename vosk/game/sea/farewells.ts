/*
 * Plays the ways in which a fish leaves the scene. Two of them hand the fish's picture over to a
 * copy of its node in the strikes layer, so that the motion there no longer depends on the fish,
 * and destroy that copy when its fade ends. The third works on the fish's own node and leaves
 * taking it away to others. The blasts of the boss's fall can also be set off singly, at any
 * point.
 */
import { tween, UIOpacity } from '../../../hosted/engine';
import { playMotion } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { after } from '../room/TimerManager';
import type { Fish } from './Fish';

const POP_SECONDS = 0.35;
const TURN_SECONDS = 0.33;
export const FALL_SECONDS = 2.6;
const BLOWS = { count: 8, each: 0.28, wide: 260, high: 130, strike: 2 };
const TREMBLE = { seconds: 0.05, by: 16 };

/** The fish is gone at once; its picture swells and fades. */
export function swellAway({ node }: Fish): void {
  const picture = node.children.at(-1);
  if (!picture) return;
  const ghost = node.copyAlone();
  Layers.getInstance().strikes.addChild(ghost);
  ghost.addChild(picture);
  const opacity = ghost.addComponent(UIOpacity);
  tween(ghost)
    .to(POP_SECONDS, { scale: { x: 1.35, y: 1.35 } }, { easing: 'quadOut' })
    .start();
  tween(opacity)
    .to(POP_SECONDS, { opacity: 0 })
    .call(() => ghost.destroy())
    .start();
}

/** The boss goes down under one blow after the other. */
export function fallDown({ node }: Fish): void {
  const picture = node.children.at(-1);
  if (!picture) return;
  const { strikes } = Layers.getInstance();
  const ghost = node.copyAlone();
  strikes.addChild(ghost);
  ghost.addChild(picture);
  const { x, y } = ghost.position;
  // Each blow lies 2.4 radians further round an ellipse, so that neighbours in time fall far
  // apart: the first at 260 to the right, the second at about 192 to the left and 88 up. The last
  // starts after 7 * 0.28 = 1.96 seconds, just as the fade sets in.
  for (let i = 0; i < BLOWS.count; i++) {
    const at = { x: x + Math.cos(i * 2.4) * BLOWS.wide, y: y + Math.sin(i * 2.4) * BLOWS.high };
    after(i * BLOWS.each, () => burst(at));
  }
  // Counted in pairs of steps, there and back: 2.6 / 0.05 / 2 = 26 pairs last as long as the fall.
  tween(ghost)
    .by(TREMBLE.seconds, { position: { x: TREMBLE.by } })
    .by(TREMBLE.seconds, { position: { x: -TREMBLE.by } })
    .repeat(Math.round(FALL_SECONDS / TREMBLE.seconds / 2))
    .start();
  // Sizes are shares of the copy's own scale, since a boss needn't be drawn at scale 1.
  tween(ghost)
    .to(FALL_SECONDS * 0.75, { scale: { x: ghost.scale.x * 1.15, y: ghost.scale.y * 1.15 } }, { easing: 'quadOut' })
    .to(FALL_SECONDS * 0.25, { scale: { x: ghost.scale.x * 1.7, y: ghost.scale.y * 1.7 } }, { easing: 'quadIn' })
    .start();
  tween(ghost.addComponent(UIOpacity))
    .delay(FALL_SECONDS * 0.75)
    .to(FALL_SECONDS * 0.25, { opacity: 0 })
    .call(() => ghost.destroy())
    .start();
}

export function burst({ x, y }: Point): void {
  playEffect('bombBlast');
  // The sound comes first, so it is heard even if there is no picture for the blast.
  const blast = nodeOf('strike', BLOWS.strike);
  if (!blast) return;
  Layers.getInstance().strikes.addChild(blast);
  blast.setPosition(x, y);
  after(playMotion(blast, `Weapon_ExpLV${BLOWS.strike}_p1`), () => blast.destroy());
}

/** A large fish turns round and round, larger and larger, until it is taken away. */
export function spinAway({ node }: Fish, seconds: number): void {
  // Rounded up, so that the turning doesn't stop before the scaling: 2 seconds give 7 half turns,
  // which take 2.31.
  const rounds = Math.ceil(seconds / TURN_SECONDS);
  tween(node).by(TURN_SECONDS, { angle: 180 }).repeat(rounds).start();
  tween(node)
    .to(seconds * 0.25, { scale: { x: 1.3, y: 1.3 } }, { easing: 'backOut' })
    .to(seconds * 0.75, { scale: { x: 0.6, y: 0.6 } }, { easing: 'quadIn' })
    .start();
}

/*
 * Starts every effect at once and returns, leaving tweens to do the rest. One tween runs a plain
 * number from 0 to 1, and the place of the fish's mesh is worked out from it until the mesh is
 * destroyed at the end. The blasts hang on the stage's effects, not on the mesh, so they neither
 * shake nor sink with it.
 */
import { tween } from '../../../hosted/engine';
import { playMotion } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import { nodeOf } from '../art';
import { play } from '../room/sounds';
import type { Stage } from '../room/Stage';
import type { Fish } from './Fish';

const SECONDS = 3;
/** Of that time he only trembles; then he sinks out of the picture. */
const STANDS = 0.5;
const TREMBLE = { by: 13, times: 34 };
const DEPTH = 1500;
const BLASTS = { count: 10, each: 0.2, wide: 380, high: 150 };
const BLAST_SECONDS = 0.9;

/** The caught dragon roars a last time, loses his gold among explosions, and sinks. It lasts as long as the banner that tells it. */
export function fallDragon(stage: Stage, { fishMesh, animation, animationSequencePlayer, seenAt }: Fish): void {
  play('dragonRoar');
  animation?.play('roar');
  const { particleCoin, particleIngot } = animationSequencePlayer?._otherData.particle ?? {};
  for (const gold of [particleCoin, particleIngot]) gold?.play();

  const { x, y, z } = fishMesh.position;
  const down = stage.isTurned ? 1 : -1;
  const fall = { share: 0 };
  // Squaring makes the sinking start slowly: at share 0.75 sunk is 0.5 squared, 0.25, so he is 375
  // of 1500 down. The mesh may be destroyed while the tween still runs, hence the check.
  const move = () => {
    const { share } = fall;
    const sunk = Math.max(0, (share - STANDS) / (1 - STANDS)) ** 2;
    const tremble = Math.sin(share * TREMBLE.times * Math.PI) * TREMBLE.by;
    if (fishMesh.isValid) fishMesh.setPosition(x + tremble, y + down * sunk * DEPTH, z);
  };
  tween(fall)
    .to(SECONDS, { share: 1 }, { onUpdate: move })
    .call(() => fishMesh.destroy())
    .start();

  // The last blast starts after 9 * 0.2 = 1.8 seconds, well within the fall.
  for (let i = 0; i < BLASTS.count; i++) {
    const at = {
      x: seenAt.x + Math.cos(i * 2.4) * BLASTS.wide * (0.3 + i / BLASTS.count),
      y: seenAt.y + Math.sin(i * 2.4) * BLASTS.high,
    };
    tween(stage.effects)
      .delay(i * BLASTS.each)
      .call(() => blast(stage, at, 0.8 + (i % 3) * 0.4))
      .start();
  }
}

function blast({ effects }: Stage, { x, y }: Point, size: number): void {
  const node = nodeOf('blast');
  if (!node) return;
  play('bomb');
  effects.addChild(node);
  node.setPosition(x, y);
  node.setScale(size, size);
  tween(node)
    .delay(playMotion(node, 'blast') || BLAST_SECONDS)
    .call(() => node.destroy())
    .start();
}

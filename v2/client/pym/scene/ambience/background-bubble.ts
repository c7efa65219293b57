/*
 * Turns a particle file and a `ParticleFX` row into a burst that draws itself. Both are checked
 * first, then a `BubbleMotion` works out where the bubbles are, and each tick redraws them all
 * into one node. The caller passes the time since the burst began, not the time since the last
 * tick, and has to call `dispose` to remove the node.
 */
import { SceneNode, type Matrix, type Texture } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import type { PackRow } from '../../../../src/pym/capture/dispatch';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { PymBurst, PymParticleSource } from '../../art';
import { BubbleMotion, type Bubble } from './bubble-motion';
import { bubbleConfig, bubbleEffect, type BubbleEffect } from './bubble-source';

const between = ([from, to]: readonly [number, number], at: number): number => from + (to - from) * at;

/** A burst of bubbles that the key alone decides; nothing for particles that aren't bubbles. */
export function createPymBackgroundBubble(source: PymParticleSource, fx: PackRow, key: string): PymBurst | undefined {
  const config = bubbleConfig(source);
  const effect = bubbleEffect(fx);
  const size = Number(source.row.scale);
  if (!config || !effect || !Number.isFinite(size)) return undefined;
  const { lifeTime, emitterDuration, scale } = effect;
  // An `emitterDuration` of 0 stands for the whole life. Otherwise the shorter one wins: 500 of a
  // life of 600 stops new bubbles at 500, and those already out go on.
  const motion = new BubbleMotion(config, emitterDuration ? Math.min(lifeTime, emitterDuration) : lifeTime, key);
  const node = new SceneNode('pym-background-bubbles').scale(SOURCE_SCALE * size * scale);
  node.input = 'off';
  return {
    node,
    tick(ms) {
      // A time that lies behind the motion keeps the last picture. The clear below comes before
      // the check for the end, so a finished burst leaves an empty node.
      if (node.destroyed || !motion.advance(Math.min(ms, lifeTime))) return;
      node.draw.clear();
      if (ms >= lifeTime) return;
      node.alpha = opacity(effect, ms);
      for (const bubble of motion.bubbles) drawBubble(node, source.texture, bubble);
    },
    dispose: () => node.destroy(),
  };
}

/**
 * The two fades multiply. With a life of 600, 100 in, 200 out and full alpha, 50 ms gives 0.5 and
 * 500 ms gives 0.5 again.
 */
function opacity({ alpha, fadeInTime, fadeOutTime, lifeTime }: BubbleEffect, ms: number): number {
  const coming = fadeInTime > 0 ? clamped(ms / fadeInTime) : 1;
  const going = fadeOutTime > 0 ? clamped((lifeTime - ms) / fadeOutTime) : 1;
  return clamped(alpha) * coming * going;
}

function drawBubble(node: SceneNode, texture: Texture, { x, y, age, life, size, rotation, alpha }: Bubble): void {
  const at = clamped(age / life);
  const width = between(size, at);
  // Keeps the picture's proportions; the 1 avoids a division by zero for a texture without width.
  const height = (width * texture.height) / Math.max(1, texture.width);
  const turn = (between(rotation, at) * Math.PI) / 180;
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const matrix: Matrix = { a: cos, b: sin, c: -sin, d: cos, tx: x, ty: y };
  // The picture is centred on the origin, so the matrix turns it about its own middle before
  // moving it to the bubble.
  node.draw.image(texture, -width / 2, -height / 2, width, height, { alpha: clamped(between(alpha, at)), matrix });
}

import type { Point, SceneNode } from '../../../../engine/index';
import { FlatEmitter, type FlatSettings } from '../../../src/packages/particles';
import { ownPose } from './changed-pose';
import { drawArt, type FrameArt } from './frame-art';

/** Flat particles that all show one picture. */
export interface ParticleArt {
  readonly frame: FrameArt;
  /** Where they come from, y upwards, and how large they are drawn. */
  readonly origin: Point;
  readonly scale: number;
  readonly settings: FlatSettings;
}

/** Gives what draws the particles into the node as they are at a time in ms. An earlier time than before begins anew. */
export function playParticles(
  node: SceneNode,
  { frame, origin, scale, settings }: ParticleArt,
  random: () => number = Math.random,
): (ms: number) => void {
  const emitter = new FlatEmitter(settings, random);
  let shownAt = 0;
  return (ms) => {
    const at = Math.max(0, ms);
    if (at < shownAt) emitter.restart();
    emitter.run((at - (at < shownAt ? 0 : shownAt)) / 1000);
    shownAt = at;
    node.draw.clear();
    for (const particle of emitter.particles) {
      // Every picture becomes a square.
      const size = particle.size * scale;
      const x = origin.x + particle.x * scale;
      const y = -(origin.y + particle.y * scale);
      drawTurned(
        node,
        frame,
        x,
        y,
        size / frame.width,
        size / frame.height,
        particle.turn,
        particle.alpha,
        particle.tint,
      );
    }
  };
}

/** Written anew for each particle. */
const pose = ownPose();

/** Adds a picture to the node's drawing: turned clockwise, its middle on the point. */
export function drawTurned(
  node: SceneNode,
  art: FrameArt,
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
  degrees: number,
  alpha: number,
  tint: string,
): void {
  const angle = (degrees * Math.PI) / 180;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const { matrix } = pose;
  matrix.a = cos * scaleX;
  matrix.b = sin * scaleX;
  matrix.c = -sin * scaleY;
  matrix.d = cos * scaleY;
  matrix.tx = x;
  matrix.ty = y;
  pose.alpha = alpha;
  pose.tint = tint;
  drawArt(node, art, -art.offsetX, -art.offsetY, 1, pose);
}

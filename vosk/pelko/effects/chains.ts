/*
 * Draws the two effects that join several caught fish: a chain of lightning beams, and blasts that
 * spread from the first fish. Both take screen points in the order of the capture and remove their
 * own nodes. The exported lengths tell the caller how long to wait before it pays.
 */
import { Sprite, tween, UIOpacity } from '../../../hosted/engine';
import { addNode, addPicture, playMotion } from '../../../hosted/kit/nodes';
import type { Point } from '../../../v2/src/records/geometry';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { addArt, nodeOf, pictureOf } from '../art';
import { play } from '../room/sounds';
import type { Stage } from '../room/Stage';

export const CHAIN_SECONDS = 1.5;
export const BLAST_SECONDS = 0.9;
const BEAM = 110;
const GLOW = 1;

/** Lightning runs from fish to fish. */
export function showChain({ effects }: Stage, points: readonly Point[]): void {
  play('lightning');
  const layer = addNode(effects, 'lightning');
  for (const [i, to] of points.entries()) {
    // Undefined for the first point, which gets a circle and no beam; so four fish are joined by
    // three beams.
    const from = points[i - 1];
    const light = addArt(layer, 'mark.lightningCircle', to);
    light.getComponent(Sprite)!.dstBlendFactor = GLOW;
    tween(light).by(0.2, { angle: 50 }).repeatForever().start();
    if (!from) continue;
    const [dx, dy] = [to.x - from.x, to.y - from.y];
    const middle = { x: from.x + dx / 2, y: from.y + dy / 2 };
    // The picture is centred between both fish, stretched to their distance and then turned. From
    // (0, 0) to (300, 400) that is a middle of (150, 200), a length of 500 and an angle of about
    // 53 degrees.
    const beam = addPicture(layer, 'beam', pictureOf('lightning'), middle, [Math.hypot(dx, dy), BEAM]);
    beam.getComponent(Sprite)!.dstBlendFactor = GLOW;
    beam.angle = toDegrees(Math.atan2(dy, dx));
    // It trembles by changing its sides.
    tween(beam)
      .delay(0.05)
      .call(() => beam.setScale(beam.scale.x, -beam.scale.y))
      .delay(0.05)
      .call(() => beam.setScale(-beam.scale.x, beam.scale.y))
      .repeatForever()
      .start();
  }
  // Reckoned back from `CHAIN_SECONDS`, so the lightning has faded just as the prizes come.
  tween(layer.addComponent(UIOpacity))
    .delay(CHAIN_SECONDS - 0.2)
    .to(0.2, { opacity: 0 })
    .call(() => layer.destroy())
    .start();
}

/** A bomb takes all fish around with it, the farthest last. */
export function showBlasts(
  stage: Stage,
  points: readonly Point[],
  later: (seconds: number, work: () => void) => void,
): void {
  play('bomb');
  const [middle] = points;
  for (const point of points) {
    // The blast travels 2400 units a second: a fish 1200 away bursts after half a second, the
    // first one without delay. With no points the loop never runs, so `middle` is not read.
    later(Math.hypot(point.x - middle!.x, point.y - middle!.y) / 2400, () => {
      const blast = nodeOf('blast');
      if (!blast) return;
      stage.effects.addChild(blast);
      blast.setPosition(point.x, point.y);
      // Compares the objects, not the coordinates, so only the first fish gets the large blast.
      const size = point === middle ? 1.5 : 0.8;
      blast.setScale(size, size);
      later(playMotion(blast, 'blast') || BLAST_SECONDS, () => blast.destroy());
    });
  }
}

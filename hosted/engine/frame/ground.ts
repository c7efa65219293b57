import { SceneNode, stage, type Point, type Stage } from '../../../engine/index';
import { Vec2 } from '../math';

/** The design on the stage: the whole of it stays visible, centred, with bars on the spare sides. */
export const design = { width: 1920, height: 1080 };

/** Holds the running scene. Its origin is the lower left corner of the design. */
export let ground = new SceneNode('ground');
let bars = new SceneNode('bars');

/** Puts the ground on the stage, and keeps it fitted. */
export function layGround(on: Stage): void {
  ground = on.root.add(new SceneNode('ground'));
  bars = on.root.add(new SceneNode('bars'));
  on.on('resize', fitGround);
  fitGround();
}

export function setDesign(width: number, height: number): void {
  design.width = width;
  design.height = height;
  if (ground.displayed) fitGround();
}

function fitGround(): void {
  const { width, height } = stage().root;
  const scale = Math.min(width / design.width, height / design.height);
  const [left, top] = [(width - design.width * scale) / 2, (height - design.height * scale) / 2];
  ground.at(left, top + design.height * scale).scale(scale);
  const { draw } = bars;
  draw.clear();
  for (const x of [0, width - left]) if (left > 0) draw.rect(x, 0, left, height, { fill: '#000000' });
  for (const y of [0, height - top]) if (top > 0) draw.rect(0, y, width, top, { fill: '#000000' });
}

/** A point of the stage as one of the design, y upwards. */
export function toDesign(point: Point): Vec2 {
  const { x, y } = ground.fromStage(point);
  return new Vec2(x, -y);
}

/*
 * Runs the game on a real stage and checks where the world ends up on it. Tests put coloured
 * squares into a fresh scene, read the picture back as rows of letters, one for ten pixels, and
 * send pointer events to learn which point a touch reports. Stage, `game`, `director` and `view`
 * are shared, so the setup before each test puts design size, policy and scene back.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { letterStage, seen } from '../../../engine/testing/pictures';
import {
  Camera,
  Canvas,
  Depth,
  director,
  FlatCamera,
  game,
  Node,
  ResolutionPolicy,
  Scene,
  UITransform,
  Vec3,
  view,
  type Fitting,
  type Rect,
  type Size,
  type Vec2,
  type View,
} from '..';
import { pointerInPage } from '../testing/pointer';

/** Shows more of the world beside the design, which lies in the middle. */
class Filling extends ResolutionPolicy {
  override apply(canvas: Size, design: Size): Fitting {
    const { scaleX, scaleY, viewport } = super.apply(canvas, design);
    // Keeps the scale but spreads the viewport over the whole canvas: at twice the size, 80 × 60
    // pixels show 40 × 30 units.
    return { scaleX, scaleY, viewport: Object.assign(viewport, { x: 0, y: 0, ...canvas }) };
  }
}

let stage: Stage;
let scene: Scene;

// On a stage of 80 × 60, a design of 20 × 30 is shown in twice its size.
beforeEach(async () => {
  // One stage serves all tests; `init` hooks up its frames and events only when it gets a
  // different one.
  stage ??= await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 20, height: 30 } } } });
  view.setDesignSize(20, 30, new ResolutionPolicy());
  director.runScene((scene = new Scene()));
});
afterAll(() => stage.destroy());

/** A square of five by five units. */
function dot(x: number, y: number, fill: string, parent: Node = scene): Node {
  const node = new Node(fill);
  node.setPosition(x, y);
  node.view.draw.rect(-2.5, -2.5, 5, 5, { fill });
  parent.addChild(node);
  return node;
}

const RED = '#ff0000';
const GREEN = '#00ff00';

function touched(x: number, y: number): Vec2 {
  let point: Vec2 | undefined;
  // A box this large takes touches beside the design, too, so undefined means that the touch was
  // held back.
  scene.addComponent(UITransform).setContentSize(1000, 1000);
  scene.on('touch-start', (touch) => void (point = touch.point));
  const { left, top } = stage.canvas.getBoundingClientRect();
  for (const type of ['pointerdown', 'pointerup']) pointerInPage(stage, type, left + x, top + y);
  return point!;
}

const rectOf = ({ x, y, width, height }: Rect) => [x, y, width, height];

test('the design lies between bars, or the world goes on beside it where the page says so', () => {
  dot(2.5, 27.5, RED);
  dot(-7.5, 27.5, GREEN);
  expect(seen(stage)).toEqual(['..r']);
  // In pixels, 25 is 5 past the left bar of 20, so 2.5 units; 5 lies on the bar.
  expect([touched(25, 5), touched(5, 5)]).toEqual([{ x: 2.5, y: 27.5 }, undefined]);

  view.setDesignSize(20, 30, new Filling());
  // Of 40 units the design takes 20, which leaves 10 on its left.
  expect(rectOf(view.visible)).toEqual([-10, 0, 40, 30]);
  expect(seen(stage)).toEqual(['g.r']);
  expect(touched(25, 5)).toEqual({ x: 12.5, y: 27.5 });
  // As the page around a game does it: touches count from the design's corner again.
  const { convertTouches } = view;
  view.convertTouches = function (this: View, touches) {
    convertTouches.call(this, touches);
    for (const { point } of touches) point.add(this.visible);
  };
  expect(touched(25, 5)).toEqual({ x: 2.5, y: 27.5 });
  Reflect.deleteProperty(view, 'convertTouches');
});

test('a canvas shows what its camera sees, in shares of which other cameras draw', () => {
  const camera = dot(5, 0, RED).addComponent(Camera);
  Object.assign(camera, { projection: Camera.ProjectionType.ORTHO, orthoHeight: 15, color: { tint: '#0000ff' } });
  const canvas = scene.addComponent(Canvas);
  canvas.camera = camera;
  dot(22.5, 12.5, GREEN);
  stage.step();
  // Half the height is 15, so 40 × 30 units lie around the camera at (5, 0).
  expect(rectOf(view.seen)).toEqual([-15, -15, 40, 30]);
  expect(seen(stage)[0]).toBe('.......g');
  expect(touched(5, 5)).toEqual({ x: -12.5, y: 12.5 });
  camera.rect = { ...camera.rect, x: 0.5, width: 0.5 } as Rect;
  // The camera's middle is now at three quarters of the width, -15 + 0.75 × 40 = 15, and half the
  // height, -15 + 0.5 × 30 = 0.
  expect(camera.worldToScreen(new Vec3(5, 0, -10))).toMatchObject({ x: 15, y: 0 });
  scene.removeComponent(canvas);
  expect(seen(stage)).not.toContain('.......g');
});

test('a flat camera shows the plane before it, and what lies deeper smaller and nearer the middle', () => {
  view.setDesignSize(20, 30, new Filling());
  const eye = new Node('eye');
  scene.addChild(eye);
  const camera = eye.addComponent(FlatCamera);
  const distance = eye.position.z;
  const fish = dot(-7.5, 27.5, RED);
  fish.addComponent(Depth);
  director.tick(0);
  expect(seen(stage)).toEqual(['r']);
  fish.setPosition(-7.5, 27.5, -distance);
  director.tick(0);
  // Half as far from the middle of 40 × 30 units.
  const { x, y } = fish.view;
  // From the middle (10, 15), -17.5 and 12.5 shrink to -8.75 and 6.25, giving 1.25 and 21.25; the
  // stage's y points down.
  expect([x, y, fish.view.scaleX]).toEqual([expect.closeTo(1.25), expect.closeTo(-21.25), expect.closeTo(0.5)]);
  fish.setPosition(-7.5, 27.5, 0);
  // The page around a game steers the lens: half as much is seen.
  camera.lens.setFov(Math.atan(Math.tan(Math.PI / 6) / 2) * 2);
  director.tick(0);
  expect(seen(stage)).toEqual([]);
  expect(camera.lens.worldToScreen(new Vec3(), { x: 10, y: 15 }, 80, 60)).toEqual({ x: 40, y: 30, z: 0 });
});

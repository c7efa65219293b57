/*
 * Runs the layout on a real stage and checks where nodes and painted pixels end up. Each test
 * makes its own stage and layout through layoutIn, which keeps them in shared variables for the
 * helpers and the clean-up. Sizes are changed through the page's styles, so the path from there to
 * the bound nodes is covered.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { assets, SceneNode, type Stage } from '../../../engine/index';
import { stageIn } from './testStage';
import {
  anchorViewport,
  anchorViewportGroup,
  onViewport,
  paintViewportBackground,
  paintViewportFill,
  paintViewportShade,
  ViewportLayout,
} from './ViewportLayout';

let stage: Stage;
let layout: ViewportLayout;

async function layoutIn(width: number, height: number): Promise<SceneNode> {
  stage = await stageIn(width, height);
  layout = new ViewportLayout(stage.root.add(new SceneNode()));
  return layout.root;
}

async function resize(width: number, height: number): Promise<void> {
  Object.assign(stage.host.parentElement!.style, { width: `${width}px`, height: `${height}px` });
  await vi.waitFor(() => expect([stage.width, stage.height]).toEqual([width, height]));
}

const colorAt = (x: number, y: number) => [...stage.pixels({ x, y, width: 1, height: 1 })].slice(0, 3);

afterEach(() => {
  layout.dispose();
  stage.destroy();
});

test('nodes keep their distance to the edges of the safe area, and catch up when they come back', async () => {
  const root = await layoutIn(1170, 540);
  const [left, right] = [root.add(new SceneNode()).at(20, 10), root.add(new SceneNode()).at(1200, 10)];
  anchorViewport(left, 'left', 'top');
  const group = anchorViewportGroup(root, [right], 'right', 'bottom');
  // Point 80 of a node at 1200 is 1280, the right edge of the design frame; once anchored, it lies
  // the least margin of 8 from the stage's edge.
  const fromRight = () => stage.width - right.toStage({ x: 80, y: 0 }).x;
  expect(left.toStage({ x: -20, y: 0 }).x).toBeCloseTo(8);
  expect(fromRight()).toBeCloseTo(8);
  // Off the stage the group is unbound and misses the resize; adding it again applies the geometry
  // of that moment.
  group.detach();
  await resize(600, 500);
  expect(left.toStage({ x: -20, y: -10 }).y).toBeCloseTo(8);
  root.add(group);
  expect(fromRight()).toBeCloseTo(8);
  expect(stage.height - right.toStage({ x: 0, y: 710 }).y).toBeCloseTo(8);
});

test('a turned stage leaves free what the device covers of the window', async () => {
  await layoutIn(540, 1170);
  const probe = document.querySelector<HTMLElement>('body > [aria-hidden="true"]')!;
  // Stands in for a notch at the window's top, which is the left side of the turned stage. 90 is
  // below the cap of 1170 / 4, so it counts in full.
  probe.style.paddingTop = '90px';
  const left = () => layout.geometry.safe.x * layout.geometry.scale + layout.geometry.originX;
  await vi.waitFor(() => expect(left()).toBeCloseTo(90));
  const { safe, scale, originX } = layout.geometry;
  expect((safe.x + safe.width) * scale + originX).toBeCloseTo(1170 - 8);
});

test('painted surfaces cover the whole stage at every size, whatever carries them', async () => {
  const root = await layoutIn(640, 360);
  const carrier = root.add(new SceneNode()).at(300, 200).scale(-2, 0.5);
  const ground = carrier.add(new SceneNode());
  const red = Object.assign(document.createElement('canvas'), { width: 40, height: 20 });
  const pen = red.getContext('2d')!;
  pen.fillStyle = '#ff0000';
  pen.fillRect(0, 0, 40, 20);
  paintViewportFill(ground, '#0000ff');
  paintViewportBackground(ground, assets.adopt('test-red', red));
  // Replaces the background before it on this node, so the resize makes a single tile call. The
  // fill stays bound but is applied first, so red wins.
  paintViewportBackground(ground, assets.adopt('test-red', red), 40, 20, undefined, true);
  const draw = vi.spyOn(ground.draw, 'tile');
  await resize(500, 400);
  expect(draw).toHaveBeenCalledOnce();
  for (const [x, y] of [
    [1, 1],
    [498, 1],
    [1, 398],
    [498, 398],
  ] as const)
    expect(colorAt(x, y)).toEqual([255, 0, 0]);
  paintViewportShade(root.add(new SceneNode()), '#00000080', 0, 0, 0, 0.5);
  // Black of alpha 128 / 255 over red leaves about 127; the -1 allows a difference below 5.
  expect(colorAt(1, 398)[0]).toBeCloseTo(127, -1);
});

test('without a layout a screen gets the plain design frame', async () => {
  const root = await layoutIn(640, 360);
  // With no active layout, onViewport applies the plain frame once and binds nothing. The second
  // dispose in afterEach returns at once.
  layout.dispose();
  const apply = vi.fn();
  onViewport(root, apply);
  await resize(500, 400);
  const frame = { x: 0, y: 0, width: 1280, height: 720 };
  expect(apply.mock.calls).toEqual([[expect.objectContaining({ scale: 1, safe: frame, full: frame })]]);
});

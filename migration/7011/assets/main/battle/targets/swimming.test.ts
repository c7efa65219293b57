/*
 * Tests how a target picks its swimming clips and its size, on a real node tree driven by
 * director.tick. Each test gets new tables, a target with its body as a child, and a running
 * scene, all built in beforeEach.
 */
import { beforeEach, expect, test } from 'vitest';
import { AnimationClip, director, Node, Scene, SkeletalAnimation } from '../../../../../../hosted/engine';
import { Facade } from '../../../../../shared/mvc';
import '../../effects/shows/special-targets';
import { SymbolStateTableEnum } from '../../tables/records';
import { TableProxy } from '../../tables/TableProxy';
import { FeatureSymbolComponent } from './FeatureSymbolComponent';
import { SymbolComponent } from './SymbolComponent';
import type { SymbolData } from './SymbolData';
import { SEVERAL_CLIPS, swim } from './swimming';

const ROW = { id: 5, enumName: 'Fish', scale: 1, outScale: 0.5 };
const CLIPS = { useMultiAnimation: true, moveAnimations: ['glide', 'dart'], moveLabelName: 'glide' };

let target: Node;
let body: Node;

beforeEach(() => {
  const tables = new TableProxy();
  tables.obj = { Symbol: [{ ...ROW, ...CLIPS }] };
  tables.injectData();
  Facade.getInstance().registerProxy(tables);
  [target, body] = [new Node('target'), new Node(ROW.enumName)];
  target.addChild(body);
  const symbol = target.addComponent(SymbolComponent);
  // The second argument does nothing when a state begins or ends, so setStatus runs no strategy
  // here and the tests call swim and follow themselves.
  symbol.reset({ tableEntityID: ROW.id } as SymbolData, { disableState() {}, enableState() {} });
  symbol.setStatus(SymbolStateTableEnum.Move);
  const scene = new Scene();
  director.runScene(scene);
  // The target has to hang in the running scene for the ticks to reach its components.
  scene.addChild(target);
});

// The order holds indices into moveAnimations: 1 is dart, 0 is glide. After [1, 0, 0] it begins
// again, hence dart in fourth place.
test.each([
  { why: 'takes them in the order of its row', order: [1, 0, 0], shown: ['dart', 'glide', 'glide', 'dart'] },
  { why: 'keeps to one where its row has no order', order: [], shown: ['glide', 'glide', 'glide', 'glide'] },
])('a target with several clips $why', ({ order, shown }) => {
  Object.assign(target.getComponent(SymbolComponent)!.getSymbolTableData(), { animationSequence: order });
  const animation = body.addComponent(SkeletalAnimation);
  animation.clips = CLIPS.moveAnimations.map((name) => {
    const clip = new AnimationClip({ duration: 1, speed: 1, wrapMode: 1, frames: [], events: [], channels: new Map() });
    clip.name = name;
    return clip;
  });
  (target.addComponent(SEVERAL_CLIPS) as unknown as { reset(): void }).reset();
  swim(target);
  const played = [1, 2, 3, 4].map(() => {
    const now = CLIPS.moveAnimations.find((name) => animation.getState(name)!.isPlaying);
    // The ticks add up to 1.11 seconds, just past the clip's 1 second, so each round sees one clip
    // out and the next round finds its successor.
    for (const seconds of [0.5, 0.6, 0.01]) director.tick(seconds);
    return now;
  });
  expect(played).toEqual(shown);
});

test('a target may have another size outside the field', () => {
  const feature = target.addComponent(FeatureSymbolComponent);
  const sizes = [false, true].map((isInField) => {
    feature.follow(isInField);
    // Six ticks give the change of size 0.6 seconds to finish before it is read.
    for (let i = 0; i < 6; i++) director.tick(0.1);
    return body.scale.x;
  });
  expect(sizes).toEqual([ROW.outScale, ROW.scale]);
});

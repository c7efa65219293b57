import { SceneNode } from '../../../../../engine/index';
import { radians } from '../motion';
import type { WheelArt } from './wheel-art';
import type { WheelLayout } from './wheel-layout';

/** From the wheel's middle to its numbers. */
export const RADIUS = { single: 240, outer: 270, inner: 160 } as const;

/** What the outer of two rings shows for numbers that aren't multiples. */
const WORDS = { 0: 'all', [-1]: 'randomTwo', [-2]: 'randomThree' } as const;

export type WheelNodes = ReturnType<typeof wheelNodes>;

/** The pieces of a wheel before it opens, from the back to the front. */
export function wheelNodes(art: WheelArt, { outer: outerRing, inner: innerRing }: WheelLayout) {
  const isDouble = !!innerRing;
  const content = new SceneNode('content');
  const add = (node: SceneNode) => content.add(node);
  const hidden = (node: SceneNode) => {
    node.visible = false;
    return node;
  };
  const skeleton = (name: Parameters<WheelArt['skeleton']>[0]) => {
    const actor = art.skeleton(name);
    add(actor.node);
    return actor;
  };

  // The middle of two rings lies under them and turns; that of one ring covers it.
  const centre = art.sprite(isDouble ? 'doubleCenter' : 'singleCenter');
  if (isDouble) add(centre);
  const frame = skeleton(isDouble ? 'doubleFrame' : 'singleFrame');
  const outer = add(new SceneNode('outer'));
  const outerHit = art.skeleton(isDouble ? 'outerHit' : 'singleHit');
  outer.add(hidden(outerHit.node));
  addSectors(art, outer, outerRing.values, isDouble ? 'outer' : 'single');
  const inner = add(new SceneNode('inner'));
  const innerHit = isDouble ? skeleton('innerHit') : undefined;
  if (innerHit) hidden(innerHit.node);
  if (innerRing) addSectors(art, inner, innerRing.values, 'inner');
  else add(centre.at(0, 5));
  const ring = add(art.sprite('outer'));
  const go = hidden(add(new SceneNode('go')));
  const pointer = skeleton('point');
  const multipleGround = hidden(add(art.sprite('multiple')));
  const multiple = add(new SceneNode('multiple'));
  const light = skeleton('light');
  const flash = skeleton('flash');
  flash.node.at(0, isDouble ? -RADIUS.outer : -220);
  for (const { node } of [pointer, light, flash]) hidden(node);
  const title = add(art.sprite('title')).at(0, -450);
  const middle = { centre, inner, innerHit, ring, go, pointer };
  return { content, frame, outer, outerHit, multipleGround, multiple, light, flash, title, ...middle };
}

/** Sectors run against the clock from the top, and are read from outside. */
function addSectors(art: WheelArt, ring: SceneNode, values: readonly number[], kind: keyof typeof RADIUS): void {
  for (const [i, value] of values.entries()) {
    const turn = (-i * 360) / values.length;
    const sector = ring.add(sectorOf(art, value, kind));
    sector.at(Math.sin(radians(turn)) * RADIUS[kind], -Math.cos(radians(turn)) * RADIUS[kind]).rotation = turn;
    sector.name = `sector${i}`;
  }
}

function sectorOf(art: WheelArt, value: number, kind: keyof typeof RADIUS): SceneNode {
  if (kind === 'inner' && value === 0) return art.sprite('double');
  if (kind === 'outer' && value <= 0) return art.sprite(WORDS[value as keyof typeof WORDS]);
  const node = new SceneNode();
  art.digits(kind === 'inner' ? 'inner' : 'outer')(node, String(value));
  return node;
}

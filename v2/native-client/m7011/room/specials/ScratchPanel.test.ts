/*
 * Checks two things with small stand-alone art: a cover that was rubbed off stays hidden when the
 * idle motion switches it on again, and `ScratchCards` goes from one card to none to the next.
 * Nothing is compared as a picture; the tests look at visibility and at whether the scratch node
 * is there.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { M7011Art } from '../../art';
import { boardOf, still } from '../../art/testing/ui-nodes';
import type { M7011Table } from '../M7011Table';
import type { Choices } from './Choices';
import { ScratchCards } from './ScratchCards';
import { ScratchPanel } from './ScratchPanel';

const COVERS = ['ScratchCard_area', 'ScratchCard_EX_area02'];

/**
 * Switches both covers on at time 0, so posing the idle motion would bring back a rubbed one.
 */
const tracks = COVERS.map((path) => ({ path, property: 'active', curves: [], objects: [{ at: 0, value: true }] }));
/**
 * The intro must be over at age 0: the panel ticks once while it is built, and takes touches only
 * after its intro.
 */
const card = { art: boardOf(...COVERS), intro: still(0), idle: { ...still(1), tracks }, out: still(1) };
const art = { tableBonus: { ownerScratch: new Map([[1, card]]) }, scratch: new Map() } as unknown as M7011Art;

test('a cover that is rubbed off stays away, whatever the card’s own motions show', () => {
  // Without a card type the panel falls back to type 1, the one type in this art.
  const special = { sourceResult: {} } as Mirror7011Special;
  const scene = new SceneNode();
  const panel = new ScratchPanel(scene, art, special, 0, { done() {}, started() {} });
  const covers = COVERS.map((name) => scene.child('scratch card')!.child('')!.child(name)!);
  const { x, y } = covers[0]!.toStage({ x: 0, y: 0 });
  // One press without a stroke: with no covers in `scratch`, the default brush of 30 and threshold
  // of 70 percent apply.
  bubble(covers[0]!.child('touch')!, 'down', { x, y });
  panel.tick(100);
  expect(covers.map(({ visible }) => visible)).toEqual([false, true]);
  panel.dispose();
});

test('after one card the next one is shown', () => {
  const scene = new SceneNode();
  let offered: string | undefined;
  const table = {
    art,
    host: { stop() {} },
    fronts: { panels: { isOpen: false } },
    layers: { overlay: scene },
    sounds: { effect() {}, setSong() {} },
    specials: {
      ownChoices: () => (offered ? [{ id: offered, kind: 'scratch', phase: 'choice', sourceResult: {} }] : []),
    },
  };
  const cards = new ScratchCards(table as unknown as M7011Table, {} as Choices);
  // Frame 0 offers a card, frame 1 none, which closes it, and frame 2 another one, which needs a
  // new node.
  const shown = ['a', undefined, 'b'].map((id, frame) => {
    offered = id;
    cards.tick(frame);
    return scene.child('scratch') !== undefined;
  });
  cards.dispose();
  expect(shown).toEqual([true, false, true]);
});

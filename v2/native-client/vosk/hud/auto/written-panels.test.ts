/*
 * Tests two panels against small prefabs written in code, so no real package is needed. The
 * helpers build node trees with the names and components the readers look for, and `packageOf`
 * wraps them in a source with blank pictures. The tests then prepare the art, open the panel,
 * press points on the stage and check the reports. The last ones give wrong prefabs and expect
 * preparation to reject.
 */
import { expect, test } from 'vitest';
import { readImport } from '../../../../src/packages';
import { fail } from '../../../../src/primitives';
import { AssetLink, component, node, sprite, writeImport, type AssetObject } from '../../../../src/packages/write';
import { blankArt, fullPackage, Hand } from '../testing/hand';
import { createVoskBrannAutoSettings, prepareVoskBrannAutoSettings } from './brann-auto';
import { createVoskWendAutoSettings, prepareVoskWendAutoSettings } from './wend-auto';

const SIZE = [50, 50] as const;
/**
 * Reading the frame with this id fails, so a test breaks if preparation touches a picture it
 * should leave alone.
 */
const LOST = '99999999-2222-3333-4444-555555555555';
const face = () => sprite(new AssetLink('11111111-2222-3333-4444-555555555555'));
const label = (text: string) => component('cc.Label', { string: text });
const drawn = (name: string, ...children: AssetObject[]) => node(name, { size: SIZE, components: [face()], children });
const written = (name: string, text: string) => node(name, { size: SIZE, components: [label(text)] });
const button = (name: string, x: number) => node(name, { at: [x, -400], size: SIZE });

/** Cards stand 60 apart from the middle on, 100 above it. */
const card = (type: number, i: number, children: AssetObject[]) =>
  node(`CHOOSE_${type}_BTN`, { at: [i * 60, 0], size: SIZE, children: [drawn('BG'), drawn('Fish'), ...children] });
/**
 * "All" and "clear" share one spot, so the same press chooses everything or clears it, depending
 * on what is chosen at the time.
 */
const buttons = () => [button('ALL_BTN', 0), button('CLEAR_BTN', 0), button('ENTER_BTN', 100)];
/**
 * Prefab positions count upwards from the middle, stage points downwards from the top: y -400
 * becomes 540 + 400 = 940, and the grid's 100 becomes 440.
 */
const AT = { all: [960, 940], enter: [1060, 940], card: (i: number) => [960 + i * 60, 440] as const } as const;

const packageOf = (sourceId: number, panel: AssetObject) => {
  // Writing the tree out and reading it back gives the panel code a document in the form the
  // package reader produces.
  const document = readImport(
    writeImport({ head: component('cc.Prefab', { data: node('Game', { children: [panel] }) }) }),
  );
  const glyphs = { fntConfig: { fontDefDictionary: {}, fontSize: 10, commonHeight: 10 } };
  const font = { fields: () => ({ data: glyphs }), dependencies: [{ uuid: 'page', field: 'spriteFrame' }] };
  // Every id except `LOST` gets the same blank picture, so the tests say nothing about which
  // picture goes where.
  const frameUuid = async (id: string) => (id === LOST ? fail('LOST') : blankArt());
  return fullPackage(sourceId, { prefab: async () => document, read: async () => font, frameUuid });
};

/** Shown though it is switched off, but not what hangs on it: the package lacks that. */
const dimmed = (name: string) => {
  const more = node('more', { size: SIZE, components: [sprite(new AssetLink(LOST))] });
  const off = face();
  off.fields._enabled = false;
  return node(name, { size: SIZE, components: [off], children: [more] });
};

/**
 * Only card 30 gets a `tx` node, the one that the bonus picture is read from.
 */
const brann = (types: readonly number[]) => {
  const cards = types.map((type, i) => {
    const tick = node('CHOOSE_TICK', { children: [dimmed('tick')] });
    const bonus = type === 30 ? [node('tx', { size: SIZE })] : [];
    return card(type, i, [tick, written('FishName', `fish ${type}`), written('rateLabel', `x${type}`), ...bonus]);
  });
  const middle = node('Scale', { children: [node('CHOOSE', { at: [0, 100], children: cards }), ...buttons()] });
  return packageOf(
    38001,
    node('AutoSelectUI', { children: [dimmed('BgDown'), node('AUTO_TX', { size: SIZE }), middle] }),
  );
};

/**
 * The label `x?` marks odds that come from the prefab, which tells them apart from those passed to
 * `open`.
 */
const wend = (types: readonly number[]) => {
  const cards = types.map((type, i) =>
    card(type, i, [
      drawn('CHOOSE_TICK'),
      written(`CHOOSE_${type}_NAME`, `fish ${type}`),
      written(`CHOOSE_${type}_ODDS`, `x?`),
    ]),
  );
  const grid = node('CHOOSE_BTN', { at: [0, 100], children: cards });
  return packageOf(38002, node('AutoSelectUI', { children: [drawn('UI_BG'), drawn('Title_BG'), grid, ...buttons()] }));
};

/** 29 stands first, so that its two companions show. */
const BRANN = [29, 30, ...Array.from({ length: 26 }, (_, i) => i + 1)];
/**
 * Runs from 22 down to 1, the only order that preparation accepts.
 */
const WEND = Array.from({ length: 22 }, (_, i) => 22 - i);

test('38001 reports the chosen fish in the order of the cards, and keeps the choice', async () => {
  const hand = new Hand();
  const reports: number[][] = [];
  let clicks = 0;
  const art = await prepareVoskBrannAutoSettings(brann(BRANN));
  const panel = createVoskBrannAutoSettings(hand.room, art, {
    confirm: (types) => reports.push(types),
    sound: () => clicks++,
  });
  panel.open();
  expect(hand.texts()).toContain('x30');
  // Card 2 is kind 1 and card 0 is kind 29. Kind 1 is pressed first yet reported last, and 29
  // brings 28 and 27 with it. Two cards and the enter button make three sounds.
  hand.pressAll(AT.card(2), AT.card(0), AT.enter);
  expect([panel.isOpen, reports, clicks]).toEqual([false, [[29, 28, 27, 1]], 3]);
  panel.open();
  // The earlier choice is still there, which is why this press clears and the report is empty.
  // With nothing chosen, the next one takes all 28 cards, reported as 30 kinds.
  hand.pressAll(AT.all, AT.enter); // now it clears
  panel.open();
  hand.pressAll(AT.all, AT.enter);
  expect(reports.slice(1).map(({ length }) => length)).toEqual([0, 30]);
  panel.open();
  // A press beside the controls of the open panel must not count as a shot in the room.
  hand.press(1800, 900);
  expect(hand.shots).toBe(0);
});

test('38002 begins with the last choice and shows the odds of the room', async () => {
  const hand = new Hand();
  const reports: unknown[] = [];
  const art = await prepareVoskWendAutoSettings(wend(WEND));
  const actions = { onConfirm: (types: number[]) => reports.push(types), onClose: () => reports.push('closed') };
  const panel = createVoskWendAutoSettings(hand.room, art, actions);
  // The list covers types 1 and 2 only, so card 22 keeps the prefab's `x?`.
  panel.open([3, 7], [5, [20, 50]]);
  const texts = hand.texts();
  // Relies on each card's odds text coming directly after its name in the list of texts.
  expect(['fish 1', 'fish 2', 'fish 22'].map((name) => texts[texts.indexOf(name) + 1])).toEqual([
    'x5',
    'x20~x50',
    'x?',
  ]);
  hand.pressAll(AT.card(0), AT.enter);
  // Enter has already closed the panel, so this call must report nothing; only the close after the
  // second `open` does.
  panel.close();
  panel.open([]);
  panel.close();
  expect(reports).toEqual([[22, 7, 3], 'closed']);
});

// The second case has the right number of cards, 28, but 29 twice and 26 missing, so only the
// count of kinds can catch it.
test.each([
  ['a card is missing', brann(BRANN.slice(1)), 'VOSK_BRANN_AUTO_ORDER'],
  ['a card is there twice', brann([29, ...BRANN.slice(0, 27)]), 'VOSK_BRANN_AUTO_ORDER'],
  ['there is no panel', packageOf(38001, node('Other')), 'VOSK_BRANN_AUTO_PANEL'],
  ['the panel has no grid', packageOf(38001, node('AutoSelectUI')), 'VOSK_BRANN_AUTO_NODE: Scale'],
])('38001 has no panel when %s', async (_, source, code) => {
  await expect(prepareVoskBrannAutoSettings(source)).rejects.toThrow(code);
});

test('38002 wants its cards in their order', async () => {
  // All 22 cards are present, so it is the order alone that is refused.
  await expect(prepareVoskWendAutoSettings(wend(WEND.toReversed()))).rejects.toThrow('VOSK_WEND_AUTO_ORDER');
});

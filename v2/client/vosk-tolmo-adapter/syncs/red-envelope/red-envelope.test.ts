/*
 * Tests the two halves of the envelope display: the plans that are tied to the effects, and the
 * label that can show decimals. Effects and font loads are held back as callbacks, so a test
 * decides when, in which order and how often they end. Both halves replace members of the game's
 * objects, and the tests check that these are put back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import type { BitmapFont, LabelComponent } from '../../../vosk-page/game-engine';
import type { Envelope, RedEnvelopeUI } from '../../hosted/red-envelope';
import { installWdEnvelopeAmountLabel } from './amount-label';
import { currentWdEnvelopeDisplay, invalidateWdEnvelopeDisplays, withWdEnvelopeDisplays } from './displays';
import type { WdEnvelopeDisplay } from './plan';

/** Plays effects until they are ended, and then asks for the envelopes' amounts. */
const effects: (() => void)[] = [];
/**
 * The plan that was current when each effect ended, in the order of the endings.
 */
const shown: unknown[] = [];
const ui = { showEffect: (_effect: unknown, done: () => void) => void effects.push(done) } as RedEnvelopeUI;
const capture = () => ui.showEffect('fish', () => shown.push(currentWdEnvelopeDisplay(ui)));
const plans = [{ precision: 2 }, { precision: 3 }] as WdEnvelopeDisplay[];
/**
 * Taken before any wrapping, to compare by identity later.
 */
const { showEffect } = ui;

beforeEach(() => {
  // Emptied in place, because the stub and the captures hold on to these same arrays.
  effects.length = 0;
  shown.length = 0;
});

test('captures at once get their amounts in their order, each once', () => {
  withWdEnvelopeDisplays(ui, plans, () => [capture(), capture()]);
  expect(ui.showEffect).toBe(showEffect);
  // The second effect ends first and the first one ends twice. A plan belongs to its effect by the
  // order of starting, so plan 1 comes first, and the repeated end adds nothing.
  for (const end of [effects[1]!, effects[0]!, effects[0]!]) end();
  expect(shown).toEqual([plans[1], plans[0]]);
  expect(currentWdEnvelopeDisplay(ui)).toBeUndefined();
  // Two effects for one plan: the second throws inside the work, and the method must be restored
  // even so.
  expect(() => withWdEnvelopeDisplays(ui, [plans[0]!], () => [capture(), capture()])).toThrow(
    'VOSK_WD_ENVELOPE_EFFECT',
  );
  expect(ui.showEffect).toBe(showEffect);
});

test('envelopes of an earlier capture are never shown', () => {
  withWdEnvelopeDisplays(ui, plans, capture);
  // The second reservation makes the first one stale, though its effect is still playing.
  withWdEnvelopeDisplays(ui, plans, capture);
  effects[0]!();
  expect(shown).toEqual([]);
  // Without this call, ending the second effect would show its envelope.
  invalidateWdEnvelopeDisplays(ui);
  effects[1]!();
  expect(shown).toEqual([]);
});

/**
 * Glyphs are keyed by character code, as the font's dictionary is read. The size is fixed at 50,
 * so the height alone sets the proportion.
 */
const font = (name: string, glyphs: string, height: number): BitmapFont => ({
  name,
  fontSize: 50,
  fntConfig: {
    fontDefDictionary: Object.fromEntries([...glyphs].map((glyph) => [glyph.charCodeAt(0), { rect: { height } }])),
  },
});

/** An envelope whose label shows digits of 40 points. */
function openEnvelope(load: (done: (error: Error | null, font: unknown) => void) => void) {
  const own = font('digits', '0123456789', 40);
  const label = { font: own, useSystemFont: false, fontSize: 50, overflow: 0, enableWrapText: true } as LabelComponent;
  const envelope: Envelope = {
    scoreLabel: label,
    setScore: (value) => void (label.string = String(value)),
  };
  // Nothing is found in the bundle at first, so the font has to come through load, which the test
  // finishes by hand.
  const bundle = { get: () => null, load: (_path: string, _type: unknown, done: () => void) => load(done) };
  const engine = { assetManager: { getBundle: () => bundle }, Overflow: { SHRINK: 2 } };
  const registry: ModuleRegistry = new Map([['cc', engine]]);
  return { own, label, envelope, registry };
}

test('an amount with decimals is set in a font that has a point, as tall as the game’s digits', async () => {
  let finish = (_error: Error | null, _font: unknown) => {};
  const { own, label, envelope, registry } = openEnvelope((done) => void (finish = done));
  const { setScore } = envelope;
  const dispose = installWdEnvelopeAmountLabel(envelope, registry);
  // A second installation on the same label must not wrap setScore again.
  expect(installWdEnvelopeAmountLabel(envelope, registry)).toBe(dispose);
  envelope.setScore!(12);
  expect(label).toMatchObject({ font: own, fontSize: 50, overflow: 2, string: '12' });
  envelope.setScore!(0.05);
  // The font is still loading. The system font gets size 40, the height of the game's digits, not
  // their font size of 50.
  expect(label).toMatchObject({ useSystemFont: true, fontFamily: 'sans-serif', fontSize: 40, string: '0.05' });

  const amounts = font('Wendlow_num_Info_1_gy', '.0123456789', 20);
  finish(null, amounts);
  // The font passes through several promises before it reaches the label.
  await vi.waitFor(() => expect(label.font).toBe(amounts));
  // Digits of 20 at size 50 are 0.4 of the size, so a height of 40 needs 40 / 0.4 = 100. The
  // amount is set again without a new call from outside.
  expect(label).toMatchObject({ useSystemFont: false, fontSize: 100, string: '0.05' });
  dispose();
  expect(label).toMatchObject({ font: own, fontSize: 50, overflow: 0, enableWrapText: true });
  expect(envelope.setScore).toBe(setScore);
});

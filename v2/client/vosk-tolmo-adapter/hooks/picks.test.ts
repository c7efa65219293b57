/*
 * Checks that picks in two bonus games are told to the authority and shown again to a player who
 * returns: the crabs of game 14003 and the envelopes of game 38002. openCrabs and openEnvelopes
 * each build a room with its controller already set. The features object holds what the authority
 * currently reports, and tests change it between calls to let a bonus end or give way to another.
 * Postponed callbacks wait in later until a test runs them.
 */
import { expect, test, vi } from 'vitest';
import { FakeNode } from '../../vosk-page/testing/FakeNode';
import type { Envelope } from '../hosted/red-envelope';
import { withWdEnvelopeDisplays } from '../syncs/red-envelope/displays';
import type { WdEnvelopeDisplay } from '../syncs/red-envelope/plan';
import { hookGame } from './testing/hook-game';

/** Runs what a component has put off. */
class Scheduling {
  /**
   * Delays are ignored; a test decides when a callback runs, and so what may change before it
   * does.
   */
  readonly later: (() => void)[] = [];
  scheduleOnce(callback: () => void) {
    this.later.push(callback);
  }
}

function openCrabs() {
  const room = hookGame(14003);
  class QVSecretPackManager extends Scheduling {
    crabBtnArr = [0, 1, 2, 3, 4].map((index) => new FakeNode(`crab ${index}`));
    scoreArr = [0, 0, 0, 0, 0];
    ifClickFlag = false;
    readonly opened: string[] = [];
    startBonus(_scores: number[], _win: number) {}
    btnEnd({ name }: FakeNode) {
      // Shows which crabs reach the game's own method.
      this.opened.push(name);
    }
  }
  const pack = new (room.loader.script('QVSecretPackManager', QVSecretPackManager))();
  room.hooks.setController(room.controller);
  return { ...room, pack };
}

test('a picked crab is told to the authority', () => {
  const { pack, asked } = openCrabs();
  // The winning 7 occurs twice, so it does not single out one crab and the pack is refused. The 9
  // below occurs once and passes.
  expect(() => pack.startBonus([5, 7, 7, 9, 11], 7)).toThrow('VOSK_SECRET_SCORE_CONTRACT');
  pack.startBonus([5, 7, 7, 9, 11], 9);
  // No Secret feature is reported, so there is no earlier pick to show.
  expect(pack.later).toEqual([]);
  pack.btnEnd(pack.crabBtnArr[3]!);
  expect(asked).toEqual([['queueAction', 'choose', 'Secret', 3]]);
  expect(pack.opened).toEqual(['crab 3']);
});

test.each([
  { why: 'again', eventId: 4, opened: ['crab 2'] },
  { why: 'no more when another bonus has begun', eventId: 5, opened: [] },
])('a crab that was picked before is shown $why', ({ eventId, opened }) => {
  const { pack, features } = openCrabs();
  features.Secret = { eventId: 4, selected: [2] };
  pack.startBonus([5, 7, 8, 9, 11], 9);
  // Changed between scheduling and running. With event 4 the callback still belongs to the bonus
  // and opens crab 2; with event 5 it does nothing.
  features.Secret = { eventId, selected: [2] };
  pack.later[0]!();
  expect(pack.opened).toEqual(opened);
});

/** Five envelopes whose labels show the game's own digits. */
function openEnvelopes() {
  const room = hookGame(38002);
  class WDRedEnvelopeUI extends Scheduling {
    isValid = true;
    node = new FakeNode();
    clock = new FakeNode();
    topMask = new FakeNode();
    openID = 0;
    scoreArray: readonly number[] = [];
    /**
     * Both ways of setting an amount end in score, which the last test reads to see what each
     * envelope shows.
     */
    redEnvelopeOne = [0, 1, 2, 3, 4].map((index) => ({
      node: new FakeNode(`envelope ${index}`),
      scoreLabel: { font: null, fontSize: 40 },
      score: undefined as unknown,
      setScore(value: unknown) {
        this.score = value;
      },
      show(value: unknown) {
        this.setScore(value);
      },
    }));
    _onRedEnvelopeClick(_event: { target: unknown }) {
      this.openID++;
    }
    showEnvelopeGame(open: readonly number[], _unopened: readonly number[]) {
      this.scoreArray = open;
    }
    showEffect(_effect: unknown, done: () => void) {
      // Finishes at once, so the callback still runs while the planned displays are in force.
      done();
    }
    cancelAutoTimer() {}
    showUnOpenRedEnvelope = vi.fn();
  }
  const ui = new (room.loader.script('WDRedEnvelopeUI', WDRedEnvelopeUI))();
  room.hooks.registry.set('cc', { assetManager: { getBundle: () => null } });
  room.hooks.setController(room.controller);
  return { ...room, ui };
}

test('opened envelopes are told to the authority, and a click beside them isn’t', () => {
  const { ui, asked, features } = openEnvelopes();
  // The authority has ended their game while they flew in.
  ui.showEnvelopeGame([1, 2, 3], [4, 5]);
  // The game's method was not called, or it would have stored the three amounts.
  expect(ui.scoreArray).toEqual([]);
  features.RedEnvelope = { selected: [] };
  expect(() => ui.showEnvelopeGame([1, 2], [3, 4])).toThrow('VOSK_RED_ENVELOPE_SCORE_CONTRACT');
  ui.showEnvelopeGame([1, 2, 3], [4, 5]);
  // The interface itself is no envelope, and picks are still open, so the click throws and openID
  // stays 0.
  expect(() => ui._onRedEnvelopeClick({ target: ui })).toThrow('VOSK_RED_ENVELOPE_CHOICE');
  // An envelope may be named by itself or by its node. These three picks bring openID to 3, after
  // which the click beside them is neither refused nor told.
  for (const target of [ui.redEnvelopeOne[4], ui.redEnvelopeOne[0]!.node, ui.redEnvelopeOne[1]]) {
    ui._onRedEnvelopeClick({ target });
  }
  ui._onRedEnvelopeClick({ target: ui });
  expect(asked.map(([, , , index]) => index)).toEqual([4, 0, 1]);
});

test('envelopes show the planned amounts, and those that are open already', () => {
  const { ui, features } = openEnvelopes();
  const plan = { open: [0.5, 0.3, 0.2], unopened: [0.1, 0.2] } as unknown as WdEnvelopeDisplay;
  // Amounts follow the order of picking, not the position: envelope 3 gets 0.5, envelope 1 gets
  // 0.3 and envelope 0 gets 0.2. The amounts 1, 2 and 3 passed below give way to the plan.
  features.RedEnvelope = { selected: [3, 1, 0] };
  withWdEnvelopeDisplays(ui as never, [plan], () =>
    ui.showEffect('fish', () => ui.showEnvelopeGame([1, 2, 3], [4, 5])),
  );
  const scores = (envelopes: readonly Envelope[]) =>
    envelopes.map((envelope) => (envelope as { score?: unknown }).score);
  expect(scores(ui.redEnvelopeOne as never)).toEqual([0.2, 0.3, undefined, 0.5, undefined]);
  expect(ui).toMatchObject({ openID: 3, clock: { active: false }, topMask: { active: true } });
  // All three picks were made, so the callback that reveals the other two envelopes is waiting.
  ui.later[0]!();
  expect(ui.showUnOpenRedEnvelope).toHaveBeenCalled();
});

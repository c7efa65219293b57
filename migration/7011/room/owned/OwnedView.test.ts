/*
 * Drives the bowl view with mocked art and a handful of parts, and judges it by two traces: the
 * clip names in `played` and the claims that reach `emit`. Each test opens a view, loads it and
 * feeds it states. For the refusals, time is whatever `tell` puts into the model before the state
 * goes in.
 */
import { expect, test, vi } from 'vitest';
import { Node } from '../../../../hosted/engine';
import { MIRROR7011_OWNED_RULES, type Mirror7011SourceState } from '../../../../v2/src/mirror7011';
import type { RoomParts } from '../parts';
import { Mirror7011OwnedView } from './OwnedView';

/**
 * Mock factories run before the rest of this module, so the list they write to has to be hoisted
 * with them.
 */
const played = vi.hoisted(() => [] as string[]);

vi.mock(import('../../page/engine/assets'), async (read) => ({
  ...(await read()),
  loadAsset: async () => ({}) as never,
}));
vi.mock(import('../art/pieces'), async (read) => {
  // The view looks up both buttons by name and fails without them, so every piece of art carries
  // the two.
  const make = () => {
    const node = new Node();
    for (const name of ['Bonus_GoldenGame_Fa', 'Bonus_GoldenGame_Cai']) node.addChild(new Node(name));
    return node as never;
  };
  return {
    ...(await read()),
    makeArt: make,
    placeArt: make,
    marksOf: () => ({ bowls: {} }) as never,
    mirror7011PlayAnimation: (_, label) => played.push(label),
  };
});

/**
 * With a threshold of 7 the level equals the progress: 3 plays IDLE_LV4.
 */
const rules = { ownerSeat: 0, ruleVersion: MIRROR7011_OWNED_RULES, threshold: 7 };

function open(others: object = {}) {
  const root = new Node();
  const specialAssets = { JuBaoPenBlue: {}, JuBaoPenGreen: {}, DuelMain: {} };
  const parts = {
    selfSeat: 0,
    stage: { root },
    screen: { bonus: new Node(), controls: new Node() },
    art: { table: { specialAssets } },
    format: String,
    ...others,
  } as unknown as RoomParts;
  return new Mirror7011OwnedView(parts, { allowChoice: () => true, stopFire() {}, observe() {} });
}

test('the gold in the bowls moves on while states come, and changes as they fill', async () => {
  const view = open();
  const tell = (faProgress: number) =>
    view.receive([{ ...rules, revision: 1, caiProgress: 0, faProgress } as Mirror7011SourceState]);
  // Told before loading, so this state is first drawn at the end of `load`.
  tell(0);
  await view.load();
  for (const progress of [0, 0, 3, 3]) tell(progress);
  view.receive([]);
  tell(3);
  // Both bowls begin with IDLE_LV1, the repeated zeros add nothing, and the first 3 plays IDLE_LV4
  // for one bowl. The empty list forgets the levels, so the last 3 begins both clips again.
  expect(played).toEqual(['IDLE_LV1', 'IDLE_LV1', 'IDLE_LV4', 'IDLE_LV4', 'IDLE_LV1']);
});

function offered() {
  const emit = vi.fn<(claim: { operationId: string; expectedRevision: number }) => void>();
  const model = { stateAt: 0 };
  const view = open({
    emit,
    model,
    // Counts the claims sent so far, which gives each claim an id of its own.
    operation: () => emit.mock.calls.length,
    reports: { add() {} },
    // Gives undefined, so the time for the loop becomes NaN and is never reached: the coming-in
    // clip stays the last one played.
    presentationNow() {},
  });
  const offer = { claimId: 'c1', claimRevision: 1, claimRoute: 'fa', faBudgetUnits: '500', caiBudgetUnits: '7' };
  const tell = (at: number, fields: object) => {
    model.stateAt = at;
    view.receive([{ ...rules, revision: at, ...offer, ...fields } as Mirror7011SourceState]);
    view.tick();
  };
  const refuse = () => void view.result(emit.mock.lastCall![0].operationId, undefined, 'REFUSED');
  return { view, emit, tell, refuse };
}

test.each([
  ['is asked for again when it is offered anew', { claimRevision: 2 }, [1, 2]],
  ['is left to his choice when the other is full, too', { claimRevision: 2, claimRoute: 'dual' }, [1]],
  ['is not asked for again while nothing has changed', {}, [1]],
])('a bowl that the authority refuses %s', async (_, next, asked) => {
  const { view, emit, tell, refuse } = offered();
  await view.load();
  tell(0, {});
  view['claim'](0);
  refuse();
  tell(3500, next);
  expect(emit.mock.calls.map(([{ expectedRevision }]) => expectedRevision)).toEqual(asked);
});

test('who is refused the bowl of his choice can go on playing', async () => {
  const { view, tell, refuse } = offered();
  await view.load();
  const both = { claimRoute: 'dual' };
  tell(0, both);
  expect(view.blocksFire).toBe(true);
  view['claim'](0);
  refuse();
  tell(3500, both);
  expect(view.blocksFire).toBe(false);
  // The choice comes in anew when he presses a bowl.
  view['showChoice']();
  expect(played.at(-1)).toBe('Bonus_GoldenGame_In');
});

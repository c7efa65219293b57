/*
 * Tests what an impact does to the player's money, his magazine and the fish on the table. Each
 * test starts in a fresh 7001 room with two fish, sends made-up impacts through `impact`, and then
 * reads the member, the fish map and the list of captures that were played.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PymCapture } from '../../../src/records/pym';
import { state } from '../../main';
import { diagnostics } from '../../main/diagnostics';
import { driver } from '../driver';
import type { ImpactBody } from '../records';
import { install } from '../room/install';
import { FakeBattle, fishRecord, snapshotOf } from '../testing/fake-battle';
import { impact } from './impact';

const grant = { type: 2, count: 20, remaining: 20, countUnit: 'launches', grantId: 'g1', power: 100, cannonId: '1' };

const capture = (fishId: string, more: Partial<PymCapture> = {}): PymCapture =>
  ({ fishId, species: 'dragon7001_3', x: 1, y: 2, reward: 300, payout: {}, ...more }) as PymCapture;

/**
 * One number serves as shot and room sequence and also sets the balance, so hit 2 leaves 5002.
 * Sending the same number again stands for a repeated impact.
 */
const hit = (roomSeq: number, captures: PymCapture[] = [], combat: Partial<ImpactBody['combat']> = {}): ImpactBody => ({
  roomId: 'room',
  sessionId: 'mine',
  shotSeq: roomSeq,
  roomSeq,
  balance: String(5000 + roomSeq),
  at: Date.now(),
  combat: {
    weaponId: 1,
    seat: 0,
    projectiles: [],
    impacts: [],
    captures,
    bonus: { gold: '0', fish: '0' },
    mechanic: { dragon7001: { type: 1 } },
    ...combat,
  },
});

/**
 * Looked up at each call, so that a test sees the member as it is after the impact.
 */
const own = () => state.room!.members[0]!;
let played: string[];
let battle: FakeBattle;

beforeEach(() => {
  played = [];
  battle = new FakeBattle(7001, {
    pymCaptureEffects: { play: ({ capture: { fishId } }: { capture: PymCapture }) => played.push(fishId) } as never,
  });
  install(snapshotOf(7001, [fishRecord('f1', 'dragon7001_3'), fishRecord('f2', 'dragon7001_3')]));
});

test('a broken picture costs the player neither balance nor magazine', () => {
  battle.scene.parts.pymCaptureEffects!.play = () => {
    throw new Error('no coin');
  };
  // Both the capture effect and the battle view throw here. Balance and grant are settled and the
  // fish is taken off before anything is shown, so all three must hold.
  battle.scene.view.launch = battle.scene.view.update = () => {
    throw new Error('no glyph');
  };
  impact(hit(1, [capture('f1', { payout: { magazineGrant: grant } as never })]));
  expect(own()).toMatchObject({ balance: '5001', magazine: { type: 2, remaining: 20 } });
  expect(driver.fish.has('f1')).toBe(false);
  expect(diagnostics.errors).toEqual(expect.arrayContaining(['Error: no coin', 'Error: no glyph']));
});

// The second call repeats impact 1 and is dropped whole. In impact 2, f1 is already known to the
// room and is left out, while f2 survives and is played again; hence f1, f2, f2.
test('an impact counts once, a dying fish shows once in a room, and a survivor at every impact', () => {
  impact(hit(1, [capture('f1'), capture('f2', { survives: true })]));
  impact(hit(1, [capture('f2', { survives: true })]));
  impact(hit(2, [capture('f1'), capture('f2', { survives: true })]));
  expect(played).toEqual(['f1', 'f2', 'f2']);
  expect([...driver.fish.keys()]).toEqual(['f2']);
  expect(own().balance).toBe('5002');
});

// The gold is 2^53 + 1, which a plain number can't hold: it would round to 9007199254740992 and
// the sum would end in 984 instead of 986.
test('bonus sums stay exact', () => {
  const bonus = { gold: '9007199254740993', fish: '1' };
  impact(hit(1, [], { bonus }));
  impact(hit(2, [], { bonus }));
  expect(own()).toMatchObject({ bonusGold: '18014398509481986', bonusFish: '2' });
});

// The magazine stays while contacts remain and the drill flies, and goes once an impact reports
// none left and the flight over.
test('a drill keeps its magazine while it flies', () => {
  const drill = { type: 4, countUnit: 'contacts', remaining: 3, inFlight: true, grantId: 'd' } as const;
  impact(hit(1, [], { mechanic: { dragon7001: drill } }));
  expect(own().magazine).toMatchObject(drill);
  impact(hit(2, [], { mechanic: { dragon7001: { ...drill, remaining: 0, inFlight: false } } }));
  expect(own().magazine).toBeUndefined();
});

/*
 * Runs showAward over a table of captures and compares the parts it asks, the amounts it lets fly
 * and its bare flag with what each case expects. The real pymCaptureOwner picks the owner from
 * species and payout, so a case steers its branch by those two, by whose shot it was and by the
 * bullet's type. The parts are stubs that note each call in order and give a prepared answer,
 * which decides whether showAward takes a presentation as shown or falls back to the next one.
 */
import { expect, test, vi } from 'vitest';
import { pymCaptureOwner } from '../../../src/pym/capture/capture-owner';
import type { PymCapture, PymPayout, PymStage } from '../../../src/records/pym';
import type { Award } from '../../battle-base/award';
import type { Parts } from '../parts/roles';
import { showAward } from './show-award';

// Only dragonData is replaced; the rest of the module stays real. showAward hands its result to
// pymUsesSourceCritical, so the critical cases run on an empty record instead of loaded art.
vi.mock('../../pym/art', async (original) => ({ ...(await original<object>()), dragonData: () => ({}) }));

const stage = (index: number, reward: number): PymStage => ({ index, reward, fish: [] });

/**
 * The total is fixed at 600, the reward of every capture below, so the stage rewards given here
 * have to add up to it, as 100, 200 and 300 do.
 */
const staged = (...rewards: number[]): Partial<PymPayout> => ({
  sourceSpecialResult: {
    schema: 1,
    eventId: 'e',
    sourceId: 7004,
    symbolId: 104,
    code: 'SF_19',
    totalReward: 600,
    rewardAlreadyIncluded: true,
    provenance: 'total-preserving-migration-presentation',
    stages: rewards.map((reward, index) => stage(index, reward)),
  },
});
/**
 * 3 times 200 is the 600 that the capture is worth.
 */
const critical = { critical: { multiple: 3, baseReward: 200 } };
const wheel = { wheel: {} } as Partial<PymPayout>;

/** Parts that note what they are asked for, and answer as told. */
function listening(answers: Record<string, unknown>) {
  const heard: string[] = [];
  const part = (name: string, ...hooks: string[]) =>
    Object.fromEntries(
      hooks.map((hook) => [
        hook,
        () => {
          // Noted before the answer is looked up, so a presentation that declines is heard too.
          // Without an answer it returns undefined, which showAward reads as not shown.
          heard.push(`${name}.${hook}`);
          return answers[`${name}.${hook}`];
        },
      ]),
    );
  // The keys are the names under which showAward looks for its parts. A part that is left out,
  // such as packBonus, is passed over by the optional calls there.
  const parts = {
    pymWins: part('wins', 'play', 'playEffect'),
    ombrelCritical: part('spray', 'play'),
    lanternEffects: part('lantern', 'play'),
    specials: part('specials', 'capture', 'playTorvane'),
    dragonBonus: part('boss', 'play'),
    pymCaptureEffects: part('catch', 'play', 'playOriginalCriticalScore', 'playDeath'),
  } as unknown as Parts;
  return { parts, heard };
}

test.each<{
  why: string;
  species: string;
  payout?: Partial<PymPayout>;
  own?: boolean;
  /** Of the bullet: only paid cannons bring criticals. */
  type?: number;
  answers?: Record<string, unknown>;
  /**
   * In the order of the calls, without wins.play.
   */
  heard: string[];
  /** Reward and time of each amount that flies, and whether it flies without its fish. */
  amounts: [reward: number, atMs: number][];
  bare?: boolean;
}>([
  { why: 'an ordinary fish', species: 'dragon7001_3', heard: ['catch.play'], amounts: [[600, 0]] },
  {
    why: 'a lantern',
    species: 'dragon7004_104',
    payout: staged(100, 200, 300),
    answers: { 'lantern.play': true },
    heard: ['lantern.play', 'catch.playDeath'],
    amounts: [],
  },
  {
    why: 'a lantern that nobody shows: stage by stage',
    species: 'dragon7004_104',
    payout: staged(100, 200, 300),
    heard: ['lantern.play', 'catch.play'],
    amounts: [
      [100, 0],
      [200, 650],
      [300, 1300],
    ],
  },
  {
    why: 'a screen dragon with its cinematic, which counts by itself',
    species: 'dragon7004_301',
    answers: { 'specials.playTorvane': true },
    heard: ['specials.playTorvane', 'catch.play'],
    amounts: [],
  },
  {
    why: 'a screen dragon without one',
    species: 'dragon7004_301',
    heard: ['specials.playTorvane', 'catch.play'],
    amounts: [[600, 0]],
  },
  {
    why: "a critical with the pack's own score, without an effect",
    species: 'dragon7001_13',
    payout: critical,
    type: 12,
    answers: { 'catch.playOriginalCriticalScore': 0 },
    heard: ['catch.playOriginalCriticalScore', 'catch.play'],
    amounts: [],
  },
  {
    why: 'a critical that shows no score',
    species: 'dragon7001_13',
    payout: critical,
    type: 12,
    heard: ['catch.playOriginalCriticalScore', 'specials.capture', 'catch.playDeath'],
    amounts: [],
  },
  {
    why: "another player's wheel: he sees it turn, this player the amount",
    species: 'dragon7001_103',
    payout: wheel,
    own: false,
    heard: ['specials.capture', 'catch.playDeath'],
    amounts: [],
    bare: true,
  },
  {
    why: "another player's wheel with a medal",
    species: 'dragon7001_103',
    payout: wheel,
    own: false,
    answers: { 'wins.play': true },
    heard: ['specials.capture', 'catch.playDeath'],
    amounts: [],
  },
])('shows $why', ({ species, payout = {}, own = true, type = 0, answers = {}, heard, amounts, bare = false }) => {
  const capture = { fishId: 'f', species, x: 0, y: 0, reward: 600, payout } as PymCapture;
  const owner = pymCaptureOwner(capture);
  // The catch lasts 800 ms unless a case says otherwise.
  const listener = listening({ 'catch.play': 800, ...answers });
  // The pack is the four digits after "dragon": dragon7004_104 gives 7004. The award has no fish,
  // so nothing is released when no death is played.
  const award = { capture, owner, own, pack: Number(species.slice(6, 10)), type } as Award;
  const shown = showAward(award, listener.parts);
  // showAward asks for a medal first, whoever owns the capture, so that call would stand in every
  // list. wins.playEffect is kept: the score of 0 must not bring it.
  expect(listener.heard.filter((each) => each !== 'wins.play')).toEqual(heard);
  expect(shown.entries.map(({ reward, atMs }) => [reward, atMs])).toEqual(amounts);
  expect(shown.bare).toBe(bare);
});

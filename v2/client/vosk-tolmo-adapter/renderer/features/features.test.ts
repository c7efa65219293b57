/*
 * Drives bonus games through the renderer's public methods and looks at what reaches the hosted
 * game's handlers and fields. Handlers are replaced by short ones that do the harm to be
 * prevented: clear the shown game, put a late reset, switch an animation off or throw. The cases
 * cover ends that come too late, ends of other seats, returned bullets, and games already open on
 * entering.
 */
import { expect, test } from 'vitest';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { TolmoGame } from '../../games';
import { openRoom } from '../testing/open-room';
import type { ResumeEvent } from '../TolmoRenderer';

const feature = (fields: Partial<VoskSceneFeature>) =>
  ({
    eventId: 41,
    sessionId: 'renderer_0_1',
    seat: 0,
    stage: 2,
    phase: 'select',
    remainingShots: 0,
    rewardBudget: '0.9',
    ...fields,
  }) as VoskSceneFeature;

// Both seats have a newer laser, so the secret's end is covered. For the own seat the handler
// still runs, to clear the screen, and puts its one reset; for another's, `endBonus` returns
// before the handler, so none is put.
test.each([
  { whose: 'the player’s own', seat: 0, ends: 1 },
  { whose: 'another player’s', seat: 1, ends: 0 },
])('$whose game that ends after a newer one has begun leaves that one its cannon and its shot', ({ seat, ends }) => {
  const { game, renderer } = openRoom(14003);
  const { main } = game;
  const [older, newer] = [feature({ kind: 'Secret', seat }), feature({ kind: 'Laser', seat, eventId: 42 })];
  main._onGetEndGame = () => {
    main.customBonusGameType = 0;
    game.timer.setTimeout(() => {
      main.customBonusGameType = 0;
      (main as unknown as { unlockShootByBonus(): void }).unlockShootByBonus();
    });
  };
  renderer.featureOwner(newer);
  main.customBonusGameType = 4;
  renderer.source(72, { s: seat, b: 1, fs: [], __voskFeature: { ...older, phase: 'ended' } });
  // The own seat's reset does fire here, but its guard answers false, so the 4 that was put back
  // after the handler stays.
  for (const reset of game.timeouts) reset();
  expect(game.timeouts).toHaveLength(ends);
  expect(main.customBonusGameType).toBe(4);
  // Cancelling the wait would take the newer laser's shot away.
  expect(game.told.map(([name]) => name)).not.toContain('cancelWaitForShoot');
});

test('another player’s end leaves the own bonus game alone, even if it fails', () => {
  const { game, renderer } = openRoom(14003);
  const { main } = game;
  main.inBonusGameType = 3;
  main._onGetEndGame = () => {
    main.inBonusGameType = 0;
    main.playerInfoUI.playSeatBonusAnimationOff!(0);
    throw new Error('broken');
  };
  // The handler sets 0 and then throws; the 3 saved before it is put back in a `finally`. The
  // animation's method is idle only while the handler runs, which the direct call afterwards
  // shows.
  expect(() => renderer.source(72, { s: 1, b: 1, fs: [] })).toThrow('broken');
  expect([main.inBonusGameType, game.last('bonusOff')]).toEqual([3, undefined]);
  main.playerInfoUI.playSeatBonusAnimationOff!(0);
  expect(game.last('bonusOff')).toBe(0);
});

test('a bullet that comes back adds no free shot, and unknown messages are refused', () => {
  const { game, renderer } = openRoom(38001);
  // Adds a shot as the game would by itself; the count has to stay at 10.
  game.main._onGetBackPoint = () => game.main.achievementMsg!.updatePlusFreeShotLB!();
  renderer.source(61, { b: [7] });
  expect(game.freeShots).toBe(10);
  expect(() => renderer.source(45, {})).toThrow('VOSK_SOURCE_OPCODE');
});

const flights = [1, 2, 3].map((x) => ({ start: { x: 0, y: 0 }, end: { x, y: 0 } }));
const ends = flights.map(({ end }) => end);

// Expected values follow from the state: with 2 of 3 bombs left, the first flight is dropped by
// `slice(1)`; a budget of 0.9 over 3 shots makes 0.3 each; seat 0 and event 41 make
// `special-0-41`.
test.each<{ why: string; game: TolmoGame; state: Partial<VoskSceneFeature>; shown?: object; told: [string, object?] }>([
  {
    why: 'a secret whose prize has to be one of its choices',
    game: 14003,
    state: { kind: 'Secret', bonusCode: 1, rewardBudget: '9.9' },
    shown: { m: [1.1, 3.3, 5, 6, 7] },
    told: ['onHitBonusGame'],
  },
  {
    why: 'the bombs that are still to fall',
    game: 38001,
    state: { kind: 'Bomb', bonusCode: 5, phase: 'bombing', roundsLeft: 2 },
    shown: { p: flights, e: ends },
    told: ['_onGetBonusGame', { s: 0, b: 5, p: flights.slice(1), e: ends.slice(1) }],
  },
  {
    why: 'a laser that has been aimed',
    game: 38001,
    state: { kind: 'Laser', bonusCode: 4, phase: 'aimed' },
    told: ['_onGetBonusGame', { id: 'special-0-41', r: 90, l: 0 }],
  },
  {
    why: 'free bullets',
    game: 38001,
    state: { kind: 'FreeBullets', bonusCode: 7, phase: 'shooting', remainingShots: 3 },
    told: ['_onGetItemUse', { b: 7, id: 'V2_CAPTURE_1_3FREE3', d: { count: 3, r: 0.3 } }],
  },
])('on entering, the player finds $why', ({ game: sourceId, state, shown, told: [handler, message] }) => {
  const { game, renderer } = openRoom(sourceId);
  const event = { state: feature(state), seat: 0, weaponLevel: 2, presentation: shown };
  renderer.resumeFeature(event as unknown as ResumeEvent);
  expect(game.told.some(([name]) => name === handler)).toBe(true);
  // `toMatchObject` lets the message carry more fields than those listed. The secret's row lists
  // none, so there the handler's call is all that is checked.
  if (message) expect(game.last(handler)).toMatchObject(message);
});

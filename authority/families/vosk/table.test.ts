/*
 * Plays one lucky player against the whole Table and checks how bonus games, bombs and backpack
 * items get in each other's way. Shots are fired for real, but their hits are arranged: a fish
 * with the wanted feature is made, the shot is put on it, and the room is stepped until it tells
 * of an impact. Times are passed by hand, and have to rise from call to call.
 */
import { expect, test } from 'vitest';
import { CALM_PATHS } from '../../../v2/src/vosk/paths/path-table';
import { weaponNumber } from '../../../v2/src/vosk/weapons';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { openRoom, stepRoom } from '../../rooms/open-room';
import type { Fish, Room } from '../../rooms/room';
import { leaveSeat, takeSeat } from '../../rooms/seating';
import { fire } from '../../rooms/shooting';
import { stateFor } from '../../rooms/state';
import { bonusOf } from './bonuses';
import { release, speciesOf } from './newcomers';

/** A fish that brings the feature: some kinds bring several by turns. */
function carrier(room: Room, symbolId: number, feature: string): Fish {
  const fish = release(room, speciesOf(room, symbolId), CALM_PATHS[0]!, 0, speciesOf(room, symbolId).prizes.at(-1));
  if (bonusOf(room, fish)?.kind === feature) return fish;
  room.fish.delete(fish.id);
  // Each try raises room.lastFish, so bonusOf judges a fish of a new generation. It ends only if
  // the kind can bring the feature at all.
  return carrier(room, symbolId, feature);
}

const LASER = { symbolId: 28, feature: 'Laser' };
const BOMB = { symbolId: 29, feature: 'Bomb' };
const SECRET = { symbolId: 27, feature: 'Secret' };

/** A player whom chance favours, alone in a room. */
function sitDown(sourceId: number, ...purse: Parameters<typeof openPurse>) {
  const { rules, published } = allGames().find((game) => game.published.sourceId === sourceId)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: () => 0 }, 0);
  const seat = takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(...purse));
  const [power] = room.bets as [number];
  let seq = 0;
  const shoot = (now: number, targetFishId?: string) => {
    const order = { aim: { x: 960, y: 500 }, mode: 'normal', targetFishId, targetGeneration: undefined };
    // Level -1 has to be named, since armCannon passes over levels below zero when an order names
    // no weapon.
    fire(room, seat, { ...order, mode: 'normal', seq: ++seq, power, weapon: weaponNumber(-1) }, now);
    return [...room.shots].at(-1)!;
  };
  /** The shot hits the fish, wherever they are. */
  const hit = (shot: ReturnType<typeof shoot>, { symbolId, feature }: typeof LASER, now: number) => {
    const fish = carrier(room, symbolId, feature);
    // Puts the fish in the middle of its way whatever the hour. A hit at 70400 gets a birth at
    // 60400 and an end at 80400.
    Object.assign(fish, { bornAt: now - 10_000, expiresAt: now + 10_000 });
    stepRoom(room, now);
    // Set after the step, when the fish has its place for now. The next step then finds the shot
    // right on it.
    Object.assign(shot, { target: fish, place: fish.place });
    stepRoom(room, now + 40);
    return { fish, impact: room.events.findLast(({ kind }) => kind === 'impact')! };
  };
  room.fish.clear();
  room.nextShoalAt = Infinity;
  return { room, seat, power, shoot, hit };
}

test.each([
  { why: 'that was under way when he won', first: SECRET, second: LASER, after: 0, brings: undefined },
  { why: 'that he fired before he heard of it', first: LASER, second: SECRET, after: 500, brings: undefined },
  { why: 'while an aimed game waits for him', first: LASER, second: LASER, after: 60_000, brings: undefined },
  { why: 'for money', first: SECRET, second: { symbolId: 13, feature: 'Money' }, after: 0, brings: 'Money' },
  { why: 'when the game is over', first: SECRET, second: LASER, after: 30_000, brings: 'Laser' },
])('a player in a bonus game: a shot $why brings $brings', ({ first, second, after, brings }) => {
  const { power, shoot, hit } = sitDown(14003, 1e9);
  // Both are in the air before the win at 10300, and 200 ms apart, which is the game's shot
  // interval.
  const early = [shoot(10_000), shoot(10_200)] as const;
  expect(hit(early[0], first, 10_300).impact.sourceFeature).toBe(first.feature);
  // Counted from 10340, where the first hit ends. With 500 the shot starts at 10840, within
  // HEARD_MS of the win. With 60000 that time is long over, and only the grant of the waiting
  // laser still keeps the second game away.
  const shot = after === 0 ? early[1] : shoot(10_340 + after);
  const { fish, impact } = hit(shot, second, 10_400 + after);
  // A laser pays as it strikes.
  const reward = brings === 'Laser' ? 0 : fish.multiple * power;
  // The fish is caught in every row. Where no game comes of it, it pays its full multiple like a
  // plain fish.
  expect(impact).toMatchObject({ fishId: fish.id, captured: true, reward: String(reward) });
  expect(impact.sourceFeature).toBe(brings);
});

test.each([
  { why: 'as the bombs land', leaves: false, fallsFrom: 2000 },
  { why: 'as the player leaves whose bombs they are', leaves: true, fallsFrom: 0 },
])('what bombs take swims on until it falls $why, and nobody else can catch it', ({ leaves, fallsFrom }) => {
  const { room, seat, shoot, hit } = sitDown(14003, 1e9);
  const prey = release(room, speciesOf(room, 1), CALM_PATHS[0]!, 300);
  const shots = [shoot(10_000), shoot(10_200)] as const;
  const { impact } = hit(shots[0], BOMB, 10_300);
  // A second shot is already locked on the prey when the bombs claim it, and must not catch it.
  Object.assign(shots[1], { target: prey });
  const isThere = () => stateFor(room, seat, 0).fish.some(({ id }) => id === prey.id);
  const falls = () =>
    room.events
      .flatMap(({ kind, parts = [] }) => (kind === 'vosk-stage' ? parts : []))
      .filter(({ fishId }) => fishId === prey.id);
  // Stops just short of the fall. When the player leaves, fallsFrom is 0 and the loop doesn't run,
  // as the impact lies before 10400.
  for (let now = 10_400; now < impact.at + fallsFrom; now += 100) stepRoom(room, now);
  expect([isThere(), falls()]).toEqual([true, []]);
  // Whoever has locked it may fire on.
  if (!leaves) expect(shoot(impact.at + fallsFrom, prey.id).target).toBeUndefined();
  // No step follows here, so leaving must itself bring the prey down.
  if (leaves) leaveSeat(room, seat, 10_500);
  else for (let now = 12_300; now < 16_000; now += 100) stepRoom(room, now);
  // Exactly one part in all stage events, so the prey is paid for once.
  expect(falls()).toHaveLength(1);
  expect(isThere()).toBe(false);
});

test('a bomb that waits to be thrown keeps no bonus game from its player', () => {
  const item = { id: 'item_1', sourceId: 38001, itemKind: 'Bomb', power: 1000 };
  const { room, seat, shoot, hit } = sitDown(38001, 1e9, 0, [item]);
  // Table merges the requests of its parts, so the backpack's handler is found on the room's
  // feature.
  const use = room.features.map(({ requests }) => requests?.['vosk-item']).find(Boolean)!;
  // From here a bomb waits in the player's name. The table's check for a running game skips grants
  // of type vosk-item-bomb, so the laser still comes.
  use(seat, { itemId: item.id, bombRange: true }, 0);
  expect(hit(shoot(10_000), LASER, 10_300).impact.sourceFeature).toBe('Laser');
});

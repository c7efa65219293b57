import { expect, test } from 'vitest';
import { WD_BOSS_PATHS, CALM_PATHS } from '../../../v2/src/vosk/paths/path-table';
import { weaponNumber } from '../../../v2/src/vosk/weapons';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { openRoom, stepRoom } from '../../rooms/open-room';
import { takeSeat } from '../../rooms/seating';
import { fire } from '../../rooms/shooting';
import { release, speciesOf } from './newcomers';
import { toPond } from './pond';

test.each([
  { symbolId: 18, path: CALM_PATHS[0]!, feature: 'RedEnvelope' },
  { symbolId: 21, path: CALM_PATHS[0]!, feature: 'WendWheel' },
  { symbolId: 22, path: WD_BOSS_PATHS[0]!, feature: 'Boss' },
])('a strike of 38002 that takes fish $symbolId brings $feature, and pays for what else it takes', (row) => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 38002)!;
  // Chance favours the player.
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: () => 0 }, 0);
  const seat = takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(1e9));
  const species = speciesOf(room, row.symbolId);
  const now = 10_000;
  room.fish.clear();
  room.nextShoalAt = Infinity;
  const other = release(room, speciesOf(room, 3), row.path, 0);
  const carriers = [release(room, species, row.path, 0), release(room, species, row.path, 0)];
  stepRoom(room, now);
  const aim = toPond(carriers[0]!.place);
  const order = { aim, mode: 'normal', targetFishId: undefined, targetGeneration: undefined } as const;
  fire(room, seat, { ...order, seq: 1, power: room.bets[0]!, weapon: weaponNumber(7) }, now);
  stepRoom(room, now + 40);
  const impact = room.events.find(({ kind }) => kind === 'impact')!;
  expect(impact).toMatchObject({ sourceFeature: row.feature, fishId: carriers[0]!.id, captured: true });
  expect(impact.parts!.map(({ fishId }) => fishId)).toEqual([...carriers, other].map(({ id }) => id));
  expect(room.fish.size).toBe(0);
});

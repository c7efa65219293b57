/*
 * Checks what becomes of a shot that the player has already paid for when it is refused, accepted
 * or returned. Each test starts from `afterShot`, which records one shot in a small game of plain
 * objects. It then passes on what the authority says and looks at the balance, the free shots, the
 * open shots or what the player's hand was told.
 */
import { expect, test } from 'vitest';
import type { Player } from '../modules';
import type { HostedGame } from '../page';
import { PredictedShots } from './PredictedShots';
import { emptyReport } from './report';

/** A player who has fired one shot for 50 of his points. */
function afterShot(bulletType = '1') {
  // The time of the newest balance. An older one is dropped, while one of the same time still
  // counts.
  let toldAt = 0;
  const player = {
    location: 0,
    isUser: true,
    screenPoint: 950,
    freeCount: 3,
    fortComponent: { bulletMap: new Map([['n1', { id: 'n1', node: { name: 'n1' } }]]) },
    addScreenPoint: (amount: number) => void (player.screenPoint += amount),
    updatePoint(points: number, time = 0) {
      if (time >= toldAt) [player.screenPoint, toldAt] = [points, time];
    },
  };
  const players = { bindNodeDone: true, user: player, getPlyerComponentByLocation: () => player };
  const lost: string[] = [];
  const proxies = {
    PlayersProxy: players,
    LockModeProxy: { aimPointCp: { refuse: (id: string) => lost.push(id) } },
    ControlProxy: { fireAgain: () => lost.push('shot') },
  };
  const game = { proxy: (name: string) => proxies[name as keyof typeof proxies], mod: () => undefined };
  const shots = new PredictedShots(game as unknown as HostedGame, emptyReport());
  const request = { bulletID: 'n1', bulletType, lockFishID: 'f7' };
  shots.record(player as unknown as Player, 50, request);
  return { shots, player, request, lost };
}
const refusal = { bulletID: 'n1', bulletType: '1', error: 'FIRE_TOO_FAST' };

// The balance of 950 has the 50 already taken off, so one refund makes 1000 and a second would
// make 1050. The 7 that comes with the late end isn't taken either.
test('a refused shot gives its cost back, once', () => {
  const { shots, player } = afterShot();
  shots.reject(refusal);
  shots.reject(refusal);
  shots.end({ location: 0, bulletID: 'n1', refund: true, userPoint: 7 });
  expect([player.screenPoint, player.fortComponent.bulletMap.size, shots.size]).toEqual([1000, 0, 0]);
});

// Adding the cost on top would make 1350.
test.each([
  ['refused', (shots: PredictedShots, word: object) => shots.reject({ ...refusal, ...word })],
  [
    'returned',
    (shots: PredictedShots, word: object) => shots.end({ location: 0, bulletID: 'n1', refund: true, ...word }),
  ],
])('a balance that came before the shot was %s is not raised by its cost', (_, tell) => {
  const { shots, player } = afterShot();
  player.updatePoint(1300);
  tell(shots, { userPoint: 1300, timeStamp: 1 });
  expect(player.screenPoint).toBe(1300);
});

// The 1000 of time 1 arrives after the 950 of time 2 and is dropped as older. Adding the cost of
// 50 by itself would be just as wrong, as it would also end at 1000.
test('a returned shot is told after the answer to a later one, whose balance counts', () => {
  const { shots, player } = afterShot();
  shots.accept({ bulletID: 'n2', userPoint: 950, timeStamp: 2 });
  shots.end({ location: 0, bulletID: 'n1', refund: true, userPoint: 1000, timeStamp: 1 });
  expect(player.screenPoint).toBe(950);
});

test('the player’s hand hears of a target that is gone, and of a shot that came too early', () => {
  const errors = ['FIRE_TOO_FAST', 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE', 'MIRROR_CORVO_BULLET_LIMIT'];
  const told = errors.map((error) => {
    const { shots, lost } = afterShot();
    shots.reject({ ...refusal, error });
    return lost;
  });
  // `f7` is the fish that the request had locked; the bullet limit concerns neither the target nor
  // the trigger.
  expect(told).toEqual([['shot'], ['f7'], []]);
});

// A refusal has to match the shot's type as well as its id: type 1 leaves the count at 3, and type
// 3 raises it to 4.
test('a refused free shot gives the shot back', () => {
  const { shots, player } = afterShot('3');
  shots.reject(refusal);
  expect(player.freeCount).toBe(3);
  shots.reject({ ...refusal, bulletType: '3' });
  expect(player.freeCount).toBe(4);
});

// The shot stays open in both cases, hence the size of 1.
test.each([
  ['after it was accepted', true, 'FIRE_TOO_FAST'],
  ['for a reason that leaves it open', false, 'REQUEST_TIMEOUT'],
])('a refusal %s takes nothing back', (_, isAccepted, error) => {
  const { shots, player } = afterShot();
  if (isAccepted) shots.accept({ bulletID: 'n1' });
  shots.reject({ ...refusal, error });
  expect([player.screenPoint, shots.size]).toEqual([950, 1]);
});

// A cost of 0 means that nothing was fired, though the request still names the shot that has
// ended.
test('where nothing was fired, the shot before isn’t opened again', () => {
  const { shots, player, request } = afterShot();
  shots.end({ location: 0, bulletID: 'n1', refund: true });
  shots.record(player as unknown as Player, 0, request);
  expect(shots.size).toBe(0);
});

// Both players have a bullet `n1`. Unless `leave` forgets that the first one ended, the second end
// would pass for a repeat and leave the new bullet in the map.
test('the shots of whoever takes a seat end, though they are numbered as those of the player before him', () => {
  const { shots, player } = afterShot();
  const { bulletMap } = player.fortComponent;
  const end = () => shots.end({ location: 0, bulletID: 'n1', refund: true });
  end();
  shots.leave(0);
  bulletMap.set('n1', { id: 'n1', node: { name: 'n1' } });
  end();
  expect(bulletMap.size).toBe(0);
});

/*
 * Checks that of two bonus games granted together, the free bullets keep the cannon after the
 * laser has ended. Each step changes the room, calls page.play and waits for the game to follow.
 * Both orders run on one page, so a run has to end with no bonus game left.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { director } from '../../hosted/engine';
import { BONUS } from './bonus/codes';
import { ShootManager } from './hand/ShootManager';
import type { BackpackMain } from './main/BackpackMain';
import { HostedPage } from './testing/HostedPage';

const FREE_BULLETS = 7;

let page: HostedPage;
beforeAll(async () => {
  page = new HostedPage(38001);
  page.enter();
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
});
afterAll(() => page.dispose());

const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });

test.each([
  { first: 'the free bullets', laserFirst: false },
  { first: 'the laser', laserFirst: true },
])(
  'of two games at once, $first first, the free bullets go on when the laser is over',
  async ({ first, laserFirst }) => {
    const main = director.getScene()!.getComponentInChildren('BNGameMain') as unknown as BackpackMain;
    const shooter = ShootManager.getInstance();
    const { room } = page.table;
    const bullets = page.table.grant({ type: 'free-magazine', lockedWeapon: 3, grantId: `bullets after ${first}` });
    const item = { itemKind: 'Laser', displayId: 'LaserFREE5', nativeWeaponType: 128, remaining: 1 };
    // Shares the session of the bullets but has its own grantId, by which end tells the two apart.
    const laser = { ...bullets, ...item, grantId: `laser after ${first}` };
    const games = laserFirst ? [laser, bullets] : [bullets, laser];
    // The first game is granted alone and has to begin before the second joins it, which makes the
    // order certain.
    room.features = games.slice(0, 1);
    page.play();
    await until(() => expect(main.customBonusGameType).toBe(laserFirst ? BONUS.LASER : FREE_BULLETS));
    room.features = games;
    page.play();
    // In either order the next shot now has to be the laser's.
    await until(() => expect(shooter.isWaitingForShoot).toBe(true));

    shooter.shootSpecial(90);
    Object.assign(laser, { active: true, direction: { x: 0, y: 1 } });
    page.play();
    const end = ({ grantId, sessionId, budgetTotal: paidUnits }: typeof bullets) => {
      room.features = room.features.filter((grant) => grant.grantId !== grantId);
      room.family.completedFeatures = [{ grantId, sessionId, paidUnits }];
      page.play();
    };
    end(laser);
    // The bonus game's number, the lock on the player's shots, and whether a special shot is
    // awaited.
    const cannon = () => [main.customBonusGameType, shooter.isBonusLock, shooter.isWaitingForShoot];
    await until(() => expect(cannon()).toEqual([FREE_BULLETS, false, false]));
    // The laser gives the cannon back a moment later.
    await new Promise((resolve) => setTimeout(resolve, 1800));
    // Checked a second time because a late release by the laser could still take the free bullets
    // away.
    expect(cannon()).toEqual([FREE_BULLETS, false, false]);
    end(bullets);
    await until(() => expect(cannon()).toEqual([BONUS.NONE, false, false]));
    expect(page.says('vosk.bridge.error')).toEqual([]);
  },
);

import { expect, test } from 'vitest';
import { systemClock } from '../authority/clock';
import { BONUS } from '../vosk/game/bonus/codes';
import { newPlayer, SCREEN, useClient } from './client';
import { enterRoom, findGame, fireOnce, wayTo } from './first-shot';
import { hideTab } from './hide-tab';

/** A laser waits for its shot no longer than that. */
const LASER_MS = 120_000;

let ahead = 0;
const started = useClient({ show: 'laser', clock: () => systemClock() + ahead });

test('who looks at another tab until his laser is over can fire again', { timeout: 180_000 }, async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN);
  const way = wayTo(14003);
  await findGame(page, way, player);
  await enterRoom(page, way);
  // A lightning ball waits for its shot, too, but nobody tells a hidden page that its time is up.
  const hasLaser = () =>
    page.frames().at(-1)!.evaluate<boolean>(`
      cc.classNamed('QVShootManager').getInstance().isWaitingForShoot &&
      cc.director.getScene().getComponentInChildren('QuillvaneGameMain').customBonusGameType === ${BONUS.LASER}`);
  for (let turn = 0; !(await hasLaser()); turn += 0.3) {
    await page.mouse.move(400 + 250 * Math.cos(turn), 180 + 100 * Math.sin(turn));
    await page.mouse.down();
    await page.waitForTimeout(100);
    await page.mouse.up();
  }

  const show = await hideTab(page);
  ahead += LASER_MS;
  await expect.poll(hasLaser, { timeout: 30_000 }).toBe(false);
  await show();
  await fireOnce(page);
});

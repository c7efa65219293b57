/*
 * Takes away one file that a game's page begins with, and expects a message about the failed load
 * in place of a room. The file can come by two roads, so both are closed: a request for it gets a
 * 404, and parcel.bin is packed anew without it.
 */
import path from 'node:path';
import { expect, test } from 'vitest';
import { packParcel, unpackParcel } from '../files/parcel';
import { entranceOf } from '../tools/game-pages';
import { newPlayer, SCREEN, useClient } from './client';
import { enterRoom, findGame, wayTo } from './first-shot';

const started = useClient();

const PATIENT = { timeout: 60_000 };

test.each([14003, 21008, 7011])(
  'the page of game %i opens no room without what it begins with',
  async (game) => {
    const { client } = started;
    const player = newPlayer();
    await client.enrol(player);
    const page = await client.open(SCREEN);
    const [first] = entranceOf(String(game)).begins;
    // Dots are escaped and the first star becomes \w+, so lib/main.*.js gives a pattern for
    // addresses that end in /main.1f.js.
    const gone = new RegExp(`/${path.posix.basename(first!).replaceAll('.', '\\.').replace('*', '\\w+')}$`);
    await page.route(gone, (route) => route.fulfill({ status: 404 }));
    await page.route('**/parcel.bin', async (route) => {
      const parcel = await (await route.fetch()).body();
      const { files, elsewhere } = unpackParcel(new Uint8Array(parcel));
      // The slash in front lets the pattern fit a file that lies in no folder.
      const left = new Map([...files].filter(([file]) => !gone.test(`/${file}`)));
      await route.fulfill({ body: Buffer.from(packParcel(left, elsewhere)) });
    });
    await findGame(page, wayTo(game), player);
    // Not awaited, and its failure is ignored, since the room isn't meant to open.
    enterRoom(page, wayTo(game)).catch(() => {});
    // Where the lobby doesn't start, the hall offers the rooms itself.
    page
      .getByRole('button', { name: /^初级场/ })
      .click(PATIENT)
      .catch(() => {});
    await page.getByText('游戏文件加载失败').waitFor(PATIENT);
    // The one frame left is the page itself.
    expect(page.frames()).toHaveLength(1);
  },
  240_000,
);

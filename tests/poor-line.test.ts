/*
 * Checks that each of the WAYS gets to its first shot although the server breaks off each file
 * once. The tests run side by side with one shared client, but each opens a web server and a
 * browser context of its own, so the files broken off for one don't count for another.
 */
import path from 'node:path';
import { afterAll, beforeAll, test } from 'vitest';
import { buildOf } from '../tools/site';
import { root } from '../tools/stamp';
import { newPlayer, TestClient } from './client';
import { addressOf, enterRoom, findGame, fireOnce, SMALL_SCREEN, WAYS } from './first-shot';
import { WebServer } from './web-server';

let client: TestClient;
beforeAll(async () => {
  client = await TestClient.start();
});
// If the start has failed, client is still undefined here.
afterAll(() => client?.close());

test.concurrent.for(WAYS)(
  '$game is entered in the $client at the first press, though each file breaks off once',
  { timeout: 120_000 },
  async (way, { onTestFailed, onTestFinished }) => {
    const server = await WebServer.open(client.authority.url, buildOf(path.join(root, 'dist/test-web')));
    onTestFinished(() => server.close());
    onTestFailed(() => console.error(`${way.game}, ${way.client}: nobody has asked again for`, server.lost));
    const player = newPlayer();
    await client.enrol(player);
    // Has to come before the page opens, so that its first files are hit too.
    server.breakEachFileOnce();
    const page = await client.open({ viewport: SMALL_SCREEN }, addressOf(way, server.url));
    onTestFinished(() => page.context().close());

    await findGame(page, way, player);
    await enterRoom(page, way);
    await fireOnce(page);
  },
);

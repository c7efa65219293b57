/*
 * Defines one test for each of the WAYS that belongs to the wanted client. Each test puts its own
 * web server before the shared authority, lets it break off each file once, and plays up to the
 * first shot, which is reached only if the client gets over the broken files.
 */
import { test } from 'vitest';
import { newPlayer, SCREEN, useClient } from './client';
import { addressOf, enterRoom, findGame, fireOnce, WAYS, type Way } from './first-shot';
import { TEST_SITE } from './site';
import { buildOf } from '../tools/site';
import { WebServer } from './web-server';

/** All games of the browser or the app, each in a browser that has no file yet. */
export function testPoorLine(wanted: Way['client']): void {
  const started = useClient();

  // Filtered while the tests are defined, so the other client's games don't appear as skipped.
  test.for(WAYS.filter(({ client }) => client === wanted))(
    '$game is entered at the first press, though each file breaks off once',
    { timeout: 120_000 },
    async (way, { onTestFailed, onTestFinished }) => {
      const { client } = started;
      const server = await WebServer.open(client.authority.url, buildOf(TEST_SITE));
      onTestFinished(() => server.close());
      onTestFailed(() => console.error(`${way.game}, ${way.client}: nobody has asked again for`, server.lost));
      const player = newPlayer();
      await client.enrol(player);
      // From here on files break off, so the page below meets this from its first request.
      server.breakEachFileOnce();
      const page = await client.open(SCREEN, addressOf(way, server.url));
      await findGame(page, way, player);
      await enterRoom(page, way);
      await fireOnce(page);
    },
  );
}

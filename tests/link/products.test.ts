/*
 * Plays each product once against one shared authority, from the login through three shots to the
 * ledger. The tests run concurrently, so each enrols a client of its own and compares only that
 * client's money.
 */
import { setTimeout as pause } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startAuthority, type Authority } from '../../authority/server';
import { SOURCES } from '../../v2/src/primitives/sources';
import { LinkedClient } from './client';
import { tableOf } from './games';

let authority: Authority;
beforeAll(async () => {
  authority = await startAuthority({ port: 0 });
});
afterAll(() => authority.close());

test.concurrent.each(Object.entries(SOURCES))('%s (%i) is played from the login to the books', async (productId) => {
  const client = await LinkedClient.enrol(authority.url);
  const start = await client.balance();
  await client.connect();
  const { gateway, told } = client;
  const table = tableOf(client, productId);
  await table.enter();
  // Kept now, because the scope is gone after leaving and the events are told apart by this id.
  const { sessionId } = gateway.scope!;
  const ownShots = (kinds: string[]) =>
    [...told.values()].filter((event) => event.sessionId === sessionId && kinds.includes(event.kind));

  for (let shot = 0; shot < 3; shot++) {
    await table.fire();
    // A busy process ends a pause early: it counts from before its last work.
    await pause(2 * gateway.game.shotIntervalMs);
  }
  // A shot may end in either kind of event, so both count towards the three.
  await client.until(() => ownShots(['impact', 'remove']).length >= 3);
  expect(ownShots(['launch'])).toHaveLength(3);
  // The authority repeats its events until the states that told them are acknowledged.
  const [last] = [...told.keys()].slice(-1);
  // An empty list passes too. What matters is that nothing up to the last told event is repeated.
  await client.until(() => gateway.room!.events.every(({ eventSeq }) => eventSeq > last!));
  expect(client.packets.length).toBeGreaterThan(3);

  await table.leave();
  expect(gateway.scope).toBeUndefined();
  const { entries } = await client.api.action('ledger', { limit: 1 });
  const wallet = await client.balance();
  // The newest entry must cover the whole visit, from the balance before the login to the one
  // after leaving.
  expect(entries).toMatchObject([{ kind: 'play', beforeUnits: String(start), afterUnits: String(wallet) }]);
  client.connection.close();
});

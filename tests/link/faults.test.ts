import { setTimeout as pause } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { startAuthority } from '../../authority/server';
import { codeOf } from '../../v2/src/primitives';
import { BadLine, type Fault } from './bad-line';
import { LinkedClient } from './client';
import { tableOf } from './games';

vi.setConfig({ testTimeout: 30_000, maxConcurrency: 12 });

/** Everybody starts with a prop of each kind, so a feature can be asked for at once. */
const PRODUCT = 'fishing_03';

const REQUESTS = ['auth', 'enter', 'snapshot', 'fire', 'feature', 'leave'];
const MESSAGES = [...REQUESTS, ...REQUESTS.map((method) => `${method} reply`), 'ack', 'room', 'ledger.applied'];
const FAULTS: Fault[] = ['cut', 'late', 'twice', 'broken'];
const mishaps = FAULTS.flatMap((fault) => MESSAGES.map((message) => ({ fault, message })));

test.concurrent.each(mishaps)('$fault: $message', async (mishap) => {
  const authority = await startAuthority({ port: 0, random: () => Math.random() * 0.3 });
  const [witness, client] = await Promise.all([LinkedClient.enrol(authority.url), LinkedClient.enrol(authority.url)]);
  const start = await client.balance();
  await witness.connect();
  await tableOf(witness, PRODUCT).enter();
  const line = await BadLine.open(authority.url, mishap);

  const outcomes: string[] = [];
  const ask = async (name: string, request: Promise<unknown>) => {
    const code = await request.then(() => 'done', (error: unknown) => codeOf(error, String(error)));
    outcomes.push(`${name} ${code}`);
    return code === 'done';
  };
  await (async () => {
    if (!(await ask('auth', client.connect(line.url, 1000)))) return;
    const table = tableOf(client, PRODUCT);
    if (!(await ask('enter', table.enter()))) return;
    const asked = [];
    for (let shot = 0; shot < 4; shot++) {
      asked.push(ask('fire', table.fire()));
      await pause(210);
    }
    asked.push(ask('feature', client.gateway.request('room.vosk.prop', { ...client.gateway.scope, propType: 1, sequence: 1 })));
    await Promise.all(asked);
    await ask('leave', table.leave());
  })();
  console.log(mishap.fault, mishap.message, line.happened, client.closed, outcomes.join(', '));
  client.connection.close();
  line.release();
  line.close();
  const spent = [...witness.told.values()];
  await client.connect();
  await tableOf(client, PRODUCT).enter();
  client.connection.close();
  await witness.until(() => witness.gateway.room!.players.length === 1);
  let money = start;
  for (const event of witness.told.values()) {
    if (event.sessionId === undefined || event.sessionId === witness.gateway.scope!.sessionId) continue;
    if (event.kind === 'launch') money -= Number(event.costUnits);
    money += Number(event.refundCost ?? 0) + Number(event.reward ?? 0);
  }
  const b = await client.balance();
  if (money !== b) console.log('MONEY', mishap, start, money, b, [...witness.told.values()].filter((e) => e.kind !== 'spawn').map((e) => `${e.kind} ${e.sessionId} ${e.shotSeq} ${e.costUnits} ${e.refundCost} ${e.reward}`));
  expect(money).toBe(b);
  await authority.close();
});

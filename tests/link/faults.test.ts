import { setTimeout as pause } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { systemClock } from '../../authority/clock';
import { startAuthority, type AuthorityOptions } from '../../authority/server';
import { codeOf } from '../../v2/src/primitives';
import { BadLine, type Fault, type Mishap } from './bad-line';
import { LinkedClient } from './client';
import { tableOf } from './games';

vi.setConfig({ maxConcurrency: 12 });

/** Everybody starts with a prop of each kind here, so a feature can be asked for at once. */
const PRODUCT = 'fishing_03';
const SHOTS = 4;
const SHOT_MS = 210;

const REQUESTS = ['auth', 'enter', 'snapshot', 'fire', 'feature', 'leave'];
const REPLIES = REQUESTS.map((method) => `${method} reply`);
const MISHAPS: readonly { fault: Fault; messages: string[]; code?: string }[] = [
  { fault: 'cut', messages: [...REQUESTS, ...REPLIES, 'ack', 'room', 'ledger.applied'], code: 'CONNECTION_CLOSED' },
  { fault: 'late', messages: [...REPLIES, 'fire', 'leave'], code: 'REQUEST_TIMEOUT' },
  { fault: 'broken', messages: ['fire', 'fire reply', 'room'], code: 'WIRE_PROTOCOL_INVALID' },
  { fault: 'twice', messages: [...REQUESTS, ...REPLIES, 'room'] },
];

/** What everything fails with once the connection is over. */
const OVER = ['CONNECTION_CLOSED', 'AUTH_REQUIRED'];
/** A busy machine may take in two shots at once. */
const TOO_FAST = 'FIRE_TOO_FAST';

interface Outcome {
  readonly request: string;
  readonly code?: string;
}

/** A player behind a bad line, and another in the same room who sees all that he does. */
async function sitDown(mishap: Mishap, options: Partial<AuthorityOptions> = {}) {
  // Luck brings many small prizes.
  const authority = await startAuthority({ port: 0, random: () => Math.random() * 0.3, ...options });
  const [witness, player] = await Promise.all([LinkedClient.enrol(authority.url), LinkedClient.enrol(authority.url)]);
  await witness.connect();
  await tableOf(witness, PRODUCT).enter();
  const line = await BadLine.open(authority.url, mishap);
  const close = async () => {
    line.close();
    await authority.close();
  };
  return { witness, player, line, close };
}

/** Goes on until something fails, and tells how each request ended. */
async function play(player: LinkedClient, line: BadLine, timeoutMs: number): Promise<Outcome[]> {
  const outcomes: Outcome[] = [];
  const ask = async (request: string, answer: Promise<unknown>): Promise<boolean> => {
    const code = await answer.then(
      () => undefined,
      (error: unknown) => codeOf(error, String(error)),
    );
    outcomes.push({ request, ...(code !== undefined && { code }) });
    return code === undefined || code === TOO_FAST;
  };

  if (!(await ask('auth', player.connect(line.url, timeoutMs)))) return outcomes;
  const { gateway, connection } = player;
  const table = tableOf(player, PRODUCT);
  if (!(await ask('enter', table.enter()))) return outcomes;
  const answers: Promise<boolean>[] = [];
  for (let shot = 0; shot < SHOTS; shot++) {
    answers.push(ask('fire', table.fire()));
    await pause(SHOT_MS);
  }
  answers.push(ask('feature', gateway.answer('room.vosk.prop', { ...gateway.scope, propType: 1, sequence: 1 })));
  const isWell = (await Promise.all(answers)).every(Boolean);
  if (!isWell || (await ask('leave', table.leave())) || !connection.ready) return outcomes;
  // He is still in the room, as far as he knows: leaving it again must work.
  line.release();
  expect(await table.leave()).toMatchObject({ sessionId: expect.any(String) });
  return outcomes;
}

/** Waits until the witness sees himself alone from now on: on a busy machine his last state may be an old one. */
function untilAlone(witness: LinkedClient): Promise<boolean> {
  const now = systemClock();
  return witness.until(() => witness.gateway.room!.at > now && witness.gateway.room!.players.length === 1);
}

/** What the witness saw the others do with their money. */
function seenBy({ told, gateway }: LinkedClient) {
  const others = [...told.values()].filter(({ sessionId = '' }) => !['', gateway.scope!.sessionId].includes(sessionId));
  const launches = others.filter(({ kind }) => kind === 'launch');
  const sum = (units: unknown[]) => units.reduce<number>((total, text) => total + Number(text ?? 0), 0);
  return {
    shots: launches.map(({ shotSeq }) => shotSeq),
    props: others.filter(({ kind }) => kind === 'vosk-prop').length,
    units:
      sum(others.map(({ reward }) => reward)) +
      sum(others.map(({ refundCost }) => refundCost)) -
      sum(launches.map(({ costUnits }) => costUnits)),
  };
}

const mishaps = MISHAPS.flatMap(({ messages, ...mishap }) => messages.map((message) => ({ ...mishap, message })));

test.concurrent.each(mishaps)('no money is lost: $message $fault', async ({ code, ...mishap }) => {
  const { witness, player, line, close } = await sitDown(mishap);
  const start = await player.balance();
  const outcomes = await play(player, line, mishap.fault === 'late' ? 3000 : 10_000);
  expect([line.happened, player.connection.pendingCount]).toEqual([true, 0]);
  const failures = outcomes.flatMap((row) => (row.code && row.code !== TOO_FAST ? row.code : []));
  expect(failures.length > 0).toBe(code !== undefined);
  expect([code, ...OVER]).toEqual(expect.arrayContaining(failures));

  // The player comes back, and is seen to leave for good.
  player.connection.close();
  line.release();
  await player.connect();
  await tableOf(player, PRODUCT).enter();
  const shown = Number(player.gateway.walletUnits());
  player.connection.close();
  await untilAlone(witness);

  const seen = seenBy(witness);
  const answered = (request: string) => outcomes.filter((row) => row.request === request && !row.code).length;
  expect(new Set(seen.shots).size).toBe(seen.shots.length);
  expect(seen.shots.length).toBeGreaterThanOrEqual(answered('fire'));
  expect([answered('feature'), 1]).toContain(seen.props);
  expect([shown, await player.balance()]).toEqual([start + seen.units, start + seen.units]);
  await close();
});

test('a player whose line goes dead is settled without him', async () => {
  const patience = { strangerMs: 10_000, heartbeatMs: 300 };
  const { witness, player, line, close } = await sitDown({ message: 'fire', nth: 3, fault: 'dead' }, { patience });
  const start = await player.balance();
  const outcomes = await play(player, line, 3000);
  expect(outcomes.map(({ code }) => code)).toContain('REQUEST_TIMEOUT');
  await untilAlone(witness);
  expect(await player.balance()).toBe(start + seenBy(witness).units);
  await close();
});

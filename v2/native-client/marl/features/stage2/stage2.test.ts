/*
 * Plays the second-stage queue in a made-up room and checks what it asks for, tells, settles and
 * pauses. `openRoom` gives the queue callbacks that write into arrays, and a test sends messages,
 * lets time pass and compares those arrays. Only `pass` moves the clock, so messages sent between
 * two passes arrive at the same moment. The callbacks read `room` and `refusals` when they are
 * called, so a test can change either midway.
 */
import { expect, test } from 'vitest';
import { SceneNode, type Point } from '../../../../../engine/index';
import { blankArt } from '../../../kit/testing/blank-art';
import type { Marl5009SettlementEntry } from '../rewards/Marl5009Settlement';
import { blankMarlArt } from '../testing/blank-marl-art';
import { MarlStage2Native } from './MarlStage2Native';

const OWN = '1';
const OTHER = '2';
const WHEEL = { type: 1, single_info: { cfg: [2, 5, 10, 20, 50, 100], multi: 20, amount: 400_000 } };

/** A room of game 5009 with its second stage. Frames come every 100 ms. */
function openRoom() {
  const asked: string[] = [];
  const told: string[] = [];
  const settled: Marl5009SettlementEntry[] = [];
  const paused: boolean[] = [];
  const refusals = new Set<string>();
  const room = { peerAt: { x: 900, y: 100 } as Point | undefined, artFails: false };
  const { art } = blankMarlArt(5009, {
    sourceTexture: async () => {
      if (room.artFails) throw new Error('NO ART');
      return blankArt().atlas;
    },
  });
  const root = new SceneNode('effects');
  const wheelLayer = new SceneNode('wheels');
  const queue = new MarlStage2Native({
    art,
    root,
    wheelLayer,
    currentEpoch: () => 1,
    async action(command, body) {
      const { id } = body._marlStage2Receipt as { id: string };
      // Noted before the refusal is thrown, so `asked` holds refused attempts as well.
      asked.push(`${command} ${id}`);
      if (refusals.has(id)) throw new Error('REFUSED');
    },
    status: (error) => told.push((error as Error).message),
    pause: (isPaused) => paused.push(isPaused),
    notify: (kind) => told.push(kind),
    walletAt: () => undefined,
    peerWheelAt: () => room.peerAt,
    peerTipAt: () => room.peerAt,
    pearlTarget: () => undefined,
    // `push` returns the new length, which is at least 1, so each entry is reported as settled.
    settle: (entry) => settled.push(entry) > 0,
    sound() {},
  });
  let at = 0;
  let scopeId = 'first';
  // `scopeId` is read at the call, so a notice made before `enter` keeps the scope of the earlier
  // stay.
  const stamp = () => ({ version: 1, contract: 'marl-original-derived-v1', ruleVersion: 'rules', epoch: 1, scopeId });
  const notice = (serial: number, uid = OWN, kind = 'variant', more = {}) => ({
    ...stamp(),
    id: `circle_${serial}`,
    uid,
    kind,
    ...more,
  });
  const send = (cmd: number, body: Record<string, unknown>) => queue.receive({ service: 21, cmd, body }, OWN, at);
  const enter = (scope: string, circles: unknown[] = []) => {
    // Has to change before the message is built, since `stamp` puts the current scope into it.
    scopeId = scope;
    send(65, { split_status: [{}], _marlStage2Sync: { ...stamp(), circles } });
  };
  enter('first');
  const heard = { asked, told, settled, paused };
  return {
    ...heard,
    refusals,
    room,
    root,
    wheelLayer,
    queue,
    send,
    enter,
    notice,
    stamp,
    async pass(seconds: number) {
      // `end` is fixed once, while `at` is shared by the whole room and carries on from the pass
      // before. One second makes ten frames.
      for (const end = at + seconds * 1000; at < end; at += 100) {
        queue.draw(at);
        // Art arrives between two frames.
        await new Promise((resolve) => setImmediate(resolve));
      }
    },
  };
}

test('own wheels are played one after the other in the order in which they are paid', async () => {
  const { enter, notice, send, pass, asked, settled, paused } = openRoom();
  enter('first', []);
  const [late, early] = [notice(3), notice(12)];
  send(65, {
    split_status: [{}],
    _marlStage2Sync: {
      ...notice(0),
      circles: [
        { ...early, order: 0 },
        { ...late, order: 1 },
      ],
    },
  });
  // Circle 3 is sent first, but the list above gives circle 12 order 0. The expected calls start
  // with circle 12, so neither arrival nor serial number decides.
  for (const each of [late, early]) send(51, { ...WHEEL, _marlStage2Circle: each });
  await pass(40);
  expect(asked).toEqual(['52 circle_12', '45 circle_12', '52 circle_3', '45 circle_3']);
  expect(settled.map(({ type, units }) => [type, units])).toEqual([
    [10_001, '400000'],
    [10_001, '400000'],
  ]);
  expect(paused.at(-1)).toBe(false);
});

test('a wheel that cannot be shown is paid all the same, and its receipt is said until it is heard', async () => {
  const { room, notice, send, pass, asked, told, refusals } = openRoom();
  room.artFails = true;
  refusals.add('circle_1');
  send(51, { ...WHEEL, _marlStage2Circle: notice(1) });
  await pass(1);
  room.artFails = false;
  send(51, { ...WHEEL, _marlStage2Circle: notice(2) });
  await pass(6);
  // No 52 is asked for circle 1, as its wheel was never shown. The same payment is tried three
  // times in seven seconds, yet 'REFUSED' is told once. Circle 2 waits until the refusals are
  // cleared.
  expect(asked).toEqual(['45 circle_1', '45 circle_1', '45 circle_1']);
  expect(told).toEqual(['NO ART', 'REFUSED']);
  refusals.clear();
  await pass(25);
  expect(asked.slice(3)).toEqual(['45 circle_1', '52 circle_2', '45 circle_2']);
});

test('a payment ends what it pays for, and shows one badge', async () => {
  const { notice, send, pass, asked, settled, paused, wheelLayer } = openRoom();
  send(51, { ...WHEEL, _marlStage2Circle: notice(1) });
  await pass(1);
  expect([paused, wheelLayer.children.length]).toEqual([[true], 1]);
  // The payment comes twice and the wheel is announced once more afterwards; still there is one
  // settlement, no wheel is left, and nothing was asked.
  for (let twice = 0; twice < 2; twice++) send(46, { chips: '400000', _marlStage2Paid: notice(1) });
  send(51, { ...WHEEL, _marlStage2Circle: notice(1) });
  await pass(10);
  expect([paused, wheelLayer.children.length, asked, settled.length]).toEqual([[true, false], 0, [], 1]);
});

test('another stay in the room drops what belongs to the one before', async () => {
  const { enter, notice, send, pass, asked, paused, wheelLayer } = openRoom();
  const old = notice(1);
  send(51, { ...WHEEL, _marlStage2Circle: old });
  await pass(1);
  enter('second');
  // `old` still carries the scope 'first', so sending it again in the second stay must not start a
  // wheel.
  send(51, { ...WHEEL, _marlStage2Circle: old });
  await pass(10);
  expect([asked, paused, wheelLayer.children.length]).toEqual([[], [true, false], 0]);
});

test('wheels of others wait until their seat is shown, and go with their player', async () => {
  const { room, root, notice, send, pass, queue, settled, paused } = openRoom();
  room.peerAt = undefined;
  for (const serial of [1, 2]) send(51, { ...WHEEL, _marlStage2Circle: notice(serial, OTHER) });
  send(53, { role_id: OTHER });
  await pass(1);
  // With no place for the seat nothing is drawn, even though the wheels have been announced and
  // one started.
  expect(root.children).toHaveLength(0);
  room.peerAt = { x: 900, y: 100 };
  await pass(11);
  // The first had been started: it has ended by now, and the second one shows.
  expect([settled.length, root.children.length, paused]).toEqual([1, 1, []]);
  queue.updatePlayers(new Set([OWN]));
  expect(root.children).toHaveLength(0);
});

test('a heart of pearls pays once its bubbles leave', async () => {
  const { notice, send, pass, asked, settled, paused } = openRoom();
  const box = (chips: string) => ({ type: 1, chips, multi: [] });
  const pearl = notice(5, OWN, 'pearl', { orderId: '77' });
  send(54, { type: 1, box: ['100', '20000', '3'].map(box), _marlStage2Pearl: pearl });
  await pass(12);
  expect(asked).toEqual(['57 circle_5']);
  // The three bubbles are settled as one sum: 100 + 20000 + 3 = 20103.
  expect(settled).toMatchObject([{ type: 10_002, units: '20103', slot: 0, zOrder: 2000 }]);
  expect(paused).toEqual([true, false]);
});

test('notices are told once, and only to whom they concern', () => {
  const { send, stamp, told } = openRoom();
  const refund = (notice: number) => ({ split_status: [], _marlStage2FreeRefund: { ...stamp(), uid: OWN, notice } });
  // Only 3 and 4 are told: the second 3 is a repeat, and 2 is lower than what was already heard.
  for (const notice of [3, 3, 2, 4]) send(65, refund(notice));
  for (const uid of [OTHER, OWN]) send(25, { uid, _marlStage2ShootTip: stamp() });
  expect(told).toEqual(['freeRefund', 'freeRefund', 'shootTip']);
});

/*
 * Runs a room and the client's battle driver side by side over a simulated line, then measures
 * what the player would see. live steps the room, fires shots and sends states; their packets wait
 * in onTheWay until they arrive, and receive hands them to the client. Once a frame's time has
 * passed, fish are posed, shots are flown and their places are noted. Time comes from fake timers,
 * so both sides stand still unless the loops advance it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { openPurse } from '../../authority/accounts/purse';
import { allGames } from '../../authority/games';
import { oneOf, seededRandom } from '../../authority/random';
import { openRoom, stepRoom } from '../../authority/rooms/open-room';
import { takeSeat } from '../../authority/rooms/seating';
import { SceneNode } from '../../engine/index';
import { driver, serverTime } from '../../v2/client/battle-driver/driver';
import { poseFish } from '../../v2/client/battle-driver/fish/pose-fish';
import { bindPart } from '../../v2/client/battle-driver/index';
import { flyShots } from '../../v2/client/battle-driver/shots/fly-shots';
import { FakeBattle } from '../../v2/client/battle-driver/testing/fake-battle';
import { KeelPymAdapter } from '../../v2/client/keel/pym';
import { calls, state } from '../../v2/client/main';
import { dispatchRoomPacket } from '../../v2/client/main/room/packets';
import type { Point } from '../../v2/src/records/geometry';
import type { PymRoomPacket } from '../../v2/src/records/pym';
import { MatchGateway } from './match';

// Shots become bare nodes, as just their places matter here. SceneNode is read when a shot is made
// and not when the mock is set up, since vitest moves the mock ahead of the imports.
vi.mock('../../v2/client/pym/cannons/projectiles', () => {
  const shot = () => ({ node: new SceneNode(), animation: { tick() {}, dispose() {} } });
  return { pymNativeProjectile: shot, pymNativeSpecialProjectile: shot };
});

const FRAME_MS = 1000 / 60;
const SECONDS = 20;
const STEP_MS = 15;
const SHOT_MS = 260;

beforeEach(() => void vi.useFakeTimers({ now: 5_000_000 }));

/**
 * For an even count this takes the upper of the two in the middle: 1, 3, 5, 9 give 5.
 */
const middle = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!;
/**
 * An empty list gives NaN, which fails the expectations below.
 */
const shareOf = (values: readonly number[], holds: (value: number) => boolean) =>
  values.filter(holds).length / values.length;

/** How far each fish swims in each frame, measured by its own usual step. */
class Strides {
  readonly all: number[] = [];
  private readonly known = new Map<string, { at: Point; steps: number[] }>();

  /**
   * Rates the fish's newest step by the median of its last 15. A step of 3 where 2 is usual counts
   * as 1.5. Nothing is counted before 15 steps are known, nor while the usual step is 0.2 or less,
   * where tiny changes would give huge ratios.
   */
  watch(id: string, { x, y }: Point): void {
    const { at = { x, y }, steps = [] } = this.known.get(id) ?? {};
    const latest = [...steps, Math.hypot(x - at.x, y - at.y)].slice(-15);
    const usual = middle(latest);
    if (latest.length === 15 && usual > 0.2) this.all.push(latest.at(-1)! / usual);
    this.known.set(id, { at: { x, y }, steps: latest });
  }
}

test('over a line of 200 ms that wavers by 50, fish glide and shots reach what they hit', async () => {
  const random = seededRandom(4);
  const { rules, published } = allGames().find((game) => game.published.sourceId === 7001)!;
  // The server's clock runs 777 seconds ahead of the client's, so mixing up the two would put
  // things far out of place.
  const serverNow = () => Date.now() + 777_000;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random }, serverNow());
  const seat = takeSeat(room, { userId: 'me', displayId: '1', nickname: 'me' }, 'mine', openPurse(1e9));
  const gateway = new MatchGateway(room, seat, 7001, serverNow);
  // 600 steps of 15 ms give the room 9 seconds of play before the client enters.
  for (let i = 0; i < 600; i++) {
    vi.advanceTimersByTime(STEP_MS);
    stepRoom(room, serverNow());
  }
  // The entry is taken from the room at this moment but installed 200 ms later, as if it had
  // crossed the line too.
  gateway.room = gateway.state(room.lastEvent);
  const adapter = new KeelPymAdapter(gateway);
  const { scene } = new FakeBattle(7001);
  bindPart();
  Object.assign(state, { route: { ...gateway.scope }, currentType: gateway.selected });
  const entry = adapter.snapshot();
  vi.advanceTimersByTime(200);
  calls.install(entry);

  const onTheWay: { at: number; packets: readonly PymRoomPacket[] }[] = [];
  // Where shots hit by the room's word, keyed by projectile id. lastSeen tells where they were
  // last drawn, and the two are joined at the end.
  const hits = new Map<string, Point>();
  const lastSeen = new Map<string, Point>();
  const strides = new Strides();
  // Starting from 0, all three are due on the first call of live.
  const due = { step: 0, shot: 0, push: 0 };
  let shown = room.lastEvent;
  const start = Date.now();

  const receive = (packet: PymRoomPacket) => {
    const { impacts = [], mechanic } = packet.event === 'impact' ? packet.body.combat : {};
    // A shot that ended without an impact is left out, having no place to compare with. Other
    // packets have no impacts here, so mechanic isn't read for them.
    for (const id of impacts[0] ? mechanic!.endedProjectileIds : []) hits.set(id, impacts[0]!);
    dispatchRoomPacket(packet);
  };
  const live = async (now: number) => {
    if (now >= due.step) {
      due.step = now + STEP_MS;
      stepRoom(room, serverNow());
    }
    // Shots are 260 ms apart, so the time can serve as a rising seq.
    if (now >= due.shot) {
      due.shot = now + SHOT_MS;
      const { x, y } = oneOf(random, [...room.fish.values()]).place;
      const order = { cannonId: '1', power: gateway.selected.powers[0]!, aimX: x, aimY: y, bulletType: 0 };
      // A free weapon that he has won may hold his cannon.
      await adapter.fire({ seq: now, ...order, pymMode: 'normal' }).catch(() => {});
    }
    if (now >= due.push) {
      due.push = now + rules.pushEveryMs;
      gateway.room = gateway.state(shown);
      // This comes after the call above, which needs the last event as of the push before; the
      // other way round it would get the newest one.
      shown = room.lastEvent;
      // Takes from 150 to 250 ms: a draw of 0.1 gives 200 - 40 = 160.
      const arrival = now + 200 + (random() * 2 - 1) * 50;
      // No push overtakes another: one drawn to arrive before the last in the queue gets that
      // one's time.
      onTheWay.push({ at: Math.max(arrival, onTheWay.at(-1)?.at ?? 0), packets: adapter.receive(gateway.room) });
    }
    while (onTheWay[0] && onTheWay[0].at <= now) onTheWay.shift()!.packets.forEach(receive);
  };

  for (let frame = 1; frame <= SECONDS * 60; frame++) {
    // Time moves by single milliseconds, so the first frames are drawn after 17, 34 and 50 ms, and
    // packets can arrive between them.
    while (Date.now() < start + frame * FRAME_MS) {
      vi.advanceTimersByTime(1);
      await live(Date.now());
    }
    // Read once, so that fish and shots are drawn for the same moment.
    const server = serverTime();
    poseFish(scene, { now: Date.now(), server, weapon: 0 });
    flyShots(server);
    for (const { data, node } of driver.fish.values()) if (node.visible) strides.watch(data.id, node);
    for (const [id, { node }] of driver.projectiles) if (node.visible) lastSeen.set(id, { x: node.x, y: node.y });
  }

  expect(shareOf(strides.all, (stride) => stride > 0.8 && stride < 1.25)).toBeGreaterThan(0.95);
  // A shot that was never seen has no last place and adds no gap.
  const gaps = [...hits].flatMap(([id, { x, y }]) => {
    const end = lastSeen.get(id);
    return end ? [Math.hypot(end.x - x, end.y - y)] : [];
  });
  // Keeps the shares below from resting on a handful of shots. About 77 are tried in the 20
  // seconds.
  expect(gaps.length).toBeGreaterThan(20);
  // Most fish are longer than that, and a shot flies 23 units in a frame.
  expect(shareOf(gaps, (gap) => gap < 70)).toBeGreaterThan(0.95);
  expect(middle(gaps)).toBeLessThan(20);
});

/*
 * Measures how long the Corvo adapter takes to receive a room state, relative to decoding the same
 * state from bytes. A fake room fills its states with fish, meters and shots, and the two steps
 * are timed one after the other in the same round. The result is the ratio of the medians along
 * with its limit; comparing them is left to the caller.
 */
import { decodeFrame, encodeFrame } from '../../../keel-client/wire-v4';
import type { AuthorityRoomState } from '../../../src/records/authority';
import { FakeGateway } from '../testing/FakeGateway';
import { FakeRoom } from '../testing/FakeRoom';
import { KeelCorvoAdapter } from './KeelCorvoAdapter';

const STATES = 1000;
const WARM_UP = 500;
const FISH = 300;
const SHOTS = 20;
/** Long enough that no state repeats the events of the one before. */
const STEP_MS = 999;

/**
 * Drops the first 500 times as warm-up, sorts the other 500 and takes index 250. The slice is a
 * copy, so the recorded order stays as it was.
 */
const median = (times: number[]): number => times.slice(WARM_UP).sort((a, b) => a - b)[(STATES - WARM_UP) >> 1]!;

/** Telling the page of a full room must cost no more than decoding its bytes. */
export async function measureCorvoReceive(): Promise<Record<string, { ratio: number; limit: number }>> {
  const room = new FakeRoom();
  const gateway = new FakeGateway(21008, {}, room.scope);
  const corvo = new KeelCorvoAdapter(gateway);
  const motion = { speed: 1.8, reverse: false, mirror: true, invert: false, zLayer: 0, rowOffset: 0 };
  const times = { bornAt: room.at, expiresAt: room.at + 20_000 };
  room.fish = Array.from({ length: FISH }, (_, index) => {
    const controllerId = `f${index}`;
    const path = { symbolId: 1 + (index % 17), pathId: 1000 + (index % 28) };
    return { id: `${controllerId}-1`, controllerId, ...path, ...times, generation: index, motion };
  });
  const meter = { enabled: true, bankUnits: '4000', bonusCumulativeRate: 10, bonusRateBase: 1 };
  room.family = { lightningStates: room.players.map(({ sessionId, seat }) => ({ sessionId, seat, ...meter })) };

  const decoding: number[] = [];
  const receiving: number[] = [];
  for (let state = 0; state < STATES; state += 1) {
    for (let shot = 0; shot < SHOTS; shot += 1) {
      // Numbers run on across states, so state 2 and shot 3 give 44, and no shot shares its number
      // with another.
      const shotSeq = 1 + state * SHOTS + shot;
      const own = { sessionId: 'session_1', seat: 1, shotSeq, balanceUnits: '900000' };
      const wager = { power: 15000, basisPower: 5000, extraBetMode: 3 };
      room.happen('launch', { ...own, ...wager, direction: { x: 0.6, y: 0.8 } });
      room.happen('impact', { ...own, captured: false, fishId: room.fish[shot]!.id, reward: '0' });
    }
    // Encoding stays outside the timed part.
    const bytes = encodeFrame(room.next(STEP_MS));
    const start = performance.now();
    const decoded = decodeFrame(bytes) as AuthorityRoomState;
    const between = performance.now();
    gateway.room = decoded;
    corvo.receive(decoded);
    receiving.push(performance.now() - between);
    decoding.push(between - start);
  }
  return { 'corvo 21008 receive / decode': { ratio: median(receiving) / median(decoding), limit: 1 } };
}

/*
 * Measures, for four sources, how long the adapter takes to receive a full room, as a share of the
 * time that decoding the same bytes takes. Each round fires 20 shots, encodes the state, and times
 * both steps on it; the medians give the ratio, which is returned with its limit of 1.
 */
import { decodeFrame, encodeFrame } from '../../../keel-client/wire-v4';
import type { AuthorityRoomState } from '../../../src/records/authority';
import { FakeVoskTable } from './testing/FakeVoskTable';

const STATES = 1500;
const WARM_UP = 1000;
const FISH = 300;
const SHOTS = 20;
/** Long enough that no state repeats the events of the one before. */
const STEP_MS = 999;

/**
 * The first 1000 times are dropped; of the other 500, sorted, the one at index 250 counts.
 */
const median = (times: number[]): number => times.slice(WARM_UP).sort((a, b) => a - b)[(STATES - WARM_UP) >> 1]!;

/** Telling the page of a full room must cost no more than decoding its bytes. */
export async function measureVoskReceive(): Promise<Record<string, { ratio: number; limit: number }>> {
  const figures: Record<string, { ratio: number; limit: number }> = {};
  for (const sourceId of [14003, 38001, 38002, 38003] as const) {
    const table = new FakeVoskTable(sourceId);
    const { room, gateway, adapter } = table;
    const fish = Array.from({ length: FISH }, (_, index) =>
      table.addFish(1 + (index % 10), { expiresAt: room.at + (STATES + 60) * STEP_MS }),
    );
    const decoding: number[] = [];
    const receiving: number[] = [];
    for (let state = 0; state < STATES; state += 1) {
      for (let shot = 0; shot < SHOTS; shot += 1) {
        // Numbers run on across the states, so no shot repeats: state 2, shot 3 is 44 and hits
        // `fish[44]`.
        const shotSeq = 1 + state * SHOTS + shot;
        const { id: fishId, symbolId } = fish[shotSeq % FISH]!;
        table.launch(shotSeq);
        room.happen('impact', { shotSeq, captured: false, fishId, symbolId });
      }
      const bytes = encodeFrame(room.next(STEP_MS));
      const start = performance.now();
      const decoded = decodeFrame(bytes) as AuthorityRoomState;
      const between = performance.now();
      gateway.room = decoded;
      adapter.receive(decoded);
      receiving.push(performance.now() - between);
      decoding.push(between - start);
    }
    figures[`vosk ${sourceId} receive / decode`] = { ratio: median(receiving) / median(decoding), limit: 1 };
  }
  return figures;
}

/*
 * Measures how long an adapter takes to receive room states, compared with decoding them from
 * MessagePack. For each of three packs it builds 200 states from a table of 300 fish, with one
 * launch and one removal before each state, and encodes them once. Six rounds then decode them all
 * and play them into a new table.
 */
import { decode, encode } from '@msgpack/msgpack';
import * as codec from '../../../keel-client/codec';
import { FakeTable } from './fake-table';

for (const source of [7001, 7003, 7004] as const) {
  const table = new FakeTable(source);
  // Fish 25, for example, goes in with 10, was born 1250 ms ago, takes path 106 and, as a multiple
  // of five, is frozen now.
  for (let i = 0; i < 300; i++) table.addFish(i % 15, { bornAt: table.room.at - i * 50, pathId: 101 + (i % 10), ...(i%5===0 && {freezeSpans: [[table.room.at-400, table.room.at+5000]]}) });
  table.receive(1100);
  const states = [];
  let shot = 0;
  for (let s = 0; s < 200; s++) {
    for (let e = 0; e < 1; e++) {
      shot++;
      table.launch(shot, { balanceUnits: '123456', shotIntervalMs: 200, speed: 900, direction: {x: 0.6, y: -0.8} });
      table.room.happen('remove', { shotSeq: shot, projectileId: `shot_${shot}`, position: { x: 1, y: 2 }, captured: false, balanceUnits: '123456', projectileEnded: true });
    }
    table.room.projectiles = Array.from({length: 20}, (_, i) => ({ sessionId: 'session_0', shotSeq: i, seat: 0, at: 1, power: 100, free: false, position: {x:1,y:2}, direction: {x: 0.6, y: 0.8}, speed: 900, projectileId: 'p'+i}));
    states.push(table.room.next(50));
  }
  console.log(source, 'events', states.at(-1)!.events.length, 'fish', states.at(-1)!.fish.length);
  const bytes = states.map((s) => encode(s));
  for (let round = 0; round < 6; round++) {
    const t0 = performance.now();
    const decoded = bytes.map((b) => decode(b) as never);
    const t1 = performance.now();
    // A new table each round keeps one round's memory from affecting the next.
    const fresh = new FakeTable(source);
    fresh.gateway.room = decoded[0];
    for (const state of decoded) fresh.adapter.receive(state);
    const t2 = performance.now();
    // Milliseconds per state, first for decoding, then for receiving; a ratio above 1 means that
    // receiving is the slower part.
    console.log((t1 - t0) / 200, (t2 - t1) / 200, 'ratio', (t2 - t1) / (t1 - t0));
  }
}

/*
 * Holds the chain figures to the clip lengths and event names that their timing depends on. Each
 * test builds the rigs afresh, picks one figure by its name and compares plain values, so no
 * drawing is looked at.
 */
import { expect, test } from 'vitest';
import { timesBlast } from '../times/rigs';
import type { Rig } from '../rig/rig';
import { bubbles } from './bubbles';
import { lightning } from './lightning';

// The client times these chains by fixed numbers of frames, and their criticals by the events.

const figure = (rigs: readonly Rig[], name: string) => rigs.find((rig) => rig.name === name)!.clips;

test.each([
  {
    name: 'Symbol_106',
    rigs: lightning,
    frames: { Move: 35, In: 67, Idle: 60, Hit: 70, Out: 21, BowChi: 116, NoBowChi: 45 },
  },
  { name: 'Symbol_107', rigs: bubbles, frames: { Move: 35, Die: 179, BowChi: 127, NoBowChi: 45 } },
])('$name performs as long as the client gives it, and leads its multiple', ({ name, rigs, frames }) => {
  const clips = figure(rigs(), name);
  // The whole map is compared, so a clip that is added, dropped or renamed fails here just as a
  // changed length does.
  expect(Object.fromEntries(Object.entries(clips).map(([label, clip]) => [label, clip.frames]))).toEqual(frames);
  const cues = ['BowChiCoin', 'TurnR1', 'Hit', 'TurnR2', 'AllDown', 'AllOut'];
  // Names and order count here; the keys that the events stand under are not checked.
  expect(Object.values(clips.BowChi!.events!)).toEqual(cues);
});

test("a firecracker's multiple finds the events that tie its phases together", () => {
  const { Idle_Critical: critical, Idle_Win: win } = figure(timesBlast(), 'Times_Coin');
  expect(Object.values(critical!.events!)).toEqual(['NumberIn', 'Hit']);
  expect(Object.values(win!.events!)).toEqual(['Out']);
});

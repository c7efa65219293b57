/*
 * Checks the boss's timeline by age: its pose, the cues between two frames, and how a freeze holds
 * its age back. Ages are in seconds and the animation runs at half that pace, so age 13 is 6.5 on
 * its clock.
 */
import { expect, test } from 'vitest';
import { abyss7001Events, abyss7001Pose, abyss7001VisualAge } from './Abyss7001Timeline';

// Age 4 is clock 2: one swim of 1.625 is over and 0.375 of the next has passed. Four swims end at
// 6.5, where the attack begins.
test.each([
  { age: -1, label: 'swim', time: 0, cycle: 0 },
  { age: 4, label: 'swim', time: 0.375, cycle: 1 },
  { age: 13, label: 'atk', time: 0, cycle: 0 },
  { age: 16.1667, label: 'swim', time: 0, cycle: 4 },
])('at $age s the boss plays "$label"', ({ age, label, time, cycle }) => {
  const pose = abyss7001Pose(age);
  expect(pose).toMatchObject({ label, cycle });
  expect(pose.time).toBeCloseTo(time, 4);
});

test('it walks and roars at its times, a cue once whatever the frames', () => {
  const heard: [string, number][] = [];
  const frame = 1 / 60;
  for (let age = frame; age < 20; age += frame) {
    for (const cue of abyss7001Events(age - frame, age)) heard.push([cue, Math.round(age * 10) / 10]);
  }
  const walks = [1.7, 3.3, 4.9, 6.5, 8.2, 9.8, 11.4, 13];
  expect(heard).toEqual([...walks.map((at) => ['walk', at]), ['roar', 14.5], ['walk', 17.8], ['walk', 19.4]]);
});

// The jump of 1.7 s would cross a step at 13 and the roar at 14.5, but it is longer than the 0.5 s
// allowed.
test.each([
  { why: 'a jump', from: 12.9, to: 14.6 },
  { why: 'a step back', from: 14.6, to: 14.4 },
  { why: 'the first frame', from: undefined, to: 14.5 },
])('$why is silent', ({ from, to }) => {
  expect(abyss7001Events(from, to)).toEqual([]);
});

// Two frozen seconds each lose 1 - 0.3 / 0.5 = 0.4, so age 10 becomes 9.2. With a factor of 1 the
// earlier delay would be divided by zero, so it counts as none.
test.each([
  { why: 'one freeze', frost: { priorDelay: 0, startedAt: 5000, until: 7000, speedFactor: 0 }, now: 8000, age: 9.2 },
  {
    why: 'an earlier one too',
    frost: { priorDelay: 1000, startedAt: 5000, until: 7000, speedFactor: 0 },
    now: 6000,
    age: 9.2,
  },
  {
    why: 'a freeze that stops nothing',
    frost: { priorDelay: 0, startedAt: 9000, until: 9000, speedFactor: 1 },
    now: 9000,
    age: 10,
  },
])('$why holds its animation back', ({ frost, now, age }) => {
  expect(abyss7001VisualAge(10, frost, now)).toBeCloseTo(age, 9);
});

/*
 * Tests the local audio port and its channels against a fake shell under fake timers. The fake
 * keeps a state for each playback in states; a test changes it and then moves the time, because
 * the port learns of an end by polling. What the shell was asked is read back through asked for
 * the polls and told for the rest.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PlayOptions, SoundPort } from '../../../engine/index';
import { registerPreparedGame } from '../files/prepared-games';
import { subgameUrl } from '../files/SceneAssets';
import { FakeShell } from '../testing/FakeShell';
import type { LocalChannel } from './LocalChannel';
import { LocalAudioPort } from './NativeLocalAudio';

const AUDIO = 'demo.TidewynLocalAudio';
const DIRECTORY = `/data/tidewyn-v2-games/7001/${'ab'.repeat(32)}`;

let shell: FakeShell;
let states: Record<string, string>;
let port: LocalAudioPort;
const own: SoundPort = { play: vi.fn(() => undefined), context: {} as AudioContext };

beforeEach(() => {
  vi.useFakeTimers();
  shell = new FakeShell();
  registerPreparedGame({ gameId: '7001', version: 'ab'.repeat(32), directory: DIRECTORY });
  states = {};
  // Playbacks are named s1, s2 and so on in the order they start. A repeat is a new playback with
  // a new name, and stop removes the state, as if the shell had forgotten it.
  let sounds = 0;
  shell.classes[AUDIO] = (method, id = '') => {
    if (method === 'states') return JSON.stringify(states);
    if (method === 'stop') delete states[id];
    if (!method.startsWith('play')) return undefined;
    states[`s${++sounds}`] = 'playing';
    return `s${sounds}`;
  };
  port = new LocalAudioPort(shell.createClass(AUDIO), own);
});
afterEach(() => void vi.useRealTimers());

const play = (options: Partial<PlayOptions> = {}, file = 'shot.mp3') => {
  const ended = vi.fn();
  const channel = port.play(subgameUrl(7001, file), { loops: 1, volume: 0.5, ended, ...options }) as LocalChannel;
  return { channel, ended };
};
/**
 * Counts the polls; told leaves them out and drops the class name, so its rows begin with the
 * method.
 */
const asked = () => shell.called.filter(([, method]) => method === 'states').length;
const told = () => shell.called.filter(([, method]) => method !== 'states').map((call) => call.slice(1));

test('a sound of a package is played by the shell until it ends, twice where it is asked for', () => {
  const { channel, ended } = play({ loops: 2 });
  // After the path come endless, a fixed 0, volume, speed and whether it starts paused.
  expect(told()).toEqual([['play', `${DIRECTORY}/shot.mp3`, '0', '0', '0.5', '1', '0']]);
  states.s1 = 'ended';
  // One poll at the pace for sounds that end. The first of two loops is over, so the same channel
  // plays on under a new name.
  vi.advanceTimersByTime(120);
  expect([channel.id, channel.stopped]).toEqual(['s2', false]);
  channel.muted = true;
  channel.muted = false;
  expect(told().slice(-2)).toEqual([
    ['volume', 's2', '0'],
    ['volume', 's2', '0.5'],
  ]);
  states.s2 = 'ended';
  vi.advanceTimersByTime(120);
  expect([channel.stopped, ended.mock.calls.length]).toEqual([true, 1]);
  // The last channel to leave also clears the polling timer.
  expect(vi.getTimerCount()).toBe(0);
});

test('the shell is asked often only while a sound has an end', () => {
  const music = play({ loops: 0 }, 'sea.mp3').channel;
  vi.advanceTimersByTime(1200);
  // Music alone is polled each 600 ms: 1200 / 600 = 2.
  expect(asked()).toBe(2);
  const { channel } = play();
  vi.advanceTimersByTime(1200);
  // One sound with an end sets the pace for all: 1200 / 120 = 10 more polls, 12 in total.
  expect(asked()).toBe(12);
  channel.stop();
  vi.advanceTimersByTime(1200);
  // Back at the slow pace, 2 more make 14.
  expect(asked()).toBe(14);
  music.stop();
  expect(vi.getTimerCount()).toBe(0);
});

test.each<[string, () => void]>([
  ['fails', () => void (states.s1 = 'failed')],
  ['is gone', () => void delete states.s1],
])('a sound that %s is a stopped one', (_, spoil) => {
  const { channel, ended } = play();
  spoil();
  vi.advanceTimersByTime(120);
  expect([channel.stopped, ended.mock.calls.length]).toEqual([true, 1]);
});

test('one answer that fails ends no music', () => {
  const music = play({ loops: 0 }, 'sea.mp3').channel;
  const { channel } = play();
  const audio = shell.classes[AUDIO]!;
  // The shell now answers nothing at all, the poll included. The shot counts as over, while the
  // endless music is left alone.
  shell.classes[AUDIO] = () => undefined;
  vi.advanceTimersByTime(120);
  shell.classes[AUDIO] = audio;
  // With the shot gone the pace is 600 ms again, so this brings the music one good answer.
  vi.advanceTimersByTime(600);
  expect([music.stopped, channel.stopped]).toEqual([false, true]);
});

test('a hidden app is silent, and its music goes on when it shows again', () => {
  play({ loops: 0 }, 'sea.mp3');
  play({ loops: 0 }, 'wind.mp3').channel.pause();
  port.silence(true);
  // A sound with an end is not started while hidden; the music below is, but paused, hence its
  // last setting '1'.
  expect(play().channel).toBeUndefined();
  play({ loops: 0 }, 'battle.mp3');
  port.silence(false);
  // Wind was paused by its own player before the app was hidden, so neither hiding nor showing
  // touches s2.
  expect(told().map(([method, id, ...settings]) => [method, id, settings.at(-1)])).toEqual([
    ['play', expect.stringContaining('sea'), '0'],
    ['play', expect.stringContaining('wind'), '0'],
    ['pause', 's2', undefined],
    ['pause', 's1', undefined],
    ['play', expect.stringContaining('battle'), '1'],
    ['resume', 's1', undefined],
    ['resume', 's3', undefined],
  ]);
});

test('what the shell refuses makes no sound, and what lies elsewhere is not its business', () => {
  // An empty name means that nothing plays: the channel is stopped from its constructor on, and
  // play returns undefined.
  shell.classes[AUDIO] = () => '';
  expect(play().channel).toBeUndefined();
  port.play('/sounds/click.wav', { loops: 1, volume: 1, ended: () => {} });
  expect(own.play).toHaveBeenCalledOnce();
});

test('an app that holds all its files plays the shared ones from its package, and no others', () => {
  // Made for its effect on the build setting; port and told still use the shell from beforeEach.
  new FakeShell({ embeddedSubgames: true });
  const options = { loops: 1, volume: 1, ended: () => {} };
  port.play('https://harbour.test/fishing/audio/GoldJump.mp3', options);
  expect(told().at(-1)?.slice(0, 2)).toEqual(['playAsset', 'tidewyn-games/files/fishing/audio/GoldJump.mp3']);
  expect(port.play('https://harbour.test/other.mp3', options)).toBeUndefined();
  expect(port.context).toBeUndefined();
});

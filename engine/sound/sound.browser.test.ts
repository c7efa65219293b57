/*
 * Runs `Sound` and its web audio port in a real browser, on tones made in memory instead of files.
 * The url itself describes the tone, and `asked` records each request, so a test can tell a sound
 * kept in memory from one that was loaded again. Spies on `start` show when a source really
 * begins, and a mocked clock settles which sounds count as simultaneous. Every test gets a new
 * `Sound`, and with it a new port with empty memory.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, Sound } from '..';

/** A tone of 16-bit samples, quiet unless it is told otherwise. */
function wave(seconds: number, volume = 0.01, rate = 8000): ArrayBuffer {
  // The header takes 44 bytes and each sample two: 0.1 seconds at 8000 a second are 800 samples,
  // so 1644 bytes in all.
  const samples = Math.round(seconds * rate);
  const view = new DataView(new ArrayBuffer(44 + samples * 2));
  const word = (at: number, text: string) =>
    [...text].forEach((each, index) => view.setUint8(at + index, each.charCodeAt(0)));
  word(0, 'RIFF');
  // Counts what follows the first eight bytes: the other 36 of the header and the samples.
  view.setUint32(4, 36 + samples * 2, true);
  word(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  word(36, 'data');
  view.setUint32(40, samples * 2, true);
  for (let index = 0; index < samples; index++)
    view.setInt16(44 + index * 2, Math.sin(index / 3) * volume * 32767, true);
  return view.buffer;
}

/** Patient with a busy machine. */
const soon = (check: () => void) => vi.waitFor(check, { timeout: 8000, interval: 10 });

let sound: Sound;
const asked: string[] = [];

beforeEach(() => {
  sound = new Sound();
  asked.length = 0;
  assets.source = {
    async bytes(url) {
      asked.push(url);
      if (url === 'missing') throw new Error('404');
      // '0.5 0.9' is half a second at volume 0.9. '0.2' names no volume, and `undefined` lets the
      // default of `wave` apply.
      const [seconds, volume] = url.split(' ');
      return wave(Number(seconds), volume === undefined ? undefined : Number(volume));
    },
  };
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a channel reads stopped after its natural end, and its file is loaded once', async () => {
  const ended = vi.fn();
  const first = sound.play('0.1', { ended })!;
  expect(first.stopped).toBe(false);
  await soon(() => expect(first.stopped).toBe(true));
  expect(ended).toHaveBeenCalledOnce();
  const second = sound.play('0.1', { loops: 2, ended })!;
  const began = performance.now();
  await soon(() => expect(second.stopped).toBe(true));
  // Two runs of 0.1 seconds take about 200 ms. The bound lies above a single run and leaves some
  // slack below two.
  expect(performance.now() - began).toBeGreaterThan(150);
  expect(asked).toEqual(['0.1']);
});

test('a missing sound ends quietly', async () => {
  const ended = vi.fn();
  const channel = sound.play('missing', { ended })!;
  await soon(() => expect(ended).toHaveBeenCalledOnce());
  expect(channel.stopped).toBe(true);
  // The failed load stays in the port's memory for `RETRY_MS`, so this second try finds it there
  // and asks for nothing.
  sound.play('missing');
  expect(asked).toEqual(['missing']);
});

test('of all that is asked for while its file is on its way, the latest is heard', async () => {
  const begun = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  const clock = vi.spyOn(performance, 'now');
  // Shots 200 ms apart are outside `APART_MS`, so each reaches the port. There each new one ends
  // the one that still waits for the same file.
  const shots = [1000, 1200, 1400].map((now) => {
    clock.mockReturnValue(now);
    return sound.play('0.2')!;
  });
  expect(shots.map(({ stopped }) => stopped)).toEqual([true, true, false]);
  await soon(() => expect(shots[2]!.stopped).toBe(true));
  expect(begun).toHaveBeenCalledOnce();
});

test('a paused channel goes on where it was, and a stopped one tells nobody', async () => {
  const ended = vi.fn();
  const channel = sound.play('0.8', { ended })!;
  await soon(() => expect(sound.context!.currentTime).toBeGreaterThan(0.1));
  channel.pause();
  // Longer than the whole sound of 0.8 seconds: a channel that ran on through its pause would have
  // ended by now.
  await new Promise((resolve) => setTimeout(resolve, 900));
  expect([channel.paused, channel.stopped]).toEqual([true, false]);
  channel.resume();
  await soon(() => expect(ended).toHaveBeenCalledOnce());
  const other = sound.play('0.1', { ended })!;
  other.stop();
  // `resume` must not revive a stopped channel. The wait below outlasts its 0.1 seconds, so a late
  // call of `ended` would be counted.
  other.resume();
  expect(other.stopped).toBe(true);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(ended).toHaveBeenCalledOnce();
});

test('sounds that begin together are one, except for those whose end is waited for', () => {
  const clock = vi.spyOn(performance, 'now').mockReturnValue(1000);
  expect(sound.play('1')).toBeDefined();
  // Both are swallowed: one as loud as the first, and one quieter. A louder one would be played,
  // as `hasJustBegun` looks for a volume at least as high.
  expect([sound.play('1'), sound.play('1', { volume: 0.5 })]).toEqual([undefined, undefined]);
  for (const options of [{ ended: () => {} }, { loops: 0 }]) expect(sound.play('1', options)).toBeDefined();
  // Exactly 40 ms later is no longer less than `APART_MS`, so the sound begins anew.
  clock.mockReturnValue(1040);
  expect(sound.play('1')).toBeDefined();
  sound.stopAll();
});

test.each([
  { why: 'too many loud sounds are turned down', voices: ['0.5 0.9', '0.51 0.9', '0.52 0.9'], from: 0.6, to: 1 },
  { why: 'one sound is as loud as it was made', voices: ['0.5 0.5'], from: 0.49, to: 0.51 },
])('$why', async ({ voices, from, to }) => {
  const context = new OfflineAudioContext(1, 24_000, 48_000);
  // A plain function, as an arrow can't be called with `new`; the object it returns becomes the
  // result. The port makes its context at the first use, so the stub is still in time here.
  vi.stubGlobal('AudioContext', function () {
    return context;
  });
  const begun = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  // The lengths differ only to give different urls, since equal ones would count as one sound.
  // Three tones of 0.9 in step would add up to 2.7 without the limiter.
  for (const voice of voices) sound.play(voice);
  await soon(() => expect(begun).toHaveBeenCalledTimes(voices.length));
  const samples = (await context.startRendering()).getChannelData(0);
  const peak = samples.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  expect(peak).toBeGreaterThan(from);
  expect(peak).toBeLessThan(to);
});

test('a hidden page sleeps through what happens, and its music goes on afterwards', async () => {
  // Reading `context` creates it and makes the port listen for `visibilitychange`, so this has to
  // come before the page is hidden.
  const { context } = sound;
  await context!.resume();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  await soon(() => expect(context!.state).toBe('suspended'));
  expect(sound.play('0.1')).toBeUndefined();
  const music = sound.music('1')!;
  await new Promise((resolve) => setTimeout(resolve, 100));
  // Music may be loaded and begun while the context is suspended, but must not wake it. Its time
  // stands still, so the track waits at its start.
  expect([context!.state, music.stopped]).toEqual(['suspended', false]);
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  await soon(() => expect(context!.state).toBe('running'));
  sound.stopAll();
});

test('what was heard longest ago leaves the memory when much else is heard', async () => {
  const begun = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  // Fifteen megabytes each.
  for (const [i, url] of ['80', '81', '82', '80', '82'].entries()) {
    sound.play(url);
    await soon(() => expect(begun).toHaveBeenCalledTimes(i + 1));
  }
  sound.stopAll();
  // At a context rate of 48,000, '80' takes 80 × 48,000 × 4 bytes, about 15.4 MB, so two sounds
  // fit into `MOST_BYTES`. '82' drives out '80', which is loaded again and drives out '81'; '82'
  // is still there at the end.
  expect(asked).toEqual(['80', '81', '82', '80']);
});

test('music drives no other sound out of memory', async () => {
  const begun = vi.spyOn(AudioBufferSourceNode.prototype, 'start');
  const shots = ['10', '11'];
  // Some thirty megabytes.
  for (const [i, url] of [...shots, '150', ...shots].entries()) {
    if (url === '150') sound.music(url);
    else sound.play(url);
    await soon(() => expect(begun).toHaveBeenCalledTimes(i + 1));
  }
  sound.stopAll();
  // At 48,000 the track takes 28.8 MB. Kept beside the shots' 1.9 and 2.1 MB it would pass 32 MB
  // and cost '10' its place, but endless sounds above `MUSIC_BYTES` are dropped once decoded.
  expect(asked).toEqual([...shots, '150']);
});

test('one track of music at a time: the same one goes on, another replaces it', () => {
  const first = sound.music('1', 0.5)!;
  expect(sound.music('1', 0.25)).toBe(first);
  expect(first.volume).toBeCloseTo(0.25);
  const second = sound.music('2')!;
  expect([first.stopped, second.stopped]).toEqual([true, false]);
  const shot = sound.play('1')!;
  sound.stopAll();
  expect([second.stopped, shot.stopped]).toEqual([true, true]);
  // `stopAll` has forgotten the track, so the same url gets a new channel.
  expect(sound.music('2')).not.toBe(second);
  sound.music(undefined);
});

test('a port that throws leaves the game without that sound', () => {
  // This port has no `context` either, so `focused` has nothing to resume.
  sound.port = {
    play() {
      throw new Error('no device');
    },
  };
  expect(sound.play('1')).toBeUndefined();
  expect(sound.music('1')).toBeUndefined();
  expect(() => sound.focused()).not.toThrow();
});

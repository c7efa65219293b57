import { beforeEach, expect, test, vi } from 'vitest';
import { assets, Sound } from '..';

/** A quiet tone of 16-bit samples. */
function wave(seconds: number, rate = 8000): ArrayBuffer {
  const samples = Math.round(seconds * rate);
  const view = new DataView(new ArrayBuffer(44 + samples * 2));
  const word = (at: number, text: string) =>
    [...text].forEach((each, index) => view.setUint8(at + index, each.charCodeAt(0)));
  word(0, 'RIFF');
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
  for (let index = 0; index < samples; index++) view.setInt16(44 + index * 2, Math.sin(index / 3) * 300, true);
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
      return wave(Number(url));
    },
  };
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
  expect(performance.now() - began).toBeGreaterThan(150);
  expect(asked).toEqual(['0.1']);
});

test('a missing sound ends quietly', async () => {
  const ended = vi.fn();
  const channel = sound.play('missing', { ended })!;
  await soon(() => expect(ended).toHaveBeenCalledOnce());
  expect(channel.stopped).toBe(true);
  sound.play('missing');
  expect(asked).toEqual(['missing']);
});

test('a paused channel goes on where it was, and a stopped one tells nobody', async () => {
  const ended = vi.fn();
  const channel = sound.play('0.8', { ended })!;
  await soon(() => expect(sound.context!.currentTime).toBeGreaterThan(0.1));
  channel.pause();
  await new Promise((resolve) => setTimeout(resolve, 900));
  expect([channel.paused, channel.stopped]).toEqual([true, false]);
  channel.resume();
  await soon(() => expect(ended).toHaveBeenCalledOnce());
  const other = sound.play('0.1', { ended })!;
  other.stop();
  other.resume();
  expect(other.stopped).toBe(true);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(ended).toHaveBeenCalledOnce();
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
  expect(sound.music('2')).not.toBe(second);
  sound.music(undefined);
});

test('a port that throws leaves the game without that sound', () => {
  sound.port = {
    play() {
      throw new Error('no device');
    },
  };
  expect(sound.play('1')).toBeUndefined();
  expect(sound.music('1')).toBeUndefined();
  expect(() => sound.focused()).not.toThrow();
});

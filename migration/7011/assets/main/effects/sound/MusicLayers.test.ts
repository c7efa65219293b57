/*
 * Checks the layering of songs with plain objects whose fades take effect at once, so that
 * sourceVolume tells right after each call which song is heard.
 */
import { expect, test } from 'vitest';
import { MusicLayers, type Song } from './MusicLayers';

const song = (id: number, order: number): Song & { plays: boolean } => ({
  soundTableData: { id, order },
  sourceVolume: 1,
  plays: true,
  fadeIn() {
    this.sourceVolume = 1;
  },
  fadeOut() {
    this.sourceVolume = 0;
  },
  stop() {
    this.plays = false;
  },
});

test('the highest song is heard, and those below come back when it ends', () => {
  const music = new MusicLayers();
  const [sea, boss, board] = [song(1, 1), song(2, 2), song(3, 3)];
  const heard = () => [sea, boss, board].map(({ sourceVolume }) => sourceVolume);
  // The boss comes last but below the board: begin sets its volume to 0 and returns before any
  // fade, so the order stays 3.
  for (const each of [sea, board, boss]) music.begin(each);
  expect([music.order, ...heard()]).toEqual([3, 0, 0, 1]);
  // One that waits goes without a sound.
  music.stop(boss.soundTableData);
  expect([music.order, boss.plays, ...heard()]).toEqual([3, false, 0, 0, 1]);
  music.end(board);
  expect([music.order, sea.sourceVolume]).toEqual([1, 1]);
  music.stop(sea.soundTableData);
  expect([music.order, music.songs]).toEqual([-1, []]);
});

test('a song that was replaced leaves its successor alone', () => {
  const music = new MusicLayers();
  const [first, second] = [song(1, 1), song(2, 1)];
  music.begin(first);
  expect(music.begin(second)).toBe(first);
  // Layer 1 now holds the song with id 2, so a stop for id 1 finds no match.
  expect(music.stop(first.soundTableData)).toBeUndefined();
  // Nothing is removed here; the second song is faded out and in again as the highest left, and
  // ends at 1.
  music.end(first);
  expect([first.plays, second.plays, second.sourceVolume, music.order]).toEqual([false, true, 1, 1]);
});

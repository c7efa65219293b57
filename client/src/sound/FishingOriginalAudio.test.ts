/*
 * Runs the audio player against a fake sound port that records each channel it hands out, so the
 * tests read what would be heard from `played`. Every test gets a new player, still locked, and
 * has to unlock it by `unlock` or `click` before anything sounds. Music and cues land in the same
 * list, in the order they began.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sound, type SoundChannel } from '../../../engine';
import * as host from '../platform/RuntimeHost';
import { FishingOriginalAudio } from './FishingOriginalAudio';

interface Played extends SoundChannel {
  url: string;
  end(): void;
}

let played: Played[];
/**
 * While true, the port returns no channel, as when a sound can't be started.
 */
let refused: boolean;
let audio: FishingOriginalAudio;
/**
 * Taken once, before any test swaps the port, so that it can be put back.
 */
const { port } = sound;

beforeEach(() => {
  played = [];
  refused = false;
  audio = new FishingOriginalAudio();
  sound.port = {
    play(url, { volume, ended }) {
      if (refused) return undefined;
      const channel = {
        url,
        volume,
        paused: false,
        stopped: false,
        pause: () => {},
        resume: () => {},
        stop: () => void (channel.stopped = true),
        // Reports a natural end to the player; `stop` only marks the channel.
        end: () => ended(),
      };
      played.push(channel);
      return channel;
    },
  };
});
afterEach(() => {
  audio.dispose();
  sound.port = port;
  vi.restoreAllMocks();
});

const sounding = () => played.filter(({ stopped }) => !stopped).map(({ url }) => url);
const CITY = 'sounds/sea.mp3';
const BOSS = 'fishing/audio/bgm_boss.mp3';

test('nothing sounds before the first gesture; then the music of the screen does', () => {
  audio.scene('scene_mutiple_1');
  expect(audio.cue('ui_click')).toBe(false);
  expect(audio.click()).toBe(true);
  expect(sounding()).toEqual([CITY, 'sounds/click.mp3']);
  audio.setMusic('bgm_city');
  audio.setMusic('no such music');
  expect(played).toHaveLength(2);
  // Boss and tide are both asked for, and the boss music wins.
  audio.scene('scene_mutiple_1', true, true);
  expect(sounding()).toEqual(['sounds/click.mp3', BOSS]);
});

test('sounds of a group keep their distance', () => {
  audio.unlock();
  // The pause is 100 ms: 1099 is 99 after the first and refused, 1100 is exactly 100 and passes.
  // NaN is refused outright.
  const at = [1000, 1099, 1100, NaN].map((now) => audio.cue('GoldJump', now));
  expect(at).toEqual([true, false, true, false]);
  expect(audio.diagnostics.map((record) => record.at)).toEqual([1000, 1100]);
});

test('shots and other cues have room of their own, and an ended sound makes room', () => {
  audio.unlock();
  for (let shots = 0; shots < 30; shots++) audio.fire(1);
  expect(played).toHaveLength(24);
  for (let cues = 0; cues < 70; cues++) audio.cue('skill_4');
  expect(played).toHaveLength(24 + 64);
  played[0]!.end();
  // The laser borrows the sound of skill_4 but takes the room of shots, where one of 24 has just
  // come free.
  audio.fire(1, 'laser');
  expect(played.at(-1)!.url).toBe('sounds/heavyShot.mp3');
  expect(played).toHaveLength(24 + 64 + 1);
  expect(audio.diagnostics).toHaveLength(32);
});

test('a hidden client is silent, and its music begins anew when it is seen again', () => {
  // Has to be in place before `unlock`, since the listener registered there is the one that
  // `change` calls.
  const listen = vi.spyOn(host.hostDocumentEvents, 'addEventListener');
  const hidden = vi.spyOn(host, 'isHidden').mockReturnValue(false);
  audio.unlock();
  const change = () => listen.mock.calls[0]![1]({ type: 'visibilitychange' } as never);
  audio.setMusic('bgm_city');
  hidden.mockReturnValue(true);
  change();
  expect(sounding()).toEqual([]);
  hidden.mockReturnValue(false);
  change();
  expect(sounding()).toEqual([CITY]);
  audio.suspend();
  change();
  expect(sounding()).toEqual([]);
});

test('levels follow the player, and moving one ends the silence', () => {
  audio.unlock();
  audio.setMusic('bgm_city');
  audio.cue('skill_4');
  audio.setEffectLevel(0.2);
  expect(played.map(({ volume }) => volume)).toEqual([0.35, 0.2]);
  audio.setMuted(true);
  expect([sounding(), audio.musicLevel, audio.effectLevel]).toEqual([[], 0, 0]);
  // NaN is dropped before it can end the silence; the 2 below is cut to 1 and does end it.
  audio.setMusicLevel(NaN);
  expect(audio.isMuted).toBe(true);
  audio.setMusicLevel(2);
  expect([sounding(), audio.musicLevel, audio.effectLevel]).toEqual([[CITY], 1, 0.2]);
});

test('music that could not start waits for the next gesture', () => {
  refused = true;
  audio.unlock();
  audio.setMusic('bgm_city');
  refused = false;
  // The port would play again by now, but the failed try still blocks. Only the wish changes, so
  // the next gesture starts the boss music.
  audio.setMusic('bgm_boss');
  expect(played).toEqual([]);
  audio.unlock();
  expect(sounding()).toEqual([BOSS]);
});

/*
 * Checks the player's sound settings and the choice of a pack's sounds without playing any. Plain
 * objects with a volume and a stopped flag serve as channels, and a map serves as the storage.
 * Most tests make settings of their own; the one for playTracked has to use the shared instance,
 * whose state outlives it.
 */
import { expect, test, vi } from 'vitest';
import { playTracked, pymAudioSettings, PymAudioSettings } from './PymAudioSettings';
import { pymSeasonWinSounds, resolvePymSoundResource } from './PymSeasonAudio';

const KEY = 'tidewyn.pym.audio.v1';

function storage(value?: object) {
  const items = new Map(value ? [[KEY, JSON.stringify(value)]] : []);
  return {
    getItem: (key: string) => items.get(key),
    setItem: vi.fn((key: string, text: string) => void items.set(key, text)),
  };
}
const channel = () => ({ volume: 1, stopped: false });

test.each([
  [
    { schema: 2, music: 0.5, muted: true },
    { music: 1, effects: 1, muted: false },
  ],
  [
    { schema: 1, music: 1.7, effects: '0', muted: 'yes' },
    { music: 1, effects: 1, muted: false },
  ],
  [
    { schema: 1, music: 0.25, effects: 0, muted: true },
    { music: 0.25, effects: 0, muted: true },
  ],
])('stored %j reads as %j', (stored, value) => expect(new PymAudioSettings(storage(stored)).snapshot()).toEqual(value));

test('a change reaches playing sounds, listeners and the storage, and only a change', () => {
  const store = storage();
  const settings = new PymAudioSettings(store);
  const heard = vi.fn();
  // It subscribes first and so is called first: its error must not keep the next listener from
  // hearing.
  settings.subscribe(() => {
    throw new Error('a broken listener');
  });
  settings.subscribe(heard);
  const [music, effect] = [settings.track(channel(), 'music', 0.5), settings.track(channel(), 'effects')];
  settings.set({ muted: false });
  expect(store.setItem).not.toHaveBeenCalled();
  settings.set({ muted: true });
  expect([music.volume, effect.volume]).toEqual([0, 0]);
  settings.set({ muted: false, music: 0.5 });
  // Music has its own 0.5 times the gain 0.5; the effect has 1 times 1.
  expect([music.volume, effect.volume]).toEqual([0.25, 1]);
  expect(heard).toHaveBeenCalledTimes(2);
  expect(new PymAudioSettings(store).snapshot().music).toBe(0.5);
});

test('a muted sound is silent from its first moment, and comes back with the switch', () => {
  const settings = pymAudioSettings();
  settings.set({ muted: true, effects: 0.5 });
  const begun = vi.fn((volume: number) => ({ volume, stopped: false }));
  const shot = playTracked({ id: 1, volume: 0.8 }, begun);
  expect(begun).toHaveBeenCalledWith(0);
  settings.set({ muted: false });
  // A row without a type counts as an effect: 0.8 times the gain 0.5.
  expect(shot.volume).toBe(0.4);
  // Later users of the shared settings would otherwise get the halved gain.
  settings.set({ effects: 1 });
});

test('of more than 256 sounds the first effects are forgotten, never music', () => {
  const settings = new PymAudioSettings();
  const music = settings.track(channel(), 'music');
  const effects = Array.from({ length: 257 }, () => settings.track(channel(), 'effects'));
  settings.set({ muted: true });
  // The music and 257 effects make 258, two over the limit, so the two oldest effects are dropped.
  // Muting no longer reaches them and they keep their volume.
  expect([music, ...effects].filter(({ volume }) => volume > 0)).toEqual(effects.slice(0, 2));
});

/**
 * "Nian" has one season and is found without a holiday, "Moon" has two and stays unclear. The plus
 * in "A+B" must be matched literally.
 */
const resources = { Win_cn: 'a', 'Nian@base_mp3': 'b', 'Moon@x_mp3': 'c', 'Moon@y_mp3': 'd', 'A+B@x': 'e' };
test.each([
  ['Win_{0}', { lang: 'cn' }, 'a'],
  ['Win_{0}', {}, undefined],
  ['Nian@{1}', { holiday: 'base' }, 'b'],
  ['Nian@{1}', {}, 'b'],
  ['Moon@{1}', {}, undefined],
  ['A+B@{1}', {}, 'e'],
  ['.+@{1}', {}, undefined],
])('the sound "%s" with the words %j is at %s', (name, words, url) => {
  expect(resolvePymSoundResource(resources, name, words)).toBe(url);
});

// Multiples of 50 and 300 are the lowest of their ranges and count as inside. A cue without a
// range, as for 900, needs no multiple.
test.each([
  [7003, 'dragon7003_902', 120, [9003]],
  [7003, 'dragon7003_902', 40, []],
  [7003, 'dragon7003_902', 300, [9003]],
  [7003, 'dragon7004_902', 120, []],
  [7004, 'dragon7004_903', 50, [9004]],
  [7003, 'dragon7003_900', undefined, [9001]],
  [7001, 'dragon7001_902', 120, []],
])('in %i, %s caught at %j plays %j', (pack, species, multiple, sounds) => {
  const capture = { species, reward: 5, payout: { multiple } };
  expect(pymSeasonWinSounds(pack, {}, capture).map(({ soundID }) => soundID)).toEqual(sounds);
  expect(pymSeasonWinSounds(pack, {}, { ...capture, reward: 0 })).toEqual([]);
  // A pack's own table replaces the built-in rows even where it plans nothing.
  expect(pymSeasonWinSounds(pack, { WinEffectSet: [{ id: 902, MN_060: 'null' }] }, capture)).toEqual([]);
});

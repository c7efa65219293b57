/*
 * Checks that both ways of replacing a member give back the earlier one after success or a throw,
 * on an inherited method and an own field.
 */
import { expect, test } from 'vitest';
import { replaceMember, withMember } from './replace';

class Audio {
  volume = 1;
  play() {
    return 'own';
  }
}
const silent = () => 'silent';

test('a member is another for one call, also when that fails', () => {
  const audio = new Audio();
  expect(withMember(audio, 'play', silent, () => audio.play())).toBe('silent');
  const spoil = () => {
    audio.volume = 5;
    throw new Error('spoilt');
  };
  expect(() => withMember(audio, 'volume', 0, spoil)).toThrow('spoilt');
  // `play` must be missing from the keys: restoring deletes the cover instead of writing the
  // prototype's method onto the instance.
  expect([audio.play(), audio.volume, Object.keys(audio)]).toEqual(['own', 1, ['volume']]);
});

test('a member is another until it is taken back, unless somebody else has replaced it since', () => {
  const audio = new Audio();
  const restore = replaceMember(audio, 'play', silent);
  const loud = () => 'loud';
  audio.play = loud;
  restore();
  expect(audio.play()).toBe('loud');
  audio.play = silent;
  // The first call used the restorer up, so even its own value now stays.
  restore();
  expect(audio.play()).toBe('silent');
});

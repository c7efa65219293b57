/*
 * Puts a fake port under the engine's sound, which notes the volume that a sound begins with and
 * hands back a plain channel, so that the mute switch can be checked without real audio.
 */
import { afterEach, expect, test } from 'vitest';
import { sound, type SoundChannel } from '../../../engine/index';
import { AudioClip } from '../assets/asset';
import { Node } from '../node/node';
import { AudioSource } from './audio-source';

const { port } = sound;
// The switch and the port are shared by the whole module and would reach into later tests.
afterEach(() => {
  AudioSource.muted = false;
  sound.port = port;
});

test('what is muted is silent from its first moment, and comes back with the switch', () => {
  const begun: number[] = [];
  const channels: SoundChannel[] = [];
  sound.port = {
    play(_, { volume }) {
      begun.push(volume);
      const channel = { volume, paused: false, stopped: false, pause() {}, resume() {}, stop() {} };
      channels.push(channel);
      return channel;
    },
  };
  const source = new Node('speaker').addComponent(AudioSource);
  source.volume = 0.5;
  source.clip = Object.assign(new AudioClip(), { url: 'song' });
  AudioSource.muted = true;
  source.play();
  source.playOneShot(Object.assign(new AudioClip(), { url: 'shot' }), 0.4);
  expect(begun).toEqual([0, 0]);
  AudioSource.muted = false;
  // The single shot comes back at 0.5 * 0.4 = 0.2.
  expect(channels.map(({ volume }) => volume)).toEqual([0.5, 0.2]);
});

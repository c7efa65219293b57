import type { M7011ClipParticles, M7011NodeTracks } from '../../../v2/src/packages/model/motion/clip';
import { sampleKeysInto } from '../../../v2/src/packages/model/motion/key-track';
import type { Node } from '../node/node';
import { ParticleSystem } from '../particles/particle-system';
import type { Binding } from './bindings';

const NONE: readonly number[] = [];
const numbers: number[] = [];

/** A bone that moves, turns and grows. What its clip lacks stays as it is. */
export function bindBone(node: Node | null, { position, rotation, scale }: M7011NodeTracks): Binding[] {
  if (!node) return [];
  return [
    (seconds) => {
      if (position) {
        sampleKeysInto(position, seconds, NONE, false, numbers);
        node.setPosition(numbers[0]!, numbers[1], numbers[2]);
      }
      if (rotation) {
        sampleKeysInto(rotation, seconds, NONE, true, numbers);
        node.setRotation(numbers[0]!, numbers[1], numbers[2], numbers[3]);
      }
      if (scale) {
        sampleKeysInto(scale, seconds, NONE, false, numbers);
        node.setScale(numbers[0]!, numbers[1], numbers[2]);
      }
    },
  ];
}

/** Particles that come during a part of the clip. Its times are those of playing, in milliseconds. */
export function bindParticles(node: Node | null, { begin, end }: M7011ClipParticles, speed: number): Binding[] {
  const system = node?.getComponent(ParticleSystem);
  if (!system) return [];
  const [from, to] = [begin, end].map((ms) => (ms * speed) / 1000) as [number, number];
  let isOn = false;
  return [
    (seconds) => {
      const comes = seconds >= from && seconds < to;
      if (comes === isOn) return;
      isOn = comes;
      if (comes) system.play();
      else system.stopEmitting();
    },
  ];
}

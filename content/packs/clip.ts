import type { Recording } from '../rig/movie';
import type { Rig } from '../rig/rig';

type Options = Partial<Pick<Recording, 'room' | 'hold' | 'shift'>>;

/** A painted figure as a movie clip at thirty frames a second. */
export const clipOf = (name: string, rig: Rig, { room = 120, hold = 1, shift = [0, 0] }: Options = {}): Recording => ({
  name,
  rig,
  labels: Object.keys(rig.clips),
  frameRate: 30,
  room,
  hold,
  shift,
});

import { Film, type SceneNode } from '../../../../../engine/index';
import type { DisplayFactory } from './display-factory';

/** Frames in a second of film: as many as most screens show. */
export const FILM_RATE = 60;
/** Longer animations play live. They are rare, and their films would take much memory. */
const LONGEST_SECONDS = 3;
/** The runtime takes an animation's very end for its beginning. */
const BEFORE_THE_END = 1e-4;

export interface FilmedAnimation {
  /** Its last frame shows the end, which a loop never comes to. */
  readonly film: Film;
  readonly seconds: number;
}

const known = new WeakMap<DisplayFactory, Map<string, FilmedAnimation | undefined>>();

/** An animation on film, made when it is first asked for. Nothing where it has to be played live. */
export function filmOf(
  factory: DisplayFactory,
  skeleton: string,
  name: string,
  label: string,
): FilmedAnimation | undefined {
  let films = known.get(factory);
  if (!films) known.set(factory, (films = new Map()));
  const key = JSON.stringify([skeleton, name, label]);
  if (!films.has(key)) films.set(key, record(factory, skeleton, name, label));
  return films.get(key);
}

function record(factory: DisplayFactory, skeleton: string, name: string, label: string): FilmedAnimation | undefined {
  const armature = factory.buildArmature(name, skeleton);
  const state = armature?.animation.gotoAndStopByTime(label);
  if (!armature || !state) return undefined;
  const seconds = state.totalTime;
  const node = armature.display as SceneNode;
  const pose = (frame: number) => {
    state.currentTime = Math.max(0, Math.min(frame / FILM_RATE, seconds - BEFORE_THE_END));
    armature.advanceTime(0);
  };
  const film = seconds > LONGEST_SECONDS ? undefined : Film.record(node, Math.ceil(seconds * FILM_RATE) + 1, pose);
  armature.dispose();
  node.destroy();
  return film && { film, seconds };
}

import { Shooting, type Film, type SceneNode } from '../../../../../engine/index';
import { attempt } from '../../../battle-base/attempt';
import type { DisplayFactory } from './display-factory';
import { standStill } from './stand-still';

/** Frames in a second of film: as many as most screens show. */
export const FILM_RATE = 60;
/** Longer animations play live. They are rare, and their films would take much memory. */
const LONGEST_SECONDS = 3;
/** The runtime takes an animation's very end for its beginning. */
const BEFORE_THE_END = 1e-4;
/** What filming may take of a frame's time: on a slow machine it has to be done all the sooner. */
const SHARE = 0.2;
/** The runtime's number for a display that is a figure itself. */
const FIGURE = 1;

/** An animation that may get a film. Until that is made, and where there can be none, it has to be played live. */
export interface Reel {
  /** Its last frame shows the end, which a loop never comes to. */
  film: Film | undefined;
  readonly seconds: number;
}

interface Studio {
  readonly reels: Map<string, Reel>;
  /** Their films are made one after the other. */
  readonly waiting: (() => boolean)[];
}

const studios = new WeakMap<DisplayFactory, Studio>();

function studioOf(factory: DisplayFactory): Studio {
  const known = studios.get(factory);
  if (known) return known;
  const studio = { reels: new Map(), waiting: [] };
  studios.set(factory, studio);
  return studio;
}

/** Whoever asks first for an animation has it filmed. */
export function reelOf(factory: DisplayFactory, skeleton: string, name: string, label: string): Reel {
  const { reels, waiting } = studioOf(factory);
  const key = JSON.stringify([skeleton, name, label]);
  const known = reels.get(key);
  if (known) return known;
  const data = factory.getArmatureData(name, skeleton);
  const seconds = data?.animations[label]?.duration ?? 0;
  const reel: Reel = { film: undefined, seconds };
  reels.set(key, reel);
  // A figure within the figure moves by itself: no moment of the animation tells where it is.
  const displays = Object.values(data?.skins ?? {}).flatMap((skin) => Object.values(skin.displays).flat());
  const isAlone = displays.every((display) => display?.type !== FIGURE);
  if (seconds <= LONGEST_SECONDS && isAlone) waiting.push(filming(reel, factory, skeleton, name, label));
  return reel;
}

/** Goes on with the films that are still to be made, once a frame with the milliseconds since the last one. */
export function shootFilms(factory: DisplayFactory, frameMs: number): void {
  const { waiting } = studioOf(factory);
  const end = performance.now() + frameMs * SHARE;
  while (waiting[0] && performance.now() < end) if (!attempt(waiting[0])) waiting.shift();
}

/** Takes one picture at a time; false after the last one. */
function filming(reel: Reel, factory: DisplayFactory, skeleton: string, name: string, label: string): () => boolean {
  let step: (() => boolean) | undefined;
  return () => (step ??= begin())();

  function begin(): () => boolean {
    const armature = factory.buildArmature(name, skeleton);
    const state = armature && standStill(armature, label);
    if (!armature || !state) return () => false;
    const node = armature.display as SceneNode;
    const shooting = new Shooting(node, Math.ceil(reel.seconds * FILM_RATE) + 1, (frame) => {
      state.currentTime = Math.max(0, Math.min(frame / FILM_RATE, reel.seconds - BEFORE_THE_END));
      armature.advanceTime(0);
    });
    return () => {
      if (shooting.next()) return true;
      reel.film = shooting.film;
      armature.dispose();
      node.destroy();
      return false;
    };
  }
}

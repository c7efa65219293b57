/*
 * Reads a clip file into tracks by bone path, events and particle spans, and samples a bone's pose
 * from the tracks. readM7011Clip opens the container, follows its references and has readTrack
 * copy the keys of each channel. Track times stay in clip seconds, while events and particles are
 * turned into milliseconds of playing by clipSpeed, so the two can't be compared directly.
 */
import { fail, requireValue } from '../../../primitives';
import { fromAnimated, type ContainerObject } from '../../clip-container';
import { isFinite, list } from '../records';
import type { M7011NodePose } from '../space/matrix';
import { readM7011Ccon, type M7011CconView } from './container';
import { sampleKeys, type M7011KeyTrack } from './key-track';

/** How one bone moves. What it lacks stays as the bone has it. */
export interface M7011NodeTracks {
  readonly position?: M7011KeyTrack;
  readonly rotation?: M7011KeyTrack;
  readonly scale?: M7011KeyTrack;
}

/** Times of events and particles are milliseconds of playing, at the clip's speed. */
export interface M7011Clip {
  /** Seconds, before the speed counts. */
  readonly duration: number;
  readonly speed: number;
  /** Frames a second, where the clip says it. */
  readonly sampleRate?: number;
  /** By the path from the animated root, parts joined by "/". */
  readonly tracks: ReadonlyMap<string, M7011NodeTracks>;
  readonly events: readonly M7011ClipEvent[];
  readonly particles: readonly M7011ClipParticles[];
}

export interface M7011ClipEvent {
  readonly at: number;
  readonly name: string;
  readonly args: readonly unknown[];
}

/** A particle system that plays for a part of the clip. */
export interface M7011ClipParticles {
  readonly path: string;
  readonly begin: number;
  readonly end: number;
}

export const PARTICLE_PLAYER = 'cc.animation.EmbeddedParticleSystemPlayable';

/** Without a rate of their own, clips are sampled at this one. */
export const SAMPLE_RATE = 24;
/**
 * A higher rate is dropped, not lowered to this.
 */
const HIGHEST_RATE = 120;

export function readM7011Clip(bytes: Uint8Array): M7011Clip {
  const container = readM7011Ccon(bytes);
  const { top, deref, duration } = container;
  const tracks = new Map<string, M7011NodeTracks>();
  for (const raw of list(deref(top._exoticAnimation)._nodeAnimations)) {
    const node = deref(raw);
    // A node without a path refuses the whole clip, whereas an unusable event or particle player
    // is merely left out.
    if (typeof node._path !== 'string') return fail('M7011_CLIP_PATH');
    const position = readTrack(container, node._position, 3);
    const rotation = readTrack(container, node._rotation, 4);
    const scale = readTrack(container, node._scale, 3);
    // A channel without keys is left out, so a bone may end up with an empty entry. If two nodes
    // share a path, the later one replaces the earlier.
    tracks.set(fromAnimated(node._path), {
      ...(position && { position }),
      ...(rotation && { rotation }),
      ...(scale && { scale }),
    });
  }
  const speed = clipSpeed(top);
  const { sample } = top;
  return {
    duration,
    speed,
    ...(isFinite(sample) && sample > 0 && sample <= HIGHEST_RATE && { sampleRate: sample }),
    tracks,
    events: clipEvents(top, duration),
    particles: list(top._embeddedPlayers).flatMap((raw): M7011ClipParticles[] => {
      const { playable, begin, end } = deref(raw);
      const { __type__: type, path } = deref(playable);
      const isPlayer = type === PARTICLE_PLAYER && typeof path === 'string' && path.startsWith('/');
      if (!isPlayer || !isFinite(begin) || !isFinite(end) || begin < 0 || begin >= end) return [];
      // At speed 2, a player that begins at 0.5 seconds begins after 250 milliseconds of playing.
      return [{ path: fromAnimated(path), begin: (begin * 1000) / speed, end: (end * 1000) / speed }];
    }),
  };
}

/**
 * A speed that is missing, zero or negative counts as 1, so nothing is divided by zero.
 */
export const clipSpeed = ({ speed }: ContainerObject): number => (isFinite(speed) && speed > 0 ? speed : 1);

export function clipEvents(top: ContainerObject, duration: number): M7011ClipEvent[] {
  return list(top._events).flatMap((raw): M7011ClipEvent[] => {
    const { frame, func, params } = (raw ?? {}) as ContainerObject;
    // The frame is a time in seconds, as its comparison with the duration shows. One right at the
    // end is kept; at speed 0.5, a frame of 1.5 gives 3000 milliseconds.
    if (!isFinite(frame) || frame < 0 || frame > duration || typeof func !== 'string' || !func) return [];
    return [{ at: (frame * 1000) / clipSpeed(top), name: func, args: list(params) }];
  });
}

function readTrack({ deref, chunk }: M7011CconView, raw: unknown, width: number): M7011KeyTrack | undefined {
  const { times: timesAt, values: valuesAt } = deref(raw);
  // Comes before the check for packed keys, so a channel that isn't animated doesn't refuse the
  // clip.
  if (!timesAt) return undefined;
  const { _isQuantized: isQuantized, _values: plain } = deref(valuesAt);
  // The flag must be there and be false; a missing one is refused too.
  requireValue(isQuantized === false, 'M7011_CLIP_QUANTIZED');
  const times = readFloats(chunk, deref(timesAt));
  const values = readFloats(chunk, deref(plain));
  // Two keys of width 3 need exactly six values.
  requireValue(values.length === times.length * width, 'M7011_CLIP_SAMPLES');
  const keyAt = (i: number) => values.subarray(i * width, (i + 1) * width);
  // One bad number drops its whole key, which keeps times and values in step: key 1 of width 3
  // owns values 3 to 5.
  const sound = Array.from(times.keys()).filter((i) => isFinite(times[i]) && keyAt(i).every(isFinite));
  if (!sound.length) return undefined;
  if (sound.length === times.length) return { times, values, width };
  return {
    times: Float32Array.from(sound, (i) => times[i]!),
    values: Float32Array.from(sound.flatMap((i) => [...keyAt(i)])),
    width,
  };
}

/** A copy: the clip outlives its file. */
function readFloats(chunk: Uint8Array, { __type__: type, ctor, offset, length }: ContainerObject): Float32Array {
  const isFloats = type === 'TypedArrayRef' && ctor === 'Float32Array' && isCount(offset) && isCount(length);
  // The offset counts bytes from the start of the chunk, the length counts floats of four bytes.
  if (!isFloats || offset + 4 * length > chunk.length) return fail('M7011_CLIP_CHANNEL');
  // The chunk may itself begin partway into a larger buffer, hence byteOffset. A DataView also
  // reads floats at offsets that aren't multiples of four, which a Float32Array over the buffer
  // would refuse.
  const view = new DataView(chunk.buffer, chunk.byteOffset + offset, 4 * length);
  return Float32Array.from({ length }, (_, i) => view.getFloat32(4 * i, true));
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

/** A bone's pose at a time in clip seconds; what the clip doesn't move stays as it was. */
export function sampleM7011Node(clip: M7011Clip, path: string, seconds: number, base: M7011NodePose): M7011NodePose {
  // The clip's speed isn't applied here: callers pass seconds that already count it.
  const tracks = clip.tracks.get(path);
  if (!tracks) return base;
  return {
    position: sampleKeys(tracks.position, seconds, base.position),
    rotation: sampleKeys(tracks.rotation, seconds, base.rotation, true),
    scale: sampleKeys(tracks.scale, seconds, base.scale),
  };
}

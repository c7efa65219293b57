/*
 * Turns bone tracks, events and particle spans into a clip file, and builds such tracks from plain
 * tables of keys. While the clip's object is put together, each track adds its numbers to a list
 * of binary blocks and leaves a reference in their place. `container` then joins the two, so it
 * must come last.
 */
import { WrapMode } from '../clip';
import { PARTICLE_PLAYER, type M7011Clip } from '../model/motion/clip';
import type { M7011KeyTrack } from '../model/motion/key-track';
import { fromEuler } from '../model/space/vector';
import { container } from './clip';

/** Writes the ".cconb" file of a clip that moves bones. Who plays it decides about its rounds where it isn't said here. */
export function writeBoneClip(name: string, clip: M7011Clip, loop?: boolean): Uint8Array<ArrayBuffer> {
  const blocks: Uint8Array[] = [];
  let length = 0;
  // `offset` counts bytes and `length` counts numbers. Two times take bytes 0 to 7, so the values
  // after them start at 8. The blocks are views of the track's own memory, not copies.
  const floats = (numbers: Float32Array) => {
    const reference = { __type__: 'TypedArrayRef', ctor: 'Float32Array', offset: length, length: numbers.length };
    blocks.push(new Uint8Array(numbers.buffer, numbers.byteOffset, numbers.byteLength));
    length += numbers.byteLength;
    return reference;
  };
  const track = (keys: M7011KeyTrack | undefined) =>
    keys && { times: floats(keys.times), values: { _isQuantized: false, _values: floats(keys.values) } };
  /** Clips store seconds, whatever their speed. */
  const seconds = (ms: number) => (ms * clip.speed) / 1000;
  // Events and particle spans go from playing time to clip time: 500 ms at speed 2 is stored as 1
  // second. Key times and the duration are written as they are.
  const top = {
    __type__: 'cc.AnimationClip',
    _name: name,
    _duration: clip.duration,
    speed: clip.speed,
    sample: clip.sampleRate,
    ...(loop !== undefined && { wrapMode: loop ? WrapMode.Loop : WrapMode.Normal }),
    _tracks: [],
    _exoticAnimation: {
      _nodeAnimations: Array.from(clip.tracks, ([_path, { position, rotation, scale }]) => ({
        _path,
        _position: track(position),
        _rotation: track(rotation),
        _scale: track(scale),
      })),
    },
    _events: clip.events.map(({ at, name: func, args }) => ({ frame: seconds(at), func, params: args })),
    _embeddedPlayers: clip.particles.map(({ path, begin, end }) => ({
      playable: { __type__: PARTICLE_PLAYER, path: `/${path}` },
      begin: seconds(begin),
      end: seconds(end),
    })),
  };
  return container([top], blocks, length);
}

type Vector = readonly [x: number, y: number, z: number];

/** A bone's places, or scales, by second. */
export function moves(keys: Readonly<Record<number, Vector>>): M7011KeyTrack {
  return trackOf(keys, 3, (vector) => vector);
}

/** A bone's turns by second, as angles in degrees. */
export function turns(keys: Readonly<Record<number, Vector>>): M7011KeyTrack {
  return trackOf(keys, 4, ([x, y, z]) => fromEuler({ x, y, z }));
}

function trackOf(
  keys: Readonly<Record<number, Vector>>,
  width: number,
  store: (vector: Vector) => readonly number[],
): M7011KeyTrack {
  // Object keys that are whole numbers come before the others, so 0, 0.5 and 1 would arrive as 0,
  // 1, 0.5. Sorting as numbers puts the times in rising order, and the values follow in the same
  // order, `width` for each key.
  const sorted = Object.entries(keys).sort(([one], [other]) => Number(one) - Number(other));
  return {
    times: Float32Array.from(sorted, ([at]) => Number(at)),
    values: Float32Array.from(sorted.flatMap(([, vector]) => store(vector))),
    width,
  };
}

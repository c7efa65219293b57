/*
 * Turns a clip into one binary container: a JSON list of objects that refer to each other by
 * index, followed by the packed bytes of its curves. Tracks are added first; each curve puts its
 * block aside while a running offset grows, and the clip itself fills index 0 last. The blocks are
 * then laid out in the order in which they were put aside, which is what makes the offsets in the
 * JSON hold.
 */
import { fail } from '../../primitives';
import type { ChannelProperty, Clip, VoskChannel } from '../clip';
import { chunkStart, CONTAINER_MAGIC, CONTAINER_VERSION, HEADER_SIZE } from '../clip-container';
import { KEY_FIELDS, readCurve, type VoskCurveKey } from '../curve';

const OF_MATERIALS: ReadonlySet<string> = new Set<ChannelProperty>(['mainColor', 'tilingOffset']);

/** Writes a clip's ".cconb" file. Numbers of curves keep the precision of 32 bits. */
export function writeClip(clip: Clip): Uint8Array<ArrayBuffer> {
  const written: unknown[] = [null];
  const blocks: Uint8Array[] = [];
  // The new length less one is the object's index, so the first object after the null gets 1.
  // Nested calls run first, so an object's parts have lower numbers than the object itself.
  const add = (object: object) => ({ __id__: written.push(object) - 1 });
  /** The way from the animated node to a property. */
  const binding = (path: string, property: string) => {
    // An empty path stands for the animated node itself, so the way then holds the property alone.
    const node = path ? [add({ __type__: 'cc.animation.HierarchyPath', path })] : [];
    const way = add({ __type__: 'cc.animation.TrackPath', _paths: [...node, property] });
    if (!OF_MATERIALS.has(property)) return add({ path: way });
    const proxy = { __type__: 'cc.animation.UniformProxyFactory', passIndex: 0, uniformName: property };
    return add({ path: way, proxy: add(proxy) });
  };
  // Counts from the start of the first block, not of the file: curves of 27 and 48 bytes get the
  // offsets 0 and 27.
  let length = 0;
  const curve = (keys: readonly VoskCurveKey[]) => {
    const block = writeCurve(keys);
    const reference = { __type__: 'TypedArrayRef', ctor: 'Uint8Array', offset: length, length: block.length };
    blocks.push(block);
    length += block.length;
    return add({ __type__: 'cc.RealCurve', bytes: reference });
  };

  /** Things that are no numbers, by second. */
  const objects = (path: string, property: string, keys: readonly { at: number }[], values: readonly unknown[]) =>
    add({
      __type__: 'cc.animation.ObjectTrack',
      _binding: binding(path, property),
      _channel: add({
        _curve: add({ __type__: 'cc.ObjectCurve', _times: keys.map(({ at }) => at), _values: values }),
      }),
    });

  const frames = clip.frames.map(({ path, keys }) =>
    objects(
      path,
      'spriteFrame',
      keys,
      keys.map(({ frame }) => frame && { __uuid__: frame }),
    ),
  );
  const switches = (clip.switches ?? []).map(({ path, keys }) =>
    objects(
      path,
      'active',
      keys,
      keys.map(({ on }) => on),
    ),
  );
  const curves = Array.from(clip.channels ?? [], ([path, channels]) =>
    Array.from(byProperty(channels), ([property, own]) => {
      // Component 1 becomes "y". One outside 0 to 3 would give undefined, and JSON would drop the
      // field.
      const _channels = own.map(({ component, keys }) => add({ property: 'xyzw'[component], _curve: curve(keys) }));
      return add({ __type__: 'cc.animation.VectorTrack', _binding: binding(path, property), _channels });
    }),
  ).flat();
  written[0] = {
    __type__: 'cc.AnimationClip',
    _name: clip.name,
    _duration: clip.duration,
    speed: clip.speed,
    wrapMode: clip.wrapMode,
    _tracks: [...frames, ...switches, ...curves],
    _events: clip.events.map(({ at, name, args }) => ({ frame: at, func: name, params: args })),
  };
  return container(written, blocks, length);
}

function byProperty(channels: readonly VoskChannel[]): Map<string, VoskChannel[]> {
  const found = new Map<string, VoskChannel[]>();
  for (const channel of channels) found.set(channel.property, [...(found.get(channel.property) ?? []), channel]);
  return found;
}

/** The file that holds a clip's objects and the packed numbers that they refer to. */
export function container(
  objects: readonly unknown[],
  blocks: readonly Uint8Array[],
  length: number,
): Uint8Array<ArrayBuffer> {
  const json = new TextEncoder().encode(JSON.stringify(objects));
  const chunk = chunkStart(json.length);
  // The 4 bytes hold the length word before the blocks. `length` must be the sum of the blocks: if
  // it is smaller, `set` throws a RangeError; if larger, zeros trail the file.
  const bytes = new Uint8Array(chunk + 4 + length);
  const view = new DataView(bytes.buffer);
  const header = [CONTAINER_MAGIC, CONTAINER_VERSION, bytes.length, json.length];
  for (const [i, word] of header.entries()) view.setUint32(i * 4, word, true);
  bytes.set(json, HEADER_SIZE);
  view.setUint32(chunk, length, true);
  let end = chunk + 4;
  for (const block of blocks) {
    bytes.set(block, end);
    end += block.length;
  }
  return bytes;
}

/**
 * Times stand together first, then one record of 17 bytes a key. Two keys take 6 + 2 * 21 = 48
 * bytes, with times at 6 and 10 and records at 14 and 31. Such offsets are not multiples of four,
 * hence the DataView. The finished bytes are read back before they are returned.
 */
function writeCurve(keys: readonly VoskCurveKey[]): Uint8Array {
  const { mode, incoming, outgoing } = KEY_FIELDS;
  const keySize = 4 + 4 + 1 + 4 + 4;
  const bytes = new Uint8Array(6 + keys.length * (4 + keySize));
  const view = new DataView(bytes.buffer);
  view.setUint32(2, keys.length, true);
  for (const [i, key] of keys.entries()) {
    const start = 6 + 4 * keys.length + i * keySize;
    view.setFloat32(6 + 4 * i, key.at, true);
    view.setUint32(start, mode | incoming | outgoing, true);
    view.setFloat32(start + 4, key.value, true);
    view.setUint8(start + 8, key.mode);
    view.setFloat32(start + 9, key.incoming, true);
    view.setFloat32(start + 13, key.outgoing, true);
  }
  // Keys out of order would only show in the game.
  return readCurve(bytes).length ? bytes : fail('VOSK_NATIVE_CURVE');
}

import { fail, requireValue } from '../primitives';
import { cconDocument, containerChunk, linked, nodePath, type ContainerObject } from './clip-container';
import { readCurve, type VoskCurveKey } from './curve';

export type ChannelProperty =
  | 'position'
  | 'scale'
  | 'eulerAngles'
  | 'opacity'
  | 'color'
  // Of a material.
  | 'mainColor'
  | 'tilingOffset';

/** How one number of a node changes in the course of a clip. */
export interface VoskChannel {
  readonly property: ChannelProperty;
  /** 0 to 3: x, y, z, w, or red, green, blue, alpha. Angles are degrees, colours and opacities go to 255. */
  readonly component: number;
  readonly keys: readonly VoskCurveKey[];
}

/** By the path from the animated node to the one that moves; empty for the animated node itself. */
export type VoskChannels = ReadonlyMap<string, readonly VoskChannel[]>;

export interface FrameKey {
  /** Seconds. */
  readonly at: number;
  /** The id of a sprite frame; null shows none. */
  readonly frame: string | null;
}

/** How a clip is repeated. */
export const WrapMode = {
  Default: 0,
  Normal: 1,
  Loop: 2,
  /** There and back again, for ever. */
  PingPong: 3,
  Reverse: 4,
} as const;

/** The pictures that one node shows in turn. */
export interface FrameTrack {
  readonly path: string;
  readonly keys: readonly FrameKey[];
}

/** When a node is there and when it isn't. */
export interface SwitchTrack {
  readonly path: string;
  readonly keys: readonly { readonly at: number; readonly on: boolean }[];
}

/** A call to the scripts of the animated node. */
export interface ClipEvent {
  /** Seconds. */
  readonly at: number;
  readonly name: string;
  readonly args: readonly unknown[];
}

export interface Clip {
  readonly name?: string;
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  /** Frames a second, by which editors and scripts count. */
  readonly sample?: number;
  /** One of `WrapMode`, where the clip says it. */
  readonly wrapMode?: number;
  readonly frames: readonly FrameTrack[];
  readonly channels?: VoskChannels;
  /** The nodes that it switches on and off, where there are any. */
  readonly switches?: readonly SwitchTrack[];
  readonly events: readonly ClipEvent[];
}

/** Reads a clip's ".cconb" file. */
export function readClip(bytes: Uint8Array, code = 'PACKAGE'): Clip {
  const document = cconDocument(bytes, code);
  const channels = Array.isArray(document) ? readVoskChannels(bytes, document, false, code) : undefined;
  return readClipDocument(document, channels, code);
}

/** Reads a clip's objects: all there is of one that is stored as plain JSON, which has no curves. */
export function readClipDocument(document: unknown, channels?: VoskChannels, code = 'PACKAGE'): Clip {
  const clip = readClipFields(document, channels, code);
  requireValue(clip.frames.length > 0 || !!channels?.size, `${code}_CLIP_TRACKS: ${clip.name}`);
  return clip;
}

/** The same of a clip that may move nothing here. */
export function readClipFields(document: unknown, channels?: VoskChannels, code = 'PACKAGE'): Clip {
  const top = Array.isArray(document) ? linked(document, document[0]) : {};
  if (!Array.isArray(document) || top.__type__ !== 'cc.AnimationClip') return fail(`${code}_CLIP_FORMAT`);
  const { _name: name, _duration: duration, speed, sample, wrapMode } = top;
  const tracks = tracksOf(document);
  const frames = tracks.flatMap((track) => frameTrack(document, track, code));
  const switches = tracks.flatMap((track) => switchTrack(document, track));
  if (!isFinite(duration) || duration < 0) return fail(`${code}_CLIP_TRACKS: ${String(name)}`);
  return {
    ...(typeof name === 'string' && { name }),
    duration,
    speed: isFinite(speed) && speed > 0 ? speed : 1,
    ...(isFinite(sample) && sample > 0 && { sample }),
    ...(isFinite(wrapMode) && { wrapMode }),
    frames,
    ...(channels && { channels }),
    ...(switches.length && { switches }),
    events: eventsOf(document, duration),
  };
}

const NODE_PROPERTIES = new Set<unknown>(['position', 'scale', 'eulerAngles', 'opacity', 'color']);
const MATERIAL_PROPERTIES = new Set<unknown>(['mainColor', 'tilingOffset']);

/** The curves of a clip whose container has been checked. Those of materials are read only when they are asked for. */
export function readVoskChannels(
  bytes: Uint8Array,
  document: readonly unknown[],
  materialUniforms = false,
  code = 'VOSK_NATIVE',
): Map<string, VoskChannel[]> {
  const chunk = containerChunk(bytes);
  const found = new Map<string, VoskChannel[]>();
  for (const track of tracksOf(document)) {
    const binding = linked(document, track._binding);
    const { _paths: steps } = linked(document, binding.path);
    if (!Array.isArray(steps)) continue;
    const proxy = linked(document, binding.proxy);
    const ofMaterial =
      materialUniforms && proxy.__type__ === 'cc.animation.UniformProxyFactory' && proxy.passIndex === 0;
    const property: unknown = ofMaterial ? proxy.uniformName : steps.at(-1);
    if (!(ofMaterial ? MATERIAL_PROPERTIES : NODE_PROPERTIES).has(property)) continue;
    const channels = (Array.isArray(track._channels) ? track._channels : [track._channel]).flatMap(
      (raw: unknown, place): VoskChannel[] => {
        const channel = linked(document, raw);
        const { bytes: reference } = linked(document, channel._curve);
        const component = typeof channel.property === 'string' ? componentOf(channel.property) : place;
        const keys = reference ? readCurve(blockOf(chunk, linked(document, reference), code)) : [];
        return keys.length && component >= 0 ? [{ property: property as ChannelProperty, component, keys }] : [];
      },
    );
    if (!channels.length) continue;
    const path = nodePath(document, steps);
    found.set(path, [...(found.get(path) ?? []), ...channels]);
  }
  return found;
}

const componentOf = (letter: string) => (letter.length === 1 ? 'xyzw'.indexOf(letter) : -1);

function blockOf(chunk: Uint8Array, { ctor, offset, length }: ContainerObject, code: string): Uint8Array {
  const sound = ctor === 'Uint8Array' && isCount(offset) && isCount(length) && offset + length <= chunk.length;
  return sound ? chunk.subarray(offset, offset + length) : fail(`${code}_CURVE_REF`);
}

function frameTrack(document: readonly unknown[], track: ContainerObject, code: string): FrameTrack[] {
  const found = objectTrack(document, track, 'spriteFrame');
  if (!found) return [];
  const { path, times, values } = found;
  requireValue(times.length > 0 && times.length === values.length, `${code}_CLIP_CURVE`);
  const keys = times.map((at, i): FrameKey => {
    if (!isNext(at, i, times)) return fail(`${code}_CLIP_TIME`);
    if (!values[i]) return { at, frame: null };
    const { __uuid__: frame } = values[i] as ContainerObject;
    return typeof frame === 'string' ? { at, frame } : fail(`${code}_CLIP_FRAME`);
  });
  return [{ path, keys }];
}

/** A broken one is left out: most who read a clip don't need it. */
function switchTrack(document: readonly unknown[], track: ContainerObject): SwitchTrack[] {
  const { path, times, values } = objectTrack(document, track, 'active') ?? { path: '', times: [], values: [] };
  const isSound = times.length > 0 && times.length === values.length && times.every(isNext);
  return isSound ? [{ path, keys: times.map((at, i) => ({ at: at as number, on: values[i] === true })) }] : [];
}

/** Whether a key's time is one, and no earlier than that of the key before it. */
const isNext = (at: unknown, i: number, times: readonly unknown[]): at is number =>
  isFinite(at) && at >= ((times[i - 1] as number | undefined) ?? at);

/** A track of things that are no numbers; nothing where it is one of another property. */
function objectTrack(document: readonly unknown[], track: ContainerObject, property: string) {
  const { _paths: steps } = linked(document, linked(document, track._binding).path);
  if (!Array.isArray(steps) || steps.at(-1) !== property) return undefined;
  const { _times: times, _values: values } = linked(document, linked(document, track._channel)._curve);
  return { path: nodePath(document, steps), times: list(times), values: list(values) };
}

const list = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

function eventsOf(document: readonly unknown[], duration: number): ClipEvent[] {
  const { _events: events } = linked(document, document[0]);
  return (Array.isArray(events) ? events : []).flatMap((raw: unknown) => {
    const { frame: at, func: name, params } = linked(document, raw);
    if (!isFinite(at) || at < 0 || at > duration || typeof name !== 'string' || !name) return [];
    return [{ at, name, args: Array.isArray(params) ? params : [] }];
  });
}

const tracksOf = (document: readonly unknown[]): ContainerObject[] => {
  const { _tracks: tracks } = linked(document, document[0]);
  return (Array.isArray(tracks) ? tracks : []).map((track: unknown) => linked(document, track));
};

const isFinite = (value: unknown): value is number => Number.isFinite(value);
const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

import { nodePath, type ContainerObject } from '../../clip-container';
import { lastKeyAt } from '../../curve';
import { isFinite, list } from '../records';
import { clipEvents, clipSpeed, type M7011ClipEvent } from './clip';
import { readM7011Ccon, type M7011CconView } from './container';
import { realCurve, sampleM7011Curve, type M7011CurveKey } from './real-curve';

export interface M7011TimelineTrack {
  /** From the clip's root to the node; empty for the root itself. */
  readonly path: string;
  /** "position", "opacity", "spriteFrame" … */
  readonly property: string;
  /** By channel: x, y, z, or red, green, blue, alpha. */
  readonly curves: readonly (readonly M7011CurveKey[])[];
  /** What a property that is no number becomes, and from when. */
  readonly objects: readonly { readonly at: number; readonly value: unknown }[];
}

export interface M7011Timeline {
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  readonly tracks: readonly M7011TimelineTrack[];
  readonly events: readonly M7011ClipEvent[];
}

export function readM7011Timeline(bytes: Uint8Array): M7011Timeline {
  const container = readM7011Ccon(bytes);
  const { top, duration, deref } = container;
  const tracks = list(top._tracks).flatMap((raw) => readTrack(container, deref(raw)));
  return { duration, speed: clipSpeed(top), tracks, events: clipEvents(top, duration) };
}

function readTrack({ deref, chunk, document }: M7011CconView, track: ContainerObject): M7011TimelineTrack[] {
  const { _paths } = deref(deref(track._binding).path);
  const steps = list(_paths);
  const property = steps.at(-1);
  if (typeof property !== 'string') return [];
  const several = list(track._channels);
  const channels = (several.length ? several : [track._channel]).map((channel) => deref(channel));
  const all = channels.map(({ _curve }) => deref(_curve));
  const { _times, _values } = all.find(({ __type__: type }) => type === 'cc.ObjectCurve') ?? {};
  const objects = list(_times).flatMap((at, i) => (isFinite(at) ? [{ at, value: list(_values)[i] }] : []));
  const curves: M7011CurveKey[][] = [];
  // Tracks may leave out channels that stay as they are.
  for (const [place, { property: letter }] of channels.entries()) {
    const named = typeof letter === 'string' && letter.length === 1 ? 'xyzw'.indexOf(letter) : -1;
    curves[named < 0 ? place : named] = realCurve(all[place]!, chunk);
  }
  for (let i = 0; i < curves.length; i++) curves[i] ??= [];
  if (!objects.length && !curves.some((keys) => keys.length)) return [];
  return [{ path: nodePath(document, steps), property, curves, objects }];
}

/** One value for each channel at a time in seconds. */
export function sampleM7011Track(track: M7011TimelineTrack | undefined, seconds: number): (number | undefined)[] {
  return track ? track.curves.map((keys) => sampleM7011Curve(keys, seconds)) : [];
}

/** Nothing before the first object: the property then stays as it is. */
export const sampleM7011Object = (track: M7011TimelineTrack, seconds: number): unknown =>
  track.objects[lastKeyAt(track.objects, seconds)]?.value;

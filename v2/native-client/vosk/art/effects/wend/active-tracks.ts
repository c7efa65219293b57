/*
 * Takes from the bytes of a clip when it switches nodes on and off, and answers whether a node is
 * on at a given second. The reader follows the references in the container, keeps the tracks that
 * end in `active` and checks their keys. The lookup relies on that check: it needs at least one
 * key, and times in ascending order.
 */
import { lastKeyAt } from '../../../../../src/packages';
import { readM7011Ccon } from '../../../../../src/packages/model/motion/container';
import { isFinite } from '../../../../../src/packages/model/records';
import { fail, requireValue } from '../../../../../src/primitives';

interface Switch {
  /** Seconds. */
  readonly at: number;
  readonly on: boolean;
}

/** By node path: when a clip switches the node on and off. */
export type ActiveTracks = ReadonlyMap<string, readonly Switch[]>;

export function readActiveTracks(bytes: Uint8Array): ActiveTracks {
  const { top, deref } = readM7011Ccon(bytes);
  const tracks: unknown = top._tracks;
  if (!Array.isArray(tracks)) return fail('VOSK_WEND_WHEEL_TRACKS');
  const found = new Map<string, Switch[]>();
  for (const track of tracks.map(deref)) {
    const steps = deref(deref(track._binding).path)._paths;
    // Tracks for other properties are passed over, not refused.
    if (track.__type__ !== 'cc.animation.ObjectTrack' || !Array.isArray(steps) || steps.at(-1) !== 'active') continue;
    const { path } = deref(steps[0]);
    const { _times: times, _values: values } = deref(deref(track._channel)._curve);
    requireValue(typeof path === 'string' && isSwitch(times, values), 'VOSK_WEND_WHEEL_ACTIVE');
    // A later track for the same path replaces an earlier one.
    found.set(
      path,
      (times as number[]).map((at, i) => ({ at, on: (values as boolean[])[i]! })),
    );
  }
  // A clip that switches nothing is refused as well.
  requireValue(found.size, 'VOSK_WEND_WHEEL_ACTIVE');
  return found;
}

/**
 * Equal times may follow each other, so 0, 0.5, 0.5 passes and 0.5, 0.2 doesn't. The first time is
 * compared with 0 and can't be negative.
 */
const isSwitch = (times: unknown, values: unknown): boolean =>
  Array.isArray(times) &&
  Array.isArray(values) &&
  times.length > 0 &&
  times.length === values.length &&
  times.every((at: unknown, i) => isFinite(at) && at >= ((times[i - 1] as number | undefined) ?? 0)) &&
  values.every((value) => typeof value === 'boolean');

/** Before its first key a node is what that makes it. */
export const isActiveAt = (switches: readonly Switch[], seconds: number): boolean =>
  switches[Math.max(0, lastKeyAt(switches, seconds))]!.on;

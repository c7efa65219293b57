/*
 * Turns a build's record of a sprite animation into timed pictures and samples its curves during
 * play. readSpriteClip checks the record and loads the pictures that its keys name, while property
 * curves and events pass through unread. wrapClipTime then maps elapsed seconds to a time within
 * the clip, and sampleClipProperty reads a curve at such a time. Nothing is kept between calls.
 */
import { fieldsOf, isFinite, list } from '../../../src/packages/model/records';
import { isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { MarlSpriteFrame } from './MarlSourceAssets';
import { refOf, type AssetRef } from './rows';

/** A value at a time in seconds: a number, or a list of them. */
export interface ClipKey {
  readonly frame: number;
  readonly value: unknown;
  /** "constant" holds until the next key; everything else runs there evenly. */
  readonly curve?: unknown;
}

export type ClipProps = Readonly<Record<string, readonly ClipKey[] | undefined>>;

export interface MarlSpriteClip {
  /** Seconds. */
  readonly duration: number;
  readonly frames: readonly { readonly at: number; readonly sprite: MarlSpriteFrame | null }[];
  readonly props: ClipProps | undefined;
  readonly events: readonly unknown[];
}

export async function readSpriteClip(
  clip: Fields,
  name: string,
  frame: (ref: AssetRef) => Promise<MarlSpriteFrame>,
  path?: string,
): Promise<MarlSpriteClip> {
  const { __type__: type, _duration: duration, curveData, events } = clip;
  const own = fieldsOf(curveData);
  const track = path ? fieldsOf(fieldsOf(own.paths)[path]) : own;
  const keys = list(spriteKeys(track));
  const isClip = type === 'cc.AnimationClip' && isFinite(duration) && duration > 0 && keys.length > 0;
  requireValue(isClip, `MARL_NATIVE_SPRITE_CLIP: ${name}`);
  let last = -Infinity;
  // Each call runs up to its await before the next begins, so the times are compared in key order
  // although the pictures load side by side. Equal times pass; a falling one rejects the whole
  // clip.
  const frames = keys.map(fieldsOf).map(async ({ frame: at, value }) => {
    requireValue(isFinite(at) && at <= duration && at >= last, 'MARL_NATIVE_CLIP_TIME');
    last = at;
    const ref = refOf(value);
    return { at, sprite: ref === undefined ? null : await frame(ref) };
  });
  const props = isRecord(track.props) ? (track.props as ClipProps) : undefined;
  return { duration, frames: await Promise.all(frames), props, events: list(events) };
}

export const spriteKeys = (track: Fields): unknown => fieldsOf(fieldsOf(track.comps)['cc.Sprite']).spriteFrame;

/** One property at a time; nothing where it has no curve. */
export function sampleClipProperty(
  props: ClipProps | undefined,
  key: string,
  at: number,
  component = 0,
): number | undefined {
  const keys = props?.[key];
  if (!keys?.length) return undefined;
  let next = keys.length;
  // Of several keys at the same time the last one wins.
  while (next > 0 && keys[next - 1]!.frame > at) next--;
  if (next === 0) return numberOf(keys[0]!, component);
  const left = keys[next - 1]!;
  const right = keys[next];
  const from = numberOf(left, component);
  const to = right && numberOf(right, component);
  if (!right || from === undefined || to === undefined || left.curve === 'constant') return from;
  // The right key lies strictly later than the left, so the divisor is above zero. From 0 at 0 s
  // to 10 at 2 s, the value at 0.5 s is 0 + 10 * 0.5 / 2 = 2.5.
  return from + ((to - from) * (at - left.frame)) / (right.frame - left.frame);
}

function numberOf({ value }: ClipKey, component: number): number | undefined {
  const number: unknown = Array.isArray(value) ? value[component] : value;
  return isFinite(number) ? number : undefined;
}

/** The time in a clip after `elapsed` seconds, by the build's number for how it repeats. */
export function wrapClipTime(elapsed: number, duration: number, wrapMode: number): number {
  if (!(duration > 0 && elapsed > 0)) return 0;
  if (wrapMode === 1) return Math.min(elapsed, duration);
  if (wrapMode === 36) return duration - Math.min(elapsed, duration);
  if (wrapMode === 38) return duration - (elapsed % duration);
  if (wrapMode !== 22) return elapsed % duration;
  // Runs there and back: with a duration of 2 s, 3 s elapsed gives 3 % 4 = 3, and so 4 - 3 = 1 s.
  const there = elapsed % (2 * duration);
  return there <= duration ? there : 2 * duration - there;
}

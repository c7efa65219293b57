import { isInteger } from '../../../../src/primitives';
import { packRow, type PackRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import type { ServerMs } from '../../../../src/records/authority';
import type { PymMovieClipRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';

/** A place of the sea where something small happens again and again. */
export interface BackgroundSlot {
  /** Counted from 1. */
  readonly slot: number;
  /** A row of the pack's `Effect` table. */
  readonly effect: PackRow;
  readonly periodMs: number;
  /** In the 1280 x 720 frame. */
  readonly x: number;
  readonly y: number;
  readonly movie?: SlotMovie;
}

export interface SlotMovie {
  readonly row: PymMovieClipRecord;
  readonly scale: number;
  readonly delay: number;
}

/** A slot whose next turn is due then. */
export type ScheduledSlot = BackgroundSlot & { next: ServerMs };

const MOST_SLOTS = 8;
const SHORTEST_MS = 100;

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

const slotCount = (config: PackRow | undefined): number => {
  const count = config?.randomEffectTimer;
  return isInteger(count, 1) && count <= MOST_SLOTS ? count : 0;
};

export interface SeaMoment {
  readonly tables: PackTables;
  /** Of the sea that shows from now on, counted from 1. */
  readonly background: number;
  readonly at: ServerMs;
  /** What the game's sea before it had. */
  readonly previous: readonly BackgroundSlot[];
  /** From 0 to 1. */
  readonly random: () => number;
}

export type ScheduleSlots = (moment: SeaMoment) => ScheduledSlot[];

/** Bubbles: each sea has its own places and rhythm. */
export const bubbleSlots: ScheduleSlots = ({ tables, background, at }) => {
  const sea = packRow(tables, 'BattleBG', background);
  if (!sea) return [];
  return numbers(1, slotCount(tables.BattleBGConfig?.[0])).flatMap((slot) => {
    const effect = packRow(tables, 'Effect', sea[`effectID_${slot}`]);
    const [wait, x, y] = ['effectWaitTime_', 'effectX_', 'effectY_'].map((column) => sea[column + slot] as number);
    const valid = effect && [wait, x, y].every(Number.isFinite) && wait! * 1000 >= SHORTEST_MS;
    const periodMs = wait! * 1000;
    return valid ? [{ slot, effect, periodMs, x: x! * SOURCE_SCALE, y: y! * SOURCE_SCALE, next: at + periodMs }] : [];
  });
};

/** `random` from 0 to 1. The two ends come up half as often as what lies between them. */
export const randomWhole = (min: number, max: number, random: () => number): number =>
  min + Math.round(random() * (max - 1 - min));

/** Lights: one clip in every slot, each in a rhythm of its own that a change of the sea doesn't break. */
export const lightSlots: ScheduleSlots = ({ tables, at, previous, random }) => {
  const config = tables.BattleBGConfig?.[0];
  const { randomMin: min, randomMax: max } = config ?? {};
  const effect = packRow(tables, 'Effect', config?.bgEffectID);
  const movie = effect && slotMovie(tables, effect);
  if (!movie || !isInteger(min, 1) || !isInteger(max, min + 1)) return [];
  return numbers(1, slotCount(config)).map((slot) => {
    const periodMs = previous[slot - 1]?.periodMs ?? randomWhole(min, max, random) * 1000;
    return { slot, effect, periodMs, x: 0, y: 0, movie, next: at + periodMs };
  });
};

function slotMovie(tables: PackTables, effect: PackRow): SlotMovie | undefined {
  const { movieClipFXIDArray: ids, movieClipFXElapsedTimeArray: delays } = effect as Record<
    string,
    number[] | undefined
  >;
  const fx = ids?.length === 1 ? packRow(tables, 'MovieClipFX', ids[0]) : undefined;
  const row = packRow(tables, 'MovieClipData', fx?.movieClipDataID) as unknown as PymMovieClipRecord | undefined;
  if (row?.jsonName !== 'BattleMC_mc' || row.clipName !== 'SS_BG_FX') return undefined;
  const [scale, delay] = [Number(fx!.scale), delays?.[0] ?? 0];
  return scale > 0 && Number.isFinite(scale) && delay >= 0 && Number.isFinite(delay)
    ? { row, scale, delay }
    : undefined;
}

import { CRITICAL_MULTIPLES } from '../captures/critical';
import { ARRIVE_SOUND, blastSound, FLY_SOUND, SHAKE } from '../captures/ombrel/times-blast';
import { clipTimeline } from '../staging/clip-timeline';
import { SWIMMERS } from './swimmers';

export interface CriticalPhase {
  readonly at: number;
  readonly label: string;
  /** 0 is endless. */
  readonly loops: number;
}

/** A sound of the pack, or a shake of the sea. */
export interface CriticalCue {
  readonly at: number;
  readonly sound?: number;
}

/** When the figure with a critical chain's multiple does what. Times are the chain's own, in milliseconds. */
export interface CriticalCourse {
  readonly phases: readonly CriticalPhase[];
  readonly cues: readonly CriticalCue[];
  readonly showAt: number;
  readonly flyAt: number;
  readonly outAt: number;
  /** Of the fish's own performance. */
  readonly end: number;
}

export const BLAST = { skeleton: 'Times_Blast', figure: 'Times_Coin' } as const;
/** It passes over the water until then. */
const ARRIVES_AFTER = 250;

const byTime = (a: { at: number }, b: { at: number }): number => a.at - b.at;

/**
 * The fish's own animations say when its multiple comes, turns, is hit, wins, sets off and ends. Nothing for another
 * multiple, or where the pack lacks a part of it.
 */
export function ombrelChainCriticalPlan(kind: 106 | 107, multiple: number | undefined): CriticalCourse | undefined {
  const rank = CRITICAL_MULTIPLES.indexOf(multiple ?? 0);
  if (rank < 0) return undefined;
  const fish = performance(kind);
  const { BowChiCoin: show, TurnR1: turn, Hit: hit, TurnR2: win, AllDown: fly, AllOut: out } = fish.events;
  const blast = (label: string) => clipTimeline(BLAST.skeleton, BLAST.figure, label);
  const [coming, turning] = [blast('In').durationMs, blast('On_Critical').durationMs];
  const isWhole = fish.isWhole && coming > 0 && turning > 0;
  if (!isWhole || show === undefined || turn === undefined || hit === undefined) return undefined;
  if (win === undefined || fly === undefined || out === undefined) return undefined;

  const phases: CriticalPhase[] = [
    { at: show, label: 'In', loops: 1 },
    { at: turn, label: 'On_Critical', loops: 1 },
    { at: turn + turning, label: 'Idle_Critical', loops: 0 },
    { at: hit, label: 'Hit', loops: 1 },
    { at: win, label: 'Idle_Win', loops: 0 },
    { at: out, label: 'Out', loops: 1 },
    ...(show + coming < turn ? [{ at: show + coming, label: 'Idle', loops: 0 }] : []),
  ];
  phases.sort(byTime);
  const raised = phases.flatMap(({ at: start, label }, i) =>
    blast(label).events.flatMap(({ name, atMs }): CriticalCue[] => {
      const at = start + atMs;
      const sound = blastSound(name, rank);
      if (at >= (phases[i + 1]?.at ?? Infinity) || (name !== SHAKE && !sound)) return [];
      return [name === SHAKE ? { at } : { at, sound }];
    }),
  );
  const flight = [
    { at: fly, sound: FLY_SOUND },
    { at: fly + ARRIVES_AFTER, sound: ARRIVE_SOUND },
  ];
  const cues = [...raised, ...flight].sort(byTime);
  return { phases, cues, showAt: show, flyAt: fly, outAt: out, end: fish.end };
}

/** The fish's animations laid end to end, with the first event of each name. */
function performance(kind: 106 | 107) {
  const { skeleton, figure, acts, bow } = SWIMMERS[kind];
  const events: Partial<Record<string, number>> = {};
  let end = 0;
  let isWhole = true;
  for (const [label] of [...acts, bow]) {
    const { durationMs, events: raised } = clipTimeline(skeleton, figure, label);
    for (const { name, atMs } of raised) events[name] ??= end + atMs;
    end += durationMs;
    isWhole &&= durationMs > 0;
  }
  return { events, end, isWhole };
}

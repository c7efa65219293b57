import type { SceneNode } from '../../../../../engine/index';
import { backIn, between, clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import type { PymDisplayRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import {
  dragonAnimationTimeline,
  dragonData,
  dragonSlotImage,
  dragonSourceArmature,
  type PymArmatureActor,
} from '../../art';
import { finished } from '../../staging/finished';
import { keepInStep } from '../../staging/keep-in-step';
import { showAmount } from '../amounts';
import { CRITICAL_MULTIPLES } from '../critical';
import { captureRow } from '../rows';
import { ARRIVE_SOUND, blastSound, FLY_SOUND, SHAKE, timesPicture } from './times-blast';

const FLIGHT_MS = 500;
const OTHERS_ALPHA = 0.6;
/** Rows of the amount's fonts, for criticals of 3, 7 and 10. */
const FIRST_LABEL = 3204;

/** All times are the chain's own, in milliseconds; points are where the player sees them. */
export interface FirecrackerCriticalOptions {
  readonly parent: SceneNode;
  /** The figure that shows a critical's multiple. */
  readonly config: PymDisplayRecord | undefined;
  /** It rises out of an explosion ... */
  readonly appearanceAt: number;
  readonly from: Point;
  /** ... waits, and turns into its multiple ... */
  readonly spinAt: number;
  readonly multiple: number;
  /** ... where the coins come together, shows the chain's total, and flies into the cannon. */
  readonly collection: Point;
  readonly total: number;
  readonly cannon: Point;
  readonly isSelf: boolean;
  sound(id: number): void;
  shake(at: number): void;
}

export interface FirecrackerCritical {
  /** When the coins set off for the point of collection. */
  readonly collectAt: number;
  readonly end: number;
  tick(ms: number): void;
  dispose(): void;
}

interface Phase {
  readonly label: string;
  readonly at: number;
  /** 0 is endless. */
  readonly loops: number;
}

interface Cue {
  readonly at: number;
  run(): void;
}

/** The multiplier of a critical firecracker chain. Nothing where the pack lacks a part of its figure. */
export function createOmbrelFirecrackerCritical(options: FirecrackerCriticalOptions): FirecrackerCritical | undefined {
  const { parent, config, appearanceAt, from, spinAt, multiple, collection, total, cannon, isSelf } = options;
  const rank = CRITICAL_MULTIPLES.indexOf(multiple);
  const label = captureRow(dragonData(), 'BitmapLabelData', FIRST_LABEL + rank);
  const course = config && rank >= 0 ? courseOf(config, appearanceAt, spinAt) : undefined;
  if (!config || !label || !course) return undefined;
  const { phases, flyAt, collectAt, end } = course;
  const cues = cuesOf(config, course, rank, options);
  let actor: PymArmatureActor | undefined;
  let shown: Phase | undefined;

  function appear(): PymArmatureActor {
    return finished(dragonSourceArmature(config!, 'In'), (made) => {
      parent.add(made.node).scale(SOURCE_SCALE).input = 'off';
      made.node.alpha = isSelf ? 1 : OTHERS_ALPHA;
      showAmount(made, 'FNT', total, label!);
      dragonSlotImage(made.armature, 'MSG', timesPicture(multiple));
    });
  }

  function place(ms: number): Point {
    if (ms < appearanceAt + FLIGHT_MS) {
      const share = clamped((ms - appearanceAt) / FLIGHT_MS);
      return between(from, collection, backIn(share), share);
    }
    return between(collection, cannon, backIn((ms - flyAt) / FLIGHT_MS));
  }

  return {
    collectAt,
    end,
    tick(ms) {
      if (ms < appearanceAt) return;
      if (ms >= end) {
        if (actor) actor.node.visible = false;
        return;
      }
      actor ??= appear();
      const phase = phases.findLast(({ at }) => at <= ms)!;
      if (phase !== shown) {
        const { animation } = actor.armature;
        animation.gotoAndPlayByTime(phase.label, ((ms - phase.at) / 1000) * animation.timeScale, phase.loops);
        shown = phase;
      }
      if (phase.loops === 1) keepInStep(actor, ms - phase.at);
      while (cues[0] && cues[0].at <= ms) cues.shift()!.run();
      const { x, y } = place(ms);
      actor.node.at(x, y);
    },
    dispose: () => actor?.dispose(),
  };
}

interface Course {
  readonly phases: readonly Phase[];
  readonly collectAt: number;
  readonly flyAt: number;
  readonly outAt: number;
  readonly end: number;
}

/** When the figure plays what. Nothing where it lacks an animation or one of the events that tie them together. */
function courseOf(config: PymDisplayRecord, appearanceAt: number, spinAt: number): Course | undefined {
  const lengthOf = (clip: string) => dragonAnimationTimeline(config, clip).durationMs || NaN;
  const eventIn = (clip: string, event: string) =>
    dragonAnimationTimeline(config, clip).events.find(({ name }) => name === event)?.atMs ?? NaN;
  const mergeAt = spinAt + lengthOf('On_Critical');
  const hitAt = mergeAt + eventIn('Idle_Critical', 'Hit');
  const winAt = hitAt + lengthOf('Hit');
  const flyAt = winAt + eventIn('Idle_Win', 'Out');
  const outAt = flyAt + FLIGHT_MS;
  const end = outAt + lengthOf('Out');
  const collectAt = mergeAt + eventIn('Idle_Critical', 'NumberIn');
  const rest = lengthOf('In') + lengthOf('Idle') + lengthOf('Idle_Critical') + lengthOf('Idle_Win');
  if (Number.isNaN(end + collectAt + rest)) return undefined;
  const phases = [
    { label: 'In', at: appearanceAt, loops: 1 },
    { label: 'Idle', at: appearanceAt + FLIGHT_MS, loops: 0 },
    { label: 'On_Critical', at: spinAt, loops: 1 },
    { label: 'Idle_Critical', at: mergeAt, loops: 1 },
    { label: 'Hit', at: hitAt, loops: 1 },
    { label: 'Idle_Win', at: winAt, loops: 1 },
    { label: 'Out', at: outAt, loops: 1 },
  ];
  return { phases, collectAt, flyAt, outAt, end };
}

/** Sounds and shakes in the order of their times. What an animation would raise after the next has begun is left out. */
function cuesOf(
  config: PymDisplayRecord,
  { phases, flyAt, outAt, end }: Course,
  rank: number,
  { sound, shake }: Pick<FirecrackerCriticalOptions, 'sound' | 'shake'>,
): Cue[] {
  const raised = phases.flatMap(({ label, at: start }, i) =>
    dragonAnimationTimeline(config, label).events.flatMap(({ name, atMs }): Cue[] => {
      const at = start + atMs;
      const id = blastSound(name, rank);
      if (at >= (phases[i + 1]?.at ?? end) || (name !== SHAKE && !id)) return [];
      return [{ at, run: () => (name === SHAKE ? shake(at) : sound(id)) }];
    }),
  );
  const flight = [
    { at: flyAt, run: () => sound(FLY_SOUND) },
    { at: outAt, run: () => sound(ARRIVE_SOUND) },
  ];
  return [...flight, ...raised].sort((a, b) => a.at - b.at);
}

/*
 * Looks up the boss's pose in a table of 4201 frames: 70 seconds at 60 a second, with both ends.
 * The first call builds the table, and all later calls share it. Building runs two state machines
 * in step: the motion gives the position and raises start and end events, and these switch the
 * clip player. Each frame depends on the ones before it, so the whole way is computed once, in
 * order, and then only indexed.
 */
import { requireValue } from '../../primitives';
import { isFiniteNumber } from '../numbers';
import { initialPelkoBossMotion, stepPelkoBossMotion, type PelkoBossSide, type PelkoViewBox } from './boss-motion';

export const PELKO_BOSS_FPS = 60;

/** Lengths of the boss's clips in seconds, to the digits that the game's own files have. */
export const PELKO_BOSS_CLIPS = Object.freeze({
  in: 3,
  idle: 4,
  roar: 3.333333333333334,
  attack01: 0.8333333333333321,
  attack02: 1.166666666666666,
  out: 1.0000006357828788,
});

export type PelkoBossClip = keyof typeof PELKO_BOSS_CLIPS;

export interface PelkoBossPose {
  readonly version: 1;
  readonly frame: number;
  readonly elapsedMs: number;
  readonly frozen: boolean;
  readonly phase: 'prelude' | PelkoBossSide | 'exited';
  readonly sequenceIndex: number;
  readonly clip: PelkoBossClip;
  readonly clipTimeSeconds: number;
  readonly clipDurationSeconds: number;
  readonly loop: boolean;
  readonly root: {
    readonly position: readonly [x: number, y: number, z: number];
    /** A quaternion. */
    readonly rotation: readonly [x: number, y: number, z: number, w: number];
    readonly scale: readonly [x: number, y: number, z: number];
  };
}

const VIEW: PelkoViewBox = { leftPoint: -960, rightPoint: 960, topPoint: 540, bottomPoint: -540 };
const LAST_FRAME = 70 * PELKO_BOSS_FPS;
const SEQUENCE: readonly PelkoBossClip[] = ['roar', 'attack01', 'roar', 'attack02'];
const LOOPING: readonly PelkoBossClip[] = ['roar', 'idle'];
const NO_SCALE = Object.freeze([1, 1, 1] as const);

let track: readonly PelkoBossPose[] | undefined;

/** The boss's pose after so much of its way. `frozen` only marks the pose: frozen time doesn't count as way. */
export function samplePelkoBossClock(elapsedMs: number, frozen = false): PelkoBossPose {
  requireValue(isFiniteNumber(elapsedMs, 0), 'PELKO_BOSS_CLOCK_TIME');
  track ??= buildTrack();
  // Times past 70 seconds stay on the last frame. The addend keeps rounding from pushing an exact
  // frame time back by one.
  const frame = Math.min(LAST_FRAME, Math.floor((elapsedMs * PELKO_BOSS_FPS) / 1000 + 1e-7));
  return { ...track[frame]!, elapsedMs, frozen };
}

/** The boss's clips one after the other. What is shown stays when nothing plays. */
class ClipPlayer {
  shown: PelkoBossClip = 'idle';
  shownTime = 0;
  /**
   * Stays -1 until the first clip of the sequence is shown. While 'in' or 'out' plays, it keeps
   * the index of the latest sequence clip.
   */
  shownIndex = -1;
  private playing: PelkoBossClip | undefined;
  private time = 0;
  private isNew = false;
  private passes = 1;
  private index = -1;
  private isLeaving = false;

  play(clip: PelkoBossClip): void {
    this.playing = clip;
    this.time = 0;
    // Makes the next step show the clip at time 0 instead of one frame in.
    this.isNew = true;
    this.passes = clip === 'roar' ? 2 : 1;
    // Clips of the sequence leave the flag alone; only 'in' and 'out' decide whether another clip
    // follows.
    if (clip === 'in' || clip === 'out') this.isLeaving = clip === 'out';
  }

  step(seconds: number): void {
    const clip = this.playing;
    if (!clip) return;
    const before = this.time;
    if (this.isNew) this.isNew = false;
    else this.time += seconds;
    const length = PELKO_BOSS_CLIPS[clip];
    this.shown = clip;
    this.shownIndex = this.index;
    // The roar's time runs on through both passes, to about 6.67 seconds for a clip of 3.33, so a
    // reader has to wrap it. The other clips hold at their length.
    this.shownTime = clip === 'roar' ? this.time : Math.min(this.time, length);
    if (this.passesEnd(clip, before, length)) this.next();
  }

  private passesEnd(clip: PelkoBossClip, before: number, length: number): boolean {
    if (clip !== 'roar') return this.time / length >= 1;
    const share = (time: number) => (time % length) / length;
    // A pass is over when the share of the clip falls back, say from 0.998 to 0.003. The roar ends
    // at the second such fall.
    if (this.time > 0 && share(this.time) < share(before)) this.passes -= 1;
    return this.passes === 0;
  }

  /** The sequence goes on where it was before the boss last left. */
  private next(): void {
    this.playing = undefined;
    // After 'out' nothing plays, and its last moment stays on show until the next 'start'.
    if (this.isLeaving) return;
    // A clip that 'out' cuts short is not taken up again. The first visit is cut in the second
    // roar, index 2, so the next visit goes from 'in' to 'attack02', index 3.
    this.index = (this.index + 1) % SEQUENCE.length;
    this.play(SEQUENCE[this.index]!);
  }
}

function buildTrack(): readonly PelkoBossPose[] {
  const clips = new ClipPlayer();
  let motion = initialPelkoBossMotion(VIEW);
  const frames: PelkoBossPose[] = [];
  for (let frame = 0; frame <= LAST_FRAME; frame++) {
    const seconds = frame / PELKO_BOSS_FPS;
    const step = stepPelkoBossMotion(motion, { ...VIEW, pathTimeSeconds: seconds, deltaSeconds: 1 / PELKO_BOSS_FPS });
    motion = step.state;
    // Events come before the clip step, so the frame that raises 'start' already shows 'in' at
    // time 0. 'exit-complete' switches no clip; it shows in the phase through `exited`.
    for (const event of step.animationEvents) {
      if (event === 'start') clips.play('in');
      if (event === 'end') clips.play('out');
    }
    clips.step(1 / PELKO_BOSS_FPS);
    const { position, tangentRadians, exited } = motion;
    const { shown: clip, shownTime: clipTimeSeconds, shownIndex: sequenceIndex } = clips;
    frames.push(
      Object.freeze({
        version: 1,
        frame,
        elapsedMs: (frame * 1000) / PELKO_BOSS_FPS,
        frozen: false,
        phase: exited ? 'exited' : phaseAt(seconds),
        sequenceIndex,
        clip,
        clipTimeSeconds,
        clipDurationSeconds: PELKO_BOSS_CLIPS[clip],
        loop: LOOPING.includes(clip),
        root: Object.freeze({
          position: Object.freeze([position.x, position.y, position.z] as const),
          rotation: Object.freeze([0, 0, Math.sin(tangentRadians / 2), Math.cos(tangentRadians / 2)] as const),
          scale: NO_SCALE,
        }),
      }),
    );
  }
  return frames;
}

/**
 * These phases close the gaps between the visits: 19.5 seconds still counts as 'bottom', though
 * that visit ends at 19. After the exit the caller uses 'exited' instead.
 */
function phaseAt(seconds: number): PelkoBossPose['phase'] {
  if (seconds < 5) return 'prelude';
  if (seconds < 20) return 'bottom';
  if (seconds < 35) return 'left';
  return seconds < 50 ? 'top' : 'right';
}

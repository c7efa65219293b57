import { SceneNode, type Screening } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { activePack } from './active-pack';
import type { PymArmatureActor } from './actors';
import { armatureActor, skeletonOf } from './armature';
import type { DisplayFactory } from './skeletal/display-factory';
import { FILM_RATE, reelOf, type Reel } from './skeletal/films';

/** So that the time of a frame falls into it, whatever the rounding. */
const WITHIN_FRAME = 1e-3;

/**
 * A skeletal figure that only plays, for all that comes in numbers: it shows its animations from film as soon as there is
 * one. Who has to reach into the armature takes a `PymArmatureActor`. The pack's clock moves both.
 */
export class PymFigure {
  readonly node: SceneNode;
  /** What it plays; nothing where it has no animation. */
  label = '';
  /** For the clock. */
  stopped = false;
  clock: DisplayFactory['clock'] | null = null;
  private speed = 1;
  private reel: Reel | undefined;
  private screening: Screening | undefined;
  private live: PymArmatureActor | undefined;
  private time = 0;
  private rounds = 0;

  constructor(
    private readonly factory: DisplayFactory,
    private readonly skeleton: string,
    private readonly name: string,
  ) {
    // The runtime reports an unknown name to the console before it gives nothing.
    if (!factory.getArmatureData(name, skeleton)) fail(`7001_ARMATURE_MISSING ${name}`);
    this.node = new SceneNode(name);
    factory.clock.add(this);
  }

  /** 1 is the animation's own. */
  get pace(): number {
    return this.speed;
  }
  set pace(pace: number) {
    this.speed = pace;
    if (this.live) this.live.armature.animation.timeScale = pace;
  }

  has(label: string): boolean {
    return label in this.animations;
  }

  /** How long one round of an animation takes at the figure's pace; 0 for one that it lacks. */
  lengthMs(label = this.label): number {
    return Math.max(0, ((this.animations[label]?.duration ?? 0) * 1000) / (this.speed || 1));
  }

  /** An animation that the figure lacks gives its first one. `rounds` 0 is endless; `from` counts in its own seconds. */
  play(label: string, { rounds = 0, from = 0 } = {}): void {
    const { node, factory, skeleton, name } = this;
    if (node.destroyed) return;
    this.label = this.has(label) ? label : (Object.keys(this.animations)[0] ?? '');
    this.time = from;
    this.rounds = rounds;
    this.stopped = false;
    this.reel = reelOf(factory, skeleton, name, this.label);
    this.screening = undefined;
    node.draw.clear();
    if (!this.screen()) this.playLive();
  }

  /** Stands still until it plays again. */
  stop(): void {
    this.stopped = true;
    this.live?.armature.animation.stop();
  }

  /** Shows one moment of an animation until it is told another. */
  hold(label: string, seconds: number): void {
    if (label !== this.label || !this.stopped) {
      this.play(label);
      this.stop();
    }
    this.time = seconds;
    if (this.screen()) return;
    const state = this.live?.armature.animation.lastAnimationState;
    if (state) state.currentTime = seconds;
  }

  /** For the clock. */
  advanceTime(seconds: number): void {
    if (this.node.destroyed) return this.dispose();
    this.time += seconds * this.speed;
    this.screen();
  }

  dispose(): void {
    this.factory.clock.remove(this);
    this.live?.dispose();
    this.node.destroy();
  }

  private get animations() {
    return this.factory.getArmatureData(this.name, this.skeleton)!.animations;
  }

  /** Shows the moment on film; false while there is none. */
  private screen(): boolean {
    const { time, rounds, node } = this;
    const { film, seconds } = this.reel!;
    if (!film) return false;
    if (!this.screening) {
      this.live?.dispose();
      this.live = undefined;
      this.screening = node.draw.film(film);
    }
    const hasEnded = rounds > 0 && time >= rounds * seconds;
    this.screening.show(Math.floor((hasEnded ? seconds : seconds && time % seconds) * FILM_RATE + WITHIN_FRAME));
    return true;
  }

  private playLive(): void {
    const { node, factory, skeleton, name, label, rounds, time, speed } = this;
    if (!this.live) node.add((this.live = armatureActor(factory, skeleton, name, label)).node);
    const { animation } = this.live.armature;
    this.live.play(label, rounds);
    animation.timeScale = speed;
    if (animation.lastAnimationState) animation.lastAnimationState.currentTime = time;
  }
}

/** A figure of the active pack. */
export function dragonFigure(skeleton: string, name: string, label = 'idle'): PymFigure {
  const figure = new PymFigure(activePack().factory, skeleton, name);
  figure.play(label);
  return figure;
}

/** The figure that a row of the packs' tables describes. The label "null" stands for none. */
export function dragonSourceFigure(record: PymDisplayRecord, label?: string): PymFigure {
  const { armatureName, offsetX = 0, offsetY = 0, scale = 1, timeScale = 1 }: Partial<PymDisplayRecord> = record;
  const figure = dragonFigure(skeletonOf(record), armatureName!, label?.toLowerCase() === 'null' ? undefined : label);
  figure.node.at(-offsetX, -offsetY).scale(scale);
  figure.pace = timeScale;
  return figure;
}

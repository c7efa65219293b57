/*
 * Plays the celebration of a critical dragon on one clock that starts with the capture. The
 * constructor makes the medals, the movie and the light, each as a part that may fail by itself,
 * and every tick works out from the age alone where each part stands. The first medal begins after
 * `FIRST_DELAY`, the movie after the plan's delay, and the second medal when the movie is over,
 * while the light spans the movie on both sides. The stage owns the actors and sounds, so
 * disposing of it ends everything.
 */
import type { SceneNode } from '../../../../../engine/index';
import { between, clamped } from '../../../../src/presentation/easing';
import { requireValue } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import {
  dragonAnimationTimeline,
  dragonRowImage,
  dragonSourceArmature,
  type PymAnimationTimeline,
  type PymArmatureActor,
} from '../../art';
import { finished } from '../../staging/finished';
import { keepInStep } from '../../staging/keep-in-step';
import type { Show } from '../../staging/Shows';
import { showAmount } from '../amounts';
import { torvaneAmbient } from './ambient';
import type { CinematicPlan } from './cinematic-plans';
import type { CinematicStage, HeardMedal } from './CinematicStage';

/** From the capture to the first medal; a medal that stands for the whole movie comes then too. */
export const FIRST_DELAY = 2500;
/**
 * Milliseconds of either flight between the cannon and the middle.
 */
const MEDAL_TRAVEL = 200;
/** The light comes before the movie. */
const LIGHT_AHEAD_MS = 2000;
const CENTRE: Point = { x: 640, y: 360 };
const SOUND_EVENT = 'SOUND_EVENT_';

/**
 * A critical dragon: a medal with the base win flies from the cannon to the middle of the table, a movie multiplies it
 * there, and a medal with the total flies back.
 */
export class Cinematic implements Show {
  readonly kind = 'cinematic';
  /** The movie hasn't ended. */
  plays: boolean;
  private readonly timeline: PymAnimationTimeline;
  /**
   * A copy that `tickMovie` empties from the front, so that each event is handled once. It has to
   * be in order of time, because the loop stops at the first event that isn't due.
   */
  private readonly events: PymAnimationTimeline['events'][number][];
  private readonly first: HeardMedal | undefined;
  private readonly second: HeardMedal | undefined;
  private readonly movie: PymArmatureActor | undefined;
  private readonly ambient: SceneNode | undefined;
  /**
   * These flags let a tick that comes again and again start the movie, the light's sound and the
   * voice just once.
   */
  private started = false;
  private lightHeard = false;
  private spoken = false;

  constructor(
    readonly stage: CinematicStage,
    private readonly plan: CinematicPlan,
  ) {
    const { award } = stage;
    const total = award.capture.reward;
    this.timeline = stage.optional(() => dragonAnimationTimeline(plan.movie, plan.label)) ?? NO_MOVIE;
    this.events = [...this.timeline.events];
    // Only the first medal needs a rest before its end, as it flies then; the second flies at its
    // beginning.
    this.first = stage.optional(() => stage.medal(plan.first, plan.base, 'firstMedals', MEDAL_TRAVEL));
    this.second = stage.optional(() => stage.medal(plan.second, total, 'secondMedals'));
    this.movie = this.timeline.durationMs > 0 ? stage.optional(() => this.makeMovie()) : undefined;
    // The first medal shows only the base win. Without the movie and the second medal nothing
    // would show the total, so this throws instead of going on.
    requireValue(this.movie || this.second, '7004_CINEMATIC_ART_MISSING');
    // The light is for the winner's own screen, and it needs a movie to accompany.
    this.ambient = award.own && this.movie ? stage.optional(() => this.lightUp()) : undefined;
    this.plays = this.movie !== undefined;
  }

  tick(now: number): boolean {
    const { plan, stage } = this;
    const age = now - stage.award.now;
    // With a delay of 4000 and a movie of 6000 ms this is 10000. Without a movie the second medal
    // starts right at the delay.
    const completeAt = plan.delay + (this.movie ? this.timeline.durationMs : 0);
    this.speak(age);
    // The results are kept in constants because `||` would stop at the first true one, and the
    // parts after it would miss their tick.
    const firstShows = this.tickFirst(age - FIRST_DELAY);
    if (age >= plan.delay) this.tickMovie(age - plan.delay);
    const isLit = this.light(age, completeAt);
    const secondShows = this.tickSecond(age - completeAt);
    return this.plays || firstShows || secondShows || isLit;
  }

  dispose(): void {
    this.plays = false;
    this.stage.dispose();
  }

  private makeMovie(): PymArmatureActor {
    const { movie, label, config, font, base } = this.plan;
    const { stage } = this;
    const actor = finished(dragonSourceArmature(movie, label), (made) => {
      showAmount(made, config.scoreSlotName, base, font);
      showAmount(made, config.totalWinSlotName, stage.award.capture.reward, font);
    });
    return stage.keep(actor);
  }

  private lightUp(): SceneNode {
    // A missing texture throws inside `stage.optional`, so only the light is left out and counted
    // as missing.
    const texture = dragonRowImage(this.plan.config.ambientLightImg);
    requireValue(texture, '7004_AMBIENT_MISSING');
    const light = torvaneAmbient(texture);
    light.visible = false;
    return this.stage.root.add(light, 0);
  }

  private speak(age: number): void {
    const { medal } = this.plan.first;
    // The wait counts from the capture, not from the medal's own start.
    if (this.spoken || age < (medal.speakSoundElapsedTime ?? 0)) return;
    this.spoken = true;
    this.stage.speak(medal);
  }

  /** From the cannon to the middle, before its end. */
  private tickFirst(ms: number): boolean {
    const { first } = this;
    if (!first?.tick(ms)) return false;
    if (ms < 0) return true;
    const { course } = first;
    if (!course.actor.node.visible) return true;
    // The share stays 0 until the medal's rest begins. 100 ms into it the share is 0.5, so the
    // medal is halfway to the middle.
    const share = clamped((ms - course.startOf('Travel')) / MEDAL_TRAVEL);
    const { x, y } = between(this.stage.post, CENTRE, share);
    course.actor.node.at(x, y);
    return true;
  }

  /** Back to the cannon, from its beginning on. */
  private tickSecond(ms: number): boolean {
    const { second } = this;
    if (!second?.tick(ms)) return false;
    // The medal starts in the middle, is halfway after 100 ms and stays at the post from 200 ms
    // on.
    const { x, y } = between(CENTRE, this.stage.post, clamped(ms / MEDAL_TRAVEL));
    second.course.actor.node.at(x, y);
    return true;
  }

  private tickMovie(ms: number): void {
    const { movie, stage, plan } = this;
    const { config } = plan;
    // The sound starts even where the movie's art is missing.
    if (!this.started) {
      this.started = true;
      stage.sound(config.soundID, config);
      if (movie) {
        const { animation } = movie.armature;
        movie.node.at(CENTRE.x, CENTRE.y).visible = true;
        movie.node.alpha = stage.strength(config);
        // The first tick may come late, so the clip starts as far in as it should be by now: at
        // 500 ms and a time scale of 2 that is 1 second of its own time.
        animation.gotoAndPlayByTime(plan.label, (ms / 1000) * animation.timeScale, 1);
      }
    }
    // Takes all events that have come due since the last tick, so a slow frame loses none. Events
    // with other names are taken out too, but do nothing.
    while (this.events[0] && this.events[0].atMs <= ms) {
      const name = this.events.shift()!.name.trim();
      if (!name.startsWith(SOUND_EVENT)) continue;
      // The rest of the name is the key of the sound: `SOUND_EVENT_12` plays "12".
      stage.sound(name.slice(SOUND_EVENT.length), config);
      stage.counts.frameSounds += 1;
    }
    // Stands after the events, so their sounds are still heard when the actor couldn't be made.
    if (!movie) return;
    if (ms < this.timeline.durationMs) return keepInStep(movie, ms);
    movie.node.visible = false;
    this.plays = false;
  }

  /** False once the light has gone out. */
  private light(age: number, completeAt: number): boolean {
    const { ambient, plan, stage } = this;
    if (!ambient) return false;
    const { ambientLightFadeTime: fade, lightSoundID } = plan.config;
    // With a delay of 5000 the light begins at 3000; with 1500 it begins at 0, as it can't come
    // before the capture.
    const from = Math.max(0, plan.delay - LIGHT_AHEAD_MS);
    if (!this.lightHeard && age >= from) {
      this.lightHeard = true;
      stage.sound(lightSoundID, plan.config);
    }
    ambient.visible = age >= from && age < completeAt + fade;
    // The cube makes it start gently both ways. With a fade of 1000 ms the light has a strength of
    // 0.125 after 500 ms, and 0.875 when 500 ms have passed since the movie's end.
    ambient.alpha = age < completeAt ? clamped((age - from) / fade) ** 3 : 1 - clamped((age - completeAt) / fade) ** 3;
    return age < completeAt + fade;
  }
}

/**
 * Its length of 0 keeps the constructor from making a movie.
 */
const NO_MOVIE: PymAnimationTimeline = { durationMs: 0, events: [] };

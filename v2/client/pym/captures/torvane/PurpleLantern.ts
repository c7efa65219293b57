/*
 * Plays one lantern's show from the milliseconds passed since the award. The constructor works out
 * the moments of arrival, upgrade and collection; tick compares the time with them and first moves
 * the small lantern, then runs the opening movie. Events on the movie's timeline release rows of
 * bubbles, collect later gives these bubbles a leave time toward the medal, and tickBubbles adds
 * up what has arrived. The counts object belongs to the caller and is changed in place. tick turns
 * false a while after the last arrival, when the medal's ending has had its time.
 */
import type { SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import type { PymLantern } from '../../../../src/records/pym';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonAnimationTimeline, dragonRowImage, type PymAnimationTimeline, type PymArmatureActor } from '../../art';
import { keepInStep } from '../../staging/keep-in-step';
import { labelLength } from '../../staging/label-length';
import type { Show } from '../../staging/Shows';
import { showAmount } from '../amounts';
import { placeOverCannon } from '../medals/medal-place';
import { torvaneAmbient } from './ambient';
import { bubblePlans } from './lantern-contract';
import type { LanternStage } from './LanternStage';
import { PurpleBubble } from './PurpleBubble';

const MIDDLE: Point = { x: 640, y: 360 };
const AFTERWARDS_MS = 1000;

const SOUNDS = { start: 1705, main: 1706 } as const;
/** By the movie's frame events. */
const EVENT_SOUNDS: Readonly<Partial<Record<string, number>>> = {
  bubble: 1705,
  squint: 1707,
  explodeHigh: 1708,
  explodeLow: 1709,
};

export interface LanternCounts {
  bubbles: number;
  upgrades: number;
  collected: number;
}

interface CollectMedal {
  readonly actor: PymArmatureActor;
  readonly slot: string;
  readonly font: number;
  readonly loopAt: number;
}

/**
 * A lantern flies to the middle of the table and opens there. Rows of bubbles spring out, some of them grow, and one
 * after the other they fly into a medal that counts them.
 */
export class PurpleLantern implements Show {
  private readonly travelMs: number;
  private readonly timeline: PymAnimationTimeline;
  /**
   * A copy, because open takes entries off the front and the timeline's own array must stay whole.
   */
  private readonly events: PymAnimationTimeline['events'][number][];
  private readonly upgradeAt: number;
  private readonly collectAt: number;
  private readonly flying: PymArmatureActor;
  private readonly ambient: SceneNode | undefined;
  private readonly bubbles: PurpleBubble[] = [];
  private movie: PymArmatureActor | undefined;
  private medal: CollectMedal | undefined;
  private mainHeard = false;
  /**
   * Row that the next bubble event lets out. It goes up even when that row turns out to be empty.
   */
  private nextRow = 0;
  private collected = 0;
  /**
   * In the clock of `now`, unlike the other moments here, which count from the award.
   */
  private endedAt: number | undefined;

  constructor(
    readonly stage: LanternStage,
    private readonly contract: PymLantern,
    private readonly places: readonly Point[],
    private readonly counts: LanternCounts,
  ) {
    const { config, award } = stage;
    const { shown } = award;
    // The distance is turned into source units first, and 500 of them take flyToCenterShiftTime. A
    // path of 1000 units therefore takes twice that time.
    this.travelMs =
      (Math.hypot(shown.x - MIDDLE.x, shown.y - MIDDLE.y) / SOURCE_SCALE / 500) * config.flyToCenterShiftTime;
    this.timeline = dragonAnimationTimeline(stage.row('DragonBones', config.purpleDB), this.label);
    this.events = [...this.timeline.events];
    // Without an upgrade event the movie's end stands in, so the later moments still have a number
    // to build on.
    const upgrade = this.events.find(({ name }) => name === 'upgrade')?.atMs ?? this.timeline.durationMs;
    const blue = dragonAnimationTimeline(stage.row('DragonBones', config.blueBallDB), 'Upgrade');
    this.upgradeAt = this.travelMs + upgrade;
    // Adds the upper end of upgradeRandomTime, so the moment doesn't depend on a drawn value. With
    // upgradeAt 2000, a range of 0 to 500, a blue movie of 400, and waits of 300 and 200,
    // collection starts at 3400.
    this.collectAt =
      this.upgradeAt +
      config.upgradeRandomTime[1] +
      blue.durationMs +
      config.notifyMedalElapsedTime +
      config.collectElapsedTime;
    this.ambient = this.lightUp();
    this.flying = stage.arm(config.firstShiftDB, 'Purple_Start');
    stage.sound(SOUNDS.start);
  }

  tick(now: number): boolean {
    const ms = now - this.stage.award.now;
    if (ms < this.travelMs) this.approach(ms);
    else this.open(ms - this.travelMs);
    // The main sound leads the arrival: a flight of 800 with a lead of 300 starts it at 500. When
    // the lead is longer than the flight, the threshold stays at 0, the moment of the award.
    if (!this.mainHeard && ms >= Math.max(0, this.travelMs - this.stage.config.mainBeforeShiftTime)) {
      this.mainHeard = true;
      this.stage.sound(SOUNDS.main);
    }
    if (this.ambient) this.ambient.alpha = this.light(ms);
    // Runs once, since the medal is kept. It has to come before tickBubbles so that the bubbles
    // know their leave times within the same tick.
    if (ms >= this.collectAt) this.medal ??= this.collect();
    return this.tickBubbles(ms, now);
  }

  dispose(): void {
    this.stage.dispose();
  }

  private get label(): string {
    const { awardFinalWin, flagBang } = this.contract;
    // The number is the count of rows: three rows with flagBang give "Split3_toB".
    return `Split${awardFinalWin.length}_to${flagBang ? 'B' : 'A'}`;
  }

  /** Light behind the player's own lantern. */
  private lightUp(): SceneNode | undefined {
    const { root, config, award } = this.stage;
    const texture = award.own ? dragonRowImage(config.ambientLightImg) : undefined;
    return texture && root.add(torvaneAmbient(texture));
  }

  private light(ms: number): number {
    const fade = this.stage.config.ambientLightFadeTime;
    const left = this.collectAt - fade;
    // Rises with the cube of time from 0.2 to 1, then falls to 0 by collectAt. With a fade of 400
    // the light is 0.3 at 200; with collectAt 3400 it is 0.875 at 3200.
    return ms < left ? 0.2 + 0.8 * clamped(ms / fade) ** 3 : 1 - clamped((ms - left) / fade) ** 3;
  }

  private approach(ms: number): void {
    const { x, y } = this.stage.award.shown;
    // Squared, so the lantern starts slowly and speeds up. After half the time it has gone a
    // quarter of the way and has 0.325 of its full scale.
    const share = (ms / Math.max(1, this.travelMs)) ** 2;
    this.flying.node
      .at(x + (MIDDLE.x - x) * share, y + (MIDDLE.y - y) * share)
      .scale(SOURCE_SCALE * (0.1 + 0.9 * share));
  }

  /** `ms` counts from the lantern's arrival in the middle. */
  private open(ms: number): void {
    const { stage } = this;
    this.flying.node.visible = false;
    // The movie is made on the first tick after the arrival and kept for the later ones.
    if (!this.movie) {
      this.movie = stage.arm(stage.config.purpleDB, this.label);
      this.movie.play(this.label, 1);
      this.movie.node.at(MIDDLE.x, MIDDLE.y);
    }
    // Takes every event that is due, so a long gap between ticks still releases the rows in order.
    while (this.events[0] && this.events[0].atMs <= ms) {
      const { name, atMs } = this.events.shift()!;
      // An event without a row left makes no sound. The bubbles get the event's own time, not the
      // tick's, so a late tick doesn't shift their course.
      if (name === 'bubble' && !this.spring(this.travelMs + atMs)) continue;
      stage.sound(EVENT_SOUNDS[name] ?? 0);
    }
    keepInStep(this.movie, ms);
    this.movie.node.visible = ms < this.timeline.durationMs;
  }

  /** Lets the next row of bubbles out. False when there is none. */
  private spring(at: number): boolean {
    const plans = bubblePlans(this.contract);
    // The index is taken before filtering, because places follows the whole list of plans. With
    // rows of two and three bubbles, the second row uses places 2, 3 and 4.
    const row = plans.flatMap((plan, i) => (plan.row === this.nextRow ? [{ plan, i }] : []));
    this.nextRow += 1;
    for (const { plan, i } of row) {
      const course = { from: MIDDLE, to: this.places[i]!, at, grows: false };
      this.bubbles.push(new PurpleBubble(this.stage, plan, course, { upgradeAt: this.upgradeAt, index: i }));
    }
    this.counts.bubbles += row.length;
    return row.length > 0;
  }

  /** The medal appears, and the bubbles set off for it, the smallest first. */
  private collect(): CollectMedal {
    const { stage, bubbles, collectAt } = this;
    const { config, seat } = stage;
    const row = stage.row('Medal', config.medalID);
    const actor = stage.arm(row.resID, 'Start');
    const to = placeOverCannon(seat);
    actor.node.at(to.x, to.y);
    actor.play('Start', 1);
    stage.sound(row.soundID);
    // Sorts a copy, so the bubbles keep their own order. Equal wins stay in the order in which
    // they sprang out.
    const order = bubbles.slice().sort((a, b) => a.plan.finalWin - b.plan.finalWin);
    order.forEach((bubble, rank) => {
      // With collectAt 3400 and an interval of 100, the third smallest bubble leaves at 3600.
      const at = collectAt + rank * config.flyToMedalIntervalTime;
      bubble.leave = { at, to, ms: bubble.flightMs(to, config.flyToMedalShiftTime), bowed: false };
    });
    const medal = {
      actor,
      slot: row.scoreSlotName,
      font: row.bitmapLabelID,
      loopAt: collectAt + labelLength(actor.armature, 'Start'),
    };
    // Adds nothing, but puts a 0 on the medal before the first bubble lands.
    this.count(medal, 0);
    return medal;
  }

  private count({ actor, slot, font }: CollectMedal, amount: number): void {
    this.collected += amount;
    showAmount(actor, slot, this.collected, this.stage.row('BitmapLabelData', font));
  }

  private tickBubbles(ms: number, now: number): boolean {
    // Chosen before the loop, so a bubble that gets home in this tick is counted now and left out
    // from the next tick on.
    const flying = this.bubbles.filter(({ isHome }) => !isHome);
    for (const bubble of flying) {
      if (bubble.tickArt(ms)) this.counts.upgrades += 1;
      bubble.tick(ms);
      if (!bubble.isHome || !this.medal) continue;
      this.counts.collected += 1;
      this.count(this.medal, bubble.plan.finalWin);
    }
    // The ending waits for a tick that begins with no bubble under way. Before the medal exists
    // the show goes on even with no bubbles, as none may have sprung out yet.
    if (flying.length > 0 || !this.medal) return true;
    // Must look at endedAt before the next line sets it; otherwise the End clip would not start.
    if (this.endedAt === undefined) this.medal.actor.play('End', 1);
    this.endedAt ??= now;
    return now < this.endedAt + AFTERWARDS_MS;
  }
}

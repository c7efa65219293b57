/*
 * Runs an ordinary lantern from the capture until all its bubbles are home and its medal has gone.
 * The constructor sets every bubble on its course at once, including its later flight to the seat,
 * so a tick only passes on the time and counts arrivals. The medal runs beside the bubbles on the
 * same clock and isn't built until it is due. `medalPlan` looks it up in the pack's tables and
 * gives undefined when anything it needs is missing; the lantern then does without.
 */
import { isInteger } from '../../../../src/primitives';
import { packRow } from '../../../../src/pym/capture/dispatch';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Show } from '../../staging/Shows';
import { showAmount } from '../amounts';
import { medalFigure } from '../medals/medal-figure';
import { medalPlace, type MedalSlot } from '../medals/medal-place';
import { MedalCourse } from '../medals/MedalCourse';
import { fitsOdds, planList } from '../plan-cells';
import { captureRow } from '../rows';
import type { BubblePlan } from './lantern-contract';
import { LanternBubble } from './LanternBubble';
import type { LanternStage } from './LanternStage';

const BUBBLE = 3401;
/** From this multiple on a bubble is a golden one. */
const GOLDEN_ODDS = 60;
const COLLECT_MS = 3000;
/**
 * Milliseconds for 500 of the pack's units, so a way of 1000 units takes 400 ms.
 */
const FLIGHT_PACE = 200;
const AFTERWARDS_MS = 1000;
const SOUND = 1703;
const LANTERN = 104;
const OTHERS_ALPHA = 0.5;

/** Bubbles with the won amounts burst out of the fish, hang in the sea, and fly to the winner together. */
export class OrdinaryLantern implements Show {
  private readonly bubbles: readonly LanternBubble[];
  private readonly medalPlan;
  private medal: MedalCourse | undefined;
  private medalOver = false;
  private endedAt: number | undefined;
  /** Place of its medal while that shows. */
  medalSlot: MedalSlot | undefined;

  /**
   * `places` needs at least one point for each plan, as the two are matched by index.
   */
  constructor(
    readonly stage: LanternStage,
    plans: readonly BubblePlan[],
    places: readonly Point[],
    private readonly freeSlot: (of: OrdinaryLantern) => MedalSlot,
    private readonly counts: { bubbles: number; collected: number; normalMedals: number },
  ) {
    const { award, config, seat } = stage;
    const font = stage.row('BitmapLabelData', config.labelID);
    this.bubbles = plans.map((plan, i) => {
      // A multiple of 59 gives `Item_01`, one of 60 gives `Item_02`.
      const actor = stage.arm(BUBBLE, plan.finalOdds >= GOLDEN_ODDS ? 'Item_02' : 'Item_01');
      for (const slot of ['Blue_Num', 'Gold_Num']) showAmount(actor, slot, plan.finalWin, font);
      const bubble = new LanternBubble(actor, plan, { from: award.shown, to: places[i]!, at: 0, grows: true });
      // All bubbles leave at the same moment, but the time of a flight grows with its distance, so
      // the near ones arrive first.
      bubble.leave = { at: COLLECT_MS, to: seat, ms: bubble.flightMs(seat, FLIGHT_PACE), bowed: true };
      return bubble;
    });
    counts.bubbles += plans.length;
    this.medalPlan = medalPlan(stage);
    stage.sound(SOUND);
  }

  tick(now: number): boolean {
    const ms = now - this.stage.award.now;
    // Comes before the early return below, so that the medal also runs while bubbles are still
    // flying.
    this.tickMedal(ms);
    const flying = this.bubbles.filter(({ isHome }) => !isHome);
    for (const bubble of flying) bubble.tick(ms);
    // The list was made before the bubbles ticked, so those that are home now arrived in this very
    // tick. That counts each of them once.
    this.counts.collected += flying.filter(({ isHome }) => isHome).length;
    if (flying.length > 0) return true;
    // Set at the first tick that finds no bubble flying, and kept from then on.
    this.endedAt ??= now;
    // Stays for `AFTERWARDS_MS` after the last arrival, and longer if the medal hasn't gone. A
    // planned medal that isn't due yet holds the show open too.
    return now < this.endedAt + AFTERWARDS_MS || (this.medalPlan !== undefined && !this.medalOver);
  }

  dispose(): void {
    this.stage.dispose();
  }

  private tickMedal(ms: number): void {
    const plan = this.medalPlan;
    if (!plan || this.medalOver || ms < plan.delay) return;
    // Built at the first tick that is due, so its place is chosen by what is free then and not at
    // the capture.
    this.medal ??= this.showMedal(plan);
    this.medalOver = !this.medal.tick(ms - plan.delay);
    // Without this the place would still look taken after the medal has gone.
    if (this.medalOver) this.medalSlot = undefined;
  }

  private showMedal(plan: MedalPlan): MedalCourse {
    const { stage } = this;
    const { own, capture } = stage.award;
    const { medal, figure } = plan;
    this.medalSlot = this.freeSlot(this);
    const { x, y } = medalPlace(stage.seat, this.medalSlot);
    // The medal hangs in the layer, where destroying the lantern's own node doesn't reach it. The
    // stage has to keep the actor so that it is disposed of with the others.
    const actor = stage.keep(medalFigure(plan, { amount: capture.reward, symbol: LANTERN }));
    // Not in the lantern's own node: it keeps its strength where the bubbles of others are pale.
    stage.layer
      .add(actor.node)
      .at(x, y)
      .scale((figure.scale || 1) * SOURCE_SCALE).input = 'off';
    // `LanternStage.sound` plays for everyone, so who may hear the medal is decided here.
    if (own || medal.isSoundByOther) stage.sound(medal.soundID);
    this.counts.normalMedals += 1;
    return new MedalCourse(actor, { alpha: !own && medal.isAlphaByOther ? OTHERS_ALPHA : 1 });
  }
}

type MedalPlan = NonNullable<ReturnType<typeof medalPlan>>;

/** The medal that a lantern of this worth brings, where the pack has one. */
function medalPlan({ tables, award }: LanternStage) {
  const cell = packRow(tables, 'MedalSet', LANTERN)?.SF_19;
  // The first entry that fits the multiple wins, so the order of the pack's list matters.
  const entry = planList(cell).find(({ odds }) => fitsOdds(odds, award.capture.payout.multiple));
  const medal = captureRow(tables, 'Medal', entry?.id);
  const figure = captureRow(tables, 'DragonBones', medal?.resID);
  const font = captureRow(tables, 'BitmapLabelData', medal?.bitmapLabelID);
  const delay = entry?.elapsedTime;
  // The lookups above run on without a check, and a gap in any of them ends here. The delay is
  // tested as an integer and not for being truthy, so that 0 counts as a delay.
  const fits = medal?.componentName === 'NormalMedalComponent' && figure && font && isInteger(delay);
  return fits ? { medal, figure, font, delay } : undefined;
}

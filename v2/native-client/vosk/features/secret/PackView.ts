/*
 * Shows a secret pack on its panel: the background clip, five purses, a hint where the pack asks
 * for one, and the total being counted up. The constructor builds the nodes once; write fills in
 * the purses' amounts, and draw turns the clock and the current time into one moment from which
 * the whole panel is placed. The clock comes from the caller, so another view given the same clock
 * goes on where the last one was. Cues come at the end of draw and are remembered in that clock.
 */
import { SceneNode, type Label } from '../../../../../engine/index';
import { text } from '../../../../../client/src/ui/Theme';
import { channelValue, type VoskClip } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import type { VoskSecretPackArt } from '../../art/effects/secret-pack';
import { STAGE } from '../../art/stage';
import { drawClip, type ClipLook } from '../../../kit/picture/draw-clip';
import { writeNumber } from '../write-number';
import { playCues } from './cues';
import { Purse, PURSE_NUMBER } from './Purse';
import { countedTotal, countStep, PURSES } from './purse-values';
import { AFTER_CHOICE, secretMoment, type SecretClock, type SecretMoment } from './secret-clock';

const HINT = '請點選一個錢袋!';
const HINT_Y = -42;
/** Where the clip has the bar behind the hint when it says nothing of it. */
const BAR_Y = 300;
const PURSE_LAYERS = 'NODE_2/CRAB_GRP_';
const TOTAL_Y = 183;
/** In the pack's clip. */
const TOTAL_FROM_MS = 22_000 / 3;

interface PackPlan {
  readonly pack: VoskSecretPackArt;
  readonly single: VoskClip | undefined;
  readonly clock: SecretClock;
  /** In money units. */
  readonly total: bigint;
  readonly chosen: number | undefined;
  choose(purse: number): void;
  play(cue: string): void;
}

/** What the player sees of his pack. */
export class PackView {
  private readonly ground: SceneNode;
  private readonly intro: VoskClip;
  private readonly purses: readonly Purse[];
  private readonly hint: Label | undefined;
  private readonly amount: SceneNode;
  private readonly look: ClipLook = {};
  /**
   * Below the first step, so that step 0 is written too.
   */
  private shownStep = -1;

  constructor(
    panel: SceneNode,
    private readonly plan: PackPlan,
  ) {
    const { pack, single, chosen, choose } = plan;
    const { clip, font, authored, textHint } = pack;
    const root = panel.add(new SceneNode('secret-pack')).at(STAGE.width / 2, STAGE.height / 2);
    this.ground = effectNode(root);
    // The purses are left out here because each is drawn by its own Purse, with its own start and
    // place.
    this.intro = { ...clip, tracks: clip.tracks.filter(({ layer }) => !layer.startsWith(PURSE_LAYERS)) };
    if (textHint) {
      this.hint = text(root, HINT, -525, HINT_Y, 56, '#ceffac', 1050).restyle({ align: 'center', valign: 'middle' });
      this.hint.height = 80;
    }
    const looks = { pack: authored ? clip : undefined, single, font };
    this.purses = Array.from({ length: PURSES }, (_, nth) => {
      // Once a purse is chosen, the view is built with purses that take no presses.
      return new Purse(root, nth, looks, chosen === undefined ? () => choose(nth) : undefined);
    });
    this.amount = effectNode(root).at(0, TOTAL_Y);
  }

  write(values: readonly (string | undefined)[]): void {
    for (const [nth, purse] of this.purses.entries()) purse.write(values[nth], nth === this.plan.chosen);
  }

  draw(now: number): void {
    const { pack, clock, chosen, play } = this.plan;
    const moment = secretMoment(clock, now, pack.holdMs);
    const { elapsed, sinceChoice, clipMs } = moment;
    // An authored pack has the purses in its clip, so they show from the start; otherwise they
    // wait until holdMs is over.
    const isOpen = pack.authored || elapsed >= pack.holdMs;
    // clipMs stands still at holdMs until the ending, while elapsed runs on.
    this.look.continuous = elapsed;
    drawClip(this.ground, this.intro, clipMs, false, this.look);
    for (const [nth, purse] of this.purses.entries()) {
      purse.draw(moment, nth === chosen, clock.startsAfter[nth]!, isOpen);
    }
    if (this.hint) this.moveHint(this.hint, clipMs, isOpen && sinceChoice < AFTER_CHOICE.ends);
    this.countTotal(moment);
    playCues(clock, moment, pack.holdMs, play);
  }

  private moveHint(hint: Label, clipMs: number, isShown: boolean): void {
    hint.visible = isShown;
    const bar = this.plan.pack.clip.channels?.get('NODE_2/INFO_BG');
    // The clip's y points up and the stage's down: at the fallback of 300 the hint stands at -342.
    hint.y = HINT_Y - channelValue(bar, 'position', 1, this.secondsOf(clipMs), BAR_Y);
    hint.alpha = this.opacity('NODE_2', clipMs) * this.opacity('NODE_2/INFO_BG', clipMs);
  }

  private countTotal({ clipMs, sinceChoice }: SecretMoment): void {
    const { amount, plan } = this;
    // The ending gets here 5333 ms after the choice, before the count begins at 5500, so step 0 is
    // seen first.
    amount.visible = clipMs >= TOTAL_FROM_MS;
    if (!amount.visible) return;
    amount.alpha = this.opacity('NODE_3', clipMs) * this.opacity('NODE_3/SCORE_NUM', clipMs);
    const step = countStep(sinceChoice - AFTER_CHOICE.counts);
    // Draws within the same 30 ms step leave the number as it is.
    if (step === this.shownStep) return;
    this.shownStep = step;
    writeNumber(amount, plan.pack.font, countedTotal(plan.total, step), PURSE_NUMBER);
  }

  private secondsOf(clipMs: number): number {
    return (clipMs * this.plan.pack.clip.speed) / 1000;
  }

  private opacity(path: string, clipMs: number): number {
    const { channels } = this.plan.pack.clip;
    return channelValue(channels?.get(path), 'opacity', 0, this.secondsOf(clipMs), 255) / 255;
  }
}

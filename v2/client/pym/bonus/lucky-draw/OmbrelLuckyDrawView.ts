/*
 * Runs the envelope game from intro to result board. New states arrive in enter, which lays the
 * envelopes, opens new picks and schedules the ending; play runs on each frame and works from the
 * time since fixed starting points. A player who joins late therefore gets the picture that fits
 * the moment, without the parts already past. After the last pick the other envelopes open, a
 * multiplier above 1 sends the total through LuckyTotal, and the board closes the game.
 */
import { mean } from '../../../../src/numeric/sum';
import { AccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { SceneNode } from '../../../../../engine/index';
import { luckyDrawStepDelay, type LuckyDrawPlan } from '../../../../src/pym/bonus/lucky-draw';
import type { ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import type { Point } from '../../../../src/records/geometry';
import { BonusView, type BonusRoom } from '../stage/BonusView';
import type { Clip } from '../stage/Cast';
import { picture } from '../stage/pictures';
import { popUp, shrinkAway, winBoard } from '../stage/win-board';
import { Envelopes, POINTS } from './Envelopes';
import { LuckyTotal } from './LuckyTotal';
import { PickCaption } from './PickCaption';
import { picksOf, shownPlan } from './shown-plan';
import { TEXTS } from '../texts';

/** Milliseconds. */
export const OMBREL_LUCKY_TIME = Object.freeze({
  intro: 1700,
  selected: 29_000 / 30,
  otherWait: 1000,
  unselected: 700,
  resultWait: 2000,
  result: 2400,
});

const TITLE = 'GP_LD_Ombrel_cn';
const LANTERNS = 3022;
/** An envelope that was opened before the player came has finished its opening. */
const LONG_AGO_MS = 5000;
/** The envelopes have been out for so long that nothing of the intro is left. */
const ENTERED_MS = 2000;
const CAPTION_MS = 1500;
const CENTRE: Point = { x: 480, y: 270 };

/** The lucky draw of 7003: the player opens red envelopes, and their amounts become the total. */
export class OmbrelLuckyDrawView extends BonusView {
  /**
   * bonus-views reads this as the art that the curtain is asked about before the game starts.
   */
  static override readonly OPENING = [TITLE, LANTERNS];
  /**
   * Mainly for evidence, but play depends on intro and multiply on selected.
   */
  private readonly shown = {
    intro: false,
    voice: false,
    selected: [] as number[],
    revealed: [] as number[],
    unselected: 0,
    displayedTotal: 0,
    criticalMultiplier: 1,
    criticalStarted: false,
    criticalFinished: false,
  };
  /**
   * Set once, after the base constructor has provided the state; later states don't change the
   * plan.
   */
  private readonly plan: LuckyDrawPlan = shownPlan(this.state);
  /**
   * Kept apart because the state's own time moves on with each new state, while the intro must
   * keep its start.
   */
  private readonly introAt: ServerMs = this.state.at;
  private readonly backdrop = this.content.add(new SceneNode('backdrop'));
  private readonly title = this.content.add(picture(TITLE)).at(CENTRE.x, CENTRE.y);
  private readonly titleLight = this.content.add(picture('GP_LD_Ombrel_FX_cn')).at(CENTRE.x, CENTRE.y);
  private readonly envelopes = new Envelopes(this.content, this.cast, this.timeline);
  private readonly caption = new PickCaption();
  private arriving: Clip | undefined;
  /** When the envelopes came out. */
  private waitingAt: ServerMs | undefined;
  private ending = false;
  private total: LuckyTotal | undefined;
  private board: { readonly node: SceneNode; readonly flash: SceneNode; readonly at: ServerMs } | undefined;

  constructor(parent: SceneNode, state: SourceBonusState, room: BonusRoom) {
    // A pick that fails is the player's to repeat.
    super(parent, state, room, { insists: false });
  }

  get evidence() {
    return { ...this.shown, requests: this.requests.count };
  }

  /**
   * Without a state before, this is the first entry and sets the scene. The envelopes are laid
   * before the picks are opened, as opening replaces clips that laying creates.
   */
  protected override enter(now: ServerMs, before: SourceBonusState | undefined): void {
    const { state } = this;
    if (!before) {
      this.content.add(this.caption.node);
      // A player who joins after the first pick never sets shown.intro, so the title stays hidden
      // for him.
      this.title.visible = this.titleLight.visible = false;
      if (state.stage < 0) this.present(now);
    }
    if (state.stage >= 0) this.layEnvelopes(now);
    this.openPicks(before);
    if (state.done) this.end();
    // Counts down from the plan's picks: three wins and one pick leave 2.
    this.caption.count(Math.max(0, this.plan.pickWins.length - picksOf(state).length));
  }

  private present(now: ServerMs): void {
    const { cast, backdrop, introAt, sounds } = this;
    const place = (id: number, x: number, size: number, leaves?: number) => {
      const clip = cast.clip(backdrop, id, introAt, { leaves });
      clip.node.at(x, CENTRE.y).scale(size);
      return clip;
    };
    // Two halves of one picture.
    place(LANTERNS, 479.5, 2).node.scaleX = -2;
    place(LANTERNS, 480.5, 2);
    this.arriving = place(3023, CENTRE.x, 4);
    place(3026, CENTRE.x, 2, 0);
    this.shown.intro = true;
    // The intro is over for someone who comes this late, so its music and voice are left out.
    if (now - introAt >= OMBREL_LUCKY_TIME.intro) return;
    sounds.playMusic(3002);
    sounds.play(21993871);
    this.shown.voice = true;
  }

  /** They come out once: after the intro, or at once for a player who has missed it. */
  private layEnvelopes(now: ServerMs): void {
    if (this.waitingAt !== undefined) return;
    const { envelopes, sounds, state, introAt } = this;
    // With an intro begun at 10000 the envelopes count from 11700, even if the frame comes later.
    // After a pick the start is set 2000 ms back, so no fading in is seen.
    this.waitingAt = state.stage < 0 ? introAt + OMBREL_LUCKY_TIME.intro : now - ENTERED_MS;
    sounds.playMusic(3001, 1);
    envelopes.lay(now);
    // Each area is centred on its envelope: the first, at 423, 302, starts at 361, 224. The order
    // follows POINTS, because a pick is used as an index into it.
    POINTS.forEach(({ x, y }, i) =>
      this.offer(envelopes.layer, TEXTS.envelope(i + 1), { x: x - 62, y: y - 78, width: 124, height: 156 }),
    );
    AccessibleButton.syncAll();
  }

  /** Opens what the state has beyond the one before. What was open before the player came is open at once. */
  private openPicks(before: SourceBonusState | undefined): void {
    const { state, plan, envelopes, shown, sounds } = this;
    const picks = picksOf(state);
    const known = before ? picksOf(before).length : 0;
    for (let i = known; i < picks.length; i++) {
      // A pick beyond the plan's wins counts as 0.
      const amount = (plan.pickWins[i] ?? 0) * plan.multiplier;
      // On joining with three picks at 20000, the first two count as opened at 15000 and the last
      // at 20000. While watching, each new pick starts at the state's own time.
      const since = before || i === picks.length - 1 ? state.at : state.at - LONG_AGO_MS;
      if (!envelopes.open(picks[i]!, amount, since)) continue;
      shown.selected.push(picks[i]!);
      shown.revealed.push(amount);
      if (before) sounds.play(3004);
    }
  }

  /** The last pick is made: the other envelopes open, and the total follows. */
  private end(): void {
    // A finished state may arrive more than once, and the ending must be scheduled a single time.
    if (this.ending) return;
    this.ending = true;
    const { selected, otherWait, unselected, resultWait } = OMBREL_LUCKY_TIME;
    // For a last pick at 0 the others open at about 1967 ms and the result follows at about 4667
    // ms.
    const othersAt = this.state.at + selected + otherWait;
    const resultAt = othersAt + unselected + resultWait;
    this.sounds.stopMusic();
    this.timeline
      .at(othersAt, () => {
        this.shown.unselected += this.envelopes.openOthers(othersAt);
      })
      .at(resultAt, (late) => {
        if (this.plan.multiplier > 1) this.multiply(resultAt);
        else this.showBoard(resultAt + late);
      });
  }

  private multiply(at: ServerMs): void {
    const { plan, shown, envelopes, content, cast, sounds, timeline } = this;
    const places = shown.selected.map((choice) => POINTS[choice]!);
    // The total starts from the middle of the picked envelopes, 21 lower because their amounts sit
    // there. Envelopes 0 and 1 give 497, 323.5. Without picks it starts at its goal and doesn't
    // travel.
    const from =
      places.length > 0
        ? { x: mean(places.map(({ x }) => x)), y: mean(places.map(({ y }) => y)) + 21 }
        : { x: 480, y: 420 };
    // The single amounts vanish because the total takes over from them.
    envelopes.scores.visible = false;
    shown.criticalStarted = true;
    shown.criticalMultiplier = plan.multiplier;
    const total = { total: plan.totalWin, multiplier: plan.multiplier };
    this.total = new LuckyTotal({ content, cast, sounds, timeline }, total, from, at, () => {
      shown.criticalFinished = true;
      this.showBoard(this.room.clock());
    });
  }

  private showBoard(at: ServerMs): void {
    const { plan, content, cast, sounds, shown } = this;
    const { totalWin, multiplier } = plan;
    const multiplied = multiplier > 1;
    const make = () =>
      content.add(winBoard(totalWin, { multiplied, y: multiplied ? 10 : 77, above: 25 })).at(CENTRE.x, CENTRE.y);
    this.caption.node.visible = false;
    // Two equal boards lie over each other; the second is blended additively and serves as the
    // flash.
    this.board = { node: make(), flash: make(), at };
    this.board.flash.blend = 'add';
    cast
      .clip(content, 3027, at + 200, { leaves: 0 })
      .node.at(CENTRE.x, CENTRE.y)
      .scale(4);
    shown.displayedTotal = totalWin;
    sounds.play(3003);
  }

  // ── Frames ─────────────────────────────────────────────────────────────────────────────────────────────────────

  protected override play(_: number, now: ServerMs): void {
    const { state, introAt, caption, titleLight, title, waitingAt } = this;
    const age = now - introAt;
    // Comes before the timeline runs and covers the case where the intro ends with no new state to
    // trigger enter.
    if (state.stage < 0 && age >= OMBREL_LUCKY_TIME.intro) this.layEnvelopes(now);
    this.timeline.run(now);
    if (this.shown.intro) {
      title.visible = age >= 1000;
      titleLight.visible = age >= 500 && age < 1600;
      // Rises from 500 to 1200 ms and falls until 1600 ms: alpha is 0.5 at 850 and again at 1400.
      titleLight.alpha = age < 1200 ? Math.max(0, (age - 500) / 700) : Math.max(0, 1 - (age - 1200) / 400);
    }
    caption.tick(age - CAPTION_MS);
    if (waitingAt !== undefined) this.wait(now - waitingAt);
    this.total?.tick(now);
    // Once the board is up no further step is asked for.
    if (this.board) this.moveBoard(now - this.board.at);
    else this.proceed(now - state.at, luckyDrawStepDelay(state.stage + 1));
  }

  private wait(age: number): void {
    this.envelopes.tick(age);
    if (!this.arriving) return;
    // The intro's clip fades over the first 2000 ms of the envelopes and is then disposed of.
    this.arriving.node.alpha = Math.max(0, 1 - age / ENTERED_MS);
    if (age < ENTERED_MS) return;
    this.arriving.dispose();
    this.arriving = undefined;
  }

  private moveBoard(age: number): void {
    const { board, envelopes, content, title } = this;
    const { node, flash } = board!;
    popUp(node, age);
    popUp(flash, age);
    flash.alpha = flashAlpha(age);
    envelopes.layer.visible = envelopes.backing.visible = age < 200;
    // The board takes the title's place too.
    envelopes.scores.alpha = title.alpha = Math.max(0, 1 - age / 200);
    // The whole content shrinks during the last 400 ms, and the view is disposed of at 2400 ms.
    if (age >= 2000) shrinkAway(content, age - 2000);
    if (age >= OMBREL_LUCKY_TIME.result) this.dispose();
  }
}

/**
 * Rises to 1 at 200 ms, falls to 0.5 at 400 ms and reaches 0 at 700 ms; at 300 ms it is 0.75.
 */
function flashAlpha(age: number): number {
  if (age < 200) return age / 200;
  return age < 400 ? 1 - (age - 200) / 400 : Math.max(0, 0.5 * (1 - (age - 400) / 300));
}

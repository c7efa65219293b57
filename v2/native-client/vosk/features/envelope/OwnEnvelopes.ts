/*
 * Runs the panel in which a player picks envelopes, from its opening to the request that finishes
 * the game. Picks by hand and by the clock both go out through `steps`, and an envelope opens on
 * screen only when `follow` brings the pick back. `tick` draws one shared state object and watches
 * the deadlines. Once it returns false the view is disposed of and must not be ticked again.
 */
import type { SceneNode } from '../../../../../engine/index';
import { PICKS, type VoskWendEnvelopeState } from '../../art/effects/envelope/envelope-state';
import { createVoskWendEnvelope, type VoskWendEnvelopeView } from '../../art/effects/envelope/panel';
import { isRight } from '../../art/stage';
import type { VoskPond } from '../../room/VoskPond';
import type { GameSteps } from '../bonus/GameSteps';
import type { EnvelopeTexts } from './envelope-texts';

/** Milliseconds. */
const PICKS_ITSELF_AFTER = { byHand: 26_000, firing: 11_000 } as const;
const FINISHES_AFTER = { live: 3000, resumed: 1000 } as const;
/** The others show what they hold so long before the end. */
const REVEALS_BEFORE = 2000;
/** Envelopes that were opened before, and a panel that stood open before, are seen as they are. */
const OPENED_BEFORE = 1000;
const STOOD_OPEN = 600;
const CARDS = [0, 1, 2, 3, 4];

interface EnvelopePlan {
  readonly eventId: number;
  readonly texts: EnvelopeTexts;
  readonly opensAt: number;
  /** Little time is left to choose. */
  readonly isFast: boolean;
  readonly resume: boolean;
}

type Shown = { -readonly [Key in keyof VoskWendEnvelopeState]: VoskWendEnvelopeState[Key] };

/** The player's own envelopes. He who doesn't choose gets one after the other opened for him. */
export class OwnEnvelopes {
  readonly eventId: number;
  private readonly view: VoskWendEnvelopeView;
  /**
   * From card to the time it was opened. `shown` holds this same map, so a new entry is seen in
   * the next frame.
   */
  private readonly opened = new Map<number, number>();
  /** Written anew for every frame. */
  private readonly shown: Shown;
  private readonly picksAt: number;
  private finishAt = Infinity;
  private isHeard: boolean;
  private isFinished = false;
  private pickedStage = 0;

  constructor(
    private readonly room: VoskPond,
    private readonly steps: GameSteps,
    layer: SceneNode,
    { eventId, texts, opensAt, isFast, resume }: EnvelopePlan,
  ) {
    this.eventId = eventId;
    // A resumed panel counts as heard and opens without its sound.
    this.isHeard = resume;
    const openedAt = opensAt - (resume ? STOOD_OPEN : 0);
    // Resumed at 50000, the panel counts as open since 49400 and picks by itself from 75400 on, or
    // from 60400 if fire was on.
    this.picksAt = openedAt + PICKS_ITSELF_AFTER[isFast ? 'firing' : 'byHand'];
    this.shown = { openedAt, selected: [], opened: this.opened, ...texts, seconds: 0, canChoose: false };
    const side = isRight(room.ownCannon) ? 'right' : 'left';
    this.view = createVoskWendEnvelope(layer, room.art.wendEnvelope!, { side, choose: (card) => this.choose(card) });
  }

  /** Takes over which envelopes are open. */
  follow(selected: readonly number[], now: number, isFirst: boolean, resume: boolean): void {
    for (const card of selected) {
      // The whole selection comes each time; a card that is already open keeps its time and isn't
      // heard twice.
      if (this.opened.has(card)) continue;
      this.opened.set(card, isFirst ? now - OPENED_BEFORE : now);
      if (!isFirst && !resume) this.room.play(this.room.art.wendEnvelope!.chooseSound);
    }
    this.shown.selected = selected;
    // The end is set once, when the last pick is in. Later news must not put it off.
    if (selected.length < PICKS || Number.isFinite(this.finishAt)) return;
    this.finishAt = now + FINISHES_AFTER[resume ? 'resumed' : 'live'];
    // Live, the others are revealed 1000 ms after the last pick. Resumed, the moment lies 1000 ms
    // in the past, so they count as revealed already.
    this.shown.revealAt = this.finishAt - REVEALS_BEFORE;
  }

  close(now: number): void {
    // A second call doesn't start the closing over.
    this.shown.closingAt ??= now;
  }

  dispose(): void {
    this.view.dispose();
  }

  /** False when they are gone. */
  tick(now: number): boolean {
    const { shown, view, room, picksAt } = this;
    const { openedAt, closingAt } = shown;
    // The envelope may still be flying to the cannon: nothing is drawn, heard or picked until
    // then.
    if (now < openedAt) return true;
    if (closingAt !== undefined && now - closingAt >= view.closeDuration) {
      this.dispose();
      return false;
    }
    if (!this.isHeard) room.play(room.art.wendEnvelope!.openSound);
    this.isHeard = true;
    shown.canChoose = this.canChoose;
    shown.seconds = Math.max(0, Math.ceil((picksAt - now) / 1000));
    view.draw(now, shown);
    // Tried in every frame once the time is up, so the remaining stages follow without a new
    // deadline.
    if (now >= picksAt && shown.canChoose) this.pickNext();
    if (now >= this.finishAt) this.finish();
    return true;
  }

  private get canChoose(): boolean {
    // The current game must be this one and wait for a pick. `choose` and `pickNext` rely on this
    // before they read `current` without a check.
    const state = this.room.games.current?.state;
    return state?.eventId === this.eventId && state.phase === 'select' && this.room.link.canRequest;
  }

  private choose(card: number): void {
    if (this.canChoose) this.steps.take(this.room.games.current!.state, 'choose', card);
  }

  /** One for each stage: the next when the last has been accepted. */
  private pickNext(): void {
    const { stage, selected } = this.room.games.current!.state;
    // Frames go by before an answer arrives; without this each of them would ask for a card again.
    if (stage === this.pickedStage) return;
    this.pickedStage = stage;
    // The lowest card still closed: with 0 and 2 taken it is 1.
    this.choose(CARDS.find((card) => !selected.includes(card))!);
  }

  private finish(): void {
    const state = this.room.games.find(this.eventId)?.state;
    const isPaid = state?.phase === 'ready' && state.completion !== 'awaiting-authority';
    // Tried again in each frame until the game is ready and settled and the link can take a
    // request; then the flag keeps it to a single one.
    if (!isPaid || this.isFinished || !this.room.link.canRequest) return;
    this.isFinished = true;
    this.steps.take(state, 'finish');
  }
}

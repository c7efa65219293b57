/*
 * Draws the player's bowls, claims them from the authority and follows each claim to its answer. A
 * state enters by `receive` and is drawn by `apply`; a tap or a repeated try goes through `claim`,
 * which sends one intent and holds it as pending until `result` takes it back. While one is
 * pending no bowl is available, so two claims are never under way together. States may come before
 * `load` is done, as loading ends by drawing the newest. `tick` does what hangs on time: repeated
 * tries, the choice's loop and the end of the receipt.
 */
import { MIRROR7011_ASSETS } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_OWNED_RULES, type Mirror7011SourceState } from '../../../../v2/src/mirror7011';
import { BOWL_TRIES, bowlOfferKey, hasBowlOfferChanged } from '../../../../v2/src/mirror7011/bowl-offer';
import type { Mirror7011OwnedPayment } from '../../../../v2/src/mirror7011/owned-payment';
import { MIRROR7011_ROOM_TEXTS as TEXTS } from '../../../../v2/src/mirror7011/texts';
import { fail, isRecord } from '../../../../v2/src/primitives';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { RecentMap } from '../../../../v2/src/projection/recent';
import { loadAsset } from '../../page/engine/assets';
import { addNode, addText, setBox } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Label, Node } from '../../page/engine/members';
import { nodeNamed } from '../../page/engine/tree';
import { makeArt, marksOf, mirror7011PlayAnimation, placeArt } from '../art/pieces';
import { onTap } from '../hand/tap';
import type { RoomParts } from '../parts';
import { JackpotBoard } from './Jackpot';

/** 0 is 发, the blue bowl, and 1 is 财, the green one. */
type Bowl = 0 | 1;

/**
 * The place in this list is the number sent as the choice, and also the index of the bowl's node,
 * label, area and level, so the order must stay.
 */
const BOWLS = [
  { sign: TEXTS.bowls[0], route: 'fa', progress: 'faProgress', budget: 'faBudgetUnits' },
  { sign: TEXTS.bowls[1], route: 'cai', progress: 'caiProgress', budget: 'caiBudgetUnits' },
] as const;
const FULLEST = 7;
const MOST_CLAIMS = 512;
const RECEIPT_MS = 5000;

interface Claim {
  readonly operationId: string;
  readonly offer: Mirror7011SourceState;
  readonly choice: Bowl;
  /** How often he has asked for the bowl, with this one. */
  readonly tries: number;
}

export interface OwnedHooks {
  /** The player may act, and nothing else is in front. */
  allowChoice(): boolean;
  stopFire(): void;
  /** Takes the bonus game that a claim has opened. */
  observe(specials: readonly unknown[]): void;
}

/** The player's two treasure bowls, what can be taken from them, and the jackpots. All of it is the authority's. */
export class Mirror7011OwnedView {
  /**
   * Counts and last values for reading from outside; nothing in this class decides by them.
   */
  readonly evidence = {
    claims: 0,
    replies: 0,
    duplicates: 0,
    localAwarding: false,
    fa: 0,
    cai: 0,
    revision: 0,
    derivedEntry: true,
  };
  private state: Mirror7011SourceState | undefined;
  private root: Node | undefined;
  private readonly bowls: Node[] = [];
  /** Of each bowl. Were its clip begun anew with every state of the room, the gold would stand still. */
  private readonly levels: (number | undefined)[] = [];
  private readonly labels: Label[] = [];
  /** Around each bowl and its text, while it can be taken: no shot is lost there otherwise. */
  private readonly areas: Node[] = [];
  private choice: Node | undefined;
  private total: Label | undefined;
  private receipt: Label | undefined;
  private jackpot: JackpotBoard | undefined;
  private isLoadingJackpot = false;
  private pending: Claim | undefined;
  /**
   * Kept until `claimAgain` has settled it or a new claim takes its place.
   */
  private refused: (Claim & { readonly at: ServerMs }) | undefined;
  /** The offer that was refused last. Its choice comes in when he presses a bowl, or he could do nothing else any more. */
  private refusedKey = '';
  /**
   * Offers whose claim was accepted. A later state can still carry the same offer, and must not
   * make it available again.
   */
  private readonly claimed = new RecentMap<string, true>(MOST_CLAIMS);
  /** The claim for which the choice has come in already. */
  private opened = '';
  private receiptUntil = 0;
  /**
   * When the choice's coming-in clip will have ended, in milliseconds; Infinity once the loop has
   * been started.
   */
  private loopAt = Infinity;

  constructor(
    private readonly parts: RoomParts,
    private readonly hooks: OwnedHooks,
  ) {}

  /**
   * Shots wait for the answer to a claim as well as for an open choice.
   */
  get blocksFire(): boolean {
    return this.pending !== undefined || !!this.choice?.active;
  }

  async load(): Promise<void> {
    const { art, stage, screen } = this.parts;
    const special = (key: string) =>
      loadAsset(art.table.specialAssets?.[key] ?? fail(`MIRROR7011_OWNED_ART_MISSING:${key}`), cc.Prefab);
    const [layer, blue, green, duel] = await Promise.all([
      loadAsset(MIRROR7011_ASSETS.bowls, cc.Prefab),
      special('JuBaoPenBlue'),
      special('JuBaoPenGreen'),
      special('DuelMain'),
    ]);
    // The room can have gone while the art was loading; then nothing is built.
    if (!stage.root.isValid) return;
    // What lacks a part is never seen.
    const root = makeArt(layer);
    const anchors = marksOf(root).bowls ?? fail('MIRROR7011_ORIGINAL_BOWL_ANCHORS');
    const choice = makeArt(duel);
    for (const [i, name] of (['Bonus_GoldenGame_Fa', 'Bonus_GoldenGame_Cai'] as const).entries())
      this.tap(nodeNamed(choice, name) ?? fail('MIRROR7011_ORIGINAL_DUEL_BUTTONS'), () => this.claim(i as Bowl));
    stage.root.addChild(root);
    root.active = true;
    this.bowls.push(placeArt(blue, anchors.blue), placeArt(green, anchors.green));
    screen.bonus.addChild(choice);
    this.total = addText(
      choice,
      'Owned_Choice_Total',
      '',
      { x: 0, y: -180 },
      { size: 26, box: [1100, 50], outline: 3 },
    );
    for (const [i, x] of [-550, 550].entries()) {
      const at = { x, y: 172 };
      const name = i === 0 ? 'Owned_FA' : 'Owned_CAI';
      const label = addText(screen.controls, name, '', at, { size: 20, box: [400, 40], outline: 3 });
      this.labels.push(label);
      const area = addNode(screen.controls, `${name}_Area`, { x, y: 215 });
      setBox(area, [200, 150]);
      // When both bowls are offered, a tap on either one only opens the choice. With a single
      // offer the tap claims at once.
      this.tap(area, () => (this.state?.claimRoute === 'dual' ? this.showChoice() : this.claim(i as Bowl)));
      this.areas.push(area);
    }
    this.receipt = addText(
      screen.controls,
      'Owned_Receipt',
      '',
      { x: 0, y: 180 },
      { size: 18, box: [900, 40], outline: 3 },
    );
    this.receipt.node.active = false;
    // Set at the end, when bowls, labels and areas are filled: `apply` takes a valid root as the
    // sign that all of them are there.
    this.choice = choice;
    this.root = root;
    this.apply();
  }

  private tap(node: Node, run: () => void): void {
    onTap(node, { allows: () => this.hooks.allowChoice(), pressed: this.hooks.stopFire, run });
  }

  // ── State ──────────────────────────────────────────────────────────────────────────────────────────────────────

  receive(states: readonly Mirror7011SourceState[]): void {
    // After revision 5 a 4 is dropped, while another object with revision 5 is drawn. No state for
    // this seat clears the view, and then there is nothing to compare with, so whatever revision
    // comes next is taken.
    const state = states.find(({ ownerSeat }) => ownerSeat === this.parts.selfSeat);
    if (state && this.state && state.revision < this.state.revision) return;
    if (state && state === this.state) return;
    this.state = state;
    this.apply();
  }

  private get key(): string {
    return bowlOfferKey(this.state ?? {});
  }

  /**
   * Needs an offer under the rules this page knows, no claim under way and none accepted for the
   * same key. The route must name this bowl or both, and its budget must not be '0', so even a
   * dual offer can leave just one bowl to take.
   */
  private isAvailable(bowl: Bowl): boolean {
    const { state, pending, key } = this;
    if (!state?.claimId || state.ruleVersion !== MIRROR7011_OWNED_RULES || pending || this.claimed.has(key))
      return false;
    const { route, budget } = BOWLS[bowl];
    return (state.claimRoute === 'dual' || state.claimRoute === route) && state[budget] !== '0';
  }

  private get hasChoice(): boolean {
    return this.state?.claimRoute === 'dual' && (this.isAvailable(0) || this.isAvailable(1));
  }

  /**
   * The choice comes by itself for an offer that was not the last one refused. For a refused one
   * `hasChoice` stays true, so a tap can still open it.
   */
  private get mustChoose(): boolean {
    return this.hasChoice && this.key !== this.refusedKey;
  }

  private apply(): void {
    const { state, root, evidence } = this;
    // States that come before loading has ended stop here; `receive` has stored them already.
    if (!root?.isValid) return;
    root.active = state !== undefined;
    evidence.fa = state?.faProgress ?? 0;
    evidence.cai = state?.caiProgress ?? 0;
    evidence.revision = state?.revision ?? 0;
    const { format } = this.parts;
    for (const bowl of [0, 1] as const) {
      const { sign, progress, budget } = BOWLS[bowl];
      // Levels run from 0 to 7 and the clips from 1 to 8. With a threshold of 10, a progress of 5
      // gives 3.5, so level 3 and IDLE_LV4; 12 gives 8.4, which is held at 7 and plays IDLE_LV8.
      const level = state && Math.min(FULLEST, Math.floor((state[progress] / state.threshold) * FULLEST));
      if (level !== undefined && level !== this.levels[bowl])
        mirror7011PlayAnimation(this.bowls[bowl]!, `IDLE_LV${level + 1}`, true);
      // Becomes undefined without a state, so the clip starts again when the next state comes.
      this.levels[bowl] = level;
      const label = this.labels[bowl]!;
      label.node.active = state !== undefined;
      this.areas[bowl]!.active = this.isAvailable(bowl);
      // The amount is shown only while the bowl can be taken, and the owned units go before the
      // budget of the route.
      const amount = state && this.isAvailable(bowl) ? ` · ${format(state.ownedBowlUnits ?? state[budget])}` : '';
      label.string = `${sign} ${state?.[progress] ?? 0}/${state?.threshold ?? 0}${amount}`;
    }
    const units = state?.ownedBowlUnits;
    this.total!.string = units === undefined ? '' : TEXTS.chooseBowl(format(units));
    // Between the two cases lies a refused offer that still stands: the choice is then left as it
    // is, so one that the player has opened stays open.
    if (this.mustChoose) this.showChoice();
    else if (!this.hasChoice) this.choice!.active = false;
    this.showJackpot();
  }

  private showJackpot(): void {
    // The flag is never put back, so the board is asked for once in the life of the view.
    if (this.state?.jackpotMode && !this.isLoadingJackpot) {
      this.isLoadingJackpot = true;
      void this.parts.reports.optional('MIRROR7011_JACKPOT_HUD_ART', async () => {
        this.jackpot = await JackpotBoard.load(this.parts);
        // Reads the state anew after the wait, since others may have come while the board was
        // loading.
        this.jackpot.show(this.state);
      });
    }
    this.jackpot?.show(this.state);
  }

  // ── Claims ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private showChoice(): void {
    const { choice, key } = this;
    // `allowChoice` is asked only to bring the choice in. One that is up already goes on, so that
    // a new offer can play its clip.
    if (!choice || !this.hasChoice || (!choice.active && !this.hooks.allowChoice())) return;
    choice.active = true;
    // An offer whose choice was hidden for another panel comes back without its coming-in clip.
    if (key === this.opened) return;
    this.opened = key;
    this.hooks.stopFire();
    const seconds = mirror7011PlayAnimation(choice, 'Bonus_GoldenGame_In');
    // The clip's length is in seconds and the clock in milliseconds: 0.8 puts the loop 800 ms
    // ahead.
    this.loopAt = this.parts.presentationNow() + seconds * 1000;
  }

  private claim(choice: Bowl, tries = 1): void {
    if (!this.isAvailable(choice)) return;
    const { session, operation, emit } = this.parts;
    const operationId = `m7011s_${session}_${operation()}`;
    const offer = this.state!;
    const { claimId, claimRevision } = offer;
    if (claimId === undefined || claimRevision === undefined) return;
    // Stored before the intent goes out, so that even an immediate answer finds its claim.
    this.pending = { operationId, offer, choice, tries };
    // A claim made by hand also ends the waiting for a changed offer, or `tick` could ask a second
    // time.
    this.refused = undefined;
    this.hooks.stopFire();
    this.evidence.claims++;
    this.choice!.active = false;
    emit({
      type: 'mirror7011.intent.special',
      operationId,
      specialId: claimId,
      expectedRevision: claimRevision,
      choice,
    });
  }

  /** After a refusal that has crossed with another offer of the same bowl. Both together are for the player to choose from. */
  private claimAgain(): void {
    const { refused, state } = this;
    // Undefined means that nothing was refused or that it can't be decided yet, and the refusal is
    // kept for the next tick. True and false both settle it.
    const isChanged = refused && hasBowlOfferChanged(refused, { offer: state, at: this.parts.model.stateAt });
    if (isChanged === undefined) return;
    this.refused = undefined;
    const { offer, choice, tries } = refused!;
    // The first claim is try 1, and another follows only while the count is below the limit. An
    // offer that went from one bowl to 'dual' is not claimed again.
    if (isChanged && state?.claimRoute === offer.claimRoute && tries < BOWL_TRIES) this.claim(choice, tries + 1);
  }

  /** True when the answer is to a claim of this view. */
  result(operationId: unknown, result: unknown, error: unknown): boolean {
    const { pending } = this;
    // An answer to another operation changes nothing, nor does a second answer to the same claim.
    if (!pending || pending.operationId !== operationId) return false;
    // Taken away before `apply`, which would otherwise find no bowl available.
    this.pending = undefined;
    if (error !== undefined && error !== null) {
      this.parts.reports.add(String(error));
      this.refused = { ...pending, at: this.parts.model.stateAt };
      this.refusedKey = bowlOfferKey(pending.offer);
      // He may have chosen while it still came in.
      this.opened = '';
    } else if (isRecord(result) && result.state) {
      // Marked before `apply` below, or the old offer in the current state would be open to a
      // second claim.
      this.claimed.set(bowlOfferKey(pending.offer), true);
      this.hooks.observe([result.state]);
      this.evidence.replies++;
    }
    this.apply();
    return true;
  }

  /** A magazine of free shots has been settled. */
  payment({ rewardUnits, unusedRefundUnits, reserveReleaseUnits }: Mirror7011OwnedPayment): void {
    // Before loading there is no label, and the notice is dropped. A later payment replaces the
    // text and begins the five seconds anew.
    if (!this.receipt?.isValid) return;
    const { format, presentationNow } = this.parts;
    const [rest, reserve] = [format(unusedRefundUnits), format(reserveReleaseUnits)];
    this.receipt.string = TEXTS.receipt(format(rewardUnits), rest, reserve);
    this.receipt.node.active = true;
    this.receiptUntil = presentationNow() + RECEIPT_MS;
  }

  tick(): void {
    const { choice, receipt } = this;
    if (!choice?.isValid) return;
    // Goes first, so that a repeated claim is already pending when the choice is looked at and
    // keeps it from opening.
    this.claimAgain();
    const now = this.parts.presentationNow();
    // Another panel goes first.
    if (choice.active && !this.hooks.allowChoice()) choice.active = false;
    else if (this.mustChoose && !choice.active) this.showChoice();
    if (choice.active && now >= this.loopAt) {
      this.loopAt = Infinity;
      mirror7011PlayAnimation(choice, 'Bonus_GoldenGame_Loop', true);
    }
    if (receipt!.node.active && now >= this.receiptUntil) receipt!.node.active = false;
  }
}

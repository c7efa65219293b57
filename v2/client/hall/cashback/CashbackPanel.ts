/*
 * Draws the cashback pot, its buttons and the claim history onto a layer, and redraws them
 * whenever the claim flow reports a change. The flow holds the amounts, the open claim and the
 * message; the panel itself keeps only the page of the history. Buttons call the flow or turn the
 * page, and each redraw reads everything afresh. Building the panel also starts the first read.
 */
import { SceneNode, type Label, type TextStyle } from '../../../../engine/index';
import { AccessibleButton } from '../../../../client/src/ui/AccessibleButton';
import { text, type ActionButton } from '../../../../client/src/ui/Theme';
import { cashbackCoins, cashbackRemainder, claimTime } from './cashback-amounts';
import type { CashbackClaimFlow } from './CashbackClaimFlow';
import { cashbackHistoryPage, HISTORY_PAGE_SIZE } from './CashbackHistory';
import * as texts from './texts';

export type MakeButton = (
  parent: SceneNode,
  caption: string,
  x: number,
  y: number,
  width: number,
  onPress: () => void,
  height: number,
) => Pick<ActionButton, 'label' | 'setCaption' | 'setEnabled'>;

/** The board beneath is light. */
const INK = '#194b70';
const FAINT_INK = '#3d6c8d';
const AMOUNT_INK = '#b4470b';

type Box = readonly [x: number, y: number, width: number, height: number];

/** The pot, the claim button and the history. Its layer belongs to the caller. */
export class CashbackPanel {
  private readonly labels;
  private readonly rows: readonly Label[];
  private readonly buttons;
  /**
   * May lie outside the history for a moment; `renderHistory` puts it back in range.
   */
  private page = 0;
  private readonly unsubscribe: () => void;

  constructor(
    private readonly layer: SceneNode,
    private readonly flow: CashbackClaimFlow,
    makeButton: MakeButton,
  ) {
    const card = layer.add(new SceneNode()).at(140, 157).size(420, 290);
    card.input = 'off';
    card.draw.roundRect(0, 0, 420, 290, 18, { fill: '#ffffffb8', line: '#7fb6d8', lineWidth: 2 });

    const line = (size: number, [x, y, width, height]: Box, style: TextStyle = {}, words = ''): Label => {
      const label = text(layer, words, x, y, size, INK, width).restyle({ valign: 'middle', ...style });
      label.height = height;
      return label;
    };
    line(29, [161, 177, 378, 42], { bold: true }, texts.POT);
    this.labels = {
      amount: line(58, [160, 226, 380, 72], { bold: true, color: AMOUNT_INK }),
      remainder: line(23, [161, 307, 378, 36], { color: FAINT_INK }),
      claimed: line(29, [590, 169, 548, 42], { bold: true }),
      accrued: line(24, [590, 216, 548, 35]),
      legacy: line(22, [590, 254, 548, 32], { color: FAINT_INK }),
      history: line(26, [590, 298, 330, 36], { bold: true }),
      page: line(23, [720, 432, 280, 34], { align: 'center' }),
      status: line(24, [151, 493, 980, 57], { wrap: true }),
    };
    // Rows start 30 apart from 334, so the third ends at 426, just above the page buttons at 428.
    // A larger page size would run into them.
    this.rows = Array.from({ length: HISTORY_PAGE_SIZE }, (_, row) => line(23, [590, 334 + 30 * row, 548, 32]));

    const button = (caption: string, [x, y, width, height]: Box, onPress: () => void, size?: number) => {
      const made = makeButton(layer, caption, x, y, width, onPress, height);
      made.label.restyle({ size });
      return made;
    };
    this.buttons = {
      claim: button('', [170, 362, 360, 64], () => void flow.claim(), 29),
      refresh: button(texts.READ_ANEW, [942, 294, 192, 46], () => void flow.load(), 23),
      previous: button(texts.PREVIOUS, [590, 428, 120, 42], () => this.turn(-1)),
      next: button(texts.NEXT, [1014, 428, 120, 42], () => this.turn(1)),
    };
    // The flow calls the listener at once, so labels, rows and buttons must all exist by now.
    this.unsubscribe = flow.subscribe(() => this.render());
    // Not awaited: a failed read ends up in the flow's message and reaches the player through a
    // redraw.
    void flow.load();
  }

  render(): void {
    // The caller may destroy the layer while a read or a claim is still running, and its end would
    // redraw labels that are gone.
    if (this.layer.destroyed) return;
    this.renderAmounts();
    this.renderHistory();
    const { flow, buttons } = this;
    buttons.claim.setCaption(this.claimCaption());
    buttons.claim.setEnabled(flow.canClaim);
    buttons.refresh.setEnabled(!flow.busy);
    // A message that is still set stays visible during a new read; the reading notice only fills
    // the gap when there is none.
    this.labels.status.text = flow.message || (flow.busy ? texts.READING : '');
    AccessibleButton.syncAll();
  }

  dispose(): void {
    // Ends the redraws only. The layer stays with the caller, and a claim under way runs on in the
    // flow.
    this.unsubscribe();
  }

  private turn(pages: number): void {
    this.page += pages;
    this.render();
  }

  private claimCaption(): string {
    // The order matters: an open claim is offered for confirmation even if the pot is empty by
    // now, and while work is running neither is offered.
    const { busy, pending, hasCoins } = this.flow;
    if (busy) return texts.CONFIRMING;
    if (pending) return texts.CLAIM_AGAIN;
    return hasCoins ? texts.CLAIM : texts.NOTHING_TO_CLAIM;
  }

  private renderAmounts(): void {
    const { labels } = this;
    const pot = this.flow.summary;
    // A dash stands for an amount that isn't known, so that it can't be taken for zero.
    const amount = (coins: string | undefined) => (coins === undefined ? '—' : cashbackCoins(coins, pot?.unitScale));
    labels.amount.text = amount(pot?.pendingCoins);
    labels.claimed.text = texts.claimedInAll(amount(pot?.totalClaimedCoins));
    labels.accrued.text = texts.accruedInAll(amount(pot?.totalAccruedCoins));
    // Pots that count in units have neither a rest nor a past without claims.
    const hasOldParts = pot !== undefined && pot.unitScale !== 10000;
    // Before the first pot has arrived, this line serves as the notice that it is being read.
    labels.remainder.visible = hasOldParts || (!pot && this.flow.busy);
    labels.remainder.text = pot ? texts.remainder(cashbackRemainder(pot.remainderUnits)) : texts.READING_POT;
    labels.legacy.visible = hasOldParts;
    labels.legacy.text = pot?.legacyPaidCoins ? texts.paidBefore(amount(pot.legacyPaidCoins)) : texts.NOT_PAID_BEFORE;
  }

  private renderHistory(): void {
    const pot = this.flow.summary;
    const { page, pages, total, entries } = cashbackHistoryPage(pot?.history ?? [], this.page);
    // Kept in its corrected form. Otherwise pressing "next" past the end would have to be undone
    // by as many presses of "previous".
    this.page = page;
    this.labels.history.text = texts.history(total);
    // Pages count from 0 inside and from 1 for the player.
    this.labels.page.text = texts.pageOf(page + 1, pages);
    this.buttons.previous.setEnabled(page > 0);
    this.buttons.next.setEnabled(page + 1 < pages);
    // Every row is written each time, since a shorter page would otherwise leave old claims
    // standing. Only the first row says that there are none.
    this.rows.forEach((row, index) => {
      const entry = entries[index];
      if (entry) row.text = texts.claimLine(claimTime(entry.at), cashbackCoins(entry.coins, pot?.unitScale));
      else row.text = total === 0 && index === 0 ? texts.NO_CLAIMS : '';
    });
  }
}

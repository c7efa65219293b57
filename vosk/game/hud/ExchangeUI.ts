/*
 * Lets the player put together an amount of points, step by step, and asks for it through
 * `onExchange`. The page feeds in the ratio, the bank and the credit as text; the chosen amount
 * lives in `_creditToExchange`, and `show` works out from it and the bank what is left and which
 * steps are still possible. The rows are drawn again when the bank or the amount is set or a step
 * is pressed, not by opening the panel. While a request is on its way `topMask` covers the panel,
 * until `showUI` takes it off.
 */
import { PointerShield, type Label, type Node } from '../../../hosted/engine';
import { setEnabled, type GameButton } from '../../../hosted/kit/buttons';
import { addNode, addText, setBox } from '../../../hosted/kit/nodes';
import type { ExchangePanel } from '../../../v2/client/vosk-tolmo-adapter/hosted/exchange-panel';
import { BonusPanel } from '../bonus/BonusPanel';
import { stopFiring } from '../hand/let-go';
import { coinText } from '../room/amounts';
import { HEIGHT, Layers, WIDTH } from '../room/Layers';
import { Manager } from '../room/Manager';
import { EXCHANGE_TEXTS, TEXTS } from '../texts';
import { addBoard } from './board';
import { addPlate, addStretched } from './controls';
import { EXCHANGE_STEPS, mostPoints, restOfBank } from './exchange-steps';

const BOARD = { width: 1300, height: 820 };
const ROW = { width: 1000, height: 74 };
const STEP = { width: 180, between: 196 };
const GOLD = '#ffe5a0';

/** Where the player changes coins into points, in rooms that have a bank. The page around the game opens and answers it. */
export class ExchangeUI extends Manager implements ExchangePanel {
  topMask!: Node;
  /**
   * In points, not coins. Opening, closing and `basePanelInit` all set it back to zero.
   */
  _creditToExchange = 0;
  /** Whether the room has a bank. */
  isOffered = false;
  /** Asks for the points that the player has chosen. Tells whether they are on their way. */
  onExchange: (points: string) => boolean = () => false;
  onLeave: () => void = () => {};
  private panel!: BonusPanel;
  private ratioLine!: Label;
  private bankText!: Label;
  private creditText!: Label;
  private amountText!: Label;
  private steps!: readonly GameButton[];
  private ratio = '1:1';
  private bank = 0;

  override onLoad(): void {
    super.onLoad();
    this.panel = new BonusPanel(Layers.getInstance().panels, 'exchange');
    const { content } = this.panel;
    addBoard(this.panel, EXCHANGE_TEXTS.exchange, [BOARD.width, BOARD.height]);
    this.ratioLine = addText(content, 'ratio', '', { x: 0, y: 262 }, { size: 34, color: GOLD });
    const rows = [EXCHANGE_TEXTS.bank, EXCHANGE_TEXTS.table, EXCHANGE_TEXTS.amount];
    // The rows go down by 86, a row's height and a gap of 12: y is 180, 94 and 8.
    const [bank, credit, amount] = rows.map((word, i) => addRow(content, word, 180 - i * (ROW.height + 12)));
    // The private fields are filled by name here, so renaming one means changing this line too.
    Object.assign(this, { bankText: bank, creditText: credit, amountText: amount });
    this.steps = EXCHANGE_STEPS.map(([word, next], i) => {
      // Centres the buttons: six steps stand 196 apart, from x = -490 to 490, with gaps of 16
      // between them.
      const x = (i - (EXCHANGE_STEPS.length - 1) / 2) * STEP.between;
      return addPlate(content, word, { x, y: -120 }, STEP.width, () => this.compose(next));
    });
    addPlate(content, TEXTS.exit, { x: -200, y: -290 }, 320, () => this.onLeave());
    addPlate(content, EXCHANGE_TEXTS.start, { x: 200, y: -290 }, 320, () => this.confirm());
    // Added after the plates and rows, so that it lies above them and its shield keeps presses
    // from them.
    this.topMask = addNode(content, 'mask');
    setBox(this.topMask, [WIDTH, HEIGHT]);
    this.topMask.addComponent(PointerShield);
    this.topMask.active = false;
  }

  get exchangeNode(): Node {
    return this.panel.node;
  }

  showUI(): void {
    // Comes before the check for an open panel: a call while it is open still has to lift the mask
    // of the last request.
    this.topMask.active = false;
    if (this.panel.isOpen) return;
    this._creditToExchange = 0;
    stopFiring();
    this.panel.open();
  }

  hideUI(): void {
    this._creditToExchange = 0;
    this.panel.close();
  }

  /**
   * Being told a ratio is what marks the room as one with a bank; `CourtMain.stopFire` goes by
   * that mark.
   */
  setRatio(ratio: string): void {
    this.isOffered = true;
    this.ratio = ratio;
    this.ratioLine.string = EXCHANGE_TEXTS.ratio(ratio);
  }

  /** Coins of the bank. */
  setUserMoneyNumber(coins: string): void {
    this.bank = Number(coins);
    this.show();
  }

  setCurrentCreditNumber(points: string): void {
    this.creditText.string = coinText(Number(points));
  }

  setExchangeCreditNumber(points: string): void {
    this._creditToExchange = Number(points);
    this.show();
  }

  basePanelInit(): void {
    this._creditToExchange = 0;
  }

  /** All amounts follow the bank by themselves. */
  initMaxCash(): void {}

  /**
   * The step gets the most that the bank pays for, and only "all" uses it. The others are held
   * within the limit by `show`, which disables them.
   */
  private compose(next: (points: number, most: number) => number): void {
    this._creditToExchange = next(this._creditToExchange, mostPoints(this.bank, this.ratio));
    this.show();
  }

  private show(): void {
    const { _creditToExchange: points, bank, ratio } = this;
    const most = mostPoints(bank, ratio);
    this.bankText.string = coinText(restOfBank(bank, points, ratio));
    this.amountText.string = coinText(points);
    for (const [i, [, next]] of EXCHANGE_STEPS.entries()) {
      const to = next(points, most);
      // A step is open only if it changes the amount and the bank can pay for the result. With 950
      // points of at most 1000, +10 and "all" are open and +100 is not; at zero points "none" is
      // closed.
      setEnabled(this.steps[i]!, to !== points && to <= most);
    }
  }

  private confirm(): void {
    // Nothing chosen means nothing to ask for, so the panel just closes. Otherwise the answer of
    // `onExchange` decides whether the mask goes up.
    if (this._creditToExchange === 0) this.hideUI();
    else this.topMask.active = this.onExchange(String(this._creditToExchange));
  }
}

function addRow(parent: Node, word: string, y: number): Label {
  const row = addStretched(parent, 'line', [ROW.width, ROW.height], { x: 0, y });
  addText(row, 'word', word, { x: -460, y: 0 }, { size: 36, align: 'left', box: [400, 46], outline: 3 });
  return addText(row, 'amount', '', { x: 200, y: 0 }, { size: 42, color: GOLD, outline: 3 });
}

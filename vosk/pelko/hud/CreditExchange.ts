/*
 * Builds the panel for changing coins into points, together with a dark mask kept outside the
 * scene tree. The panel's state is its public fields `_balance`, `_credit`, `_exchange` and
 * `base`, and reSetexChangePanel() draws all rows and buttons from them. A press on an amount
 * button changes `_exchange` and redraws at once. Code that writes the fields from elsewhere has
 * to call reSetexChangePanel() itself, since plain fields redraw nothing.
 */
import { PointerShield, type Node } from '../../../hosted/engine';
import { setEnabled, type GameButton } from '../../../hosted/kit/buttons';
import { addNode, addPicture, addText, setBox, type Size } from '../../../hosted/kit/nodes';
import type { CreditExchangePanel } from '../../../v2/client/vosk-pelko-adapter/hosted/interface';
import { pictureOf } from '../art';
import { EXCHANGE_STEPS, mostPoints, restOfBank } from '../../game/hud/exchange-steps';
import { coinText } from '../../game/room/amounts';
import { EXCHANGE_TEXTS } from '../../game/texts';
import { HEIGHT, WIDTH } from '../room/Stage';
import { TEXTS } from '../texts';
import { addPill, addSliced } from './buttons';
import { PictureNumber } from './PictureNumber';

const BOARD: Size = [1240, 880];
const AMOUNT: Size = [180, 110];
const ACTION: Size = [350, 120];

/** What lies below the game's panels. The page around the game puts it there. */
export class GuisSystemView {
  /**
   * Undefined until a CreditExchange is constructed; being static, it refers to the mask of the
   * latest one.
   */
  static BGMask: Node | undefined;
}

/** A row of the panel: a word, and an amount in the game's digits. */
class Row {
  private readonly amount: PictureNumber;

  constructor(parent: Node, word: string, y: number) {
    addText(parent, 'word', word, { x: -480, y }, { size: 42, align: 'left' });
    addPicture(parent, 'box', pictureOf('gui.scoreBox'), { x: 190, y }, [580, 66]);
    this.amount = new PictureNumber(parent, { x: 190, y }, 'balance', 540);
  }

  display(amount: number): void {
    this.amount.text = coinText(amount);
  }

  /**
   * Goes through a number, so the text appears in coinText's format and not as it was given.
   */
  displayWithStr(text: string): void {
    this.display(Number(text));
  }
}

/** Where the player changes coins into points, in rooms that have a bank. The page around the game opens and answers it. */
export class CreditExchange implements CreditExchangePanel {
  readonly node: Node;
  readonly _enterGameBtn: Node;
  readonly _exitGameBtn: Node;
  readonly _aryExchangeBtns: readonly { setMouseStatus(isEnabled: boolean): void }[];
  readonly _balanceTx: Row;
  readonly _creditTx: Row;
  base = '1:1';
  _balance = 0;
  _credit = 0;
  _exchange = 0;
  _changeAuto = false;
  private readonly table: Row;
  private readonly ratio;
  private readonly steps: readonly GameButton[];

  constructor(parent: Node) {
    const mask = (GuisSystemView.BGMask = addNode(parent, 'mask'));
    setBox(mask, [WIDTH * 2, HEIGHT * 2]);
    mask.addComponent(PointerShield);
    // Starts at minus one stage size and spans two, so the dark area reaches equally far on all
    // sides of the node.
    mask.view.draw.rect(-WIDTH, -HEIGHT, WIDTH * 2, HEIGHT * 2, { fill: '#000000b4' });
    // Detached as soon as it is built: it neither shows nor catches presses until something gives
    // it a parent again.
    mask.removeFromParent();

    const node = (this.node = addNode(parent, 'exchange'));
    node.active = false;
    addSliced(node, 'popup.board', BOARD).addComponent(PointerShield);
    addText(node, 'title', EXCHANGE_TEXTS.exchange, { x: 0, y: 392 }, { size: 54, color: '#ffe08a', outline: 4 });
    this.ratio = addText(node, 'ratio', '', { x: 0, y: 290 }, { size: 36, color: '#d8c8ff' });
    this._balanceTx = new Row(node, EXCHANGE_TEXTS.bank, 200);
    this.table = new Row(node, EXCHANGE_TEXTS.table, 110);
    this._creditTx = new Row(node, EXCHANGE_TEXTS.amount, 20);
    // Centres the row for whatever number of steps there is: four would stand at -291, -97, 97 and
    // 291. The 194 between centres leaves 14 between buttons 180 wide.
    this.steps = EXCHANGE_STEPS.map(([word], i) =>
      addPill(node, word, { x: (i - (EXCHANGE_STEPS.length - 1) / 2) * 194, y: -120 }, AMOUNT, 'exit', () =>
        this.step(i),
      ),
    );
    // Same order as EXCHANGE_STEPS, because reSetexChangePanel() finds a step's button by its
    // index.
    this._aryExchangeBtns = this.steps.map((step) => ({ setMouseStatus: (isEnabled) => setEnabled(step, isEnabled) }));
    // Neither this button nor the next gets a click handler here, so a press does nothing until
    // one is attached to the exposed node.
    this._exitGameBtn = addPill(node, TEXTS.leave, { x: -220, y: -310 }, ACTION, 'exit').node;
    this._enterGameBtn = addPill(node, EXCHANGE_TEXTS.start, { x: 220, y: -310 }, ACTION, 'start').node;
  }

  /**
   * Worked out anew at each reading, so it follows changes to `_balance` and `base`.
   */
  private get most(): number {
    return mostPoints(this._balance, this.base);
  }

  reSetexChangePanel(): void {
    const { _exchange: points, _balance: bank, _credit: credit, base, most } = this;
    this.ratio.string = EXCHANGE_TEXTS.ratio(base);
    this._balanceTx.display(restOfBank(bank, points, base));
    this.table.display(credit);
    this._creditTx.display(points);
    for (const [i, [, next]] of EXCHANGE_STEPS.entries()) {
      const to = next(points, most);
      // A button is on only if its step changes the amount and stays within the most. With 500
      // chosen and a most of 500, steps leading to 500 or 600 are both off.
      this._aryExchangeBtns[i]!.setMouseStatus(to !== points && to <= most);
    }
  }

  private step(index: number): void {
    // The limit is not checked here but in the redraw, which switches off steps that go too far,
    // so the redraw has to follow each change.
    this._exchange = EXCHANGE_STEPS[index]![1](this._exchange, this.most);
    this.reSetexChangePanel();
  }

  openOrClose(isShown: boolean): void {
    this.node.active = isShown;
  }

  hide(): void {
    this.openOrClose(false);
  }

  // The page around the game puts its own in their places. Nothing is ever exchanged by itself.
  infoBtnHandler = (): void => {};
  autoExchangeBtnMouseHandler = (): void => {};
  changeAutoState(): void {}
  /** A button that is off takes no presses anyway. */
  removeOrAddListen(): void {}
}

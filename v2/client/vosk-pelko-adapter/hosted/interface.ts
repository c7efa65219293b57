import type { Point } from '../../../src/records/geometry';
import type { StageNode, TouchEvent } from './engine';

/** A number in the game's own digits. */
interface DigitText {
  display(value: number, alignment: string): void;
  displayWithStr(text: string, alignment: string): void;
}

interface AmountButton {
  setMouseStatus(isEnabled: boolean): void;
}

type TouchHandler = (event: TouchEvent) => void;

/** Where the player changes coins into points. */
export interface CreditExchangePanel {
  readonly node: StageNode;
  readonly _enterGameBtn?: StageNode;
  readonly _exitGameBtn?: StageNode;
  readonly _autoExchangeSencorZone?: StageNode;
  readonly _aryExchangeBtns: readonly AmountButton[];
  readonly _creditTx?: DigitText;
  readonly _balanceTx?: DigitText;
  /** The ratio, as "1:5". */
  base: string;
  _balance: number;
  _credit: number;
  /** The points that the player has put together. */
  _exchange: number;
  _changeAuto: boolean;
  /** Gives an amount button its touch, or takes it. */
  removeOrAddListen(index: number, isAdded: boolean): void;
  openOrClose(isShown: boolean): void;
  infoBtnHandler: TouchHandler;
  autoExchangeBtnMouseHandler: TouchHandler;
  /** Shows what `_changeAuto` says. */
  changeAutoState(): void;
  /** Draws amounts and buttons anew. */
  reSetexChangePanel(): void;
  hide?(): void;
}

/** The cannons of all seats. Points are the stage's. */
export interface Cannons {
  rotationCannon(seat: number, x: number, y: number): void;
  /** What it turns about, and its muzzle. */
  getCannonPosition(seat: number): { readonly p: Point; readonly r: Point };
  changeBulletStyle(seat: number, cost: number): void;
}

export interface GuiSystem {
  readonly _cannonGuiCenter?: Cannons;
  readonly _creditExchange?: CreditExchangePanel;
  _firstOpen: boolean;
  _openExchangePanel: boolean;
  init(): void;
  removeLobby?(): void;
  showOpenAnimation?(): void;
  /** Where each seat's digits jump. */
  getPlayerTextDigitsInfoData?(): Readonly<Record<number, Point | undefined>>;
  removeMessages?(types: readonly string[]): void;
}

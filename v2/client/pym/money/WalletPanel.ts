/*
 * Draws a name and, below it, a board with an optional coin and the balance in the pack's bitmap
 * digits. Name, place and value are set independently, and only a changed value redraws the board,
 * the coin and the digits. The art comes through the port, so with the native one the pack's money
 * art must be loaded before a value is set.
 */
import { Label, SceneNode } from '../../../../engine/index';
import type { MoneyPose } from '../../battle-base/SeatHudLayout';
import { fitImage } from '../controls/fit-image';
import type { PymMoneyPort } from './money-port';
import { WALLET_FONT } from './money-art';

const NAME = {
  width: 200,
  height: 27,
  font: 'Arial',
  size: 20,
  color: '#ffffff',
  // One pixel outside of the letters.
  outline: { color: '#063852', width: 2 },
  align: 'center',
  overflow: 'ellipsis',
} as const;

const BOARD = { x: 0, y: 34, width: 200, height: 44 } as const;
const COIN = { x: 5, y: 40, width: 26, height: 28 } as const;
/** The digits end at the right edge, in the middle of their band. */
const DIGITS = { right: 194, y: 42, height: 28, beside: 160, alone: 184, spacing: -3 } as const;

/** One seat's wallet: a name over a board with the balance. */
export class WalletPanel {
  private readonly root = new SceneNode('PymWalletPanel');
  private readonly name = this.root.add(new Label('', NAME));
  private readonly board = this.root.add(new SceneNode().at(BOARD.x, BOARD.y));
  private readonly coin = this.root.add(new SceneNode().at(COIN.x, COIN.y));
  private digits: SceneNode | undefined;
  private shown = '';

  constructor(
    parent: SceneNode,
    private readonly port: PymMoneyPort,
  ) {
    this.root.input = 'off';
    parent.add(this.root);
  }

  get value(): string {
    return this.shown;
  }

  place({ x, y, scale }: MoneyPose): void {
    this.root.at(x, y).scale(scale);
  }

  setName(name: string): void {
    this.name.text = name;
  }

  setValue(pack: number, value: string): void {
    if (value === this.shown) return;
    const { port } = this;
    const coin = port.coin(pack);
    // Made before the old digits are touched: a character that the font lacks throws here, and the
    // previous balance stays on the board.
    const digits = port.number(pack, value, WALLET_FONT, DIGITS.spacing);
    this.board.draw.clear();
    fitImage(this.board, port.board(pack), BOARD.width, BOARD.height);
    this.coin.draw.clear();
    if (coin) fitImage(this.coin, coin, COIN.width, COIN.height);
    this.digits?.destroy();
    this.digits = this.root.add(digits);
    const room = coin ? DIGITS.beside : DIGITS.alone;
    // Beside a coin, digits 200 wide and 28 high shrink to 160 / 200 = 0.8. They then begin at x
    // 194 - 160 = 34 and, being 22.4 high, at y 44.8, which centres them in the band.
    const scale = Math.min(1, room / digits.width, DIGITS.height / digits.height);
    digits.scale(scale).at(DIGITS.right - digits.width * scale, DIGITS.y + (DIGITS.height - digits.height * scale) / 2);
    this.shown = value;
  }

  dispose(): void {
    this.root.destroy();
  }
}

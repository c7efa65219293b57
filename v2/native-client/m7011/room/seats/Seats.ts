/*
 * Puts a purse with the balance and a board with the bet below each cannon. The places come from
 * projecting the art's seats through its camera, and their index is the seat number everywhere
 * here. Whole states fill the boards in follow, except for the player's own bet, which tick takes
 * from the gunner.
 */
import { SceneNode } from '../../../../../engine/index';
import { coins } from '../../../../src/numeric/money';
import { fail } from '../../../../src/primitives';
import { groupAmount } from '../../../kit/picture/amount-text';
import { drawM7011Number, drawM7011Sprite } from '../../art';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Gunner } from '../fire/Gunner';
import { AmountText } from './AmountText';

interface SeatBoards {
  readonly purse: SceneNode;
  readonly balance: AmountText;
  readonly bet: AmountText;
}

export const BOARD_FONT = 'Battle_UI_BetBoard01_FNT';

/** Everybody's money and bet, below his cannon. */
export class Seats implements M7011Part {
  /** Where each cannon stands across the scene. */
  readonly across: readonly number[];
  private readonly boards: readonly SeatBoards[];

  constructor(
    private readonly table: M7011Table,
    private readonly gunner: Gunner,
  ) {
    const { art, layers } = table;
    // A missing font or a seat that can't be projected ends the construction with an error, so no
    // board is left without a place.
    const font = art.fonts.get(BOARD_FONT) ?? fail('M7011_ART_FONT');
    const { creditCoin, betBoard } = art.sprites;
    this.across = art.seats.map((seat) => art.camera.project(seat)?.x ?? fail('M7011_SEAT_PROJECT'));
    this.boards = this.across.map((x) => {
      // The purse is 300 wide and the bet board 144, so x - 150 and x - 72 centre them on the
      // cannon.
      const purse = layers.plates.add(new SceneNode('purse')).at(x - 150, 590);
      purse.input = 'off';
      purse.visible = false;
      drawM7011Sprite(purse.draw, creditCoin, 0, 0, 300, 44);
      // Thousands are grouped only if the font can draw the comma.
      const hasCommas = font.glyphs.has(',');
      const balance = new AmountText(purse, (draw, amount) => {
        const grouped = hasCommas ? groupAmount(amount) : amount;
        drawM7011Number(draw, font, grouped, 150, 13, 25, 244);
      });
      const bet = new AmountText(layers.plates, (draw, amount) => {
        drawM7011Sprite(draw, betBoard, 0, 0, 144, 36);
        drawM7011Number(draw, font, amount, 72, 6, 25, 133);
      });
      bet.node.at(x - 72, 547);
      return { purse, balance, bet };
    });
  }

  follow(): void {
    const { players } = this.table.model;
    this.boards.forEach(({ purse, balance, bet }, seat) => {
      const player = players.find((each) => each.seat === seat);
      purse.visible = !!player;
      balance.show(player ? coins(String(player.walletCredit)) : '');
      // The own seat is left out because the model's power may lag behind the bet just chosen. For
      // an empty seat the empty text hides the board.
      if (seat !== this.table.ownSeat) bet.show(player?.power ? coins(String(player.power)) : '');
    });
  }

  /** The player sees his bet change at once. */
  tick(): void {
    const { power } = this.gunner;
    this.boards[this.table.ownSeat]?.bet.show(power ? coins(String(power)) : '');
  }
}

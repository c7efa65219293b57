/*
 * Shows one seat: a plate with name and balance in a corner of the stage, and a small plate with
 * the price of a shot at the cannon. The seat number settles the corner once, in the constructor.
 * show() then fills in whatever the view has and hides the rest.
 */
import type { Label, SceneNode } from '../../../../../engine/index';
import { maskedName } from '../../../../client/vosk/masked-name';
import { picture } from '../../../kit/controls/pictures';
import { centredText } from '../../../kit/controls/texts';
import type { SeatView } from '../parts/seat-views';
import { STAGE } from '../room-controls';
import type { VoskBrannHudArt } from './hud-art';
import { groupAmount } from '../../../kit/picture/amount-text';

/** A player's plate in his corner, and the bet at his cannon. */
export class BrannSeat {
  private readonly plate: SceneNode;
  private readonly bet: SceneNode;
  private readonly name: Label;
  private readonly balance: Label;
  private readonly cost: Label;
  private readonly isTop: boolean;

  /**
   * Seats 0 and 1 are at the bottom, 2 and 3 at the top, and odd ones on the right. Seat 3 gets
   * its plate at (1740, 60).
   */
  constructor(parent: SceneNode, art: VoskBrannHudArt, seat: number) {
    this.isTop = seat >= 2;
    const isRight = seat % 2 === 1;
    this.plate = picture(parent, art.playerPlate, [374, 140], isRight ? 1740 : 180, this.isTop ? 60 : 965);
    picture(this.plate, art.playerIcon, [56, 53], -152, this.isTop ? -24 : -17);
    picture(this.plate, art.coinIcon, [56, 53], -148, 36);
    const nameY = this.isTop ? -24 : -15;
    // The name is cut at its box, since its length is up to the player.
    this.name = centredText(this.plate, '', [270, 48], 24, nameY, { size: 30, overflow: 'hidden' });
    this.balance = centredText(this.plate, '', [270, 48], 24, 37, { size: 30 });
    // Has no place yet; show() puts it at the cannon before the first time it can be seen.
    this.bet = picture(parent, art.betPlate, [140, 60]);
    const outline = { color: '#132e3c', width: 2 } as const;
    this.cost = centredText(this.bet, '', [120, 56], 0, 0, { size: 31, bold: true, color: '#9adeff', outline });
    this.plate.visible = this.bet.visible = false;
  }

  show({ row, cannon, cost }: SeatView): void {
    const { plate, bet, isTop } = this;
    plate.visible = !!row;
    // A price needs a player, a cannon to stand at and a text, while the plate needs only the
    // player.
    bet.visible = !!row && !!cannon && cost !== '';
    if (!row) return;
    this.name.text = maskedName(row.displayName);
    this.balance.text = groupAmount(row.balance);
    if (!cannon) return;
    // The cannon's height counts from the bottom and the stage's from the top. On a stage 1080
    // high, a cannon at 100 puts the bet at 980, or at 949 for a top seat.
    bet.at(cannon.x, STAGE.height - cannon.y - (isTop ? 31 : 0));
    this.cost.text = cost;
  }
}

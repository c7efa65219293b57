/*
 * Builds the display of four seats once, then show fills and places it anew from the model each
 * time. The cannons' pivots decide on which side and edge a seat's bar lies. Balances pass through
 * a purse per seat, which can hold back prizes and calls show again by itself. Nothing is placed
 * until the first show, and other changes to the model appear only when it is called.
 */
import type { Label, Node } from '../../../hosted/engine';
import { addNode, addPicture, addText } from '../../../hosted/kit/nodes';
import { addArt, pictureOf } from '../art';
import { coinText } from '../../game/room/amounts';
import { ShownBalance } from '../../game/seats/ShownBalance';
import { PictureNumber } from '../hud/PictureNumber';
import type { PelkoModel } from '../room/PelkoModel';
import { fromCorner, WIDTH, type Stage } from '../room/Stage';
import type { Cannons } from './Cannons';

const NAME_BOX = [290, 40] as const;
/** The name stands over the balance, where no cannon covers it. */
const NAME_AT = { x: 170, up: 50 };

interface SeatBar {
  readonly waiting: Node;
  readonly bar: Node;
  readonly back: Node;
  readonly balanceBox: Node;
  readonly coin: Node;
  readonly balance: PictureNumber;
  readonly nameBox: Node;
  readonly name: Label;
  /**
   * Hangs beside the bar, not in it, because it is placed at the cannon's pivot. So it has to be
   * shown and hidden separately.
   */
  readonly costBox: Node;
  readonly cost: PictureNumber;
}

/** Who sits at the table, what he has, and what his shots cost. */
export class SeatBars {
  private readonly bars: readonly SeatBar[];
  /**
   * These are made before the constructor fills bars, which show walks through, so a purse must
   * not call back while it is being created.
   */
  private readonly purses = [0, 1, 2, 3].map(() => this.openPurse());

  constructor(
    { seats }: Stage,
    private readonly model: PelkoModel,
    private readonly cannons: Cannons,
  ) {
    this.bars = [0, 1, 2, 3].map((seat): SeatBar => {
      const bar = addNode(seats, `bar${seat}`);
      const costBox = addArt(seats, 'gui.cannonScore');
      return {
        waiting: addArt(seats, 'word.wait'),
        bar,
        back: addArt(bar, 'gui.playerBar'),
        balanceBox: addPicture(bar, 'box', pictureOf('gui.scoreBox'), undefined, [300, 40]),
        coin: addArt(bar, 'gui.coin'),
        balance: new PictureNumber(bar, { x: 0, y: 0 }, 'balance', 238, 0.8),
        nameBox: addPicture(bar, 'name', pictureOf('gui.scoreBox'), undefined, NAME_BOX),
        name: addText(bar, 'text', '', undefined, { size: 26, box: [260, 34] }),
        costBox,
        cost: new PictureNumber(costBox, { x: 0, y: -2 }, 'cannon', 100),
      };
    });
  }

  private openPurse(): ShownBalance {
    return new ShownBalance(() => this.show());
  }

  /** Keeps a prize out of the balance on show until it is seen. Gives what ends this. */
  keepPrize(seat: number, amount: number): () => void {
    // What is given back belongs to the purse of this moment. If the seat empties meanwhile,
    // ending it no longer changes the next player's balance.
    return this.purses[seat]!.keep(amount);
  }

  /** All of them, as the model has them now. */
  show(): void {
    for (const [seat, bar] of this.bars.entries()) {
      const player = this.model._aryRoomInfo[seat];
      const pivot = this.cannons.pivot(seat);
      // The origin is the middle of the screen, so the signs of the pivot tell the corner.
      const [isRight, isTop] = [pivot.x > 0, pivot.y > 0];
      bar.waiting.active = !player;
      bar.bar.active = bar.costBox.active = Boolean(player);
      bar.waiting.setPosition(fromCorner(isRight ? 1402 : 521, isTop ? 90 : 950));
      if (!player) {
        // Whoever comes next has a balance of his own.
        this.purses[seat] = this.openPurse();
        continue;
      }
      // Offsets are written for the left side and mirrored by the sign: the balance stands 182 to
      // the right of the left edge, or 182 to the left of the right one. Only the back picture is
      // flipped by scale, since digits and names would become unreadable.
      const side = isRight ? -1 : 1;
      const edge = fromCorner(isRight ? WIDTH : 0, isTop ? 55 : 1018);
      bar.bar.setPosition(edge);
      bar.back.setPosition(362 * side, 0);
      bar.back.setScale(side, 1);
      bar.balanceBox.setPosition(164 * side, 2);
      bar.coin.setPosition(34 * side, 2);
      bar.balance.node.setPosition(182 * side, 2);
      bar.balance.text = coinText(this.purses[seat]!.of(player.credit));
      // At the upper edge the name goes below the bar, as above it there is hardly any room.
      const up = isTop ? -NAME_AT.up : NAME_AT.up;
      for (const node of [bar.nameBox, bar.name.node]) node.setPosition(NAME_AT.x * side, up);
      bar.name.string = player.name;
      bar.costBox.setPosition(pivot);
      // The player's own cost comes from his present choice, that of others from the level the
      // room reports. A level outside the pool leaves the box blank.
      const cost = this.model.isOwn(seat) ? this.model.cost : this.model._aryScorePool[player.weaponLevel]?.[0];
      bar.cost.text = cost === undefined ? '' : String(cost);
    }
  }
}

import type { Label, Node } from '../../../hosted/engine';
import { coinText } from '../room/amounts';
import { model, type Player } from '../room/GameModel';
import { HEIGHT, turned, WIDTH } from '../room/Layers';
import { addNode, addText } from '../../../hosted/kit/nodes';
import { addArt } from '../room/art-store';
import { cannonAt } from '../shots/shot';
import { Cannon } from './Cannon';
import { ShownBalance } from './ShownBalance';
import { TEXTS } from '../texts';

/** From the nearer edge of the screen. */
const FREE = { top: 60, bottom: 116 };
const BET = { top: 42, bottom: 90 };
const PLATE_SIDE = 185;

/** One of the four places: its cannon with the bet, and who plays there with his balance; or a sign that it is free. */
export class Seat {
  readonly cannon: Cannon;
  private readonly taken: Node;
  private readonly free: Node;
  private readonly balance: Label;
  private readonly name: Label;
  private readonly bet: Label;
  private purse!: ShownBalance;

  constructor(
    parent: Node,
    private readonly seat: number,
  ) {
    const at = turned(cannonAt(seat));
    const isTop = at.y > HEIGHT / 2;
    const up = (place: { readonly top: number; readonly bottom: number }) =>
      isTop ? HEIGHT - place.top : place.bottom;

    this.free = addArt(parent, 'wait', { x: at.x, y: up(FREE) });
    addText(this.free, 'text', TEXTS.freeSeat, undefined, { size: 37, color: '#c8ffdb', outline: 2 });

    this.taken = addNode(parent, `seat ${seat}`);
    const stand = addNode(this.taken, 'cannon', at);
    stand.angle = isTop ? 180 : 0;
    this.cannon = new Cannon(stand);
    const bet = addArt(this.taken, 'bet', { x: at.x, y: up(BET) });
    this.bet = addText(bet, 'text', '', undefined, { size: 32, box: [120, 46] });

    const layout = model.spec.plate;
    const side = at.x < WIDTH / 2 ? PLATE_SIDE : WIDTH - PLATE_SIDE;
    const plate = addArt(this.taken, 'plate', { x: side, y: up(layout) });
    addArt(plate, 'coin', layout.coin);
    this.balance = addText(plate, 'balance', '', layout.balance, { size: 34, box: [220, 50] });
    const color = model.isOwn(seat) ? '#ffe278' : '#e3e8ef';
    this.name = addText(plate, 'name', '', isTop ? layout.nameAtTop : layout.name, {
      size: 24,
      color,
      outline: 2,
      box: [290, 34],
    });
    this.setPlayer(undefined);
  }

  setPlayer(player: Player | undefined): void {
    this.taken.active = player !== undefined;
    this.free.active = player === undefined;
    // Whoever comes next has a balance of his own.
    if (!player) this.purse = new ShownBalance(() => this.showCredit());
    if (!player) return;
    this.name.string = player.name;
    this.setLevel(player.weaponLevel);
  }

  setLevel(level: number): void {
    this.cannon.setLevel(level);
    this.bet.string = coinText(model.costOf(level));
  }

  /** Keeps a prize out of the balance on show until it is seen (`ShownBalance`). Gives what ends this. */
  keepPrize(amount?: number): () => void {
    return this.purse.keep(amount);
  }

  showCredit(): void {
    if (!this.taken.active) return;
    this.balance.string = coinText(this.purse.of(model.creditOf(this.seat)));
  }
}

/*
 * Shows one seat in one of three states: nothing without a cannon, a waiting sign with a cannon
 * but no player, and money and bet with both. The constructor builds all the parts once by the
 * game's plan, and `show` then only switches, moves and fills them. The cannon's place decides the
 * edge and the side at which the parts stand.
 */
import type { Label, SceneNode } from '../../../../../engine/index';
import { picture } from '../../../kit/controls/pictures';
import { centredText } from '../../../kit/controls/texts';
import type { SeatView } from '../parts/seat-views';
import { isRight, isTop, STAGE } from '../../art/stage';
import type { Edges, SeatPlan } from './plans';
import type { VoskSeatHudArt } from './seat-art';
import { groupAmount } from '../../../kit/picture/amount-text';

/** One seat: the player's money and bet, or a sign that it is free. */
export class Station {
  private readonly wait: SceneNode;
  private readonly plate: SceneNode;
  private readonly bet: SceneNode;
  private readonly balance: Label;
  private readonly cost: Label;
  /**
   * Undefined where the plan has no name or the art is that of game 14003; `show` then skips it.
   */
  private readonly name: { readonly box: SceneNode; readonly label: Label } | undefined;

  constructor(
    parent: SceneNode,
    hud: VoskSeatHudArt,
    private readonly plan: SeatPlan,
  ) {
    const { art } = hud;
    const { wait, plate, bet, name } = plan;
    this.wait = picture(parent, art.wait, wait.size);
    // One game writes the sign as text, the other has it as a picture.
    if (hud.quill) centredText(this.wait, '等待加入', [190, 48], 0, 0, { size: 37, color: '#c8ffdb' });
    else picture(this.wait, hud.art.waitTitle, [320, 100]);

    this.plate = picture(parent, art.plate, plate.size);
    picture(this.plate, art.coin, [plate.coin.side, plate.coin.side], plate.coin.x);
    this.balance = centredText(this.plate, '', [220, 52], plate.balance.x, 0, { size: plate.balance.size });

    this.bet = picture(parent, art.bet, bet.size);
    this.cost = centredText(this.bet, '', [140, 50], 0, 0, { size: 35 });

    // The check of `quill` also tells the compiler which art this is; only the other one has a
    // `name` picture.
    if (name && !hud.quill) {
      const box = picture(parent, hud.art.name, name.size);
      this.name = { box, label: centredText(box, '', [170, 32], 0, -9, { size: 20, overflow: 'hidden' }) };
    }
    // Without a cannon everything is hidden, so nothing shows before the first real update.
    this.show({ row: undefined, cannon: undefined, cost: '' });
  }

  /** A seat without a cannon shows nothing. */
  show({ row, cannon, cost }: SeatView): void {
    const { wait, plate, bet, name, plan } = this;
    const isTaken = !!row && !!cannon;
    plate.visible = bet.visible = isTaken;
    wait.visible = !!cannon && !row;
    if (name) name.box.visible = isTaken;
    // What is hidden keeps its old place and texts; they are set anew before it shows again.
    if (!cannon) return;
    const edge = ({ top, bottom }: Edges) => (isTop(cannon) ? top : bottom);
    wait.at(cannon.x, edge(plan.wait));
    if (!row) return;
    // On a stage 1920 wide, an `aside` of 780 gives 1740 on the right and 180 on the left.
    const aside = isRight(cannon) ? plan.plate.aside : -plan.plate.aside;
    plate.at(STAGE.width / 2 + aside, edge(plan.plate));
    // Groups the digits: 1234567.5 is shown as 1,234,567.5.
    this.balance.text = groupAmount(row.balance);
    bet.at(cannon.x, edge(plan.bet));
    this.cost.text = cost;
    if (!name || !plan.name) return;
    // Inwards is down at the top and up at the bottom: with bets at 72 and 1008 and 54 inwards,
    // the names stand at 126 and 954.
    name.box.at(cannon.x, edge(plan.bet) + (isTop(cannon) ? plan.name.inwards : -plan.name.inwards));
    name.label.text = row.displayName;
  }
}

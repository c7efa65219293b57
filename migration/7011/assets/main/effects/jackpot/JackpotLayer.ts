/*
 * Draws the jackpot board and the bet plate, and rolls the amounts of the pools. `onLoad` builds
 * both from prefabs, gives each pool found on the board a label and a rolling amount, and then
 * registers with the proxy, which drives everything else. New values go into the amounts, and a
 * timer ticks these and writes the labels. During a bonus game the amounts go on unseen while the
 * labels stand still.
 */
import { Animation, Component, Label, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { addText } from '../../../../../../hosted/kit/nodes';
import type { JackpotValues } from '../../protocol/requests';
import { I18nTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { I18nUtil } from '../../util/i18n';
import { getBetString, getCreditString, getCreditStringByAIMenu } from '../../util/numbers';
import { TolmoUtil } from '../../util/TolmoUtil';
import { POOLS, RollingAmount, type Pool } from './amounts';
import { JackpotProxy, type IJackpotLayer } from './JackpotProxy';

/** Of the whole board, which has the pools at its top. */
const USUAL = { x: 0, y: 0, scale: 1 };
/** Where no prize board has anything. */
const BESIDE_A_BOARD = { x: -410, y: 104, scale: 0.65 };
const BET_PLACE = { x: -410, y: 246 };

/** The plate with the bet of a bonus game. Only its clips show it. */
class JackpotBet {
  private readonly animation: Animation | null;
  private readonly label: Label | undefined;

  constructor(private readonly node: Node) {
    this.animation = node.getComponent(Animation);
    // The label may be missing from the prefab. The plate then still plays its clips, without a
    // bet.
    this.label = node.findByName('Bet')?.getComponent(Label) ?? undefined;
    const name = node.findByName('Name')?.getComponent(Label);
    if (name) name.string = I18nUtil.getTextByID(I18nTableEnum.Jackpot_UI_Bet);
  }

  onBonusShow(betCent: number): void {
    if (this.label) this.label.string = getBetString(betCent);
    this.node.active = true;
    this.animation?.play('Jackpot_UI_Bet_In');
  }

  onBonusHide(): void {
    this.animation?.play('Jackpot_UI_Bet_Out');
  }
}

/** The three jackpots, at the top of the screen. */
class JackpotLayerComponent extends Component implements IJackpotLayer {
  private board: Node | undefined;
  private bet: JackpotBet | undefined;
  private readonly labels = new Map<Pool, Label>();
  private readonly amounts = new Map<Pool, RollingAmount>();
  /** In a bonus game the pools stand as they are when it begins. */
  private isBonus = false;

  override onLoad(): void {
    const config = tables().getJackpotConfigTableData();
    this.board = this.add('Jackpot_UI_BG');
    const plate = this.add('Jackpot_UI_Bet');
    plate?.setPosition(BET_PLACE.x, BET_PLACE.y);
    this.bet = plate && new JackpotBet(plate);
    for (const pool of POOLS) {
      const place = this.board?.findByName(pool);
      // A pool without a place on the board gets neither label nor amount. The two maps are filled
      // together, which is why `show` can take the label for granted.
      if (!place) continue;
      this.labels.set(pool, place.getComponentInChildren(Label) ?? this.write(place));
      this.amounts.set(pool, new RollingAmount(config));
    }
    this.schedule(this.roll, config.timeGap);
    // Comes last, so that the labels and amounts exist before the proxy can call this layer.
    JackpotProxy.getInstance().setLayer(this);
  }

  private add(prefab: string): Node | undefined {
    const node = TolmoUtil.createPrefabNode(prefab, this.node.layer);
    if (node) this.node.addChild(node);
    return node;
  }

  /** The largest is written with the others' letters. */
  private write(place: Node): Label {
    const label = addText(place, 'Amount', '', undefined, { size: 24, box: [180, 34] });
    label.node.layer = place.layer;
    label.font = this.board?.getComponentInChildren(Label)?.font ?? null;
    return label;
  }

  override onDestroy(): void {
    JackpotProxy.getInstance().onLayerDestroy(this);
  }

  setPools(values: JackpotValues): void {
    // The amounts take new values in a bonus game too. Only the writing waits, so nothing has to
    // be caught up afterwards.
    for (const [pool, amount] of this.amounts) {
      amount.set(values[pool]);
      if (!this.isBonus) this.show(pool, amount);
    }
  }

  private readonly roll = (): void => {
    // `tick` has to stand before the test of `isBonus`: the other way round, the amounts would
    // stop rolling during a bonus game.
    for (const [pool, amount] of this.amounts) if (amount.tick() && !this.isBonus) this.show(pool, amount);
  };

  private show(pool: Pool, { value }: RollingAmount): void {
    this.labels.get(pool)!.string = getCreditString(value);
  }

  setShown(isShown: boolean): void {
    if (!this.board) return;
    this.board.active = isShown;
    if (isShown) this.board.getComponent(Animation)?.play('Jackpot_UI_Loop');
  }

  onBonusShow(betCent: number, values: JackpotValues): void {
    this.isBonus = true;
    // These values are in credits already, unlike the thousandths that `setPools` gets, so they go
    // straight to the labels and not through the amounts.
    for (const [pool, label] of this.labels) label.string = getCreditStringByAIMenu(values[pool]);
    this.bet?.onBonusShow(betCent);
  }

  /**
   * The labels keep the bonus game's figures until the next tick that gives true, or the next
   * `setPools`.
   */
  onBonusHide(): void {
    this.isBonus = false;
    this.bet?.onBonusHide();
  }

  /**
   * Place and scale are absolute, so asking twice for the same changes nothing.
   */
  makeRoom(isBoardOpen: boolean): void {
    const { x, y, scale } = isBoardOpen ? BESIDE_A_BOARD : USUAL;
    this.board?.setPosition(x, y);
    this.board?.setScale(scale, scale, 1);
  }
}

script('JackpotLayer', { JackpotLayerComponent });

/*
 * Draws one player's money: a plate, a name and up to two rows of icon and amount. `show` takes
 * the model and decides about pulses, `refresh` paints it, and `tick` only scales the icons, so a
 * new model is not visible until `refresh` has run. Plate and digits share the panel node's
 * drawing, while icons, name and plain-letter amounts are nodes of their own. Each refresh
 * therefore clears that drawing and paints plate and digits again.
 */
import { assets, Label, SceneNode, type Texture } from '../../../../engine';
import {
  FISHING_MONEY_ART,
  fishingMoneyIconPulse,
  fishingMoneyNumberLayout,
  type MoneyPose,
  type SeatMoneyModel,
} from './FishingMoneyLayout';
import { drawGlyphs, fallbackSize } from './glyphs';

const WIDTH = 200;
const HEIGHT = 90;
const NUMBER = { x: 46.9, width: 140, height: 30 } as const;
/**
 * `FishingMoneyHud.diamondTarget` repeats this number and the lower icon's 65.5, so moving the
 * icon means changing it there as well.
 */
const ICON_X = 30.6;
/**
 * The name occupies this row too, so `refresh` uses it for coins only when the name is hidden.
 */
const UPPER = { icon: 24, number: 9 } as const;
const LOWER = { icon: 65.5, number: 50.5 } as const;

type Amount = 'coinBalance' | 'diamonds';

/** One player's money on a plate. */
export class FishingMoneyPanel {
  readonly node = new SceneNode().size(WIDTH, HEIGHT);
  /**
   * Undefined while nobody is to be shown. `show` compares the next model with it, and
   * `diamondTarget` reads it.
   */
  model: SeatMoneyModel | undefined;
  private readonly nickname = line('fishing-money-nickname', '#ffffff');
  private readonly coins = new MoneyRow('coin', 44, 39);
  private readonly diamonds = new MoneyRow('diamond', 42.5, 36);

  constructor(parent: SceneNode, displaySeat: number) {
    this.node.name = `fishing-money-panel-${displaySeat}`;
    this.node.input = 'off';
    this.nickname.restyle({ size: 24, outline: { color: '#063852', width: 1 }, overflow: 'ellipsis' });
    this.nickname.at(8, 5).size(184, 30);
    for (const { icon, fallback } of [this.coins, this.diamonds]) {
      this.node.add(icon);
      this.node.add(fallback);
    }
    this.node.add(this.nickname);
    parent.add(this.node);
  }

  /** An icon pulses when its player's amount has risen. */
  show(model: SeatMoneyModel | undefined, now: number): void {
    const before = this.model;
    this.model = model;
    const same = model !== undefined && model.userId === before?.userId;
    const rose = (amount: Amount) => same && (model[amount] ?? -1) > (before[amount] ?? Infinity);
    this.coins.follow(same, rose('coinBalance'), now);
    this.diamonds.follow(same, rose('diamonds'), now);
  }

  refresh(coinsOnly: boolean, pose: MoneyPose | undefined): void {
    const { node, model, nickname } = this;
    node.visible = model !== undefined;
    if (!model) return;
    // The pose supplies the position alone; the scale still comes from the model.
    const { x, y } = pose ?? model;
    node.at(x, y).scale(model.scale);
    node.draw.clear();
    const plate = assets.texture(FISHING_MONEY_ART.plate);
    if (plate) node.draw.image(plate, 0, 0, WIDTH, HEIGHT);
    else node.draw.rect(0, 0, WIDTH, HEIGHT, { fill: '#053c62', line: '#69b4cb' });

    const named = model.nickname || '玩家';
    nickname.visible = coinsOnly || !model.own;
    nickname.text = coinsOnly && model.own ? `自己 · ${named}` : named;
    // Only the viewer's own panel has two rows, with coins above diamonds. If the diamonds are
    // unknown, the coins stay in the upper row and the lower one is empty.
    const both = model.own && !coinsOnly;
    const digits = assets.texture(FISHING_MONEY_ART.digits);
    // Has to come after the plate, since the digits go into the same drawing and would otherwise
    // be covered.
    this.coins.paint(node, digits, model.coinBalance, both ? UPPER : LOWER);
    if (both && model.diamonds !== undefined) this.diamonds.paint(node, digits, model.diamonds, LOWER);
    else this.diamonds.hide();
  }

  tick(now: number): void {
    this.coins.tick(now);
    this.diamonds.tick(now);
  }
}

/** An icon with its amount: in drawn digits, or in plain letters where there are none. */
class MoneyRow {
  readonly icon: SceneNode;
  readonly fallback: Label;
  private pulseAt: number | undefined;

  constructor(
    private readonly art: 'coin' | 'diamond',
    width: number,
    height: number,
  ) {
    this.icon = new SceneNode(`fishing-money-${art}`).size(width, height).pivot(width / 2, height / 2);
    this.icon.input = 'off';
    this.fallback = line(`fishing-money-${art}-fallback`, '#ffeb98');
  }

  follow(same: boolean, rose: boolean, now: number): void {
    // A further rise starts the pulse anew. For the same player a running pulse goes on even if
    // the amount then falls; another player in the seat ends it.
    if (rose) this.pulseAt = now;
    else if (!same) this.pulseAt = undefined;
  }

  paint(plate: SceneNode, digits: Texture | undefined, value: number | undefined, row: typeof UPPER | typeof LOWER) {
    const { icon, fallback, art } = this;
    icon.visible = true;
    // The pivot is the icon's middle, so this is its centre and the pulse swells evenly around it.
    icon.at(ICON_X, row.icon);
    icon.draw.clear().image(assets.texture(FISHING_MONEY_ART[art]), 0, 0, icon.width, icon.height);
    const { text, glyphs } = fishingMoneyNumberLayout(value, NUMBER.width, NUMBER.height);
    // Letters step in when the digit picture isn't loaded, and also for an unknown amount, which
    // has no glyphs.
    fallback.visible = !digits || glyphs.length === 0;
    fallback.text = text;
    fallback.at(NUMBER.x, row.number).size(NUMBER.width, NUMBER.height);
    fallback.restyle({ size: fallbackSize(text, 30, NUMBER.width, NUMBER.height) });
    if (digits) drawGlyphs(plate.draw, digits, glyphs, NUMBER.x, row.number);
  }

  hide(): void {
    // Digits already on the plate are not touched here; they go when `refresh` clears it.
    this.icon.visible = this.fallback.visible = false;
  }

  tick(now: number): void {
    // `pulseAt` may stay set after the pulse, because the scale is 1 again once the time is over.
    this.icon.scale(this.pulseAt === undefined ? 1 : fishingMoneyIconPulse(now - this.pulseAt));
  }
}

function line(name: string, color: string): Label {
  const label = new Label('', { name, font: 'Arial', color, align: 'center', valign: 'middle' });
  label.input = 'off';
  return label;
}

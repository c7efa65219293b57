/*
 * Shows what a catch has paid, as an amount over its place and as coins. `meet` sorts out the hits
 * to be shown, and `pay` finds the row for symbol and bullet in the art's reward table and passes
 * it on to `score` and to the coins. `score` and `sum` each build a node of their own, and
 * `animate` gives it to the table's timed pictures together with its lifetime. Nothing is kept
 * here between two calls.
 */
import { moneyText } from '../../../../src/numeric/money';
import { text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import type { Mirror7011Hit } from '../../../../src/mirror7011/records';
import type { Point3 } from '../../../../src/packages/model';
import { drawM7011Number, placeInSight, scoreSize, type M7011Art } from '../../art';
import { SCENE } from '../M7011Layers';
import type { ImpactShot, M7011News, M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Coins } from './Coins';

export type ScoreStyle = NonNullable<M7011Art['ombrel']['score']>;

const LABELS = { own: 1201, other: 1202 };
/**
 * The number grows to 1.5 within 230 ms, settles to the style's own scale by 390 ms, and fades
 * from 890 ms until it ends at 1390 ms.
 */
const SCORE = { ms: 1390, grow: 230, settle: 160, fade: 500, scale: 1.5 };
const SUM = { ms: 1900, rise: 36, y: 242 };
const PAID: readonly number[] = [11, 12];
const FIRST_SPECIAL = 100;
const SHELL = 101;
const LAUNCHER = 200;

/** By which row of the game's table a catch is paid out. */
function modeOf(symbolId: number, bulletType: number): string {
  // Symbol 8 gives MN_058 with bullet 11 and MN_056 with bullet 0. Symbol 101 gives MN_059 with
  // bullet 11 and MN_056 with bullet 0, while symbol 200 gives MN_059 with either.
  const isPaid = PAID.includes(bulletType);
  if (symbolId === LAUNCHER || (symbolId === SHELL && isPaid)) return 'MN_059';
  return isPaid && symbolId < FIRST_SPECIAL ? 'MN_058' : 'MN_056';
}

/** What catches pay, over the place where they were made. */
export class Prizes implements M7011Part {
  constructor(
    private readonly table: M7011Table,
    private readonly coins: Coins,
  ) {}

  meet({ event: { hits = [], specials = [], seat }, shot }: M7011News): void {
    // Compared with undefined because seat 0 would count as missing in a plain truth test.
    if (!shot || seat === undefined) return;
    for (const hit of hits) {
      // A fish that sets off a special shows no amount and no coins from here.
      const opensGame = specials.some(({ sourceFishId }) => sourceFishId === hit.fishId);
      if (hit.captured && !opensGame) this.pay(hit, shot, seat);
    }
  }

  private pay(
    { reward, symbolId, position }: Mirror7011Hit,
    { bulletType, power = 0 }: ImpactShot,
    seat: number,
  ): void {
    const units = Number(reward);
    const row = this.table.art.captureRewards[symbolId]?.[modeOf(symbolId, bulletType)];
    // The reward comes as text. What is no whole number, too large to be exact, or not above zero
    // shows nothing.
    if (!row || !Number.isSafeInteger(units) || units <= 0) return;
    if (row.score) this.score(position, reward, seat, row.score);
    // The odds are the prize in bets: 5000 units at a power of 1000 are 5. Without a power there
    // is nothing to divide by, so no coins fly.
    if (power > 0) this.coins.erupt(row.coins, units / power, () => position, seat);
  }

  /** An amount that pops up over a place of the sea. */
  score(position: Point3, units: string, seat: number, { heightSingle, scaleSingle }: ScoreStyle): void {
    const { art, layers, ownSeat } = this.table;
    const point = art.camera.project(position);
    const label = art.captureLabels.get(seat === ownSeat ? LABELS.own : LABELS.other);
    const font = label && art.fonts.get(label.fntName);
    if (!point || !label || !font) return;
    const words = moneyText(units);
    // Placed by the largest size that it reaches, so the number still fits at the top of its
    // growth.
    const { at } = placeInSight(
      { x: point.x, y: point.y - heightSingle },
      scoreSize(font, label, words, Math.max(SCORE.scale, scaleSingle)),
    );
    // Starts at scale 0, or it would flash in full size before the first update.
    const node = layers.effect.add(new SceneNode('prize')).at(at.x, at.y).scale(0);
    node.input = 'off';
    const { fontSize, lineHeight, spacing } = label;
    drawM7011Number(node.draw, font, words, 0, -lineHeight / 2, fontSize, Infinity, spacing);
    this.animate(node, SCORE.ms, (age) => {
      // Negative while the number still grows, but used only afterwards. At 310 ms it is 0.5, so a
      // style scale of 1 gives 1.25.
      const settled = Math.min(1, (age - SCORE.grow) / SCORE.settle);
      const isGrowing = age < SCORE.grow;
      node.scale(isGrowing ? (SCORE.scale * age) / SCORE.grow : SCORE.scale + (scaleSingle - SCORE.scale) * settled);
      node.alpha = Math.min(1, (SCORE.ms - age) / SCORE.fade);
    });
  }

  /** A sum with its name, in the middle of the scene. */
  sum(name: string, amount: string, isOwn: boolean): void {
    const { art, layers } = this.table;
    const font = art.fonts.get(isOwn ? 'Battle_WinMedal_FNT' : 'Battle_CreditWin_Other_FNT');
    if (!font) return;
    const node = layers.effect.add(new SceneNode('sum')).at(SCENE.width / 2, SUM.y);
    node.input = 'off';
    text(node, name, -240, -27, 25, '#ffe676', 480).restyle({ align: 'center' });
    drawM7011Number(node.draw, font, amount, 0, 0, 45, 290, -2);
    this.animate(node, SUM.ms, (age) => {
      node.alpha = 1 - age / SUM.ms;
      node.y = SUM.y - (SUM.rise * age) / SUM.ms;
    });
  }

  /** Shows a node for a while. */
  readonly animate = (node: SceneNode, duration: number, update: (ageMs: number) => void): void => {
    const born = this.table.host.time.now();
    // The picture's share runs over its lifetime and is turned back into milliseconds, so the
    // callers can reckon with their own times.
    this.table.pictures.add({ node, born, until: born + duration, update: (share) => update(share * duration) });
  };
}

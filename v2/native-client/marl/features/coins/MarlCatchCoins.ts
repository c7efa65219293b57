import { SceneNode, type Point } from '../../../../../engine/index';
import {
  COIN_BURSTS,
  CRITICAL_5009,
  GOLD_DIGITS,
  PROFIT_LOGO_5009,
  SILVER_DIGITS,
} from '../../../../src/mirror-marl/art/coins';
import { coins } from '../../../../src/numeric/money';
import { between } from '../../../../src/presentation/easing';
import { isInteger } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlSpriteTrack } from '../../art/sprite-track';
import type { MakeSprite } from '../../art/sprites';
import { plainAmount } from '../amounts';
import { readTrack } from '../links';
import { share } from '../motion';
import { fitted } from '../nodes';
import { coinCount, coinPlaces } from './coin-pile';
import type { CoinStyle } from './coin-style';

/** A catch that pays. Points are those of the effects' layer. */
export interface MarlCatchCoinActions {
  readonly position: Point;
  /** Of the world. */
  readonly scale: number;
  /** Where the winner's purse is now; nothing once he has left. */
  walletAt(): Point | undefined;
  /** False where the fish lives on. */
  readonly captured: boolean;
  readonly forceMulti: number;
  readonly profitLogo: boolean;
  /** The coins reach the purse so many ms after the catch. */
  onCollect?(duration: number): void;
}

export interface MarlCatchCoins {
  create(symbol: number, units: UnitText, own: boolean, actions: MarlCatchCoinActions): Promise<MarlCatchCoinReward>;
}

/** The room adds the node, draws it with its age, and destroys it after `expiry` ms. */
export interface MarlCatchCoinReward {
  readonly node: SceneNode;
  readonly expiry: number;
  /** It plays the sound of a critical hit. */
  readonly critical: boolean;
  /** Called at the end, for coins that haven't arrived by then. */
  collect(): void;
  draw(age: number): void;
}

/** Digits for the player's own catches, and for those of others. */
interface Digits {
  readonly gold: PaintNumber;
  readonly silver: PaintNumber;
}

interface CatchArt {
  readonly art: MarlVexaArt;
  readonly style: CoinStyle;
  readonly digits: Digits;
  readonly burst: MarlSpriteTrack | undefined;
  readonly critical: (Digits & { readonly make: () => VexaSpine38 }) | undefined;
  readonly logo: MakeSprite | undefined;
}

const DIGIT_SIZE = 40;
const WIDEST = 380;
const LOGO = { width: 88, height: 88 };
const BETWEEN_COINS = 70;
const FLIGHT_MS = 500;

/** Over a caught fish: what it pays, and coins that fly into the winner's purse. */
export async function prepareMarlCatchCoins(art: MarlVexaArt, style: CoinStyle): Promise<MarlCatchCoins> {
  const { hasCriticals } = style;
  const track = COIN_BURSTS[art.sourceId];
  const digitsOf = async (gold: string, silver: string): Promise<Digits> => {
    const [own, others] = await Promise.all([art.prepareLabelAtlas(gold), art.prepareLabelAtlas(silver)]);
    return { gold: own, silver: others };
  };
  const [digits, burst, makeCritical, criticalDigits, logo] = await Promise.all([
    digitsOf(GOLD_DIGITS, SILVER_DIGITS),
    track && readTrack(art, track),
    hasCriticals ? art.prepareSpine(CRITICAL_5009.skeleton) : undefined,
    hasCriticals ? digitsOf(CRITICAL_5009.gold, CRITICAL_5009.silver) : undefined,
    hasCriticals ? art.prepareSprite(PROFIT_LOGO_5009) : undefined,
  ]);
  const critical = makeCritical && criticalDigits && { ...criticalDigits, make: makeCritical };
  const ready: CatchArt = { art, style, digits, burst, critical, logo };
  return { create: async (symbol, units, own, actions) => catchReward(ready, symbol, units, own, actions) };
}

function catchReward(
  { art, style, digits, burst, critical, logo }: CatchArt,
  symbol: number,
  units: UnitText,
  own: boolean,
  actions: MarlCatchCoinActions,
): MarlCatchCoinReward {
  const { flyingBurstMs } = style;
  const { captured, forceMulti, position, scale } = actions;
  // It fails for what is no amount before anything is made.
  const [exact, plain] = [coins(units), plainAmount(units)];
  const isCritical = !!critical && captured && isInteger(forceMulti, 2);
  const root = new SceneNode('catch').at(position.x, position.y).scale(scale);
  root.input = 'off';

  const boom = captured ? burst?.create() : undefined;
  const boomEnd = flyingBurstMs ?? burst?.duration ?? 0;
  if (boom && flyingBurstMs === undefined) root.add(boom.node);
  const pile = root.add(new SceneNode('coins'));
  if (boom && flyingBurstMs !== undefined) pile.add(boom.node);
  const shout = isCritical ? criticalShout(root, critical) : undefined;
  const label = root.add(new SceneNode('amount'));
  const { gold, silver } = shout ? critical! : digits;
  (own ? gold : silver)(label, shout ? exact : plain, DIGIT_SIZE, WIDEST);
  if (actions.profitLogo && logo && !shout) {
    // It grows and fades with the digits, and stands before them however many they are.
    const left = Math.min(own ? -90 : -92.655, label.bounds().x - LOGO.width / 2);
    label.add(fitted(logo(), LOGO)).at(left, -7);
  }

  const flying = coinsOf(art, pile, coinCount(symbol, style.pays), own);
  const pairs = flying.length === 2 ? 2 : flying.length / 2;
  const leaves = 600 + BETWEEN_COINS * pairs;
  const arrives = flying.length > 0 ? leaves + FLIGHT_MS : 0;
  let hasArrived = false;
  const collect = () => {
    if (hasArrived) return;
    hasArrived = true;
    if (flying.length > 0) actions.onCollect?.(arrives);
  };

  return {
    node: root,
    expiry: Math.max(arrives, shout?.ends ?? 0, style.popMs),
    critical: isCritical,
    collect,
    draw(age) {
      if (boom) {
        boom.node.visible = age < boomEnd;
        if (boom.node.visible) boom.draw(age);
      }
      if (shout) shout.draw(label, age);
      else style.pop(label, age);
      for (const coin of flying) coin.draw(age);
      if (flying.length === 0 || age < leaves) return;
      const way = share(age - leaves, FLIGHT_MS);
      const { x, y } = between(position, actions.walletAt() ?? position, way);
      pile.at((x - position.x) / scale, (y - position.y) / scale).scale(1 - way);
      if (way === 1) collect();
    },
  };
}

/** The animation of a catch that pays several times over. It carries the amount. */
function criticalShout(root: SceneNode, { make }: { readonly make: () => VexaSpine38 }) {
  const actor = make();
  const ends = actor.duration('animation') * 1000;
  root.add(actor.node);
  actor.play('animation', false);
  let drawnAt = 0;
  return {
    ends,
    draw(label: SceneNode, age: number): void {
      actor.node.visible = label.visible = age < ends;
      if (!label.visible) return;
      actor.tick(Math.max(0, age - drawnAt) / 1000);
      drawnAt = age;
      const bone = actor.boneTransform('number');
      if (bone) label.at(bone.worldX, -bone.worldY - 20).scale(Math.hypot(bone.a, bone.c));
    },
  };
}

/** Coins that appear in pairs. Some games have none. */
function coinsOf(art: MarlVexaArt, pile: SceneNode, count: number, own: boolean) {
  const name = own ? 'coinAnimationJb' : 'coinAnimationYb';
  const places: readonly Point[] = art.hasClip(name) ? coinPlaces(count) : [];
  return places.map(({ x, y }, i) => {
    const clip = art.clip(name);
    clip.node.visible = false;
    pile.add(clip.node).at(x, y);
    const appears = BETWEEN_COINS * (1 + (places.length === 2 ? i : Math.floor(i / 2)));
    return {
      draw(age: number): void {
        clip.node.visible = age >= appears;
        if (clip.node.visible) clip.draw(age - appears);
      },
    };
  });
}

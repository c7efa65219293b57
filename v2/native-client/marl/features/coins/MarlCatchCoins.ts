import { SceneNode, type Point } from '../../../../../engine/index';
import {
  COIN_BURSTS,
  CRITICAL_5009,
  GOLD_DIGITS,
  PROFIT_LOGO_5009,
  SILVER_DIGITS,
} from '../../../../src/mirror-marl/art/coins';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { coins } from '../../../../src/numeric/money';
import { between } from '../../../../src/presentation/easing';
import { isInteger } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { MarlSpriteTrack } from '../../art/sprite-track';
import type { MakeSprite } from '../../art/sprites';
import type { MarlCatchCoinActions, MarlCatchCoinReward, MarlCatchCoins } from '../../room/joins';
import { plainAmount } from '../amounts';
import { readTrack } from '../links';
import { share } from '../motion';
import { fitted } from '../nodes';
import { drawAmount } from './amount-pop';
import { coinCount, coinPlaces } from './coin-pile';

/** Digits for the player's own catches, and for those of others. */
interface Digits {
  readonly gold: PaintNumber;
  readonly silver: PaintNumber;
}

interface CatchArt {
  readonly art: MarlVexaArt;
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
const BURST_5001_MS = 500;

/** Over a caught fish: what it pays, and coins that fly into the winner's purse. */
export async function prepareMarlCatchCoins(art: MarlVexaArt): Promise<MarlCatchCoins> {
  const is5009 = art.sourceId === 5009;
  const track = COIN_BURSTS[art.sourceId as MarlSourceId];
  const digitsOf = async (gold: string, silver: string): Promise<Digits> => {
    const [own, others] = await Promise.all([art.prepareLabelAtlas(gold), art.prepareLabelAtlas(silver)]);
    return { gold: own, silver: others };
  };
  const [digits, burst, makeCritical, criticalDigits, logo] = await Promise.all([
    digitsOf(GOLD_DIGITS, SILVER_DIGITS),
    track && readTrack(art, track),
    is5009 ? art.prepareSpine(CRITICAL_5009.skeleton) : undefined,
    is5009 ? digitsOf(CRITICAL_5009.gold, CRITICAL_5009.silver) : undefined,
    is5009 ? art.prepareSprite(PROFIT_LOGO_5009) : undefined,
  ]);
  const critical = makeCritical && criticalDigits && { ...criticalDigits, make: makeCritical };
  const ready: CatchArt = { art, digits, burst, critical, logo };
  return { create: async (symbol, units, own, actions) => catchReward(ready, symbol, units, own, actions) };
}

function catchReward(
  { art, digits, burst, critical, logo }: CatchArt,
  symbol: number,
  units: UnitText,
  own: boolean,
  actions: MarlCatchCoinActions,
): MarlCatchCoinReward {
  const { sourceId } = art;
  const { captured, forceMulti, position, scale } = actions;
  // It fails for what is no amount before anything is made.
  const [exact, plain] = [coins(units), plainAmount(units)];
  const isCritical = !!critical && captured && isInteger(forceMulti, 2);
  const root = new SceneNode('catch').at(position.x, position.y).scale(scale);
  root.input = 'off';

  const boom = captured ? burst?.create() : undefined;
  const boomEnd = sourceId === 5001 ? BURST_5001_MS : (burst?.duration ?? 0);
  if (boom && sourceId !== 5001) root.add(boom.node);
  const pile = root.add(new SceneNode('coins'));
  if (boom && sourceId === 5001) pile.add(boom.node);
  const shout = isCritical ? criticalShout(root, critical) : undefined;
  const label = root.add(new SceneNode('amount'));
  const { gold, silver } = shout ? critical! : digits;
  (own ? gold : silver)(label, shout ? exact : plain, DIGIT_SIZE, WIDEST);
  if (actions.profitLogo && logo && !shout) {
    // It grows and fades with the digits, and stands before them however many they are.
    const left = Math.min(own ? -90 : -92.655, label.bounds().x - LOGO.width / 2);
    label.add(fitted(logo(), LOGO)).at(left, -7);
  }

  const flying = coinsOf(art, pile, symbol, own);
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
    expiry: Math.max(arrives, shout?.ends ?? 0, sourceId === 5001 ? 1100 : 870),
    critical: isCritical,
    collect,
    draw(age) {
      if (boom) {
        boom.node.visible = age < boomEnd;
        if (boom.node.visible) boom.draw(age);
      }
      if (shout) shout.draw(label, age);
      else drawAmount(label, age, sourceId);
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
function coinsOf(art: MarlVexaArt, pile: SceneNode, symbol: number, own: boolean) {
  const name = own ? 'coinAnimationJb' : 'coinAnimationYb';
  const places: readonly Point[] = art.hasClip(name) ? coinPlaces(coinCount(art.sourceId, symbol)) : [];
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

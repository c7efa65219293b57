/*
 * Loads the art for coin wins in game 38001 and builds the effect for one win. Preparing reads
 * four clips and two fonts once and hands back a throw function that holds them, so later wins
 * reuse the same art. A throw fixes start, target and number of coins at once; after that the
 * caller drives everything by calling draw with the age in milliseconds. The coins and the
 * optional amount are drawn in separate nodes but set out from the same point.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import { sampleVoskChannel } from '../../../../../src/packages';
import { fail } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { shortAmount } from '../../../../kit/picture/amount-text';
import { readPictureFont, type PictureFont } from '../../../../kit/picture/picture-font';
import { channelOf, clipMs, type ClipArt } from '../../../../kit/picture/clip-art';
import { clipSeconds } from '../../../../kit/picture/draw-clip';
import { clamp, pointWithin } from '../../stage';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import { CoinAmount } from './coin-amount';
import { burstMs, checkCoinClip, CoinBurst, hopOf } from './coin-burst';
import type { CoinFlight, PrizeCoins } from './prize-coins';

export interface VoskBrannCoinArt {
  readonly gold: ClipArt;
  readonly silver: ClipArt;
  /** How the amount moves, and how it goes away after that. */
  readonly number: ClipArt;
  readonly fade: ClipArt;
  readonly ownFont: PictureFont;
  readonly peerFont: PictureFont;
}

/** With the coin for what is won without a capture. */
export async function prepareVoskBrannCoins(source: VoskSourceArt): Promise<PrizeCoins & { readonly coin: ClipArt }> {
  const clip = (name: string) => source.clip(`animation/coin/${name}`);
  const font = async (prefab: string) => {
    const { dependencies } = await source.prefab(`prefab/coin/${prefab}`);
    // The font is found through the prefab's dependency in the field _font; a prefab without one
    // makes the whole preparation fail.
    const link = dependencies.find(({ field }) => field === '_font') ?? fail('VOSK_BRANN_COIN_FONT');
    return readPictureFont(source, link.uuid);
  };
  const [gold, silver, number, fade, ownFont, peerFont] = await Promise.all([
    clip('normalWinGoldCoin'),
    clip('normalWinSilverCoin'),
    clip('gold_num'),
    clip('fadeout'),
    font('Gold_Num'),
    font('Silver_Num'),
  ]);
  // CoinBurst reads the frames of the first track without a check, so an empty coin clip has to
  // fail here and not in the middle of a draw.
  for (const coin of [gold, silver]) checkCoinClip(coin, 'VOSK_BRANN_COIN_FRAMES');
  const art = { gold, silver, number, fade, ownFont, peerFont };
  return {
    coin: gold,
    throw: (parent, flight) => createVoskBrannCoins(parent, art, flight),
    jumpSound: source.audio('audio/BNCoinJump'),
    flySound: source.audio('audio/BNCoinFly'),
  };
}

const SEATS: readonly Point[] = [
  { x: 45, y: 94 },
  { x: 1605, y: 94 },
  { x: 45, y: 1040 },
  { x: 1605, y: 1040 },
];
const NUMBER_SIZE = 76;
const MOST_COINS = 30;
/** What others win is there to be seen, not to be looked at. */
export const PEER_ALPHA = 150 / 255;

/** Coins of game 38001: from the fish to the corner of the winner's seat. */
export function createVoskBrannCoins(
  parent: SceneNode,
  art: VoskBrannCoinArt,
  { position, seat, own, amount, showNumber }: CoinFlight,
): VoskRoomEffect {
  const node = effectNode(parent, 'coins');
  node.alpha = own ? 1 : PEER_ALPHA;
  const from = pointWithin(position, [200, 1720], [200, 880]);
  // One coin for each 10 won, rounded up and kept from 1 to 30: 5 gives 1, 95 gives 10, and 1000
  // would give 100 but is held to 30.
  const count = clamp(Math.ceil(Number(amount) * 0.1), 1, MOST_COINS);
  const clip = own ? art.gold : art.silver;
  // A seat outside 0 to 3 has no corner here, so its coins go back to where they started.
  const flight = { from, to: SEATS[seat] ?? from, count };
  const coins = new CoinBurst(effectNode(node), clip, flight, hopOf(clip, 'sprite_1'));
  const font = { font: own ? art.ownFont : art.peerFont, size: NUMBER_SIZE };
  const text = `+${shortAmount(amount)}`;
  // The colour counts only when the font can't draw the text and a plain label takes its place.
  const number = showNumber ? new CoinAmount(node, text, font, own ? '#ffe278' : '#e3e8ef') : undefined;
  // The longer part decides. The amount needs 1000 ms more than its own clip, because its fade
  // begins only when that clip is over.
  return {
    node,
    duration: Math.max(burstMs(count), showNumber ? clipMs(art.number) + 1000 : 0),
    draw(ageMs) {
      coins.draw(ageMs);
      if (number) showAmount(number, art, from, ageMs);
    },
  };
}

/** The amount stays to the end of its motion, and fades then. */
function showAmount(amount: CoinAmount, { number, fade }: VoskBrannCoinArt, from: Point, ageMs: number): void {
  const fading = ageMs - clipMs(number);
  // Until the number clip has ended this stays undefined, and the amount then takes its opacity
  // from that clip itself.
  const opacity = fading > 0 ? channelOf(fade.channels?.get(''), 'opacity') : undefined;
  amount.follow(number, from, ageMs, opacity && sampleVoskChannel(opacity.keys, clipSeconds(fade, fading)));
}

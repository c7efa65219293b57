/*
 * Builds the coin effect for captures in two games that share one course of events but differ in
 * art, sounds, number of coins and places. Those differences sit in a table keyed by source id;
 * preparing looks the game up there, loads and checks its art, and each throw looks it up again by
 * the id kept with the art. A throw then works out start, target and count, leaves the coins to a
 * burst and the amount to its own node, and both are redrawn from the age given to draw.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import { fail, requireValue } from '../../../../../src/primitives';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { groupAmount } from '../../../../kit/picture/amount-text';
import type { SizedFont } from '../../../../kit/picture/picture-font';
import { clipMs, type ClipArt } from '../../../../kit/picture/clip-art';
import { findNode } from '../../../../kit/prefab/find-node';
import { labelFont } from '../../../../kit/prefab/label-font';
import { clamp, isRight, isTop, pointWithin, STAGE } from '../../stage';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import { PEER_ALPHA } from './brann-coins';
import { CoinAmount } from './coin-amount';
import { burstMs, checkCoinClip, CoinBurst, hopOf } from './coin-burst';
import type { CoinFlight, PrizeCoins } from './prize-coins';

export interface VoskCaptureCoinArt {
  readonly sourceId: number;
  readonly gold: ClipArt;
  readonly silver: ClipArt;
  readonly number: ClipArt;
  readonly ownNumber: SizedFont;
  readonly peerNumber: SizedFont;
}

/**
 * What a game decides for itself. The function for sounds is taken out of its object before it is
 * called, so it can't rely on this.
 */
interface CoinGame {
  readonly clips: { readonly gold: string; readonly silver: string; readonly number: string };
  readonly fonts: { readonly own: string; readonly peer: string };
  sounds(source: VoskSourceArt): Pick<PrizeCoins, 'jumpSound' | 'flySound'>;
  /** How far the coins keep from the edges of the stage. */
  inset(rate: number): number;
  count(flight: CoinFlight): number;
  end(cannon: Point): Point;
}

const GAMES: Readonly<Record<number, CoinGame>> = {
  14003: {
    clips: {
      gold: 'animation/coin/normalWinGoldCoin',
      silver: 'animation/coin/normalWinSilverCoin',
      number: 'animation/coin/gold_num',
    },
    fonts: { own: 'Gold_Num', peer: 'Silver_Num' },
    sounds: (source) => ({
      jumpSound: source.audioUuid('17Fc5sKURE1IdQJe+/z6dc'),
      flySound: source.audioUuid('61a8MPz1NDVZgZQGWPg+3g'),
    }),
    inset: () => 200,
    // One coin for each time the cost was won, from 1 to 20: a rate of 3.2 gives 4 coins, and a
    // missing rate gives 1.
    count: ({ rate = 1 }) => Math.ceil(clamp(rate, 1, 20)),
    end: (cannon) => ({ x: isRight(cannon) ? 1605 : 45, y: isTop(cannon) ? 1040 : 94 }),
  },
  38002: {
    clips: {
      gold: 'animation/anim/coin/CoinGolden',
      silver: 'animation/anim/coin/CoinGolden',
      number: 'animation/anim/coin/CoinNum',
    },
    fonts: { own: 'GoldNum', peer: 'GoldNum' },
    sounds: (source) => ({ jumpSound: source.audio('audio/GoldJump'), flySound: source.audio('audio/GoldMove') }),
    // A big win starts further inside the stage: at rate 45 a fish at x 50 throws its coins from x
    // 250, at a lower rate from x 150.
    inset: (rate) => (rate >= 40 ? 250 : 150),
    // Both limits are whole numbers, so rounding up after the clamp can't leave the range of 1 to
    // 10: 15 gives 1.5 and so 2 coins, 500 gives 10.
    count: ({ amount }) => Math.ceil(clamp(Number(amount) * 0.1, 1, 10)),
    // The corner follows from the cannon's place on the stage and not from the seat number. On the
    // right, x differs by one between top and bottom.
    end: (cannon) => {
      const right = isTop(cannon) ? 1605 : 1604;
      return { x: isRight(cannon) ? right : 48, y: isTop(cannon) ? 1004 : 97 };
    },
  },
};

export async function prepareVoskCaptureCoins(source: VoskSourceArt): Promise<PrizeCoins> {
  const { clips, fonts, sounds } = GAMES[source.sourceId] ?? fail('VOSK_CAPTURE_COIN_SOURCE');
  const [gold, silver, number, ownNumber, peerNumber] = await Promise.all([
    source.clip(clips.gold),
    source.clip(clips.silver),
    source.clip(clips.number),
    readNumber(source, fonts.own),
    readNumber(source, fonts.peer),
  ]);
  for (const coin of [gold, silver]) checkCoinClip(coin, 'VOSK_CAPTURE_COIN_MOTION');
  // CoinAmount takes its motion from this layer and falls back to fixed values without it, so the
  // amount would stand still over the fish.
  requireValue(number.channels?.has('Node'), 'VOSK_CAPTURE_COIN_MOTION');
  const art = { sourceId: source.sourceId, gold, silver, number, ownNumber, peerNumber };
  return { throw: (parent, flight) => createVoskCaptureCoins(parent, art, flight), ...sounds(source) };
}

async function readNumber(source: VoskSourceArt, prefab: string): Promise<SizedFont> {
  const document = await source.prefab(`prefab/coin/${prefab}`);
  const label = findNode(document, 'Label');
  // A missing label and a label without a usable font end in the same error, which names the
  // prefab.
  return (label && (await labelFont(source, document, label))) ?? fail(`VOSK_CAPTURE_COIN_NUMBER: ${prefab}`);
}

/** Coins of games 14003 and 38002. */
export function createVoskCaptureCoins(parent: SceneNode, art: VoskCaptureCoinArt, input: CoinFlight): VoskRoomEffect {
  const { own, end, amount, showNumber } = input;
  // The lookup can't miss for art that was prepared above, as an unknown source id has already
  // failed there.
  const game = GAMES[art.sourceId]!;
  const node = effectNode(parent, 'coins');
  node.alpha = own ? 1 : PEER_ALPHA;
  const from = startOf(game, input);
  const count = game.count(input);
  const clip = own ? art.gold : art.silver;
  const flight = { from, to: game.end(end), count };
  // The hop is read from the layer of the first track, the same track whose frames the burst
  // draws.
  const coins = new CoinBurst(effectNode(node), clip, flight, hopOf(clip, clip.tracks[0]!.layer));

  const number = own ? art.ownNumber : art.peerNumber;
  // The space after the sign is written only if the font has a glyph for it.
  const sign = ' '.charCodeAt(0) in number.font.glyphs ? '+ ' : '+';
  const text = showNumber ? new CoinAmount(node, sign + groupAmount(amount), number) : undefined;
  const numberMs = clipMs(art.number);
  return {
    node,
    duration: Math.max(burstMs(count), showNumber ? numberMs : 0),
    draw(ageMs) {
      coins.draw(ageMs);
      if (!text) return;
      // The coins can outlast the number clip, so the amount is hidden as soon as its clip ends.
      text.node.visible = ageMs < numberMs;
      text.follow(art.number, from, ageMs);
    },
  };
}

function startOf(game: CoinGame, { position, rate = 0, wheel }: CoinFlight): Point {
  // After a wheel the limits are fixed and the rate plays no part: a fish at 50, 1070 starts its
  // coins at 100, 900.
  if (wheel) return pointWithin(position, [100, 1800], [100, 900]);
  // A missing rate counts as 0 here and so gets the smaller inset where the inset depends on it.
  const inset = game.inset(rate);
  return pointWithin(position, [inset, STAGE.width - inset], [inset, STAGE.height - inset]);
}

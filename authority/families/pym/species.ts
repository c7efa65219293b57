import { isTorvaneScreenFish } from '../../../v2/src/combat/TorvaneScreenGeometry';
import { sourcePack } from '../../../v2/src/numeric/source-packs';
import type { ServerMs } from '../../../v2/src/records/authority';
import {
  SOURCE_SCALE,
  type SourcePackId,
  type SourcePackSymbol,
  type SymbolKind,
} from '../../../v2/src/records/source-pack';
import type { Species } from '../../rooms/room';

/** The capture that brings up a feature, by game and symbol. */
const SHOWS: Record<SourcePackId, Record<number, string>> = {
  7001: { 3: 'ring', 100: 'boss', 103: 'wheel', 200: 'weapon', 202: 'drill' },
  7003: {
    3: 'ring',
    100: 'bowl',
    102: 'roulette',
    103: 'draw',
    105: 'firecracker',
    106: 'chain',
    108: 'cat',
    200: 'weapon',
    201: 'drill',
    300: 'fortune',
    900: 'nian',
    901: 'rabbit',
    902: 'pumpkin',
  },
  7004: {
    3: 'ring',
    103: 'pick',
    104: 'lantern',
    200: 'weapon',
    301: 'dragon',
    900: 'nian',
    901: 'rabbit',
    902: 'pumpkin',
    903: 'reindeer',
  },
};

/** On the other two, 8002 and 8004, it would fly on its back. */
const SCREEN_PATHS = [8001, 8003];
/** A dragon that fills the screen is hit near its aim point. */
const DRAGON_RADIUS = 130;

/**
 * The treasure bowl of 7003 has a number of its own, by which clients tell it from the fish that bring envelopes and
 * share the picture. They pay a third of a tenth as its ingot, which has to be whole bets.
 */
const BOWL = { pack: 7003, symbolId: 100, ownSymbolId: 10_100, step: 30 };

/** How often a shoal of each kind comes, beside small fish at about 0.7. */
const WEIGHTS: Record<Exclude<SymbolKind, 'fish'>, number> = { boss: 0.3, special: 0.2, weapon: 0.25, season: 0.3 };

/** Every symbol of a game's source pack as a fish of its rooms. */
export function pymSpecies(pack: SourcePackId): Species[] {
  const { symbols, paths } = sourcePack(pack);
  const bands = (...tens: number[]) =>
    paths.filter(({ id }) => tens.includes(Math.floor((id % 100) / 10))).map(({ id }) => id);
  const any = bands(0, 1, 3, 4, 9);
  const slow = bands(2);
  const rings = bands(5);
  const guests = symbols.filter(({ kind }) => kind === 'season').map(({ id }) => id);

  return symbols.map((symbol) => {
    const { id: symbolId, key, kind, name, geometry } = symbol;
    const isBowl = pack === BOWL.pack && symbolId === BOWL.symbolId;
    const prizes = prizesOf(symbol, isBowl ? BOWL.step : 10);
    const { multiple } = prizes[0]!;
    const { width, height } = geometry.collider;
    const dragon = isTorvaneScreenFish(key);
    const large = kind !== 'fish' || multiple >= 12;
    const shows = SHOWS[pack][symbolId];
    return {
      symbolId,
      kind,
      name,
      prizes,
      // Large fish are slow: as many of them as of the others would crowd the sea.
      weight: kind === 'fish' ? (large ? 0.45 : 1) / Math.sqrt(multiple) : dragon ? WEIGHTS.boss / 5 : WEIGHTS[kind],
      shoal: large ? [1, 1] : multiple <= 5 ? [3, 8] : [1, 3],
      radius: dragon ? DRAGON_RADIUS : (Math.sqrt(width * height) / 2) * SOURCE_SCALE,
      paths: dragon ? SCREEN_PATHS : large ? slow : any,
      ...(kind === 'fish' && multiple <= 5 && { ringPaths: rings }),
      ...((kind === 'boss' || kind === 'season') && { alone: true }),
      ...(kind === 'season' && { comes: (now) => guestOf(guests, now) === symbolId }),
      ...(shows !== undefined && { shows }),
      ...(isBowl && { ownSymbolId: BOWL.ownSymbolId }),
    };
  });
}

/** The month in which each guest's feast ends: New Year, the Moon Festival, Halloween and Christmas. */
const FEASTS = [
  [900, 2],
  [901, 9],
  [902, 10],
  [903, 12],
] as const;

/** The guest of the next feast. It is there early, so that no season is without one. */
function guestOf(guests: readonly number[], now: ServerMs): number | undefined {
  const month = new Date(now).getUTCMonth() + 1;
  const feasts = FEASTS.filter(([guest]) => guests.includes(guest));
  return (feasts.find(([, ends]) => month <= ends) ?? feasts[0])?.[0];
}

/** A range becomes four multiples, the high ones rarer. */
function prizesOf({ payout }: SourcePackSymbol, step: number): Species['prizes'] {
  if (payout.kind === 'fixed') return [{ multiple: payout.multiple, weight: 1 }];
  const { min, max } = payout;
  return [8, 4, 2, 1].map((weight, index) => ({
    multiple: Math.round((min + ((max - min) * index) / 3) / step) * step,
    weight,
  }));
}

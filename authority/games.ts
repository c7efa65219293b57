/*
 * Joins each product with the rules of its family to make the games on offer. The family is found
 * from the product's source id; its builder supplies rules, presentation and rule records, which
 * are merged with the product's own name, icon and bets into a catalog entry. Each call of
 * `allGames` runs the family builders again.
 */
import type { TierBets } from '../v2/config/bets';
import { PRODUCTS, type Product } from '../v2/config/products';
import { TIERS } from '../v2/config/tiers';
import { tierName } from '../v2/src/primitives/tiers';
import { sha256 } from '../v2/src/primitives/sha256';
import { AMOUNT_SCALE } from '../v2/src/numeric/money';
import { type Family, familyOf } from '../v2/src/primitives/sources';
import type { Catalog, CatalogFish, CatalogGame, CatalogTier } from '../v2/src/records/hall';
import type { SourcePackId } from '../v2/src/records/source-pack';
import { corvoGame } from './families/corvo';
import type { FamilyGame } from './families/family-game';
import { m7011Game } from './families/m7011';
import { marlGame } from './families/marl';
import { pymGame } from './families/pym';
import { voskGame } from './families/vosk';
import type { GameRules, Species } from './rooms/room';

/** One game that players can enter: its published record, and the rules that its rooms play by. */
export interface Game {
  readonly published: CatalogGame;
  readonly rules: GameRules;
}

const FAMILIES: Record<Family, (sourceId: number) => FamilyGame> = {
  vosk: voskGame,
  pym: (sourceId) => pymGame(sourceId as SourcePackId),
  corvo: corvoGame,
  marl: marlGame,
  m7011: m7011Game,
};

/**
 * Rounding removes what floating point leaves over: with a scale of 100, 0.29 coins would come to
 * 28.999999999999996 and go out as "29".
 */
const units = (coins: number) => String(Math.round(coins * AMOUNT_SCALE));

export function allGames(): Game[] {
  return PRODUCTS.map((product) => {
    // Every product's source id must belong to a family. For an unknown one the lookup gives
    // undefined and the call throws, which ends the whole list.
    const game = FAMILIES[familyOf(product.sourceId)!](product.sourceId);
    return { published: publish(product, game), rules: game.rules };
  });
}

export const catalogOf = (games: readonly Game[]): Catalog => ({
  schema: 3,
  amountScale: AMOUNT_SCALE,
  games: games.map(({ published }) => published),
});

function publish(
  { id: gameId, sourceId, name, icon, bets }: Product,
  { rules, presentation, ruleRecords }: FamilyGame,
): CatalogGame {
  const offered: TierBets = bets;
  const content = {
    gameId,
    sourceId,
    name,
    icon,
    maxPlayers: rules.seats,
    shotIntervalMs: rules.shotIntervalMs,
    rulesVersion: '规则 1',
    mathVersion: '数值 1',
    targetRtpBps: Math.round(rules.returnShare * 10_000),
    volatility: 'standard' as const,
    playerPolicy: { enabled: false },
    poolPolicy: { enabled: false },
    tiers: TIERS.flatMap(({ id, minimumCoins }): CatalogTier[] => {
      // A tier without bets is left out: undefined leads to an empty array, which `flatMap` drops.
      const betUnits = offered[id]?.map(units);
      return betUnits
        ? [{ id, name: tierName(sourceId, id), enabled: true, betUnits, minimumUnits: units(minimumCoins) }]
        : [];
    }),
    // Weapon fish pay no coins, and players read this list as what fish pay.
    fish: rules.species.filter(({ kind }) => kind !== 'weapon').map(publishedFish),
    presentation,
    ...ruleRecords,
  };
  // The digest covers all of `content`, key order included, so equal content keeps its version and
  // a changed bet or prize gives a new one.
  return { ...content, revision: 1, contentVersion: sha256(JSON.stringify(content)) };
}

function publishedFish({ symbolId, kind, name, prizes }: Species): CatalogFish {
  // The first prize must be the lowest, and there must be one. Prizes of 5, 10 and 20 publish
  // multiple 5 and the list; a single 5 publishes no list.
  const [lowest] = prizes;
  return {
    symbolId,
    kind,
    ...(name !== undefined && { name }),
    multiple: lowest!.multiple,
    ...(prizes.length > 1 && { prizes: [...prizes] }),
  };
}

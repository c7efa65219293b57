import type { SourcePackId } from '../../records/source-pack';

/** The games that a player steps through himself, by the key under which a view holds their plan. */
export type BonusGame = 'wheel' | 'luckyDraw' | 'roulette' | 'treasure' | 'torvane';

const BONUS_FISH: Readonly<Record<SourcePackId, Readonly<Partial<Record<number, BonusGame>>>>> = {
  7001: { 103: 'wheel' },
  7003: {
    100: 'luckyDraw',
    102: 'roulette',
    103: 'luckyDraw',
    104: 'luckyDraw',
    108: 'treasure',
    300: 'treasure',
  },
  7004: { 103: 'torvane' },
};

/** The game that the capture of a symbol opens. */
export const bonusOf = (pack: SourcePackId, symbol: number): BonusGame | undefined => BONUS_FISH[pack][symbol];

export const hasBonus = (pack: SourcePackId, game: BonusGame): boolean =>
  Object.values(BONUS_FISH[pack]).includes(game);

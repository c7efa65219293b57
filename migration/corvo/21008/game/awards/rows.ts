import type {
  CorvoBossNews,
  CorvoGaussNews,
  CorvoLightningNews,
  CorvoScopeNews,
} from '../../../../../v2/src/mirror-corvo/room-state';

export interface FishWin {
  readonly fishID: string;
  readonly fishType: number;
  readonly winPoint: number;
  readonly stage?: number;
}

/** One hit, as everybody at the table is told of it. */
export interface SyncRow {
  readonly location: number;
  readonly userPoint: number;
  readonly timeStamp: number;
  readonly bulletType: string;
  readonly fishID?: string;
  readonly winPoint: number;
  readonly extension: {
    readonly bonusCumulativeRate: number;
    readonly bonusRateBase: number;
    readonly fishListInfos: readonly FishWin[];
    /** Multiplies the win; 0 or 1 where nothing does. */
    readonly extraOdds: number;
    readonly evoOdds: number;
    /** Free shots that are won: how many. */
    readonly addExtraBullet: readonly number[];
    readonly enableLightningBullet: boolean;
    readonly v2Gauss?: CorvoGaussNews & { readonly removeFish: boolean };
    readonly v2Lightning?: CorvoLightningNews;
    readonly v2ScopeSpecial?: Pick<CorvoScopeNews, 'symbolId' | 'stages'>;
    readonly v2Boss?: CorvoBossNews;
  };
}

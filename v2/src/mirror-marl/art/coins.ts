import type { MarlSourceId } from '../sources';

/** Amounts over a caught fish: the player's own, and those of others. */
export const GOLD_DIGITS = '75U+HYqXZH2Y/TZfnJAJo9';
export const SILVER_DIGITS = '2c+1dWxd1HqarM5tCa+thy';

interface Track {
  readonly clip: string;
  readonly prefab: string;
  /** A child of the prefab; otherwise its root. */
  readonly node?: string;
}

/** Bursts behind an amount. */
export const COIN_BURSTS: Readonly<Record<MarlSourceId, Track | undefined>> = {
  5001: { clip: 'dfM2WyQShGk43/atorhZsd', prefab: '465/XaZ29A8ItshlhvuIYR' },
  5004: undefined,
  5005: undefined,
  5009: { clip: 'e2LUt6LoNEN6cv0Wg4wbXP', prefab: '72YBH1BydOYZ89DfOnm9hd', node: 'coinAnim' },
};

/** A catch of game 5009 that pays several times over. The amount follows the bone "number". */
export const CRITICAL_5009 = {
  skeleton: 'bfCP7MqldERrbjnBbpPCDA',
  gold: 'c0Xd5UmQ5Jjqlu4Gg4Df35',
  silver: '45sv8QfGJIzY3EGSGWufDH',
} as const;
export const PROFIT_LOGO_5009 = 'f7JcMtaG5PH6C0SunsWdct';

/** The coins that pile up beside the player's seat, and their amounts. */
export const STACKED_COINS: Readonly<Record<MarlSourceId, string>> = {
  5001: '47nfTB72ZNXIPtzCtoiNd6',
  5004: '4csaHlH8VFx4enQvBr8IOK',
  5005: '60L7VTMAZGubETY8e0M0v2',
  5009: '47nfTB72ZNXIPtzCtoiNd6',
};
export const STACK_DIGITS = '5etr47cUhHz4/t8K913ju2';

/** What sprays from a purse as coins arrive. */
export const COIN_SPRAY = { numbers: 'PublicRes/Particle/Coin_1.plist', picture: 'PublicRes/Particle/jb.png' } as const;
export const WALLET_SPRAY_5009 = 'b99n1Q08BDopClvgws6B5U';
export const WALLET_CLIP_5009 = '14OORH6y5OYJOl3ZAesSjY';

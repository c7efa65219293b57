/** Bubbles of game 5009 with amounts in them, and the heart that holds three. */
export const PEARL_ART = {
  gold: 'f3RvAAP3hIdqsZYJQIX5sn',
  blue: 'e8bo4j8ylFkL40R2wJyuwE',
  /** Where a bubble shows its amount. */
  amountPoint: 'fnt_bone',
  digits: 'b8CL23qTVEFoL7llBnhbfP',
  heart: '35SltHTrpFVKhaBjEs2Z7z',
  heartClips: ['begin', 'open', 'idle', 'dead'],
} as const;

/** Badges of game 5009 that show what a player was paid. */
export const SETTLEMENT_ART = {
  iconGround: '4bbi+8mU9P2bwQ9jcVclla',
  moneyGround: 'bdo2hsL75KwZ/fR+HfQy82',
  /** An atlas of "fish_" and the kind's number. */
  fishIcons: '36YTpnqt9P3bOwkrBL2O0E',
  digits: '16KFgGomNFxbPK34ZKm363',
  bomb: { skeleton: 'f9fURd7qhA5YDn67fsgRb0', animation: 'zd_2' },
  wheel: { skeleton: 'cev3UZwV1Ke6+n2aQ5y9Km', animation: 'zpg_2' },
  pearl: { skeleton: '58zujCm8ROPo5C8elBW6mP', animation: 'zzg_2' },
  stamps: { 3: '24mCFXStRID4KL45PPds1d', 7: '829byT+TVEAp6pJCvEI3rg', 10: 'd5rXTxWRVJ96Bu5lyI60Hr' },
  critical: { skeleton: '6ehGmuHGtJNKdss/A/8A5s', animation: 'animation' },
} as const;

/** Kinds that share the picture of their first. */
const GROUPS = [
  [27, 31],
  [32, 36],
  [37, 45],
] as const;

/** The picture of a fish on its badge. */
export function settlementIcon(type: number): string {
  const group = GROUPS.find(([first, last]) => type >= first && type <= last);
  return `fish_${group ? group[0] : type}`;
}

/** Moves the popup of notices. */
export const NOTICE_CLIP_5009 = '97x8BpcW1JAKqr8VY8mgCC';

/** Kinds of game 5009 that pay by a coin, with the two animations that each plays. */
export const LUCKY_FISH: Readonly<Record<number, { readonly large: boolean; readonly animations: readonly string[] }>> =
  {
    21: { large: false, animations: ['jsmry_1', 'jsmry_2'] },
    22: { large: true, animations: ['fish003_1', 'fish003_2'] },
    23: { large: true, animations: ['fish008_3', 'fish008_4'] },
    24: { large: true, animations: ['fish004_3', 'fish004_4'] },
    25: { large: true, animations: ['fish001_1', 'fish001_2'] },
  };

export const LUCKY_COIN = {
  medium: 'baMQsPKQVEc7iDwTpGMQo9',
  large: 'd2KjU9o0hPboyAZIGky0w+',
  coin: '33XzdNqQxMj44B0nkX+Nkn',
  coinAnimation: 'jibibz',
  ownDigits: '52P5qPMc5NEI+g1EGXiv31',
  peerDigits: '34j+Z65t9Kz5XP0aktOKm3',
  centreDigits: '80bsxoW1xF9aKb+pdPcfuF',
  stamps: { 3: '21ul5mEGJDY5tOmYy82BzY', 7: 'aaTEQy375BsrzAM48b5oqb', 10: 'b30Kqcq+5LK40+TTxRn7wC' },
  /** Tells that the catch fell into a time that pays more. */
  tipIcon: 'd5zIWTMgtA2IjB38mHN7WG',
  tipTitle: { atlas: 'Lang_zh/Self/legend/profitAdd.plist', frame: 'word01_profitAdd' },
  tipSeconds: 'f1X2zE0VVIc7Za5isadzJ5',
  tipDigits: 'afHeqZMptKZor/sy9sJZpK',
} as const;

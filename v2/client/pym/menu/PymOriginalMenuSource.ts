/** An item of the pull-out menu: a row of the packs' own table `BattleOptionButton`. */
export interface PymMenuRow {
  readonly enumName: string;
  readonly areaSlotName: string;
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly onSoundID: number;
  readonly offSoundID: number;
}

/** Places and sizes are in the packs' own units. */
export interface PymMenuSource {
  readonly positionX: number;
  readonly positionY: number;
  readonly areaWidth: number;
  readonly areaHeight: number;
  readonly idleAnimationName: string;
  /** A closed menu looks as that animation ends. */
  readonly idlesAtEnd?: true;
  readonly onSoundID: number;
  readonly offSoundID: number;
  /** Stand in for a pack without a table of its own. */
  readonly buttons: readonly PymMenuRow[];
  /** The bones that carry the places for buttons, where they aren't named like these. */
  readonly bones?: ReadonlyMap<string, string>;
  /** Of a chosen item only the item is heard, and not the menu that closes for it. */
  readonly itemsCloseSilently?: true;
  /** It gets out of the way while the player attacks. */
  readonly hidesInAttack?: true;
}

export const menuButtons = (size: number): PymMenuRow[] =>
  (
    [
      ['SOUND', 'Battle_Sound_Area', 202],
      ['HOME', 'Battle_Home_Area', 201],
      ['HELP', 'Battle_Fish_Area', 201],
    ] as const
  ).map(([enumName, areaSlotName, offSoundID]) => ({
    enumName,
    areaSlotName,
    areaWidth: size,
    areaHeight: size,
    onSoundID: 201,
    offSoundID,
  }));

/** What the later games have in common. */
export const LATER_MENU = {
  positionY: 210,
  areaWidth: 58,
  areaHeight: 58,
  idleAnimationName: 'Idle',
  buttons: menuButtons(58),
} as const;

/** Each place for a button, and the bone that carries it in packs with names of their own for these. */
export const PLACE_BONES: ReadonlyMap<string, string> = new Map([
  ['Battle_Menu_Area', 'Battle_Menu_On'],
  ['Battle_Sound_Area', 'Battle_Sound'],
  ['Battle_Home_Area', 'Battle_Home'],
  ['Battle_Fish_Area', 'Battle_Fish'],
]);

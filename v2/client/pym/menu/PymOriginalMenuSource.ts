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
  readonly onSoundID: number;
  readonly offSoundID: number;
  /** Stand in for a pack without a table of its own. */
  readonly buttons: readonly PymMenuRow[];
}

const buttons = (size: number): PymMenuRow[] =>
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

const later = { positionY: 210, areaWidth: 58, areaHeight: 58, idleAnimationName: 'Idle', buttons: buttons(58) };

export const PYM_ORIGINAL_MENU_SOURCE: ReadonlyMap<number, PymMenuSource> = new Map([
  [
    7001,
    {
      positionX: 50,
      positionY: 270,
      areaWidth: 90,
      areaHeight: 90,
      idleAnimationName: 'Off',
      onSoundID: 201,
      offSoundID: 202,
      buttons: buttons(60),
    },
  ],
  [7003, { ...later, positionX: 35, onSoundID: 201, offSoundID: 202 }],
  [7004, { ...later, positionX: 40, onSoundID: 203, offSoundID: 204 }],
]);

/** Each place for a button, and the bone that carries it in 7001 and 7003. In 7004 the bones are named like the places. */
export const LEGACY_AREA_BONES: ReadonlyMap<string, string> = new Map([
  ['Battle_Menu_Area', 'Battle_Menu_On'],
  ['Battle_Sound_Area', 'Battle_Sound'],
  ['Battle_Home_Area', 'Battle_Home'],
  ['Battle_Fish_Area', 'Battle_Fish'],
]);

/*
 * Assembles, for each game, the dock buttons of its paid cannons and the places of its
 * automatic-fire and lock controls. `pack` joins three inputs: the style that a game's buttons
 * share, one row for each paid type, and the price from the weapon table. The result is built
 * once, when the module loads, and `PymPaidCannonRules` looks it up by game number.
 */
import { byGame } from '../../../src/pym/by-game';
import { type PymPaidType, pymPaidTypes, pymWeapon } from '../../../src/pym/weapons';
import type { Point } from '../../../src/records/geometry';
import type { PymMode } from '../../../src/records/pym';
import type { PymDisplayRecord, PymLabelRecord } from '../../../src/records/pym-art';
import type { SourcePackId } from '../../../src/records/source-pack';
import { display } from './weapon-rows';

/** A paid cannon's button in the dock. */
export interface PymPaidCannonButton {
  bulletTypeID: number;
  /** Anchor on the packs' 960x540 plane. */
  positionX: number;
  /**
   * Unscaled, like `positionX`: `pymPaidCannonPose` multiplies both by `SOURCE_SCALE`.
   */
  positionY: number;
  idleAnimationName: string;
  runAnimationName: string;
  disableAnimationName: string;
  buttonOnSoundID: number;
  buttonOffSoundID: number;
  /** Slot of the cannon's name; "NULL" where the pack draws none. */
  idleWordSlotName: string;
  /** Slot of the price. */
  betWordBoneName: string;
}

export interface PymPaidCannonSpec {
  button: PymPaidCannonButton;
  /** Its `enumNote` is the button's caption. */
  body: PymDisplayRecord;
  font: PymLabelRecord & { textAlign: 'center'; verticalAlign: 'middle' };
  /** Price of a shot in bets. */
  ratio: number;
}

export interface PymPaidCannonPack {
  modes: readonly (Point & { mode: Exclude<PymMode, 'normal'> })[];
  buttons: readonly PymPaidCannonSpec[];
}

interface PackStyle {
  sounds: readonly [on: number, off: number];
  word: string;
  /**
   * The one scale goes to both axes of the price label.
   */
  font: readonly [width: number, height: number, scale: number];
  auto: Point;
  lock: Point;
}

/**
 * The armature serves twice, as the name of the display record and as its armature.
 */
type ButtonRow = readonly [x: number, y: number, armature: string, caption: string];

/**
 * The type of `rows` asks for a row for each paid type of the game, so a paid weapon added without
 * its button doesn't compile.
 */
function pack<Pack extends SourcePackId>(
  id: Pack,
  { sounds, word, font, auto, lock }: PackStyle,
  rows: Readonly<Record<PymPaidType<Pack>, ButtonRow>>,
) {
  // The order of the buttons comes from `pymPaidTypes`. The rows can't carry one: JavaScript lists
  // integer keys in ascending order, so 7003's 13, 11, 12 would come back as 11, 12, 13.
  const inDock = pymPaidTypes(id).map((type) => {
    const row: ButtonRow = rows[type as PymPaidType<Pack>];
    return [type, ...row] as const;
  });
  // Relies on each paid type having a weapon entry with a price; without the entry this throws
  // while the module loads. For 7001's type 12 it gives the place 920, 200, the sounds 201 and
  // 202, and a price label scaled by 0.9.
  const buttons = inDock.map(([bulletTypeID, positionX, positionY, armature, caption]): PymPaidCannonSpec => ({
    button: {
      bulletTypeID,
      positionX,
      positionY,
      idleAnimationName: 'Idle',
      runAnimationName: 'On',
      disableAnimationName: 'Disable',
      buttonOnSoundID: sounds[0],
      buttonOffSoundID: sounds[1],
      idleWordSlotName: word,
      betWordBoneName: 'FNT',
    },
    body: display(bulletTypeID, armature, 'Battle_UI_ExGun_BTN', armature, { enumNote: caption }),
    font: {
      name: 'Battle_UI_Extragun_FNT',
      width: font[0],
      heigh: font[1],
      scaleX: font[2],
      scaleY: font[2],
      letterSpacing: -4.5,
      textAlign: 'center',
      verticalAlign: 'middle',
    },
    ratio: pymWeapon(id, bulletTypeID)!.price!,
  }));
  const modes = [
    { mode: 'auto', ...auto },
    { mode: 'lock', ...lock },
  ] as const;
  return { modes, buttons };
}

const NO_WORD = { sounds: [1203, 1204], word: 'NULL' } as const;

export const PYM_PAID_CANNON_SOURCE = byGame<PymPaidCannonPack>({
  7001: pack(
    7001,
    { sounds: [201, 202], word: 'MSG', font: [60, 30, 0.9], auto: { x: 435, y: 500 }, lock: { x: 525, y: 500 } },
    {
      12: [920, 200, 'Extragun_01', '冰霜砲按鈕'],
      13: [920, 325, 'Extragun_02', '超級冰霜砲按鈕'],
    },
  ),
  7003: pack(
    7003,
    { ...NO_WORD, font: [70, 50, 1], auto: { x: 438.5, y: 503 }, lock: { x: 524, y: 503 } },
    {
      13: [916, 150, 'Extragun_Firework', '煙花彈按鈕'],
      11: [916, 260, 'Extragun_Tiger', '白虎炮按鈕'],
      12: [916, 370, 'Extragun_Dragon', '青龍炮按鈕'],
    },
  ),
  7004: pack(
    7004,
    { ...NO_WORD, font: [70, 30, 0.95], auto: { x: 438.5, y: 497 }, lock: { x: 524, y: 497 } },
    {
      11: [920, 200, 'Extragun_01', '冰霜炮按鈕'],
      12: [920, 325, 'Extragun_02', '超級冰霜炮按鈕'],
    },
  ),
});

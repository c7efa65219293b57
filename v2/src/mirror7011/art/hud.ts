/*
 * Turns bare names into asset references for the battle's control pictures and the fonts of its
 * amounts. The pictures are built once, when the module loads, while a font's reference is made at
 * each call.
 */
import { batch2, batch2cn, type M7011AssetRef } from './asset';

const frame = (name: string) => batch2(`battle/2d/texture/spriteFrame/${name}/spriteFrame`);
/**
 * The path adds no "_cn" to the picture's name, so callers write it themselves, as in
 * 'Battle_Aim_On_cn'.
 */
const word = (name: string) => batch2cn(`texture/spriteFrame/${name}/spriteFrame`);

/** Pictures of the battle's controls. */
export const MIRROR7011_SPRITES = {
  creditBoard: frame('Battle_UI_Credit_Board_01'),
  creditCoin: frame('Battle_UI_Credit_Board_Coin'),
  betBoard: frame('Battle_UI_Bet_Board01'),
  betPlus: frame('Battle_UI_Bet_Plus_01'),
  betMinus: frame('Battle_UI_Bet_Minis_01'),
  aimOff: word('Battle_Aim_Off_cn'),
  aimOn: word('Battle_Aim_On_cn'),
  aimDisabled: word('Battle_Aim_Disable_cn'),
} as const satisfies Record<string, M7011AssetRef>;

/** Letters for amounts. All have digits, ",", ".", "-" and "X". */
export const MIRROR7011_FONTS = [
  'Battle_UI_BetBoard01_FNT',
  'Battle_CreditWin_FNT',
  'Battle_CreditWin_Other_FNT',
  'Battle_WinMedal_FNT',
  'Battle_UI_JPBoard_FNT',
  'Bonus_Reel_CreditEnd_FNT',
  'Bonus_Reel_CreditWin_FNT',
  'Symbol_200_Bullet_Board_FNT',
  'Bonus_FaFaFa_Credit_FNT',
  'Bonus_Reel_Yello_FNT',
  'Bonus_Reel_Gold_FNT',
  'Bonus_Reel_Blue_FNT',
] as const;

export type M7011FontName = (typeof MIRROR7011_FONTS)[number];

/**
 * Takes any string, not only an M7011FontName, so the compiler won't catch a misspelt name here.
 */
export const mirror7011Font = (name: string): M7011AssetRef => batch2(`battle/2d/font/${name}`);

/*
 * Gives every font named in MIRROR7011_FONTS its rows for the bundle. Each name picks its letter
 * style from LOOKS and its path from mirror7011Font, and all of them get the same set of
 * characters.
 */
import { MIRROR7011_FONTS, mirror7011Font, type M7011FontName } from '../../../v2/src/mirror7011/art';
import { font, type LetterStyle } from '../../hosted/bundle/fonts';
import type { Row } from '../../hosted/bundle/rows';
import type { Stops } from '../../kit';
import { coldLetters, goldLetters } from '../look';

const filled = (style: LetterStyle, fill: Stops, outline: LetterStyle['outline']): LetterStyle => ({
  ...style,
  fill,
  outline,
});

/**
 * Keyed by the full union of font names, so a name added there doesn't compile until it has a look
 * here.
 */
const LOOKS: Readonly<Record<M7011FontName, LetterStyle>> = {
  Battle_UI_BetBoard01_FNT: filled(goldLetters(36), ['#ffffff', '#fff0c0', '#ffd26a'], '#2a1250'),
  Battle_CreditWin_FNT: goldLetters(60),
  Battle_CreditWin_Other_FNT: coldLetters(60),
  Battle_WinMedal_FNT: goldLetters(72),
  Battle_UI_JPBoard_FNT: filled(goldLetters(32), ['#ffffff', '#fff2a0', '#ffc83a'], '#5a0a2a'),
  Bonus_Reel_CreditEnd_FNT: goldLetters(64),
  Bonus_Reel_CreditWin_FNT: coldLetters(56),
  Symbol_200_Bullet_Board_FNT: filled(coldLetters(64), ['#ffffff', '#c8ffe0', '#4ae0a0'], '#06382a'),
  Bonus_FaFaFa_Credit_FNT: filled(goldLetters(48), ['#fffbe0', '#ffe08a', '#ff9a3a'], '#6a0a14'),
  Bonus_Reel_Yello_FNT: filled(goldLetters(40), ['#fffbe0', '#ffe04a', '#ffb01a'], '#4a2400'),
  Bonus_Reel_Gold_FNT: filled(goldLetters(40), ['#ffffff', '#ffd0f0', '#ff6ad0'], '#4a0a4a'),
  Bonus_Reel_Blue_FNT: filled(goldLetters(40), ['#ffffff', '#c0f0ff', '#4ab8ff'], '#0a2060'),
};

/** Multiples end with an "X". */
const CHARACTERS = '0123456789,.-+X';

/**
 * Text keeps a plain X, for which × is given as the sign to show. The characters come after the
 * spread, so they win over any in a look.
 */
export const LETTERS: readonly Row[] = MIRROR7011_FONTS.flatMap((name) =>
  font(mirror7011Font(name).path, { ...LOOKS[name], characters: CHARACTERS, shown: { X: '×' } }),
);

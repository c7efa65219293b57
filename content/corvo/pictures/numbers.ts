/*
 * Describes the number fonts of the play screen as lists of characters with their size, colours
 * and outline. They share one weight and differ in the rest, so that a player's own amounts, other
 * amounts and multiples can be told apart.
 */
import { CORVO_HUD_FONTS, CORVO_SCOPE_ART } from '../../../v2/src/mirror-corvo/art';
import type { LetterStyle } from '../../hosted/bundle/fonts';
import { fontPiece } from '../build/kinds';

/**
 * A font holds just the characters listed for it, so a text with another sign needs it added here.
 * Multiples have their own list, with an x but no comma or minus.
 */
const AMOUNT = '0123456789.,-';
const GOLD = ['#fffbe0', '#ffe27a', '#f5a623', '#ffd76a'] as const;

const letters = (
  characters: string,
  size: number,
  fill: LetterStyle['fill'],
  outline: LetterStyle['outline'],
  outlineWidth: number,
): LetterStyle => ({
  characters,
  size,
  weight: 900,
  fill,
  outline,
  outlineWidth,
});

const { whaleNumber, ownNumber, peerNumber, multiple } = CORVO_SCOPE_ART.fonts;

/** Readers make texts smaller where they are too wide, but never larger. */
export const NUMBER_PIECES = [
  fontPiece('numbers', CORVO_HUD_FONTS.numbers, letters(AMOUNT, 20, ['#ffffff', '#ffe9b0', '#ffc85a'], '#1a0c02', 1.5)),
  fontPiece(
    'free shots',
    CORVO_HUD_FONTS.gaussCount,
    letters(AMOUNT, 40, ['#ffffff', '#a8f4ff', '#4fc8f0'], '#04202e', 3),
  ),
  fontPiece('whale numbers', whaleNumber, letters(AMOUNT, 34, ['#ffffff', '#d8fbff'], '#06304a', 3)),
  fontPiece('own amounts', ownNumber, letters(AMOUNT, 36, GOLD, '#5a2600', 3.5)),
  fontPiece('other amounts', peerNumber, letters(AMOUNT, 27, ['#ffffff', '#d0dde6', '#8fa6b4'], '#16242e', 3)),
  fontPiece('multiples', multiple, letters('0123456789.x', 44, ['#fff4c0', '#ff9a3a', '#e03a1a'], '#3a0804', 4)),
];

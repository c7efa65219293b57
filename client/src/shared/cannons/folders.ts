/**
 * Base folders of the cannon pictures, without a closing slash, and a helper that pads frame
 * numbers to two digits: 3 becomes `_03.png`.
 */
export const GAME = 'fishing/original/resources/game/images';
export const RECOVERED = 'fishing/recovered-cannons/resources/game/images';
export const RECOVERED_BODIES = 'fishing/recovered-cannons/res/images/common/weapon';

/** Numbered frames of an animation. */
export const numbered = (stem: string, ...numbers: readonly number[]): string[] =>
  numbers.map((number) => `${stem}_${String(number).padStart(2, '0')}.png`);

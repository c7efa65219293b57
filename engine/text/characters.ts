/**
 * What a reader takes for one character: a flag, a letter with its accents, or emoji that are joined. The browser's own way to
 * tell them is missing in Firefox before 125, and all browsers are to show the same. The last vowel of Thai and Lao and the
 * parts of Korean syllables are letters to Unicode, and yet belong to the one before. In the scripts of India, in Burmese and
 * in Khmer a sign joins the next letter to the one before.
 */
const CHARACTER =
  /\p{Regional_Indicator}{2}|.(?:[\u094d\u09cd\u0a4d\u0acd\u0b4d\u0c4d\u0ccd\u0d4d\u1039\u17d2]\u200d?\p{L}|[\p{M}\p{Emoji_Modifier}\u0e33\u0eb3\u1160-\u11ff\u{e0020}-\u{e007f}]|\u200d.)*/gsu;

export function charactersOf(text: string): string[] {
  return /^[ -~]*$/.test(text) ? text.split('') : (text.match(CHARACTER) ?? []);
}

/** Letters of Arabic, Hebrew and their kin. */
const LEFTWARD = '\\u0590-\\u08ff\\ufb1d-\\ufdff\\ufe70-\\ufefc\\u{10800}-\\u{10fff}\\u{1e800}-\\u{1efff}';
/** They run to the left together with the digits that follow them, and with whatever stands between. */
const LEFTWARD_WORDS = new RegExp(`([${LEFTWARD}](?:[ -@[-\`{-~\\u200c\\u200d]*[${LEFTWARD}\\d])*)`, 'u');

/** The parts of a text that are drawn one by one, from left to right. Words that run to the left are one part: their letters join. */
export function drawnParts(text: string): string[] {
  return text.split(LEFTWARD_WORDS).flatMap((part, i) => (i % 2 ? [part] : charactersOf(part)));
}

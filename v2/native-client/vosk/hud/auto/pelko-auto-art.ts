/*
 * Gathers the pictures that the panel and its cards draw with into one flat record. Frame paths
 * are put together once when the module loads; the preparing function then reads them all in
 * parallel and rejects if one fails. Panel code looks pictures up by key, fish by grid place.
 */
import { pelkoFishIcon } from '../../../../src/vosk/pelko-art/fish';
import {
  pelkoDigitPaths,
  PELKO_DIGITS,
  PELKO_FOLDERS,
  PELKO_LANGUAGE,
  PELKO_POPUP,
  PELKO_POPUP_BORDERS,
  PELKO_WORDS,
} from '../../../../src/vosk/pelko-art/frames';
import type { VoskSourceArt } from '../../art';
import type { DigitFrames } from '../../../kit/controls/FrameDigits';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import type { Insets } from '../../../kit/controls/pictures';
import { FISH_SLOTS } from './pelko-fish';
import type { FrameArt } from '../../../kit/picture/frame-art';

const { popup, words } = PELKO_FOLDERS;

const { title, propTitle, clear, all, enter, low, lowOn, mid, midOn, high, highOn, boss, bossOn } = PELKO_WORDS;
const OWN_WORDS = { title, propTitle, clear, all, enter, low, lowOn, mid, midOn, high, highOn, boss, bossOn };

/**
 * Both sets share one namespace, and these keys become the fields of the art; a word named like a
 * popup picture would replace it.
 */
const PICTURES = { ...inFolder(popup, PELKO_POPUP), ...inFolder(words, OWN_WORDS, PELKO_LANGUAGE) };

/** Borders that keep their width. */
export const BORDERS: Readonly<Record<keyof typeof PELKO_POPUP_BORDERS, Insets>> = PELKO_POPUP_BORDERS;

export interface VoskPelkoAutoArt extends Readonly<Record<keyof typeof PICTURES, FrameArt>> {
  /** By the fish's place in the grid. */
  readonly fish: readonly FrameArt[];
  readonly digits: DigitFrames;
}

export async function prepareVoskPelkoAutoSettings(source: VoskSourceArt): Promise<VoskPelkoAutoArt> {
  // `Promise.all` keeps the order of its input, so `fish[i]` belongs to `FISH_SLOTS[i]`, on which
  // the panel relies when it looks up an icon by place.
  const [pictures, digits, ...fish] = await Promise.all([
    readFrames(source, PICTURES),
    readFrames(source, pelkoDigitPaths(PELKO_DIGITS.odds)),
    ...FISH_SLOTS.map(({ icon }) => source.frame(popup + pelkoFishIcon(icon))),
  ]);
  return { ...pictures, digits, fish };
}

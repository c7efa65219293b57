/*
 * Gathers the pictures, digits and sounds for the lightning and for the dragon's warning, death
 * and prize. `FRAMES` is the single list of pictures: it decides both what is read and which
 * fields the result type has, so a new entry there shows up in both. Pictures and digits load side
 * by side, and if one of them fails, the whole preparation fails.
 */
import type { Texture } from '../../../../../../engine/index';
import {
  pelkoDigitPaths,
  PELKO_DIGITS,
  PELKO_FOLDERS,
  PELKO_LANGUAGE,
  PELKO_MARKS,
  PELKO_WORDS,
} from '../../../../../src/vosk/pelko-art/frames';
import { PELKO_SOUNDS } from '../../../../../src/vosk/pelko-art/sounds';
import type { DigitFrames } from '../../../../kit/controls/FrameDigits';
import { inFolder, readFrames } from '../../../../kit/package/frame-places';
import type { FrameArt } from '../../../../kit/picture/frame-art';
import type { VoskSourceArt } from '../../package/VoskSourceArt';

const { gui, dragon, popup, words } = PELKO_FOLDERS;
const { bossComing, congratulate, get, killed1, killed2, killed3, killed4 } = PELKO_WORDS;

const FRAMES = {
  ...inFolder(gui, {
    circle: PELKO_MARKS.lightningCircle,
    glow: PELKO_MARKS.lightningGlow,
    spark: PELKO_MARKS.lightningSpark,
  }),
  ...inFolder(popup, { warningBackground: 'pic_title_bg' }),
  ...inFolder(dragon, { killBrush: 'kill_dragon_brush', resultReel: 'reel_mid', resultRod: 'reel_rod' }),
  ...inFolder(
    words,
    { warningText: bossComing, resultCongratulate: congratulate, resultGet: get, killed1, killed2, killed3, killed4 },
    PELKO_LANGUAGE,
  ),
};

/** What lightning and the dragon show in game 38003. */
export interface VoskPelkoSpecialFx extends Readonly<Record<keyof typeof FRAMES, FrameArt>> {
  /** Repeats along a lightning. */
  readonly line: Texture;
  readonly resultDigits: DigitFrames;
  /**
   * Sounds may be missing, unlike the pictures, so whoever plays them must allow for undefined.
   */
  readonly lightningSound?: string;
  readonly dragonKilledSound?: string;
  readonly resultSound?: string;
}

export async function prepareVoskPelkoSpecialFx(source: VoskSourceArt): Promise<VoskPelkoSpecialFx> {
  const [frames, line, resultDigits] = await Promise.all([
    readFrames(source, FRAMES),
    source.image('prefab/textures/lightning'),
    readFrames(source, pelkoDigitPaths(PELKO_DIGITS.prize)),
  ]);
  return {
    ...frames,
    line,
    resultDigits,
    lightningSound: source.audio(PELKO_SOUNDS.lightning),
    dragonKilledSound: source.audio(PELKO_SOUNDS.dragonKilled),
    resultSound: source.audio(PELKO_SOUNDS.coinsDrop),
  };
}

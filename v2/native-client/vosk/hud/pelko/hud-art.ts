/*
 * Gathers all pictures, digits and the optional glow clip for one game's controls into a single
 * typed record. Everything is read at the same time, and if one required read fails the whole
 * preparation fails. The digit sets are kept apart from the named frames because each becomes a
 * digit font of its own.
 */
import {
  pelkoDigitPaths,
  pelkoPropFrame,
  PELKO_DIGITS,
  PELKO_FOLDERS,
  PELKO_GUI,
  PELKO_LANGUAGE,
  PELKO_PROP_STATES,
  PELKO_PROPS,
  PELKO_SYSTEM,
  PELKO_WORDS,
} from '../../../../src/vosk/pelko-art/frames';
import { PELKO_IDS } from '../../../../src/vosk/pelko-art/ids';
import type { VoskPropType } from '../../../../src/vosk/props';
import type { VoskSourceArt } from '../../art';
import type { DigitFrames } from '../../../kit/controls/FrameDigits';
import { inFolder, readFrames } from '../../../kit/package/frame-places';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';

const { gui, system, words } = PELKO_FOLDERS;

const FRAMES = {
  ...inFolder(gui, PELKO_GUI),
  ...inFolder(system, PELKO_SYSTEM),
  ...inFolder(words, { wait: PELKO_WORDS.wait }, PELKO_LANGUAGE),
};

export interface PelkoPropArt {
  readonly up: FrameArt;
  readonly down: FrameArt;
  /** The prop on its way from a caught fish to its button. */
  readonly drop: FrameArt;
}

export interface VoskPelkoHudArt extends Readonly<Record<keyof typeof FRAMES, FrameArt>> {
  /**
   * In the order of PELKO_PROPS. The prop buttons look up type 1 at index 0, so that order has to
   * match the type numbers.
   */
  readonly props: readonly PelkoPropArt[];
  /** Turns around the buttons that are on. */
  readonly glow: ClipArt | undefined;
  readonly balanceDigits: DigitFrames;
  readonly cannonDigits: DigitFrames;
  readonly propDigits: DigitFrames;
  readonly activePropDigits: DigitFrames;
}

/**
 * The way back from a place in the props list to its type: index 0 gives 1. The cast checks
 * nothing, so the index has to be a valid one.
 */
export const propNumber = (index: number): VoskPropType => (index + 1) as VoskPropType;

export async function prepareVoskPelkoHud(source: VoskSourceArt): Promise<VoskPelkoHudArt> {
  const readProp = (prop: (typeof PELKO_PROPS)[number]) => {
    const { up, down, drop } = PELKO_PROP_STATES;
    const name = (state: string) => pelkoPropFrame(prop, state);
    return readFrames(source, inFolder(gui, { up: name(up), down: name(down), drop: name(drop) }));
  };
  const readDigits = (digits: keyof typeof PELKO_DIGITS) => readFrames(source, pelkoDigitPaths(PELKO_DIGITS[digits]));
  // The names must keep the order of the reads below. The four digit sets share one type, so
  // swapping two of them would still compile.
  const [frames, props, glow, balanceDigits, cannon, propDigits, activePropDigits] = await Promise.all([
    readFrames(source, FRAMES),
    Promise.all(PELKO_PROPS.map(readProp)),
    source.optional('glow of buttons', source.clipUuid(PELKO_IDS.glowClip)),
    readDigits('balance'),
    readDigits('cannon'),
    readDigits('props'),
    readDigits('activeProps'),
  ]);
  // Cannons have no comma and no point of their own.
  return {
    ...frames,
    props,
    glow,
    balanceDigits,
    cannonDigits: { ...balanceDigits, ...cannon },
    propDigits,
    activePropDigits,
  };
}

/*
 * Makes a map from picture name to drawing function for the help of one game. Fixed pictures, pay
 * tables and feature pages are first gathered by name in one record of draws, then joined with the
 * sizes from helpFrames, which decide what comes out. Theme, features and paid guns come from the
 * caller, and drawing waits until a returned function is called.
 */
import { sourcePack } from '../../v2/src/numeric/source-packs';
import {
  helpFrames,
  KINDS_A_PAGE,
  payTablePages,
  type FeaturePicture,
  type HelpSize,
} from '../../v2/src/pym/help-frames';
import type { SourcePackId } from '../../v2/src/records/source-pack';
import { picture, type Canvas } from '../kit';
import { closeButton } from '../interface/battle-hud';
import * as help from '../interface/help';
import type { Theme } from '../interface/theme';
import type { Art } from '../rig/rig';
import type { GunLook } from '../weapons/gun-look';

/** Black, to be stretched over what a window covers. */
export const mask = () => picture(8, 8, (pen) => pen.fillRect(0, 0, 8, 8));

/**
 * The size arrives as a pair of width and height; draws with a size of their own ignore it.
 */
type Draw = (size: HelpSize) => Canvas;

/** What a page about a feature shows: a cannon, a creature by its name, or a thing made of parts. */
export type Feature = GunLook | string | (() => readonly Art[]);

/** The pictures of a game's help. */
export function helpPictures<Pack extends SourcePackId>(
  pack: Pack,
  theme: Theme,
  features: Readonly<Record<FeaturePicture<Pack>, Feature>>,
  /** As they stand in the dock, which one page shows. */
  paid: readonly GunLook[],
): Record<string, () => Canvas> {
  const { symbols } = sourcePack(pack);
  const frames = helpFrames(pack);
  const draws: Record<string, Draw> = {
    GP_Mask_png: mask,
    Battle_Help_Board_png: ([w, h]) => help.helpBoard(theme, w, h),
    Battle_Help_BTN01_png: closeButton,
    Battle_Help_Menu_BTN01_png: () => help.helpTab(theme, false),
    Battle_Help_Menu_BTN02_png: () => help.helpTab(theme, true),
    Battle_Help_BTN_png: () => help.helpArrow(theme),
    Battle_Help_Item01_png: () => help.pageDot(theme, true),
    Battle_Help_Item_png: () => help.pageDot(theme, false),
    // The guns stand 72 apart, counted down from 225: the first at 225, the second at 153, the
    // third at 81.
    Battle_Help_Info1_cn_png: () =>
      help.interfacePage(
        theme,
        paid.map((look, i) => [look, 225 - i * 72, 180]),
      ),
    Battle_Help_Info2_cn_png: () =>
      help.interfacePage(theme, [
        ['auto', 68, 206],
        ['lock', 358, 206],
        ['bet', 358, 296],
      ]),
    Battle_Help_Info3_cn_png: () =>
      help.interfacePage(theme, [
        ['sound', 108, 162],
        ['help', 108, 256],
        ['home', 108, 344],
      ]),
  };
  // The page at index i takes the run of KINDS_A_PAGE symbols at the same index, so the order of
  // the names decides which symbols a page shows. The last run may be shorter, because slice stops
  // at the end.
  payTablePages(pack).forEach((name, i) => {
    const kinds = symbols.slice(i * KINDS_A_PAGE, (i + 1) * KINDS_A_PAGE);
    draws[name] = ([w, h]) => help.payTable(theme, kinds, w, h);
  });
  for (const [name, feature] of Object.entries<Feature>(features)) {
    // A gun look is neither a string nor a function, so it is what remains after the two checks.
    // The parts of a thing are built while drawing, not when the map is made.
    draws[name] = ([w, h]) => {
      if (typeof feature === 'string') return help.featureCreature(theme, feature, w, h);
      if (typeof feature === 'function') return help.featureThing(theme, feature(), w, h);
      return help.featureGun(theme, feature, w, h);
    };
  }
  // The names in frames have the last word: a draw without a size there is dropped, and a size
  // without a draw fails only when its function is called.
  return Object.fromEntries(Object.entries(frames).map(([name, size]) => [name, () => draws[name]!(size)]));
}

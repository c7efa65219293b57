/*
 * Holds the still screens as data and picks one by the bonus's code. `PlainPickView` draws the
 * images, figures and movies of a look and lays a touch area over each entry of `choices`. The
 * position of an entry in that list is the number of the choice sent on, so its order matters.
 * Points from the shared tables are multiplied by `SOURCE_SCALE` to reach the design frame; the
 * other numbers are already in it.
 */
import type { Point, Rect } from '../../../../../engine/index';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { POINTS } from '../lucky-draw/Envelopes';
import { TORVANE_STONES } from '../torvane/table';
import { TEXTS } from '../texts';

/** A bonus without a plan: pictures, and what the player can choose. In the design frame's coordinates. */
export interface PlainLook {
  readonly sound?: { readonly id: number; readonly loops: number };
  readonly images?: readonly (Rect & { readonly name: string })[];
  readonly figures?: readonly (Point & {
    readonly skeleton: string;
    readonly name: string;
    readonly clip: string;
    readonly scale: number;
    readonly loops: number;
  })[];
  /** Frame movies that rest on their first picture. */
  readonly movies?: readonly (Point & { readonly id: number; readonly scale: number; readonly turn: number })[];
  readonly choices: readonly (Rect & { readonly caption: string })[];
  /** The chosen figure opens, and the total comes on a board of its own. */
  readonly opens?: true;
}

/** A box around its middle. */
const around = (x: number, y: number, width: number, height: number): Rect => ({
  x: x - width / 2,
  y: y - height / 2,
  width,
  height,
});

/**
 * One area means that the only choice is 0. Its box runs from 465 to 815, so its middle is x =
 * 640, that of the figure.
 */
const ROULETTE: PlainLook = {
  images: [{ name: 'GP_Roulette_Msg_cn_png', ...around(640, 130, 600, 100) }],
  figures: [{ skeleton: 'SS_Roulette', name: 'SS_Roulette', clip: 'animation', x: 640, y: 355, scale: 0.9, loops: 1 }],
  choices: [{ caption: TEXTS.startRoulette, x: 465, y: 185, width: 350, height: 350 }],
};

const BOWL: PlainLook = {
  figures: [
    {
      skeleton: 'Battle_Accumulate_Bonus',
      name: 'Bonus_Jubao',
      clip: 'Bonus_Jubao',
      x: 640,
      y: 345,
      scale: 0.85,
      loops: 1,
    },
  ],
  choices: [{ caption: TEXTS.openBowl, x: 390, y: 180, width: 500, height: 340 }],
};

/**
 * Movies and areas come from the same points, so each area lies over its own envelope. Captions
 * count from 1, while choices count from 0.
 */
const ENVELOPES: PlainLook = {
  sound: { id: 3001, loops: 1 },
  images: [
    { name: 'GP_LD_Ombrel_cn', ...around(640, 125, 660, 105) },
    { name: 'GP_LD_PickMsg_cn_png', ...around(640, 210, 500, 55) },
  ],
  movies: POINTS.map(({ x, y, turn }) => ({
    id: 3024,
    x: x * SOURCE_SCALE,
    y: y * SOURCE_SCALE,
    scale: SOURCE_SCALE,
    turn,
  })),
  choices: POINTS.map(({ x, y }, i) => ({
    caption: TEXTS.envelope(i + 1),
    ...around(x * SOURCE_SCALE, y * SOURCE_SCALE, 150, 180),
  })),
};

/**
 * Two codes share this screen and differ only in the figures' name. Figures and choices must stay
 * in the same order, because `opens` makes the reveal play the figure with the number of the
 * choice.
 */
const stones = (name: string): PlainLook => ({
  sound: { id: 3002, loops: 0 },
  images: [
    { name: 'Bonus_Symbol_103_BG_png', ...around(640, 360, 1280, 720) },
    { name: 'Bonus_Symbol_103_Cloud_png', ...around(640, 680, 1280, 280) },
  ],
  figures: TORVANE_STONES.map(({ x, y }) => ({
    skeleton: 'Bonus_Symbol_103',
    name,
    clip: 'Idle',
    x: x * SOURCE_SCALE,
    y: y * SOURCE_SCALE,
    scale: SOURCE_SCALE,
    loops: 0,
  })),
  choices: TORVANE_STONES.map(({ x, y }, i) => ({
    caption: TEXTS.pearl(i + 1),
    ...around(x * SOURCE_SCALE, y * SOURCE_SCALE, 140, 150),
  })),
  opens: true,
});

const LOOKS: ReadonlyMap<string, PlainLook> = new Map([
  ['SF_05', stones('Stone')],
  ['SF_18', stones('Stone_XerUP')],
  ['SF_34', ROULETTE],
  ['SF_37', BOWL],
]);

/**
 * A code that the table lacks gets the envelopes.
 */
export const plainLook = ({ code }: SourceBonusState): PlainLook => LOOKS.get(code) ?? ENVELOPES;

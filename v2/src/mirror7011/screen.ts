import { fail } from '../primitives';

/** The game is drawn for a screen of this size. */
export const MIRROR7011_DESIGN = { width: 1564, height: 640 } as const;
/**
 * Around the same middle, what lies between the jackpots above and the players' boards below, the menu at the left and the
 * buttons at the right: what is won there covers none of them, and isn't covered.
 */
export const MIRROR7011_READABLE = { width: 1280, height: 430 } as const;

/** How the design lies in a view: its size there, and its upper left corner. */
export interface Mirror7011Fit {
  readonly width: number;
  readonly height: number;
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

/** The whole design in the middle of the view, as large as it fits. */
export function mirror7011PreviewFit(width: number, height: number): Mirror7011Fit {
  if (!(width > 0 && height > 0 && width < Infinity && height < Infinity)) fail('MIRROR7011_VIEWPORT');
  const scale = Math.min(width / MIRROR7011_DESIGN.width, height / MIRROR7011_DESIGN.height);
  const fitted = { width: MIRROR7011_DESIGN.width * scale, height: MIRROR7011_DESIGN.height * scale };
  return { ...fitted, scale, x: (width - fitted.width) / 2, y: (height - fitted.height) / 2 };
}

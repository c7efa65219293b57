import { requireValue } from '../../../../src/primitives';
import type { Rect } from '../../../../src/records/geometry';
import type { Size } from '../../hosted/engine';

/** The game's stage. */
export const STAGE: Size = { width: 1920, height: 1080 };

/** All of the stage is seen, with bars on the spare sides. */
export const SHOW_ALL = 2;

/** How the engine is to lay out the stage. */
export const PELKO_SCREEN_SETTINGS = Object.freeze({
  exactFitScreen: false,
  orientation: 'auto',
  designResolution: Object.freeze({ ...STAGE, policy: SHOW_ALL }),
});

/** Where the stage lies in a window of that size: whole, and in the middle. */
export function pelkoViewportGeometry(width: number, height: number): Rect {
  const isWindow = Number.isFinite(width) && Number.isFinite(height) && width > 0 && height > 0;
  requireValue(isWindow, 'PELKO_VIEWPORT_SIZE');
  const scale = Math.min(width / STAGE.width, height / STAGE.height);
  const shown = {
    width: Math.max(1, Math.floor(STAGE.width * scale)),
    height: Math.max(1, Math.floor(STAGE.height * scale)),
  };
  return { x: (width - shown.width) / 2, y: (height - shown.height) / 2, ...shown };
}

/** The same in any window: the engine turns the stage on an upright one, as it does in the lobby. */
export function pelkoStageArea(width: number, height: number): Rect {
  if (!(height > width)) return pelkoViewportGeometry(width, height);
  const turned = pelkoViewportGeometry(height, width);
  return { x: turned.y, y: turned.x, width: turned.height, height: turned.width };
}

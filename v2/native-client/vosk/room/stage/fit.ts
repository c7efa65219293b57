import type { Rect } from '../../../../../engine/index';
import { clamp, STAGE, STAGE_MARGIN } from '../../art/stage';

/** The screen in the app's design space, and the part of it that the device leaves free. */
export interface Screen {
  readonly full: Rect;
  readonly safe: Rect;
}

/** How the room's stage lies in the design space. */
export interface Fit {
  readonly x: number;
  readonly y: number;
  readonly scale: number;
}

/** As large as the safe area lets it be, in its middle. */
export function fitStage({ safe }: Screen): Fit {
  const scale = Math.min(safe.width / STAGE.width, safe.height / STAGE.height);
  return {
    x: safe.x + (safe.width - STAGE.width * scale) / 2,
    y: safe.y + (safe.height - STAGE.height * scale) / 2,
    scale,
  };
}

/** A part of the design space as the stage counts it. */
export const onStage = (area: Rect, { x, y, scale }: Fit): Rect => ({
  x: (area.x - x) / scale,
  y: (area.y - y) / scale,
  width: area.width / scale,
  height: area.height / scale,
});

/** What is seen of the stage and its margin. `screen` is the whole screen as the stage counts it. */
export function stageWithMargin(screen: Rect): Rect {
  const [left, top] = [clamp(-screen.x, 0, STAGE_MARGIN), clamp(-screen.y, 0, STAGE_MARGIN)];
  const right = clamp(screen.x + screen.width - STAGE.width, 0, STAGE_MARGIN);
  const bottom = clamp(screen.y + screen.height - STAGE.height, 0, STAGE_MARGIN);
  return { x: -left, y: -top, width: left + STAGE.width + right, height: top + STAGE.height + bottom };
}

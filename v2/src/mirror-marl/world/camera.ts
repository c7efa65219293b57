import { isFinite } from '../../packages/model/records';

/** One unit of the world is `scale` pixels; the point at the centre lies in the middle of the view. */
export interface MarlCamera {
  readonly scale: number;
  readonly centerX: number;
  readonly centerY: number;
}

/** The band that is kept above and below the sea for the seats' displays, in units of the world. */
export const MIRROR_MARL_HUD_WORLD_PADDING = 80;

/** In units of the world: all cannons with their bets. A nearly square screen would cut them off. */
const LEAST_WIDTH = 1150;

const SEA = { width: 1920, height: 720, centerX: 640, centerY: 360 };

/** How the wide world lies on a lying screen: it covers all of it between the insets, unless a cannon would be lost. */
export function mirrorMarlWideCamera(
  width: number,
  height: number,
  insets: { readonly top?: number; readonly bottom?: number } = {},
): MarlCamera | undefined {
  if (!(isFinite(width) && isFinite(height) && width > 0 && height > 0)) return undefined;
  const inset = (size: number | undefined) => (isFinite(size) ? Math.min(height / 4, Math.max(0, size)) : 0);
  const [top, bottom] = [inset(insets.top), inset(insets.bottom)];
  const band = SEA.height + 2 * MIRROR_MARL_HUD_WORLD_PADDING;
  const covering = Math.max(width / SEA.width, Math.max(1, height - top - bottom) / band);
  const scale = Math.min(covering, width / LEAST_WIDTH);
  return { scale, centerX: SEA.centerX, centerY: SEA.centerY + (top - bottom) / (2 * scale) };
}

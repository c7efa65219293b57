import { requireValue } from '../primitives';

export const PYM_VIEWPORT_MIN_WIDTH = 1280;
export const PYM_VIEWPORT_MAX_WIDTH = 1760;

export interface WorldBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The world that a screen of this visible width shows; a wide one reaches past both ends of the 1280 units. */
export function pymViewportBounds(width: number = PYM_VIEWPORT_MIN_WIDTH): WorldBounds {
  // Comes from other players' launches too, so it may be anything.
  const valid = Number.isFinite(width) && width >= PYM_VIEWPORT_MIN_WIDTH && width <= PYM_VIEWPORT_MAX_WIDTH;
  requireValue(valid, 'INVALID_PYM_VIEWPORT_WIDTH');
  return { left: 640 - width / 2, right: 640 + width / 2, top: 0, bottom: 720 };
}

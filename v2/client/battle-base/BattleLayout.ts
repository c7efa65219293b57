import { PYM_VIEWPORT_MAX_WIDTH, PYM_VIEWPORT_MIN_WIDTH } from '../../src/combat/PymViewport';
import { requireValue } from '../../src/primitives';
import type { BattleViewport } from '../../src/records/battle-viewport';
import type { Point, Rect } from '../../src/records/geometry';

export const DESIGN_AREA: Readonly<Rect> = { x: 0, y: 0, width: 1280, height: 720 };

const isArea = ({ x, y, width, height }: Rect) =>
  [x, y, width, height].every(Number.isFinite) && width > 0 && height > 0;

/**
 * Centres the 1280x720 world in the safe area. A tall area enlarges the world to fill its height as long as three
 * quarters of the world's width still fit.
 */
export function battleViewport(safe: Rect = DESIGN_AREA): BattleViewport {
  requireValue(isArea(safe), 'INVALID_BATTLE_VIEWPORT');
  const scale = Math.max(1, Math.min(safe.height / 720, safe.width / 960));
  return {
    x: safe.x + safe.width / 2 - 640 * scale,
    y: safe.y + safe.height / 2 - 360 * scale,
    scale,
    safe: { ...safe },
  };
}

/** How many world units a second-family room shows across. */
export function pymBattleWidth({ scale, safe }: Pick<BattleViewport, 'scale' | 'safe'>): number {
  const valid = [scale, safe.width].every((value) => Number.isFinite(value) && value > 0);
  requireValue(valid, 'INVALID_PYM_VIEWPORT');
  return Math.min(Math.max(safe.width / scale, PYM_VIEWPORT_MIN_WIDTH), PYM_VIEWPORT_MAX_WIDTH);
}

/** Where the bet buttons stand from the own cannon, and how large they and the bet are. */
export interface BattleControls {
  scale: number;
  minusX: number;
  plusX: number;
  y: number;
  powerScale: number;
}

const COMPACT: BattleControls = { scale: 0.7, minusX: -80, plusX: 32, y: 15, powerScale: 0.68 };
const NORMAL: BattleControls = { scale: 1, minusX: -138, plusX: 70, y: -3, powerScale: 1 };

/** Compact where fewer than 1120 world units fit across the safe area. */
export const battleControls = ({ scale, safe }: Pick<BattleViewport, 'scale' | 'safe'>): BattleControls =>
  scale > safe.width / 1120 + 1e-7 ? COMPACT : NORMAL;

/** Where a seat's magazine shows beside its cannon, in world units. */
export function magazinePose(displaySeat: number, cannon: Point, viewport: BattleViewport): Point & { scale: number } {
  const compact = battleControls(viewport) === COMPACT;
  const inward = displaySeat === 0 || displaySeat === 3 ? 130 : -130;
  return {
    x: cannon.x + (compact ? inward : 0),
    y: cannon.y + (displaySeat < 2 ? -145 : 145),
    scale: compact ? 1 : 4 / 3,
  };
}

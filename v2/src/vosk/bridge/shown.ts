import { fail, isRecord, requireValue, type Fields } from '../../primitives';
import type { Point } from '../../records/geometry';
import { POND } from '../lightning-motion';
import type { VoskBombFlight, VoskBridgeInit } from '../records';
import { finite, identity, integer } from './checks';

/*
 * What an event says about how it is shown.
 */

/** Where a strike falls. */
export function rangeAim(value: unknown): Point {
  requireValue(isRecord(value), 'VOSK_RANGE_AIM_REQUIRED');
  return { x: finite(value.x, 0, POND.width), y: finite(value.y, 0, POND.height) };
}

/** The three flights of a bomb, and where they end. */
export function bombPresentation(value: unknown): { p: VoskBombFlight[]; e: Point[] } {
  const { p, e } = (value ?? {}) as { p?: unknown; e?: unknown };
  const areThree = Array.isArray(p) && p.length === 3 && Array.isArray(e) && e.length === 3;
  requireValue(areThree, 'VOSK_BOMB_PRESENTATION');
  for (const point of [...p.flatMap((flight: Partial<VoskBombFlight> | null) => [flight?.start, flight?.end]), ...e]) {
    requireValue(isRecord(point), 'VOSK_BOMB_POINT');
    finite(point.x, 0, POND.width);
    finite(point.y, 0, POND.height);
  }
  return { p, e };
}

const FREE_DISPLAY_ID = /^[\w.-]+_[\w.-]+_\d+_\d+(?:\.\d+)?FREE\d+$/;

/** The hosted games read from this id what a free bullet is worth, and how many there are. */
export function freeBulletDisplayId({ members, settings }: VoskBridgeInit, event: Fields): string {
  const { displayId, count = (event.state as Fields | undefined)?.remainingShots } = (event.presentation ??
    {}) as Fields;
  if (displayId != null) {
    requireValue(FREE_DISPLAY_ID.test(identity(displayId)), 'VOSK_FREE_DISPLAY_ID');
    return displayId as string;
  }
  const level = event.weaponLevel ?? members.find(({ seat }) => seat === event.seat)?.weaponLevel;
  const { cost } = settings.weapons.find((weapon) => weapon.level === level) ?? fail('VOSK_FREE_DISPLAY_WEAPON');
  return `V2_CAPTURE_1_${cost}FREE${integer(count)}`;
}

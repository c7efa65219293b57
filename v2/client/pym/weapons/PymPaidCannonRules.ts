import { fail, isInteger, requireValue } from '../../../src/primitives';
import { pymWeapon } from '../../../src/pym/weapons';
import type { BattleViewport } from '../../../src/records/battle-viewport';
import type { Point, Rect } from '../../../src/records/geometry';
import type { PymMagazine, PymMode } from '../../../src/records/pym';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { DESIGN_AREA } from '../../battle-base/BattleLayout';
import { findPymGame } from '../games';
import type { SquareButtonPose } from '../Pym7001BottomHudLayout';
import { PYM_PAID_CANNON_SOURCE, type PymPaidCannonPack, type PymPaidCannonSpec } from './PymPaidCannonSource';

export const pymPaidCannonSource = (pack: number): PymPaidCannonPack | undefined => PYM_PAID_CANNON_SOURCE.get(pack);

export const pymPaidCannonSpec = (pack: number, bulletType: number): PymPaidCannonSpec | undefined =>
  pymPaidCannonSource(pack)?.buttons.find(({ button }) => button.bulletTypeID === bulletType);

/** The paid cannons that a room offers, in the order of their buttons. Older rooms name none and switch all of them on. */
export function pymAvailablePaidCannons(
  pack: number,
  legacy?: { enabled?: boolean },
  authorised?: readonly number[],
): number[] {
  const types = (pymPaidCannonSource(pack)?.buttons ?? []).map(({ button }) => button.bulletTypeID);
  if (Array.isArray(authorised)) return types.filter((type) => authorised.includes(type));
  return findPymGame(pack)?.olderRooms.paidCannons && legacy?.enabled === true ? types : [];
}

/** The selection after a tap: the tapped cannon, or none when it was the selected one. */
export function pymPaidCannonChoice(pack: number, selected: number, tapped: number, freeAmmunition: boolean): number {
  if (freeAmmunition) return 0;
  requireValue(pymPaidCannonSpec(pack, tapped), 'PYM_PAID_CANNON_UNAVAILABLE');
  return tapped === selected ? 0 : tapped;
}

/** The price of one shot, in the unit of the bet. It is only shown: the authority charges. */
export function pymPaidCannonCost(pack: number, bulletType: number, power: number): number {
  const cost = power * (pymPaidCannonSpec(pack, bulletType)?.ratio ?? Number.NaN);
  requireValue(isInteger(power, 1) && isInteger(cost, 1), 'PYM_PAID_CANNON_COST_INVALID');
  return cost;
}

/** What a fire request says of the paid cannon: nothing while the player has free shots left. */
export function pymPaidCannonRequest(
  pack: number,
  selected: number,
  magazine?: Pick<PymMagazine, 'remaining'> | null,
): { bulletType?: number } {
  const paid = !(magazine && magazine.remaining > 0) && pymPaidCannonSpec(pack, selected);
  return paid ? { bulletType: selected } : {};
}

export interface PymPaidCannonPose extends Rect {
  scale: number;
}

/** Where a paid cannon's button stands in the dock, and the box that it can be touched in. */
export function pymPaidCannonPose(pack: number, bulletType: number): PymPaidCannonPose {
  const { button } = pymPaidCannonSpec(pack, bulletType) ?? fail('PYM_PAID_CANNON_UNAVAILABLE');
  return {
    x: button.positionX * SOURCE_SCALE,
    y: button.positionY * SOURCE_SCALE,
    scale: SOURCE_SCALE,
    width: 80 * SOURCE_SCALE,
    height: 100 * SOURCE_SCALE,
  };
}

const SIZE = 88;
const EDGE = 12;
const DISTANCE = { auto: 112, lock: 208 } as const;
const WALLET_HEIGHT = 85.5;

/** Where the automatic-fire and the lock button stand beside the own cannon. */
export function pymModeControlPose(
  pack: number,
  mode: PymMode,
  safe: Rect = DESIGN_AREA,
  cannon: Point = { x: safe.x + 240, y: safe.y + safe.height - 60 },
  viewport?: BattleViewport,
): SquareButtonPose {
  if (mode === 'normal' || !pymPaidCannonSource(pack)) return { x: 0, y: 0, size: 72, scale: 1 };
  const own = findPymGame(pack)?.bottomHud?.modes(safe, cannon, viewport);
  if (own) return own[mode];
  const left = cannon.x < safe.x + safe.width / 2;
  const x = left ? cannon.x + DISTANCE[mode] : cannon.x - DISTANCE[mode] - SIZE;
  const bottom = safe.y + safe.height - WALLET_HEIGHT - SIZE - EDGE;
  return {
    x: Math.max(safe.x + EDGE, Math.min(x, safe.x + safe.width - SIZE - EDGE)),
    y: Math.max(safe.y + EDGE, Math.min(cannon.y - 100, bottom)),
    size: SIZE,
    scale: SIZE / 72,
  };
}

export const pymAttackButtonModeAllowed = (pack: number, bulletType: number, mode: PymMode): boolean =>
  mode === 'normal' || (pymWeapon(pack, bulletType)?.modes.includes(mode) ?? false);

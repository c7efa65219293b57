import { fail } from '../../../src/primitives';
import { pymHiddenWeaponFlight, pymImportedWeapon } from '../weapons/PymWeaponPresentation';
import type { PymWeaponVisual } from '../weapons/PymWeaponVisualSource';
import { dragonPackId } from './active-pack';
import type { PymBulletArt } from './actors';
import { dragonFigure, dragonSourceFigure, type PymFigure } from './figure';

const FROST = 12;
const DRILL = 4;

/** How the active pack shows a special bullet type; 7001 has fixed rules instead. */
export const dragonWeaponVisual = (type: number): PymWeaponVisual | undefined =>
  pymImportedWeapon(dragonPackId(), type);

export interface BulletFlight {
  /** The shot flies at a locked target. */
  targeted?: boolean;
  movement?: string;
}

/** A special bullet. The pack's clock moves it. */
export function dragonBulletArt(type: number, { targeted, movement }: BulletFlight = {}): PymBulletArt {
  const figure = dragonPackId() === 7001 ? bullet7001(type) : importedBullet(type);
  if (pymHiddenWeaponFlight(dragonPackId(), type, targeted, movement)) figure.node.visible = false;
  return { node: figure.node, animation: { tick: () => {}, dispose: () => figure.dispose() } };
}

function bullet7001(type: number): PymFigure {
  if (type >= FROST) return dragonFigure('Fish_GunSpecial@base', type === FROST ? 'FRZ_Bullet' : 'FRZ_EX_Bullet');
  return dragonFigure('FishGun', type === DRILL ? 'MegaDrillBullet' : 'BazookaBullet');
}

function importedBullet(type: number): PymFigure {
  const weapon = dragonWeaponVisual(type) ?? fail(`PYM_WEAPON_ART_UNMAPPED ${dragonPackId()}:${type}`);
  return dragonSourceFigure(weapon.projectile, weapon.bullet.moveLabelName);
}

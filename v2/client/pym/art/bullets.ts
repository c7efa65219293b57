import { fail } from '../../../src/primitives';
import { fixedWeapon, pymHiddenWeaponFlight, pymImportedWeapon } from '../weapons/PymWeaponPresentation';
import type { PymWeaponVisual } from '../weapons/PymWeaponVisualSource';
import { dragonPackId } from './active-pack';
import type { PymBulletArt } from './actors';
import { dragonFigure, dragonSourceFigure, type PymFigure } from './figure';

/** How the active pack shows a special bullet type; nothing where fixed rules do. */
export const dragonWeaponVisual = (type: number): PymWeaponVisual | undefined =>
  pymImportedWeapon(dragonPackId(), type);

export interface BulletFlight {
  /** The shot flies at a locked target. */
  targeted?: boolean;
  movement?: string;
}

/** A special bullet. The pack's clock moves it. */
export function dragonBulletArt(type: number, { targeted, movement }: BulletFlight = {}): PymBulletArt {
  const fixed = fixedWeapon(dragonPackId(), type);
  const figure = fixed ? dragonFigure(...fixed.shot) : importedBullet(type);
  if (pymHiddenWeaponFlight(dragonPackId(), type, targeted, movement)) figure.node.visible = false;
  return { node: figure.node, animation: { tick: () => {}, dispose: () => figure.dispose() } };
}

function importedBullet(type: number): PymFigure {
  const weapon = dragonWeaponVisual(type) ?? fail(`PYM_WEAPON_ART_UNMAPPED ${dragonPackId()}:${type}`);
  return dragonSourceFigure(weapon.projectile, weapon.bullet.moveLabelName);
}

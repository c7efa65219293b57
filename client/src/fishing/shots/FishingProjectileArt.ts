import type { Point } from '../../../../v2/src/records/geometry';
import { FISHING_J20_ART } from '../../shared/effects/fishingJ20Art';
import { FISHING_STANDARD_BULLET_ART } from '../../shared/effects/fishingStandardBulletArt';
import { FISHING_WEAPON_EFFECT_ART_V2 } from '../../shared/effects/fishingWeaponEffectArtV2';
import { FISHING_WEAPON_MOTION } from '../../shared/effects/fishingWeaponMotion';
import { ClipShot, type ShotArt } from './ClipShot';
import { LASER_CLIP, LaserStreak } from './LaserStreak';
import { projectileNode, type ProjectileTiming, type ProjectileVisual } from './projectile';

const LASER_CANNON = 7;
const PLANE_CANNON = 15;

interface SpecialShot {
  /** In the id of the shots that it holds for; empty for all. */
  readonly mark: string;
  readonly repeats?: true;
  readonly isTongue?: true;
}

/** Cannons whose shots look like no other's. */
const SPECIAL: Readonly<Record<number, SpecialShot>> = {
  6: { mark: ':tongue:', isTongue: true },
  8: { mark: ':bubble:', repeats: true },
  9: { mark: ':muzzle:' },
  11: { mark: '' },
  12: { mark: '', repeats: true },
  13: { mark: '' },
};

/** A rocket that splits where it arrives, and the small ones that come out of it. */
const ROCKETS: ReadonlyMap<string | undefined, ShotArt> = new Map([
  ['approach', { key: 'j20Approach', binding: {}, library: FISHING_J20_ART, waits: true }],
  ['split', { key: 'j20Split', binding: { bulletLoop: true }, library: FISHING_J20_ART }],
]);

function shotArt(weaponId: number, { branchId = '', phase }: ProjectileTiming): ShotArt | undefined {
  const special = SPECIAL[weaponId];
  if (special && branchId.includes(special.mark)) {
    const { repeats: bulletLoop, isTongue } = special;
    return { key: `bullet${weaponId}`, binding: { bulletLoop }, library: FISHING_WEAPON_EFFECT_ART_V2, isTongue };
  }
  const rocket = weaponId === PLANE_CANNON ? ROCKETS.get(phase) : undefined;
  if (rocket) return rocket;
  const library = [FISHING_STANDARD_BULLET_ART, FISHING_WEAPON_MOTION].find(({ weapons }) => weapons[weaponId]);
  const binding = library?.weapons[weaponId];
  return library && binding?.bullet !== undefined ? { key: binding.bullet, binding, library } : undefined;
}

/** The picture of one shot. `angle` is the heading that it leaves the cannon with. Nothing for a cannon without art. */
export function recoveredProjectile(
  weaponId: number,
  origin: Point,
  angle: number,
  timing: ProjectileTiming = {},
): ProjectileVisual | undefined {
  const { flight, branchId = '' } = timing;
  if (weaponId === LASER_CANNON && flight && branchId.includes(':laser:')) {
    const node = projectileNode();
    return { node, key: LASER_CLIP, animation: new LaserStreak(node, origin, flight) };
  }
  const art = shotArt(weaponId, timing);
  if (!art?.library.effects[art.key]) return undefined;
  const node = projectileNode();
  return { node, key: art.key, animation: new ClipShot(node, art, { origin, angle, timing }) };
}

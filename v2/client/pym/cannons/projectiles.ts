import { dragonBulletArt, type PymBulletArt } from '../art';
import { enlarge } from './enlarge';
import { packFigure } from './pack-cannon';
import { PYM_NATIVE_WORLD_SCALE, pymNativeCannonSpec, type PymCannonState } from './PymNativeCannonRules';

/** A shot's art. Its owner moves the node; the pack's clock animates it. */
export interface PymProjectile extends PymBulletArt {
  /** The fort that fires such shots. */
  readonly fortId: number;
}

/** The shot of an ordinary cannon. */
export function pymNativeProjectile(
  pack: number,
  state: PymCannonState,
  scale = PYM_NATIVE_WORLD_SCALE,
): PymProjectile {
  const { projectile, bullet, fortId } = pymNativeCannonSpec(pack, state);
  const figure = packFigure(projectile, bullet.moveLabelName);
  enlarge(figure.node, scale * bullet.scale);
  return { node: figure.node, animation: { tick: () => {}, dispose: () => figure.dispose() }, fortId };
}

/** The shot of a free or a paid weapon. */
export function pymNativeSpecialProjectile(
  type: number,
  flight: { targeted?: boolean; movement?: string | undefined } = {},
): PymBulletArt {
  const art = dragonBulletArt(type, flight);
  enlarge(art.node, PYM_NATIVE_WORLD_SCALE);
  return art;
}

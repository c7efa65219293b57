import { BundleUrlEnum } from '../assets/events';
import { MvcUtil } from '../framework/mvc';

interface Bundles {
  isComplete(path: string): boolean;
}

/** The first of the bundles that come while the player is in the battle already. */
export function isBonusBundleReady(): boolean {
  const bundles = MvcUtil.retrieveProxy('PhaseBonusProxy') as unknown as Bundles | undefined;
  return bundles?.isComplete(BundleUrlEnum.BONUS_1) ?? true;
}

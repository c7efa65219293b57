import { flatParticles, type FlatParticles } from '../../../v2/src/packages/write';
import type { Part } from './tree';

/** A particle system whose picture is known by its path. */
export type Particles = Omit<FlatParticles, 'picture'> & { readonly picture: string };

export const particles =
  (look: Particles): Part =>
  (find) =>
    flatParticles({ ...look, picture: find('cc.SpriteFrame', look.picture) });

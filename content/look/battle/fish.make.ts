import { FISHING_CATALOG } from '../../../client/src/shared/fish/fishingCatalog';
import { FISHING_COMBAT_CATALOG } from '../../../client/src/shared/fish/fishingCombatCatalog';
import { picture, type Output } from '../../kit';
import { FISH_FRAMES } from './fish-frames';

/** The swim frames of the catalogues' fish, one image each. */
export function make(output: Output): void {
  const drawn = new Set<string>();
  for (const { key, frames, width, height } of [...FISHING_COMBAT_CATALOG.fish, ...FISHING_CATALOG.fish]) {
    frames.forEach((url, index) => {
      if (drawn.has(url)) return;
      drawn.add(url);
      const frame = picture(width, height, (pen) => FISH_FRAMES[key]!(pen, width, height, index / frames.length));
      output.image(url as `${string}.png`, frame);
    });
  }
}

import { MERMAID } from '../../../client/src/shared/effects/fish/mermaid';
import { fishPictures } from '../../../client/src/shared/effects/fish/swim';
import { SCENE_PICTURES } from '../../../client/src/shared/effects/fishingSceneFishArt';
import { PLATE } from '../../../client/src/shared/effects/actors/composites';
import { PETS } from '../../../client/src/shared/effects/actors/pets';
import { FISHING_CATALOG } from '../../../client/src/shared/fish/fishingCatalog';
import { FISHING_COMBAT_CATALOG } from '../../../client/src/shared/fish/fishingCombatCatalog';
import type { RecoveredSpriteFrame } from '../../../client/src/shared/records/sprite';
import type { Output } from '../../kit';
import { drawSprites, type Painter } from '../sprites';
import { FISH_FRAMES } from './fish-frames';
import { MERMAID_PAINTERS, plate } from './scene-folk';

/** Every picture of a fish by its image, with what draws it. Fish that share pictures look alike. */
function swimmers(): Map<string, { frame: RecoveredSpriteFrame; paint: Painter }> {
  const found = new Map<string, { frame: RecoveredSpriteFrame; paint: Painter }>();
  const add = (key: string, frames: readonly RecoveredSpriteFrame[]) =>
    frames.forEach((frame, index) => {
      const paint: Painter = (pen, { w, h }) => FISH_FRAMES[key]!(pen, w, h, index / frames.length);
      if (!found.has(frame.url)) found.set(frame.url, { frame, paint });
    });
  for (const fish of [...FISHING_COMBAT_CATALOG.fish, ...FISHING_CATALOG.fish])
    add(fish.key, fishPictures(fish, '', ''));
  for (const [key, frames] of SCENE_PICTURES) add(key, frames);
  // A pet is a fish of the sea that has grown: "shuimu_10".
  for (const { key, frames } of Object.values(PETS)) add(key.replace(/_10$/, ''), frames);
  return found;
}

/** The fish of the catalogues, of the scenes and of the players. */
export function make(output: Output): void {
  const fish = swimmers();
  const frames = Array.from(fish.values(), ({ frame }) => frame);
  drawSprites(output, frames, ({ url }) => fish.get(url)!.paint);
  drawSprites(output, Object.values(MERMAID), ({ name }) => MERMAID_PAINTERS[name]!);
  drawSprites(output, [PLATE], () => plate);
}

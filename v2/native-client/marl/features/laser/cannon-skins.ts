/*
 * Loads the pictures of every skin step once, then lets `mount` put hidden copies of them under
 * three given nodes, of which one step is visible at a time. `setPower` finds the step for a bet,
 * swaps the pictures, gives the nodes their sizes and then places the flash by those sizes. A
 * mounted cannon keeps its own pictures and its own shown step.
 */
import type { SceneNode } from '../../../../../engine/index';
import { CANNON_SKINS_5004 } from '../../../../src/mirror-marl/art/laser';
import { isInteger } from '../../../../src/primitives';
import type { MarlVexaArt } from '../../art/MarlVexaArt';

export interface CannonSkins5004 {
  mount(barrel: SceneNode, flash: SceneNode, plate: SceneNode): { setPower(units: number): void };
}

/** How far the flash reaches above the barrel's end. */
const FLASH_ABOVE = 81;
/** One coin: what a cannon looks like before its bet is known. */
const LEAST_BET = 10_000;

/** Barrel, flash and plate of a cannon of game 5004, which grow with the bet. */
export async function prepareMarl5004CannonArt(art: MarlVexaArt): Promise<CannonSkins5004> {
  const skins = await Promise.all(
    CANNON_SKINS_5004.map(async ({ upTo, barrel, flash, plate }) => ({
      upTo,
      makers: await Promise.all([barrel, flash, plate].map((ref) => art.prepareSprite(ref))),
    })),
  );
  return {
    mount(barrel, flash, plate) {
      const nodes = [barrel, flash, plate];
      for (const node of nodes) node.draw.clear();
      const steps = skins.map(({ upTo, makers }) => {
        const pictures = makers.map((make, i) => {
          const picture = nodes[i]!.add(make(), i === 0 ? 0 : undefined);
          picture.visible = false;
          return picture;
        });
        pictures[0]!.y = -pictures[0]!.height / 2;
        return { upTo, pictures };
      });
      let shown: (typeof steps)[number] | undefined;
      const setPower = (units: number) => {
        // The first step whose `upTo` reaches the bet wins, so the order of the table counts.
        // Units that are no integer from 1 up, or lie above every `upTo`, leave the present skin.
        const step = isInteger(units, 1) && steps.find(({ upTo }) => units <= upTo);
        if (!step || step === shown) return;
        for (const picture of shown?.pictures ?? []) picture.visible = false;
        shown = step;
        for (const [i, picture] of step.pictures.entries()) {
          picture.visible = true;
          nodes[i]!.size(picture.width, picture.height);
        }
        // Reads the sizes set just above, so it must stay after the loop. A barrel 100 high and a
        // flash 60 high give -(100 + 81 - 30) = -151.
        flash.y = -(barrel.height + FLASH_ABOVE - flash.height / 2);
      };
      setPower(LEAST_BET);
      return { setPower };
    },
  };
}

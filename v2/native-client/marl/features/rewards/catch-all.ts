/*
 * Builds the effect of one catch that takes many fish: beams from a root point to the targets and
 * a flash on each of them. The two tracks are loaded once, and each create makes its own nodes
 * from them. The caller puts the node into the scene, draws it by age in milliseconds and removes
 * it after the given duration.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { CATCH_ALL_5009 } from '../../../../src/mirror-marl/art/weapons';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { fishRow, pairOf } from '../../room/sea/fish-looks';
import { linkBetween, readTrack } from '../links';

export interface CatchAllTarget {
  readonly point: Point;
  /**
   * The angle at the start. A turning target adds to it.
   */
  readonly rotation: number;
  /** It spins as it dies. */
  readonly turn: boolean;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly symbolId: number;
}

export interface CatchAll {
  create(
    root: Point,
    targets: readonly CatchAllTarget[],
    scale: number,
  ): { readonly node: SceneNode; readonly duration: number; draw(age: number): void };
}

const LASTS_MS = 1000;
/** As large as fish are shown. */
const FISH_SCALE = 0.67;
/** Two turns a second. */
const TURN_PER_MS = 0.72;

/** A king of game 5009 takes his whole group along: beams run to all of them, and lightning strikes each. */
export async function prepareMarl5009CatchAll(art: MarlVexaArt): Promise<CatchAll> {
  const [beam, flash] = await Promise.all([readTrack(art, CATCH_ALL_5009.beam), readTrack(art, CATCH_ALL_5009.flash)]);
  return {
    create(root, targets, scale) {
      const node = new SceneNode('SpecialFishNode');
      node.input = 'off';
      node.visible = false;
      const flashes = targets.map(({ point, rotation, turn, scaleX, scaleY, symbolId }) => {
        const pose = node.add(new SceneNode('pose')).at(point.x, point.y);
        // Scale sits on the pose and not on the flash, so the flash is sized and turned together
        // with its target.
        pose.scale(scale * FISH_SCALE * scaleX, scale * FISH_SCALE * scaleY).rotation = rotation;
        const { Offset, scale: given } = fishRow(art, symbolId);
        const [x, y] = pairOf(Offset);
        // A missing, zero or unreadable scale falls back to 2, since NaN > 0 is false as well.
        const artScale = Number(given) > 0 ? Number(given) : 2;
        const light = flash.create();
        light.node.name = 'light';
        // The flash is mirrored left to right, so the x offset changes its sign too.
        pose.add(light.node).at(-x, y).scale(-artScale, artScale);
        return { pose, light, rotation, turn };
      });
      // A target for which no link comes back adds no beam, but keeps its flash.
      const beams = targets.flatMap(({ point }) => linkBetween(beam, root, point, scale) ?? []);
      for (const each of beams) node.add(each.node);
      return {
        node,
        duration: LASTS_MS,
        draw(age) {
          node.visible = age >= 0 && age < LASTS_MS;
          if (!node.visible) return;
          for (const each of beams) each.draw(age, false);
          for (const { pose, light, rotation, turn } of flashes) {
            light.node.visible = age < flash.duration;
            // Once the flash is over the pose is left as it is, while beams go on until the whole
            // effect ends.
            if (!light.node.visible) continue;
            // Worked out from the age and not added up, so uneven draws do not change the angle:
            // at 250 ms it is 180 degrees past the start.
            if (turn) pose.rotation = rotation + TURN_PER_MS * age;
            light.draw(age);
          }
        },
      };
    },
  };
}

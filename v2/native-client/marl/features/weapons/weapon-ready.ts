/*
 * Prepares the sign over the cannon that shows a usable weapon and its remaining time. The prefab
 * and the captions are loaded together, each caption is fitted into its icon, and later calls of
 * `show` just place the sign and switch its parts.
 */
import type { SceneNode, Point } from '../../../../../engine/index';
import { WEAPON_READY } from '../../../../src/mirror-marl/art/weapons';
import type { WeaponSymbol } from '../../../../src/mirror-marl/weapons';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { share } from '../motion';
import { fitted, nodeAt } from '../nodes';

/**
 * `show` makes the node visible but nothing here hides it again; that is left to whoever holds
 * `node`.
 */
export interface MarlWeaponReady {
  readonly node: SceneNode;
  /** `remaining`: share of the time in which it can be used. */
  show(symbol: WeaponSymbol, remaining: number, point: Point, scale: number): void;
}

/**
 * Scaled along with the sign: at scale 0.5 it stands 94 above the point.
 */
const ABOVE = 188;

/** Over the player's cannon: the weapon that he may use now, and how long he still may. */
export async function prepareMarlWeaponReady(art: MarlVexaArt): Promise<MarlWeaponReady> {
  const { prefab, node: name, atlas, words } = WEAPON_READY;
  const [root, ...captions] = await Promise.all([
    art.prefabNode(prefab, name, true),
    ...words.map((word) => art.prepareAtlasSprite(atlas, word)),
  ]);
  const controls = captions.map((caption, i) => {
    const control = nodeAt(root, [`weapon${i + 1}`], 'MARL_NATIVE_WEAPON_READY');
    const icon = nodeAt(control, ['icon'], 'MARL_NATIVE_WEAPON_READY');
    icon.add(fitted(caption(), icon));
    return { control, bar: nodeAt(control, ['barBg', 'bar'], 'MARL_NATIVE_WEAPON_READY') };
  });
  root.visible = false;
  return {
    node: root,
    show(symbol, remaining, { x, y }, scale) {
      root.visible = true;
      root.at(x, y - ABOVE * scale).scale(scale);
      for (const [i, { control, bar }] of controls.entries()) {
        // Weapons are numbered from 51, so symbol 52 shows the control at index 1, named
        // `weapon2`.
        control.visible = i === symbol - 51;
        bar.scaleX = share(remaining);
      }
    },
  };
}

/*
 * Reads a fish table and the pictures of a health bar up front, so that bars can later be made
 * without waiting. The table and the pictures load side by side, and each create() then builds new
 * nodes from the loaded pictures.
 */
import type { SceneNode } from '../../../../engine/index';
import { HEALTH_BAR_5004, HEALTH_FILLS_5004 } from '../../../src/mirror-marl/art/fish';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';
import type { MarlVexaArt } from './MarlVexaArt';

export interface HealthBarArt {
  /** The types of fish that have one. */
  readonly eligible: ReadonlySet<number>;
  create(): { readonly node: SceneNode; readonly fills: readonly SceneNode[] };
}

/** The bar over a large fish of game 5004. */
export async function prepareHealthBar(art: MarlVexaArt): Promise<HealthBarArt> {
  // The references below belong to this one game, so another source is turned down before anything
  // is read.
  requireValue(art.sourceId === 5004, 'MARL_NATIVE_HP_SOURCE');
  const table = art.assets.named('ResConfig/fishReward.json', 'cc.JsonAsset') ?? fail('MARL_NATIVE_HP_CONFIG');
  // The bar's reference leads the list, so the first maker is the bar's and the rest are the fills
  // in their own order.
  const [{ json }, bar, ...fills] = await Promise.all([
    art.assets.record(table),
    ...[HEALTH_BAR_5004, ...HEALTH_FILLS_5004].map((ref) => art.prepareSprite(ref)),
  ]);
  const rows = list(fieldsOf(json).rewardList);
  requireValue(rows.length > 0, 'MARL_NATIVE_HP_CONFIG');
  return {
    eligible: new Set(rows.map((row) => Number(fieldsOf(row).fishType))),
    // The fills become children of the bar and are handed back in the order they were listed.
    create() {
      const node = bar!();
      return { node, fills: fills.map((fill) => node.add(fill())) };
    },
  };
}

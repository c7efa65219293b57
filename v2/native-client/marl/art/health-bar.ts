import type { SceneNode } from '../../../../engine/index';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { fail, requireValue } from '../../../src/primitives';
import type { MarlVexaArt } from './MarlVexaArt';

const BAR = '2aSB6x6ZFA/oJz+ZsoX86F';
/** Green, yellow, red. */
const FILLS = ['1613NYuvNDRbTGS1Y/Dw/Q', 'a7mAm/VEpItIEqVmWvpk5L', 'bfXYfF2QVHIaNTvAOK0mrc'];

export interface HealthBarArt {
  /** The types of fish that have one. */
  readonly eligible: ReadonlySet<number>;
  create(): { readonly node: SceneNode; readonly fills: readonly SceneNode[] };
}

/** The bar over a large fish of game 5004. */
export async function prepareHealthBar(art: MarlVexaArt): Promise<HealthBarArt> {
  requireValue(art.sourceId === 5004, 'MARL_NATIVE_HP_SOURCE');
  const table = art.assets.named('ResConfig/fishReward.json', 'cc.JsonAsset') ?? fail('MARL_NATIVE_HP_CONFIG');
  const [{ json }, bar, ...fills] = await Promise.all([
    art.assets.record(table),
    ...[BAR, ...FILLS].map((ref) => art.prepareSprite(ref)),
  ]);
  const rows = list(fieldsOf(json).rewardList);
  requireValue(rows.length > 0, 'MARL_NATIVE_HP_CONFIG');
  return {
    eligible: new Set(rows.map((row) => Number(fieldsOf(row).fishType))),
    create() {
      const node = bar!();
      return { node, fills: fills.map((fill) => node.add(fill())) };
    },
  };
}

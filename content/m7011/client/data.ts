import type { Data } from '../../../v2/src/packages/write';
import type { AssetRow } from '../../hosted/bundle/rows';
import { TABLE_VALUES } from './tables';

const json = (path: string, content: unknown): AssetRow => ({
  path,
  type: 'cc.JsonAsset',
  write: (writer) => writer.asset(path, 'cc.JsonAsset', { json: content as Data }),
});

const { Formation = [], ...tables } = TABLE_VALUES as Readonly<Record<string, readonly object[]>>;

/** All tables. The live room reads its help from the same asset. */
export const DATA: readonly AssetRow[] = [
  json('json/Data', { Sprite: [], ...tables }),
  json('json/Formation', Formation),
];

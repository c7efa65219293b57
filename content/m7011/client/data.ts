import { MIRROR7011_TEXTS } from '../../../v2/src/mirror7011/art';
import type { Data } from '../../../v2/src/packages/write';
import type { AssetRow } from '../../hosted/bundle/rows';
import { TABLE_VALUES } from './tables';

const json = (path: string, content: unknown): AssetRow => ({
  path,
  type: 'cc.JsonAsset',
  write: (writer) => writer.asset(path, 'cc.JsonAsset', { json: content as Data }),
});

const { Formation = [], I18n = [], ...tables } = TABLE_VALUES as Readonly<Record<string, readonly object[]>>;

/** The texts of the live room's help, by number, as the game's own table has them. */
const helpTexts = Object.entries(MIRROR7011_TEXTS).map(([id, text]) => ({ id: Number(id), language_cn: text }));

/** All tables. The live room reads its help from the same asset. */
export const DATA: readonly AssetRow[] = [
  json('json/Data', { Sprite: [], ...tables, I18n: [...helpTexts, ...I18n] }),
  json('json/Formation', Formation),
];

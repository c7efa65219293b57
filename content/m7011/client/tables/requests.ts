/*
 * Builds the rows that link each way of firing and hitting to a strategy class, and those that
 * give the result code for each target and type of bullet. The codes come from paidBy, so the
 * tables can't disagree about them.
 */
import { CSFireTypeTableEnum, CSHitTypeTableEnum } from '../../../../migration/7011/assets/main/tables/records';
import { paidBy } from '../../../../migration/7011/assets/main/tables/records/paid-by';
import { table } from './rows';
import { each } from './targets';

/** For every type of bullet the code of the result whose win is a target's own. */
const results = <Cell>(id: number, cell: (code: string) => Cell) => ({
  bulletType0: cell(paidBy(id, 0)),
  bulletType5: cell(paidBy(id, 5)),
  bulletType6: cell(paidBy(id, 6)),
  bulletType11: cell(paidBy(id, 11)),
  bulletType12: cell(paidBy(id, 12)),
});
/**
 * The bare code in each column, for the two win tables; SymbolAndBulletType wraps the same code in
 * a list.
 */
const one = (id: number) => results(id, (code) => code);

/**
 * Class names are put together from enumeration names: TI_07 becomes TI07HitCSProtocolStrategy.
 * Renaming an entry therefore calls for renaming its class.
 */
export const requests = [
  table(
    'CSFireType',
    {},
    Object.entries(CSFireTypeTableEnum).map(([enumName, id]) => ({
      id,
      enumName,
      className: `${enumName}FireCSProtocolStrategy`,
    })),
  ),
  table(
    'CSHitType',
    {},
    // Nobody has ever said what the fourth would ask for.
    Object.entries(CSHitTypeTableEnum)
      .filter(([name]) => name !== 'TI_04')
      .map(([enumName, id]) => ({
        id,
        enumName,
        name: enumName,
        className: `${enumName.replace('_', '')}HitCSProtocolStrategy`,
      })),
  ),
  table('MasterTotalWin', {}, each(one)),
  table('SlaveTotalWin', {}, each(one)),
  table(
    'SymbolAndBulletType',
    {},
    each((id) => results(id, (code) => [code])),
  ),
  table(
    'SymbolBulletTiMapping',
    { key0: ['TI_07'], key5: ['TI_01'], key6: ['TI_07'], key11: ['TI_07'], key12: ['TI_07'] },
    each({}),
  ),
];

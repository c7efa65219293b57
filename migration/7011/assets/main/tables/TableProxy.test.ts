/*
 * Checks how TableProxy finds rows and map cells, with small tables in place of the package's.
 * Each test fills its own store through filled, reads it with the generated getters, and silences
 * console.error before the lookups that should fail.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AttackModeTableEnum } from './records';
import { TableProxy, type Tables } from './TableProxy';

const filled = (obj: TableProxy['obj']) => {
  const store = new TableProxy();
  store.obj = obj;
  // The constructor has already built the arrays from an empty obj, so they must be built again
  // once obj is set.
  store.injectData();
  return store as Tables;
};

afterEach(() => vi.restoreAllMocks());

const silent = () => vi.spyOn(console, 'error').mockImplementation(() => {});

test('a row is found by its id, also one that was added while the game ran', () => {
  const store = filled({
    SymbolPathPoint: [
      { id: 7, x: 1 },
      { id: 7, x: 2 },
    ],
  });
  expect(store.getSymbolPathPointTableData(7)?.x).toBe(1);
  store.symbolPathPointTableDataArray.push({ id: 10_000, x: 5, y: 6 });
  expect(store.getSymbolPathPointTableData(10_000)?.y).toBe(6);
  const error = silent();
  // Ids are compared with ===, so the text '7' misses the rows whose id is the number 7.
  expect(store.getSymbolPathPointTableData('7' as unknown as number)).toBeNull();
  expect(store.getRoom2FCTableData(3)).toBeNull();
  expect(error.mock.calls.map(([line]) => String(line))).toEqual([
    expect.stringMatching(/\[BaseTableProxy\].*getSymbolPathPointTableData id:7 is not exist/u),
    expect.stringContaining('getRoom2FCTableData id:3 is not exist'),
  ]);
});

test('a cell of a map may come from a later row of the same id, and may be 0', () => {
  const mode = AttackModeTableEnum.ContFireByClickSymbol;
  const store = filled({
    SCSyncAttackModeMap: [
      { id: mode, key0: null },
      { id: mode, key0: 0, key5: 4 },
      { id: mode, key5: 9 },
    ],
  });
  // For key 0 the null is passed over and the 0 kept; for key 5 the second row's 4 comes before
  // the third's 9.
  expect([0, 5].map((key) => store.getSCSyncAttackModeMapTableData(mode, key))).toEqual([0, 4]);
  const error = silent();
  expect(store.getSCSyncAttackModeMapTableData(mode, 11)).toBeNull();
  expect(error).toHaveBeenCalledWith(
    expect.stringContaining(`getSCSyncAttackModeMapTableData key:${mode}_11 is not exist`),
  );
});

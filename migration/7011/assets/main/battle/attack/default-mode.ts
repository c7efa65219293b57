import { DataProxy } from '../../host/DataProxy';
import { AttackModeTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { SeatConfig } from '../seats/SeatData';

/**
 * The machine's own way to shoot takes the place of the one with which everybody begins. Tables and host come in any order:
 * ask again after each.
 */
export function adjustDefaultMode(): void {
  const machine = parseInt(DataProxy.getInstance().machineType, 10);
  const rows = tables().attackModeTableDataArray;
  if (rows.length === 0 || Number.isNaN(machine)) return;
  const mode = Number(tables().getAttackModeDefaultMapTableData(machine, 0) ?? NaN);
  const first = AttackModeTableEnum.OneFireByClickSymbol;
  if (Number.isNaN(mode) || mode === first) return;
  const [own, replaced] = [mode, first].map((id) => rows.find((row) => row.id === id));
  if (!own || !replaced) return console.warn('adjustAttackMode: 無法取得表格資料', own, replaced);
  Object.assign(replaced, { ...own, id: replaced.id, enumName: replaced.enumName });
  const [fort] = own.betLevelFortIDs;
  if (fort !== undefined) SeatConfig.DEFAULT_FORT_ID = fort;
}

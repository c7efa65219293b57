import { BaseSymbolPathTypeEnum, type WaveRow } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { SymbolPathUtil } from '../targets/paths';
import { symbolData, type SymbolData } from '../targets/SymbolData';
import { SLOTS } from './schedule';

interface Slot {
  /** 1 to 6: the last two are for extra bets and holidays. */
  readonly slot: number;
  readonly team: number;
  readonly path: number;
  /** Seconds from the wave's start. */
  readonly at: number;
}

export interface WaveSlots {
  readonly isUseExtraBet: boolean;
  readonly isUseHoliday: boolean;
}

/** Who comes in a wave, and when. */
export function slotsOf(row: WaveRow, { isUseExtraBet, isUseHoliday }: WaveSlots): Slot[] {
  const slots: Slot[] = SLOTS.map((slot) => ({
    slot,
    team: row[`teamID${slot}`],
    path: row[`symbolPathID${slot}`],
    at: row[`elapsedTime${slot}`],
  }));
  if (isUseExtraBet) {
    slots.push({ slot: 5, team: row.teamID_ExtraBet, path: row.symbolPathID_ExtraBet, at: row.elapsedTime_ExtraBet });
  }
  if (isUseHoliday) {
    slots.push({ slot: 6, team: row.teamID_Holiday, path: row.symbolPathID_Holiday, at: row.elapsedTime_Holiday });
  }
  return slots.filter(({ team }) => team > 0);
}

const KINDS = [1, 2, 3, 4] as const;
/** Serial numbers repeat after so many turns, long after those who had them are gone. */
const TURNS = 1_000_000;

/** The members of a team that sets out in a turn. `elapsed`: seconds of the wave so far. */
export function membersOf(
  { slot, team: id, at }: Slot,
  { turn, pathID, elapsed }: { readonly turn: number; readonly pathID: number; readonly elapsed: number },
): SymbolData[] {
  const team = tables().getSymbolTeamTableData(id);
  const course = courseOf(pathID);
  if (!team || !course) return [];
  const kinds = KINDS.map((kind) => team[`symbolID${kind}`]).slice(0, Math.max(1, team.symbolTypeCount));
  return Array.from({ length: team.count }, (_, index) => {
    const tableEntityID = kinds[index % kinds.length]!;
    return symbolData({
      tableEntityID,
      sn: ((turn % TURNS) * 10 + slot) * 100 + index,
      ...course,
      leaderSymbolID: kinds[0]!,
      symbolTeamTableDataID: id,
      index,
      totalCount: team.count,
      elapsedTime: elapsed,
      fcElapsedTime: at,
      logMessage: `symbolID:${tableEntityID},pathID:${pathID}`,
    });
  });
}

type Course = Pick<SymbolData, 'symbolPathEntityID' | 'pathPointArray' | 'moveType' | 'pathLength'>;

/** What a target knows of its path. */
export function courseOf(pathID: number): Course | undefined {
  const moveType = tables().getSymbolPathTableData(pathID)?.type;
  if (moveType === undefined) return undefined;
  SymbolPathUtil.checkAndResetPoint(pathID);
  return {
    symbolPathEntityID: pathID,
    pathPointArray: moveType === BaseSymbolPathTypeEnum.POINT ? pointsOf(pathID) : [],
    moveType,
    pathLength: moveType === BaseSymbolPathTypeEnum.BEZIER ? SymbolPathUtil.calculateTotalLength(pathID) : 0,
  };
}

/** Each heads for the next one. */
function pointsOf(pathID: number): SymbolData['pathPointArray'] {
  const places = SymbolPathUtil.getSymbolPathPointArray(pathID);
  const steps = Math.max(1, places.length - 1);
  return places.map(({ x, y }, index) => ({ x, y, rotation: SymbolPathUtil.calculateRotation(index / steps, pathID) }));
}

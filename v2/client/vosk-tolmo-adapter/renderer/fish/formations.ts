import { fail, isInteger, requireValue } from '../../../../src/primitives';
import type { VoskFishBlock } from '../../../../src/vosk/records';
import type { FormationRow, FormationTable } from '../../hosted/game';
import type { HostedRoom } from '../room/HostedRoom';

/** Paths of formation fish are numbered from here on, a thousand for each formation. */
const FIRST_PATH = 700_000;
const PATHS = 1000;

/** The fish of a formation, as the game knows them. Game 14003 keeps its table on the page. */
export function formationRows(room: HostedRoom, formationId: number): readonly FormationRow[] {
  const table =
    room.game === 14003
      ? (globalThis as { FB_FISH_FORMATION?: FormationTable }).FB_FISH_FORMATION
      : room.ownScript<FormationTable>('FishFormation');
  const rows = table?.[formationId]?.Formation;
  requireValue(Array.isArray(rows), 'VOSK_SOURCE_FORMATION_REQUIRED');
  return rows as FormationRow[];
}

/** Which fish of its formation this one is. */
export const rowIndex = ({ pathId }: VoskFishBlock, formationId: number): number =>
  pathId - FIRST_PATH - formationId * PATHS;

export function requireRow(rows: readonly FormationRow[], index: number, code: string): FormationRow {
  return isInteger(index) && index < rows.length ? rows[index]! : fail(code);
}

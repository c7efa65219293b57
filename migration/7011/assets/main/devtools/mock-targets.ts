/* Targets that come because a developer wants them. */
import { SeatProxy } from '../battle/seats/SeatProxy';
import { symbolData } from '../battle/targets/SymbolData';
import { FlowControlProxy } from '../battle/waves/FlowControlProxy';
import { courseOf } from '../battle/waves/teams';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import { getTargetInfo, readSyncs } from '../protocol/sync';
import { tables } from '../tables/TableProxy';
import { numberOf } from './ControlPanel';
import { DeveloperSettings } from './settings';

/** `elapsedTime`: seconds for which it has been on its way. */
function sendTarget(id: number, { sn, path, elapsedTime = 0 }: { sn: number; path: number; elapsedTime?: number }) {
  const logMessage = `symbolID:${id},pathID:${path}`;
  const target = symbolData({ tableEntityID: id, sn, ...courseOf(path), elapsedTime, logMessage });
  FlowControlProxy.getInstance().createSymbol(target);
}

/** "3-12": the target of row 3, on path 12 where that is in use. */
export function playSymbol(text: string): void {
  const [id, wanted] = text.split('-').map(Number);
  const row = tables().getMockSymbolTableData(id!);
  if (!row) return;
  const { symbolID } = JSON.parse(row.text) as { readonly symbolID: number };
  const isUsed = wanted !== undefined && tables().getSymbolPathTableData(wanted)?.isUse;
  sendTarget(symbolID, { sn: 1 + Math.floor(Math.random() * 10_000), path: isUsed ? wanted : row.pathID });
}

const FRAMES = 60;
/** Of a target that doesn't swim along a curve. */
const USUAL_SECONDS = 5;

function secondsToMiddle(id: number, path: number): number {
  const length = courseOf(path)?.pathLength;
  return length ? length / 2 / tables().getSymbolTableData(id)!.speed / FRAMES : USUAL_SECONDS;
}

/** Milliseconds for which a target is seen before it is hit. */
const SEEN = 500;

/** Lets the own player hit a target that comes for it. What he has stays as the server says. */
export function playSync(text: string): void {
  const own = SeatProxy.getInstance().getSelfSeatData();
  const row = tables().getMockSCSyncTableData(numberOf(text));
  if (!row || !own) return;
  const [told] = readSyncs(`[${row.text}]`, Date.now(), undefined);
  const sync = { ...told!, isSelf: true, playerId: own.playerId, creditBalance: own.serverCreditCent };
  const { targetId, targetSN } = getTargetInfo(sync);
  const elapsedTime = secondsToMiddle(targetId, row.pathID);
  sendTarget(targetId, { sn: targetSN, path: row.pathID, elapsedTime });
  setTimeout(() => {
    DeveloperSettings.onHit(sync);
    ProtocolProxy.getInstance().scSync = sync;
  }, SEEN);
}

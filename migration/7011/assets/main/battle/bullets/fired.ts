import type { Vec3 } from '../../../../../../hosted/engine';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import type { FeatureBulletInfoProtocolData, JackpotValues } from '../../protocol/requests';
import { BulletTableEnum } from '../../tables/records/bullets';
import { tables } from '../../tables/TableProxy';
import type { SeatData } from '../seats/SeatData';
import { SymbolProxy } from '../targets/SymbolProxy';
import type { BulletData } from './BulletData';

/** These fly straight on and hit what they meet. All others fly after the target that they were fired at. */
const FREE: ReadonlySet<number> = new Set([
  BulletTableEnum.NormalBullet,
  BulletTableEnum.BazookaBullet,
  BulletTableEnum.BGBullet,
]);

const HALF_TURN = 180;

/** What a shot is made of that the player pays for. */
export function paidInfo(bulletType: number, credit: number, rtp?: number): FeatureBulletInfoProtocolData {
  const name = tables().getBulletTypeTableData(bulletType)?.name ?? '';
  return { bulletType: name, credit, ...(rtp !== undefined && { rtp }) };
}

interface Barrel {
  readonly rotation: number;
  readonly startPos: Vec3;
  /** What it is made of where it was won. */
  readonly won: FeatureBulletInfoProtocolData | undefined;
}

/** The bullet that the server tells of. */
export function firedBullet(fire: SCFireProtocolData, seat: SeatData, { rotation, startPos, won }: Barrel): BulletData {
  const { iBet, iBulletID, iBulletType, iTargetSN, isSelf, rtp, sExtraData } = fire;
  const { attackMode = seat.attackModeTableEnum, bundleID = -1, odds = 0 } = sExtraData;
  // The player may have changed his cannon since he has fired.
  const fortTableID = tables().getAttackModeTableData(attackMode)?.betLevelFortIDs[seat.betLevel] ?? seat.fortID;
  const isFree = FREE.has(tables().getFortTableData(fortTableID)?.bulletID ?? 0);
  const targetNode = isFree ? undefined : SymbolProxy.getInstance().getObjectBySN(iTargetSN);
  const { grand, major, mini } = sExtraData as Partial<JackpotValues>;
  return {
    self: isSelf,
    fortTableID,
    startPos,
    bulletID: iBulletID,
    bulletType: iBulletType,
    playerID: seat.playerId,
    betCent: iBet,
    attackModeEnum: attackMode,
    bulletInfo: won ?? paidInfo(iBulletType, iBet, rtp),
    bundleID,
    targetNode,
    rotation: targetNode ? rotation + HALF_TURN : rotation,
    odds: [odds],
    grand,
    major,
    mini,
  };
}

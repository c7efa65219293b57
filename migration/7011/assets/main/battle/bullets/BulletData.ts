import type { Node, Vec3 } from '../../../../../../hosted/engine';
import type { FeatureBulletInfoProtocolData, JackpotValues } from '../../protocol/requests';

/** One shot. Amounts are thousandths of a credit. */
export interface BulletData extends Partial<JackpotValues> {
  readonly self: boolean;
  /** The cannon's row, which names the bullet's. */
  readonly fortTableID: number;
  /** In the world: where the barrel ends. */
  readonly startPos: Readonly<Vec3>;
  /** The packed number under which the server knows it. */
  readonly bulletID: number;
  readonly bulletType: number;
  readonly playerID: number;
  readonly betCent: number;
  readonly attackModeEnum: number;
  readonly bulletInfo: FeatureBulletInfoProtocolData;
  /** -1 for none. */
  readonly bundleID: number;
  /** It flies after this target and hits no other. */
  readonly targetNode: Node | undefined;
  /** Degrees about the vertical axis. One that follows a target looks along z then; all others along -z, as cannons do. */
  readonly rotation: number;
  readonly odds: readonly number[];
}

export interface BulletRecycleData {
  readonly playerId: number;
  readonly bulletType: number;
}

const BY_SEAT = 100_000;
const BY_TYPE = 1000;

/** A bullet's number holds its seat, its type and its serial number: 2 05 037. */
export const BulletUtil = {
  getBulletID: (seat: number, bulletType: number, serial: number): number =>
    seat * BY_SEAT + bulletType * BY_TYPE + serial,
  getBulletNumber: (id: number): number => id % BY_TYPE,
  getSeatIDByBulletID: (id: number): number => Math.floor(id / BY_SEAT),
  getBulletTypeEnumByBulletID: (id: number): number => Math.floor((id % BY_SEAT) / BY_TYPE),
};

/*
 * Sends five coins from the target of a hit to a bowl, each as its own play event. The coins share
 * one group that counts down as they finish, and their table row is all that later tells which
 * bowl they were for, so `TABLE` is read in both directions.
 */
import type { Vec3 } from '../../../../../../hosted/engine';
import { notify } from '../../framework/mvc';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { Coin3DTableEnum } from '../../tables/records';
import { Coin3DEvent, type Coin3DConfig, type Coin3DData } from '../events';
import { Coin3DProxy } from '../kinds';
import { targetPoint } from '../selections';
import type { Side } from './outcome';

const TABLE: Readonly<Record<Side, number>> = {
  blue: Coin3DTableEnum.JuBaoPenBlue,
  green: Coin3DTableEnum.JuBaoPenGreen,
};
const COUNT = 5;
/** Seconds, and units of the sea. */
const FLIGHT = { elapsedTime: 0, flingTime: 0.5, landStop: 0.1, recycleTime: 0.6, height: 90, distance: 60 };

/** Coins fly from what was hit into a bowl. Whether any do: `sideFilledBy` knows the last of them. */
export function flyToBowl(sync: SCSyncProtocolData, side: Side, endPoint: Vec3 | undefined): boolean {
  const beginPoint = targetPoint(sync);
  // Nothing has been sent at this point, so after `false` no last coin will ever be reported.
  if (!beginPoint || !endPoint || !Coin3DProxy.getInstance().activity) return false;
  const { playerId, isSelf } = sync;
  const tableEntityID = TABLE[side];
  const config: Coin3DConfig = { strategy: 'Gold', id: tableEntityID, count: COUNT, isJuBaoPen: true, ...FLIGHT };
  // One object for all five: `BaseFXCoin3DComponent` lowers `left` as each coin completes and
  // reports the last at 0. With a group per coin, `left` would stop at 4.
  const group = { left: COUNT };
  for (let index = 1; index <= COUNT; index++)
    notify(Coin3DEvent.PLAY, {
      tableEntityID,
      playerId,
      isSelf,
      beginPoint,
      endPoint,
      index,
      count: COUNT,
      config,
      group,
      playSound: index === 1,
      extra: { config, syncData: sync },
    } satisfies Coin3DData);
  return true;
}

/**
 * Undefined for coins of any other row, such as those that fly to a cannon.
 */
export const sideFilledBy = ({ tableEntityID }: Coin3DData): Side | undefined =>
  (Object.keys(TABLE) as Side[]).find((side) => TABLE[side] === tableEntityID);

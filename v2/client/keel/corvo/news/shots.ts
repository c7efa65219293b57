/*
 * Turns the launch and the end of a shot into public messages for the page. A launch by another
 * player is kept in the projection's memory under session and sequence number, and the end finds
 * the record by the same key and removes it. The record is handed back with the end message, so
 * that the caller still knows which bullet hit after the memory has let it go.
 */
import { extraBetCode, isExtraBetMode, type ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { corvoAngle } from '../../../../src/mirror-corvo/geometry';
import { GAUSS_BULLET, type FireExtension, type FireRow } from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import { fail, isInteger } from '../../../../src/primitives';
import { shotKey } from '../../../../src/projection/shot-key';
import type { CorvoShotRecord } from '../memory';
import { publicMessage } from '../projection';
import { isOwn, owner, type News } from './news';

export const fireExtension = (mode: ExtraBetMode, freeCount: number): string =>
  JSON.stringify({
    freeCount,
    isExtraBet: mode !== 1,
    extraBetBulletType: extraBetCode(mode),
  } satisfies FireExtension);

/** Another player's shot. The own one was answered when it was fired. */
export function shotLaunch(news: News): MirrorCorvoMessage[] {
  if (isOwn(news)) return [];
  const { event, player, projection } = news;
  const { power = Number.NaN, free, bulletType, direction, freeCount = 0, sessionId, shotSeq = 0 } = event;
  const mode = event.extraBetMode ?? event.corvoExtraBetMode ?? 1;
  // Without a basis the bet is the stake divided by the mode, so 15000 at mode 3 gives 5000. If
  // the power is missing too, NaN fails the integer check below, as does 10 at mode 1.5.
  const totalBet = event.basisPower ?? power / mode;
  if (!isExtraBetMode(mode) || !isInteger(totalBet) || !direction) return fail('MIRROR_CORVO_REMOTE_SHOT');
  const { seat } = player;
  // Seat 1 and shot 41 make the id r1_41. A free shot counts as gauss whatever its bullet type
  // says.
  const shot: CorvoShotRecord = {
    bulletID: `r${seat}_${shotSeq}`,
    bulletType: free || String(bulletType) === GAUSS_BULLET ? GAUSS_BULLET : extraBetCode(mode),
    totalBet,
    stakeUnits: power,
    extraBetMode: mode,
    fortAngle: corvoAngle(seat, direction),
    lockFishID: '',
    seq: shotSeq,
  };
  projection.memory.shots.set(shotKey(sessionId, shotSeq), shot);
  const { bulletID, fortAngle, lockFishID } = shot;
  const extension = fireExtension(mode, freeCount);
  const row: FireRow = {
    location: seat,
    bulletID,
    bulletType: shot.bulletType,
    totalBet,
    fortAngle,
    lockFishID,
    extension,
  };
  return [publicMessage('EV_SG_FIRE', { entity: [row] })];
}

/** The end of a shot's flight, told once; the shot that it was goes with it. */
export function shotEnd(news: News): { shot: CorvoShotRecord | undefined; told: MirrorCorvoMessage[] } {
  const { event, projection } = news;
  const { shots } = projection.memory;
  const key = shotKey(event.sessionId, event.shotSeq);
  const shot = shots.get(key);
  // An unknown shot, or one whose end was told before, yields no message, so a repeated end stays
  // silent.
  if (!shot) return { shot, told: [] };
  shots.delete(key);
  const { gauss, refundCost } = event;
  const isRefilled = shot.bulletType === GAUSS_BULLET && gauss?.phase === 'grant' && (gauss.addedFreeCount ?? 0) > 0;
  const { bulletID } = shot;
  const end = {
    ...owner(news),
    bulletID,
    refund: refundCost !== undefined,
    ...(isRefilled && { continueGauss: true }),
  };
  return { shot, told: [publicMessage('V2_BULLET_END', end)] };
}

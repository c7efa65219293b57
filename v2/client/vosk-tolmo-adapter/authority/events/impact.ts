/*
 * Shows what a shot has struck, as a plain hit or, for the range levels, as a strike on an area.
 * The aim, the hit rows, the awards and the owner of any welfare are checked before the projectile
 * is settled, so a refused impact leaves its shot waiting. After the showing the shot is landed,
 * and its key is settled as well if welfare was paid. Refunds use the same strike display, with no
 * hits.
 */
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { displayBalance, finite, rangeAim } from '../../../../src/vosk/bridge';
import { isRangeLevel } from '../../../../src/vosk/weapons';
import type { HitRow } from '../../renderer/TolmoRenderer';
import { checkImpactAwards } from '../awards/impact-awards';
import type { AdapterParts } from '../parts';
import { hitRows } from '../shots/hit-rows';
import { shotKey, type Shot } from '../shots/Shots';
import type { Happening, Teller } from './happening';

export const tellImpact: Teller = (parts, happening) => {
  const { room, fish, shots } = parts;
  const { event, weapon, presentation } = happening;
  const key = shotKey(event);
  if (shots.isSettled(key)) return;
  // An impact needs the shot that its launch stored, for its local id, seat, level and aim.
  const shot = shots.get(key) ?? fail('VOSK_IMPACT_BEFORE_LAUNCH');
  const { hits: told = [], reward = '0' } = event;
  requireValue(Array.isArray(told), 'VOSK_HITS');
  const aim = isRangeLevel(room.gameType, weapon) ? strikeAim(happening, shot) : undefined;
  const hits = hitRows(parts, told as Fields[]);
  const total = displayBalance(reward);
  const { cost } = room.weapon(weapon);
  const { basePoint = '0' } = presentation;
  const isWelfare = checkImpactAwards(room, fish, { told, hits, cost, basePoint, total, isFree: event.free === true });
  if (isWelfare) requireOwnShot(happening, shot);
  room.renderer.settleProjectile(shot.localId);
  if (aim) tellStrike(parts, happening, shot, aim, hits, total);
  else tellHits(parts, happening, shot, hits, total);
  shots.land(key);
  // From now on a launch or impact with this key is ignored. Without this, an impact that came
  // again would fail for want of its shot.
  if (isWelfare) shots.settle(key);
};

/** A strike falls where it was launched at. */
function strikeAim({ event, seat, weapon }: Happening, shot: Shot): Point {
  const aim = rangeAim(event.aim);
  requireValue(shot.seat === seat && shot.weaponLevel === weapon, 'VOSK_RANGE_PROJECTILE_IDENTITY');
  // The coordinates must match exactly. A shot that was stored without an aim takes whatever aim
  // the impact gives.
  const isSame = !shot.aim || (shot.aim.x === aim.x && shot.aim.y === aim.y);
  requireValue(isSame, 'VOSK_RANGE_AIM_MUTATION');
  return aim;
}

/** Welfare goes to the very player who has fired. */
function requireOwnShot({ seat, weapon, member, updates }: Happening, shot: Shot): void {
  // The test for undefined matters: a shot and a member that both lack a player id would otherwise
  // count as the same player.
  const isOwn = shot.playerId !== undefined && shot.playerId === member?.playerId;
  const isShot = shot.seat === seat && shot.weaponLevel === weapon;
  requireValue(isOwn && isShot, 'VOSK_WELFARE_PROJECTILE_IDENTITY');
  requireValue(
    updates.some((row) => row.seat === seat),
    'VOSK_AUTHORITATIVE_BALANCE_REQUIRED',
  );
}

/**
 * Spreading the false of a missing base point adds no field, while a base point of '0' still adds
 * bp.
 */
const basePointOf = ({ presentation: { basePoint } }: Happening) =>
  basePoint != null && { bp: displayBalance(basePoint) };

function tellHits(
  { room }: AdapterParts,
  happening: Happening,
  { localId: bulletId }: Shot,
  hits: readonly HitRow[],
  totalReward: number,
): void {
  const { seat, credit } = happening;
  // With no fish struck there is no hit to tell, so the bullet is only recycled. The caller lands
  // the shot in either case.
  if (hits.length === 0) return room.renderer.recycleBullet(bulletId);
  room.renderer.hit({ seat, bulletId, hits, totalReward, source: { p: credit, ...basePointOf(happening) } });
}

/** Shows a strike of 38002's upper cannons, be it at nothing. */
export function tellStrike(
  { room }: AdapterParts,
  happening: Happening,
  { localId: id, weaponLevel: wt, rotation = 90 }: Shot,
  { x, y }: Point,
  hits: readonly HitRow[],
  w: number,
): void {
  const { event, seat: s, credit: p, presentation } = happening;
  const r = finite(event.rotation ?? presentation.rotation ?? rotation, -360, 360);
  // A fish that was struck but not captured gets a multiple of 0. The source is spread last, so
  // its fields win over id and r.
  const hs = hits.map(({ localId, captured, rate, source }) => ({ id: localId, r: captured ? rate : 0, ...source }));
  room.renderer.rangeHit({ s, id, wt, w, p, r, x, y, hs, ...basePointOf(happening) }, hits);
}

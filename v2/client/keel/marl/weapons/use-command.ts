/*
 * Matches a game's weapon request to a held weapon and translates it into the authority's use
 * operation. A matching request names the weapon's symbol and token and has a valid life. The
 * angle, the seat and, for symbols 52 and 53, the bombs or the target fish are then read from it,
 * and a bad value throws before a command exists. The exported point reader instead returns
 * nothing for bad input, which the command turns into an error.
 */
import { aimPoint } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlWorldDescriptor } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { areBombPoints, mirrorMarlWeaponSymbol } from '../../../../src/mirror-marl/weapons';
import { fail, isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import type { FeatureCommand } from '../../../../src/records/room-packet';
import { isWeaponLife, readAngle, readToken, type WeaponEntry } from './entry';
import { readId } from './grant';

export interface BombPoint extends Point {
  angle: number;
}

/** The authority operation that uses a weapon. */
export type MarlWeaponCommand = FeatureCommand<'marl-weapon-use'>;

export interface WeaponAim {
  readonly body: Fields;
  readonly operationId: unknown;
  readonly world: MirrorMarlWorldDescriptor;
  readonly seat: number;
}

const MAX_BOMB_ANGLE = 360;
/**
 * One to fifteen digits without a leading zero: "4" passes, "0" and "04" don't. Fifteen digits
 * stay within the integers that a number holds exactly.
 */
const TARGET = /^[1-9][0-9]{0,14}$/;

/** Whether the game speaks of this very weapon. */
export function namesWeapon(sourceId: MarlSourceId, { grant, token }: WeaponEntry, body: Fields): boolean {
  const { weapon, weapon_type: wireType } = body;
  return (
    isRecord(weapon) &&
    mirrorMarlWeaponSymbol(sourceId, Number(wireType)) === grant.symbolId &&
    isWeaponLife(weapon.lifeTime) &&
    readToken(weapon.bulletid) === token
  );
}

/** Turns the game's request into the operation; its checks are those of the games' own server. */
export function useCommand({ grant }: WeaponEntry, { body, operationId, world, seat }: WeaponAim): MarlWeaponCommand {
  // The cast checks nothing: the weapon must be a record already, which namesWeapon establishes.
  const weapon = body.weapon as Fields;
  const bearing = readAngle(weapon.angel);
  // A seat outside 0 to 3 gives no base, so one error covers a bad seat, a missing cannon and
  // coordinates that aren't finite.
  const base = isInteger(seat, 0, 3) ? world.cannon?.seats?.[seat] : undefined;
  requireValue(Number.isFinite(base?.x) && Number.isFinite(base?.y), 'MARL_WEAPON_CANNON');
  const aim = aimPoint(world, seat, bearing);
  return {
    kind: 'marl-weapon-use',
    grantId: grant.grantId,
    ruleVersion: grant.ruleVersion,
    operationId: readId(operationId),
    aimX: aim.x,
    aimY: aim.y,
    ...(grant.symbolId === 52 && { points: readBombs(weapon.bomb) }),
    ...(grant.symbolId === 53 && { targetFishId: `fish_${readTarget(weapon.fish_id)}` }),
  };
}

function readTarget(fishId: unknown): string {
  const target = String(fishId);
  return TARGET.test(target) ? target : fail('MARL_WEAPON_TARGET');
}

function readBombs(bombs: unknown): BombPoint[] {
  const agrees = ({ angle, angel }: Fields) => angle === undefined || angel === undefined || angle === angel;
  const points = readBombPoints(bombs);
  requireValue(points && areBombPoints(points), 'MIRROR_MARL_CHAIN_POINT');
  // This must follow readBombPoints, which rules out entries that aren't records; destructuring a
  // null bomb here would throw a plain TypeError.
  requireValue((bombs as Fields[]).every(agrees), 'MIRROR_MARL_CHAIN_POINT');
  return points;
}

/** Points with their angles, which the games call "angel"; nothing when one of them isn't sound. */
export function readBombPoints(bombs: unknown): BombPoint[] | undefined {
  if (!Array.isArray(bombs)) return undefined;
  const points = bombs.map((bomb: unknown) => {
    const { x, y, angel, angle } = isRecord(bomb) ? bomb : {};
    return { x, y, angle: angel ?? angle } as BombPoint;
  });
  // Number.isFinite converts nothing, so the text "10" fails, as do the undefined members of an
  // entry that wasn't a record. Angles may run from -360 to 360, and an empty list passes here.
  const isSound = ({ x, y, angle }: BombPoint) =>
    [x, y, angle].every(Number.isFinite) && Math.abs(angle) <= MAX_BOMB_ANGLE;
  return points.every(isSound) ? points : undefined;
}

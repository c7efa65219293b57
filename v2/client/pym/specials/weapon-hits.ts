import type { SceneNode } from '../../../../engine/index';
import { packRow, type PackRow } from '../../../src/pym/capture/dispatch';
import type { Point } from '../../../src/records/geometry';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import type { ImpactBody } from '../../battle-base/records';
import { dragonData, dragonSourceFigure } from '../art';
import { enlarge } from '../cannons/enlarge';
import { PYM_NATIVE_WORLD_SCALE } from '../cannons/PymNativeCannonRules';
import { timedArt, type TimedArt } from '../cannons/timed-art';
import { fixedWeapon } from '../weapons/PymWeaponPresentation';
import { pymWeaponEffects } from '../weapons/weapon-effects';

const OTHERS_ALPHA = 0.5;

/** What a weapon with fixed art shows where it hits: the pack's tables tell it by the row of an effect. */
function fixedHit(row: number | undefined, own: boolean): TimedArt[] {
  const tables = dragonData();
  const effect = packRow(tables, 'Effect', row);
  const [fxId] = (effect?.dragonBonesFXIDArray ?? []) as readonly number[];
  const fx = packRow(tables, 'DragonBonesFX', fxId);
  const display = packRow(tables, 'DragonBones', fx?.dragonBonesDataID);
  if (!effect || !fx || !display) return [];
  const rows: readonly PackRow[] = [effect, fx];
  if (!own && rows.some(({ isShowByOther }) => !isShowByOther)) return [];
  const figure = dragonSourceFigure(display as unknown as PymDisplayRecord);
  if (!figure.label) {
    figure.dispose();
    return [];
  }
  enlarge(figure.node, PYM_NATIVE_WORLD_SCALE * (typeof fx.scale === 'number' ? fx.scale : 1));
  if (!own && rows.some(({ isAlphaByOther }) => isAlphaByOther)) figure.node.alpha = OTHERS_ALPHA;
  return [timedArt(figure, 0)];
}

/** Where a special shot has touched something, and whether it ended there. A shot ends once, whatever it touches then. */
export function specialHits({ impacts, mechanic }: ImpactBody['combat']): (Point & { ends: boolean })[] {
  const ended = mechanic.endedProjectileIds ?? [];
  const seen = new Set<string>();
  return impacts.flatMap(({ x, y, projectileId }) => {
    // Only 7004 says which shot a point belongs to; elsewhere an impact tells of one.
    const id = projectileId ?? (ended.length === 1 ? ended[0]! : '');
    const ends = ended.includes(id);
    if (ends && seen.has(id)) return [];
    seen.add(id);
    return [{ x, y, ends }];
  });
}

/** Begins the effects of a special shot at a point of the field. */
export function showHit(
  field: SceneNode,
  { x, y }: Point,
  { pack, type, ends, own }: { pack: number; type: number; ends: boolean; own: boolean },
): TimedArt[] {
  const fixed = fixedWeapon(pack, type);
  const effects = fixed ? fixedHit(fixed.hitEffect, own) : pymWeaponEffects(pack, type, ends, own);
  for (const { node } of effects) field.add(node).at(x + node.x, y + node.y);
  return effects;
}

import { packRow } from '../../../src/pym/capture/dispatch';
import { dragonSourceFigure, dragonTables, packDisplay, type PymFigure } from '../art';
import { captureRow } from '../captures/rows';
import { GUN_LABELS, PLAIN_LABELS } from '../weapons/weapon-rows';
import type { FortLabels } from './FortBody';
import type { PymFortEntry, PymNetRow } from './PymNativeCannonSource';

/** An ordinary cannon, or what belongs to it, as the pack's row of that number draws it. */
export const packFigure: typeof dragonSourceFigure = (ours, label) => dragonSourceFigure(packDisplay(ours), label);

/** What the figure calls its animations: the pack's own table says it, else the words that it has. */
export function fortLabels(figure: PymFigure, fort: FortLabels & { readonly id: number }): FortLabels {
  const own = packRow(dragonTables(), 'Fort', fort.id) as Partial<FortLabels> | undefined;
  const named = [{ ...fort, ...own }, fort, PLAIN_LABELS, GUN_LABELS];
  return named.find(({ idleLabelName }) => figure.has(idleLabelName)) ?? fort;
}

type Net = Pick<PymNetRow, 'db' | 'delayMs'> & { readonly animation: string | undefined; readonly scale: number };

/** The nets that a cannon casts. The pack's own effect lists them. */
export function packNets({ bullet, net }: Pick<PymFortEntry, 'bullet' | 'net'>): readonly Net[] {
  const tables = dragonTables();
  const effect = captureRow(tables, 'Effect', bullet.netEffectID);
  const own = (effect?.dragonBonesFXIDArray ?? []).flatMap((id, i) => {
    const fx = captureRow(tables, 'DragonBonesFX', id);
    const db = captureRow(tables, 'DragonBones', fx?.dragonBonesDataID);
    const delayMs = effect?.dragonBonesFXElapsedTimeArray?.[i] ?? 0;
    return fx && db ? [{ db, delayMs, animation: fx.animationName, scale: fx.scale ?? 1 }] : [];
  });
  if (own.length > 0) return own;
  return net.map(({ db, fx, delayMs }) => ({
    db: packDisplay(db),
    delayMs,
    animation: fx.animationName,
    scale: fx.scale,
  }));
}

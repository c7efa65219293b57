import { orGap } from '../../../kit/package/or-gap';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { VoskClip } from '../../../kit/picture/clip-art';
import { loadVoskPrefabVisual } from '../prefab/prefab-visual';
import type { VisualOptions } from '../prefab/visual-options';

/** By key: a prefab, and which part of it in which motion. */
export type VisualRows = Readonly<Record<string, readonly [prefab: string, options?: VisualOptions]>>;

/** Reads what a room can do without. What fails is left out and told in the gaps. */
export async function readVisuals(
  source: VoskSourceArt,
  rows: VisualRows,
  gaps: string[],
): Promise<Map<string, VoskClip>> {
  const visuals = Object.entries(rows).map(async ([key, [prefab, options]]) => {
    const what = options?.root ? `${prefab}/${options.root}` : prefab;
    const clip = await orGap(gaps, what, loadVoskPrefabVisual(source, prefab, options));
    return clip ? [[key, clip] as const] : [];
  });
  return new Map((await Promise.all(visuals)).flat());
}

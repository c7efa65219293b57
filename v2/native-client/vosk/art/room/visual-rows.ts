import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import type { VisualOptions } from '../../../kit/prefab/visual-options';

/** By key: a prefab, and which part of it in which motion. */
export type VisualRows = Readonly<Record<string, readonly [prefab: string, options?: VisualOptions]>>;

/** Reads what a room can do without. What fails is left out and told in the gaps. */
export async function readVisuals(source: VoskSourceArt, rows: VisualRows): Promise<Map<string, ClipArt>> {
  const visuals = Object.entries(rows).map(async ([key, [prefab, options]]) => {
    const what = options?.root ? `${prefab}/${options.root}` : prefab;
    const clip = await source.optional(what, loadPrefabVisual(source, prefab, options));
    return clip ? [[key, clip] as const] : [];
  });
  return new Map((await Promise.all(visuals)).flat());
}

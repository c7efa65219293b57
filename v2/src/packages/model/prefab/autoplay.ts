import { readVoskChannels, type VoskChannels } from '../../clip';
import type { BinaryLoader, OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import { readM7011Ccon } from '../motion/container';

/** Keyed curves that move a model's nodes as long as it is seen. */
export interface Autoplay {
  readonly channels: VoskChannels;
  /** Seconds. */
  readonly duration: number;
}

/** Fish of the first family whose clips nothing in their prefabs names. */
const CLIPS: Readonly<Record<string, string>> = {
  'prefab/fish/3d/fish_20': '9eehDthppCsIn0gqDIuM2x',
  'prefab/fish/3d/fish_22': '5adN+3Ww9Es7NyzWSgV140',
};

export async function readAutoplay(
  source: OriginalAssetSource,
  readBinary: BinaryLoader,
  { path, bundle }: OriginalAssetRef,
): Promise<Autoplay | undefined> {
  const id = CLIPS[path];
  if (!id) return undefined;
  const file = source.animationFile?.(id, bundle);
  if (!file) throw new Error('missing autoplay clip');
  const bytes = await readBinary(file);
  const { duration, document } = readM7011Ccon(bytes);
  const channels = readVoskChannels(bytes, document, true);
  if (!channels.size) throw new Error('empty autoplay clip');
  return { channels, duration };
}

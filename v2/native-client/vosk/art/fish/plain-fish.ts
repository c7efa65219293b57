import type { VoskSourceArt } from '../package/VoskSourceArt';
import { type ClipArt, sequence } from '../../../kit/picture/clip-art';
import type { VoskFishClips } from './fish-clips';

const FPS = 15;

/** Where a game has its swim and hurt clips, and what becomes of them. */
export interface PlainFishLook {
  /** Folder and first word of the clips' names. */
  readonly clips: string;
  change?(clip: ClipArt, name: string): ClipArt;
}

/**
 * A fish that is one row of pictures: from its clips, or else from the loose pictures. Nothing where the package has
 * neither.
 */
export async function readPlainFish(
  source: VoskSourceArt,
  name: string,
  { clips, change = (clip) => clip }: PlainFishLook,
): Promise<VoskFishClips | undefined> {
  const [swim, hurt] = [`${clips}${name}_swim`, `${clips}${name}_hurt`];
  const isClip = (path: string) => source.has(path, 'cc.AnimationClip');
  if (isClip(swim)) {
    // A fish can do without its hurt clip.
    const read = async (path: string) => change(await source.clip(path), name);
    return { swim: await read(swim), hit: isClip(hurt) ? await source.optional(hurt, read(hurt)) : undefined };
  }
  const pictures = source.matching('cc.SpriteFrame', new RegExp(`/f_${name}_swim(?:_\\d+)?$`));
  return pictures.length ? { swim: change(await sequence(source, pictures, FPS), name) } : undefined;
}

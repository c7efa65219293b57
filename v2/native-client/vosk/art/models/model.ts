import type { Texture } from '../../../../../engine/index';
import type { M7011MeshPart } from '../../../../src/packages/model';
import type { VoskSourceArt } from '../package/VoskSourceArt';

/** A part of a model with its pictures. Shared by all who show it. */
export interface VoskTexturedPart extends M7011MeshPart {
  readonly texture: Texture;
  /** Light that runs over it. */
  readonly waveTexture?: Texture;
}

/** Which frame of its clip shows at an age in ms. */
export const frameAt = ({ skin, motion }: M7011MeshPart, ms: number): number => (skin ?? motion)?.frame(ms) ?? 0;

/** The part's points at a frame of its clip. Kept and shared. */
export const pointsAt = ({ skin, motion, points }: M7011MeshPart, frame: number): Float32Array =>
  (skin ?? motion)?.points(frame) ?? points;

/** Clips give red, green and blue as light: the eye sees the root of it. Alpha stays. */
export const asSeen = (share: number, component: number): number =>
  component < 3 ? Math.sqrt(Math.max(0, share)) : share;

/** The part's colour at a frame of its clip: its material's, where no clip changes it. */
export const colorAt = ({ motion, surface }: M7011MeshPart, frame: number): number[] =>
  motion?.color(frame)?.map(asSeen) ?? [...(surface?.color ?? [1, 1, 1, 1])];

/** The parts of a model by the clip that moves them. What is played as long as nothing else is goes by "default", too. */
export type VoskModel = ReadonlyMap<string, readonly VoskTexturedPart[]>;

export const DEFAULT_CLIP = 'default';

/** Adds a part's pictures. Those that run over their surface begin again at their edges. */
export async function withTextures(
  source: VoskSourceArt,
  part: M7011MeshPart,
  repeats = part.scroll !== undefined,
): Promise<VoskTexturedPart> {
  const [texture, waveTexture] = await Promise.all([
    repeats ? source.surface(part.image) : source.texture(part.image),
    part.wave && source.surface(part.wave.image),
  ]);
  return { ...part, texture, ...(waveTexture && { waveTexture }) };
}

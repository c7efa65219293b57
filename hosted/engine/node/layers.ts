import { LAYERS } from '../../../v2/src/packages/layers';

/** Which cameras see a node, one bit each: the engine's own, and those that a game's settings add. */
export const Layers: typeof LAYERS & Record<string, number> = { ...LAYERS };

export interface CustomLayer {
  readonly name: string;
  /** From 0 to 19. */
  readonly bit: number;
}

export function addLayers(layers: readonly CustomLayer[]): void {
  for (const { name, bit } of layers) if (!Object.hasOwn(LAYERS, name)) Layers[name] = 1 << bit;
}

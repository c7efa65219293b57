import type { M7011MeshPart } from '../../../v2/src/packages/model';

/** Kinds of parts in the depth pass, for the panel that hides one kind at a time. */
export type DepthLayer =
  | 'base3d'
  | 'background'
  | 'attached'
  | 'flow'
  | 'beam'
  | 'dynamic'
  | 'coins'
  | 'bowl'
  | 'shadow';

/** What the panel can hide: one kind of part, or whole groups of the room's layers. */
export type HiddenGroup = DepthLayer | 'all3d' | 'all2d' | 'allscene' | 'overlay2d';

declare const TIDEWYN_7011_LAYER_DIAGNOSTIC: unknown;

/** Only in builds made for it. */
export const DIAGNOSTIC =
  typeof TIDEWYN_7011_LAYER_DIAGNOSTIC !== 'undefined' && TIDEWYN_7011_LAYER_DIAGNOSTIC === true;

let hidden: HiddenGroup | undefined;

export const hiddenGroup = (): HiddenGroup | undefined => hidden;

export function hideGroup(group: HiddenGroup | undefined): void {
  hidden = group;
}

export const m7011LayerShown = (layer: DepthLayer | undefined): boolean =>
  !DIAGNOSTIC || layer === undefined || layer !== hidden;

export const m7011DepthOutputShown = (): boolean => !DIAGNOSTIC || (hidden !== 'all3d' && hidden !== 'allscene');

const SURFACE_LAYERS: Partial<Record<string, DepthLayer>> = {
  ParticleShader: 'attached',
  FleetingLight: 'flow',
  LightBeam: 'beam',
  Shadow: 'shadow',
};

export function layerOf(
  { originalSurface }: M7011MeshPart,
  isCoin: boolean,
  backdrop: boolean,
): DepthLayer | undefined {
  if (backdrop) return 'background';
  if (isCoin) return 'coins';
  return originalSurface ? SURFACE_LAYERS[originalSurface.shader] : 'base3d';
}

/** The numbers by which the binary form names things. Strings that return are stored once and named by their place. */
export const ATTACHMENTS = ['region', 'boundingbox', 'mesh', 'linkedmesh', 'path', 'point', 'clipping'] as const;
export const SLOT_TIMELINES = { attachment: 0, color: 1, twoColor: 2 } as const;
export const BONE_TIMELINES = ['rotate', 'translate', 'scale', 'shear'] as const;
export const CURVES = { even: 0, stepped: 1, bezier: 2 } as const;

/** How the settings of constraints are stored, in their order. A list has the names that numbers stand for. */
export type SettingCode = 'float' | 'flag' | 'side' | readonly string[];
type Layout = Readonly<Record<string, SettingCode>>;

const MIXES = { rotateMix: 'float', translateMix: 'float', scaleMix: 'float', shearMix: 'float' } as const;
export const CONSTRAINTS = {
  ik: { mix: 'float', softness: 'float', bendPositive: 'side', compress: 'flag', stretch: 'flag', uniform: 'flag' },
  transform: {
    local: 'flag',
    relative: 'flag',
    rotation: 'float',
    x: 'float',
    y: 'float',
    scaleX: 'float',
    scaleY: 'float',
    shearY: 'float',
    ...MIXES,
  },
  path: {
    positionMode: ['fixed', 'percent'],
    spacingMode: ['length', 'fixed', 'percent'],
    rotateMode: ['tangent', 'chain', 'chainScale'],
    rotation: 'float',
    position: 'float',
    spacing: 'float',
    rotateMix: 'float',
    translateMix: 'float',
  },
} as const satisfies Record<string, Layout>;

/** The same for the keys of their timelines. */
export const CONSTRAINT_KEYS = {
  ik: { mix: 'float', softness: 'float', bendPositive: 'side', compress: 'flag', stretch: 'flag' },
  transform: MIXES,
  position: { position: 'float' },
  spacing: { spacing: 'float' },
  mix: { rotateMix: 'float', translateMix: 'float' },
} as const satisfies Record<string, Layout>;
export const PATH_TIMELINES = ['position', 'spacing', 'mix'] as const;

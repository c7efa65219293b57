/** The numbers by which the binary form names things. Strings that return are stored once and named by their place. */
export const ATTACHMENTS = ['region', 'boundingbox', 'mesh', 'linkedmesh', 'path', 'point', 'clipping'] as const;
export const SLOT_TIMELINES = { attachment: 0, color: 1, twoColor: 2 } as const;
export const BONE_TIMELINES = ['rotate', 'translate', 'scale', 'shear'] as const;
export const CURVES = { even: 0, stepped: 1, bezier: 2 } as const;

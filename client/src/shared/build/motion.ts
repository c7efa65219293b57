import type { RecoveredEffectNode, RecoveredPropertyKey } from '../records/motion';

/** Values by frame number. */
export type FrameKeys = Readonly<Record<number, number>>;

/** Makes keys, which stand in seconds, from frame numbers at this rate. */
export const keysAt =
  (rate: number) =>
  (values: FrameKeys): RecoveredPropertyKey[] =>
    Object.entries(values).map(([frame, value]) => ({ frame: Number(frame) / rate, value }));

/** A clip's node: a visible, unmoved group unless `parts` says otherwise. */
export const effectNode = (
  name: string,
  parent: number,
  parts: Partial<RecoveredEffectNode> = {},
): RecoveredEffectNode => ({
  name,
  parent,
  container: parts.initialFrame === undefined,
  active: true,
  x: 0,
  y: 0,
  scaleX: 1,
  scaleY: 1,
  rotation: 0,
  alpha: 1,
  frames: [],
  props: {},
  ...parts,
});

import type { Bone } from './Bone';
import type { Constraint } from './constraints/constraint';
import type { Corners, SkeletonData } from './data';

/** Bones that are placed in the skeleton, and the constraint that then moves some of them. */
export interface Round {
  readonly bones: readonly Bone[];
  readonly constraint?: Constraint;
}

/** Each constraint works on bones that are in their places. What hangs on those that it has moved is placed anew. */
export function roundsOf(
  data: SkeletonData,
  bones: readonly Bone[],
  constraints: readonly Constraint[],
): readonly Round[] {
  const rounds: Round[] = [];
  const placed = new Set<Bone>();
  let due: Bone[] = [];
  const place = (bone: Bone | undefined) => {
    if (!bone || placed.has(bone)) return;
    place(bone.parent);
    placed.add(bone);
    due.push(bone);
  };
  for (const constraint of constraints) {
    const moved = constraint.bones.map((index) => bones[index]!);
    for (const index of leadersOf(data, constraint)) place(bones[index]);
    for (const bone of moved) place(bone);
    rounds.push({ bones: due, constraint });
    due = [];
    const loose = new Set(moved);
    for (const bone of bones) {
      if (!bone.parent || !loose.has(bone.parent)) continue;
      loose.add(bone);
      if (!moved.includes(bone)) placed.delete(bone);
    }
  }
  for (const bone of bones) place(bone);
  return [...rounds, { bones: due }];
}

/** The bones that say where a constraint's own go. */
function leadersOf({ slots, skins }: SkeletonData, { kind, target }: Constraint): number[] {
  if (kind !== 'path') return [target];
  const paths = Array.from(skins.values(), ({ attachments }) => [...(attachments.get(target)?.values() ?? [])]).flat();
  return [slots[target]!.bone, ...paths.flatMap(({ corners }) => holdersOf(corners))];
}

function holdersOf({ holds = new Uint16Array() }: Corners): number[] {
  const bones: number[] = [];
  for (let at = 0; at < holds.length; at += holds[at]! + 1) bones.push(...holds.subarray(at + 1, at + 1 + holds[at]!));
  return bones;
}

import { Bone } from './Bone';
import { applyConstraint, type Constraint } from './constraints/constraint';
import type { Attachment, Corners, PictureAttachment, Shade, SkeletonData, Skin, SlotData } from './data';
import { roundsOf, type Round } from './plan';

/** A place in the drawing order, which shows one attachment or nothing. */
export class Slot {
  readonly color: Shade;
  /** By how much the attachment's corners are moved. */
  deform: Float32Array | undefined;
  private shown: Attachment | undefined;

  constructor(
    readonly data: SlotData,
    readonly bone: Bone,
  ) {
    this.color = { ...data.color };
  }

  get attachment(): Attachment | undefined {
    return this.shown;
  }
  set attachment(attachment: Attachment | undefined) {
    if (attachment === this.shown) return;
    this.shown = attachment;
    this.deform = undefined;
  }

  /** The picture that is to be seen here now. */
  get picture(): PictureAttachment | undefined {
    const { shown } = this;
    const isPicture = shown?.kind === 'region' || shown?.kind === 'mesh';
    return isPicture && this.isSeen ? shown : undefined;
  }
  get isSeen(): boolean {
    return this.bone.active && this.color.a > 0;
  }
}

/** One skeleton in its pose. */
export class Skeleton {
  readonly bones: readonly Bone[];
  readonly slots: readonly Slot[];
  /** From the back to the front. */
  drawOrder: readonly Slot[];
  readonly constraints: readonly Constraint[];
  readonly color: Shade = { r: 1, g: 1, b: 1, a: 1 };
  private skin: Skin | undefined;
  private rounds: readonly Round[] = [];

  constructor(readonly data: SkeletonData) {
    const bones: Bone[] = [];
    for (const bone of data.bones)
      bones.push(new Bone(bone, bone.parent === undefined ? undefined : bones[bone.parent]));
    this.bones = bones;
    this.slots = this.drawOrder = data.slots.map((slot) => new Slot(slot, bones[slot.bone]!));
    this.constraints = data.constraints.map((each) => ({ ...each, settings: { ...each.settings } }) as Constraint);
    this.wear();
    this.rest();
    this.updateWorldTransform();
  }

  findBone(name: string): Bone | undefined {
    return this.bones.find(({ data }) => data.name === name);
  }

  findSlot(name: string): Slot | undefined {
    return this.slots.find(({ data }) => data.name === name);
  }

  /** What the slot shows under this name in the skeleton's skin. */
  attachmentNamed(slot: Slot, name: string | undefined): Attachment | undefined {
    if (name === undefined) return undefined;
    const inSkin = (skin: Skin | undefined) => skin?.attachments.get(slot.data.index)?.get(name);
    return inSkin(this.skin) ?? inSkin(this.data.skins.get('default'));
  }

  /** Without a name the slot shows nothing. */
  setAttachment(slotName: string, name: string | undefined): void {
    const slot = this.findSlot(slotName);
    if (slot) slot.attachment = this.attachmentNamed(slot, name);
  }

  /** Dresses the skeleton anew, as it stands at rest. */
  setSkin(name: string): void {
    this.skin = this.data.skins.get(name);
    this.wear();
    for (const slot of this.slots) slot.attachment = this.attachmentNamed(slot, slot.data.attachment);
  }

  /** Some bones and constraints are there only with skins that list them. */
  private wear(): void {
    const { data, bones, constraints, skin } = this;
    for (const bone of bones) bone.active = !bone.data.isOfSkin;
    for (const index of skin?.bones ?? [])
      for (let bone: Bone | undefined = bones[index]; bone; bone = bone.parent) bone.active = true;
    const leader = ({ kind, target }: Constraint) => bones[kind === 'path' ? data.slots[target]!.bone : target]!;
    const working = constraints.filter(
      (constraint, index) => leader(constraint).active && (!constraint.isOfSkin || skin?.constraints.has(index)),
    );
    this.rounds = roundsOf(data, bones, working);
  }

  /** Back to the pose that it was made in. */
  rest(): void {
    for (const bone of this.bones) bone.rest();
    for (const slot of this.slots) {
      Object.assign(slot.color, slot.data.color);
      slot.attachment = this.attachmentNamed(slot, slot.data.attachment);
      slot.deform = undefined;
    }
    for (const [i, { settings }] of this.constraints.entries())
      Object.assign(settings, this.data.constraints[i]!.settings);
    this.drawOrder = this.slots;
  }

  /** Places all bones in the skeleton, after some of them have moved. */
  updateWorldTransform(): void {
    for (const { bones, constraint } of this.rounds) {
      for (const bone of bones) bone.updateWorldTransform();
      if (constraint) applyConstraint(this, constraint);
    }
  }

  /** Writes x and y of each corner as the skeleton stands, from the given place on. */
  worldCorners(slot: Slot, { count, points, holds }: Corners, out: Float32Array | number[], at = 0): void {
    const { deform } = slot;
    if (!holds) {
      const { a, b, c, d, worldX, worldY } = slot.bone;
      for (let i = 0; i < count * 2; i += 2) {
        const x = points[i]! + (deform ? deform[i]! : 0);
        const y = points[i + 1]! + (deform ? deform[i + 1]! : 0);
        out[at + i] = a * x + b * y + worldX;
        out[at + i + 1] = c * x + d * y + worldY;
      }
      return;
    }
    let hold = 0;
    for (let corner = 0, next = 0; corner < count; corner++) {
      let toX = 0;
      let toY = 0;
      for (let left = holds[next++]!; left > 0; left--, hold++) {
        const bone = this.bones[holds[next++]!]!;
        const x = points[hold * 3]! + (deform ? deform[hold * 2]! : 0);
        const y = points[hold * 3 + 1]! + (deform ? deform[hold * 2 + 1]! : 0);
        const share = points[hold * 3 + 2]!;
        toX += (bone.a * x + bone.b * y + bone.worldX) * share;
        toY += (bone.c * x + bone.d * y + bone.worldY) * share;
      }
      out[at + corner * 2] = toX;
      out[at + corner * 2 + 1] = toY;
    }
  }
}

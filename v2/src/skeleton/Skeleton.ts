import type { Attachment, BoneData, Corners, Shade, SkeletonData, Skin, SlotData } from './data';

const RADIANS = Math.PI / 180;

/** A bone's place, seen from its parent, and in the skeleton once it is updated. */
export class Bone {
  x = 0;
  y = 0;
  rotation = 0;
  scaleX = 1;
  scaleY = 1;
  shearX = 0;
  shearY = 0;
  /** x' = a x + b y + worldX, y' = c x + d y + worldY. */
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  worldX = 0;
  worldY = 0;
  /** What hangs on a bone that is switched off isn't drawn. */
  active = true;

  constructor(
    readonly data: BoneData,
    readonly parent: Bone | undefined,
  ) {
    this.rest();
  }

  rest(): void {
    const { data } = this;
    this.x = data.x;
    this.y = data.y;
    this.rotation = data.rotation;
    this.scaleX = data.scaleX;
    this.scaleY = data.scaleY;
    this.shearX = data.shearX;
    this.shearY = data.shearY;
  }

  updateWorldTransform(): void {
    const { parent, x, y, scaleX, scaleY } = this;
    const along = (this.rotation + this.shearX) * RADIANS;
    const upright = (this.rotation + this.shearY) * RADIANS;
    const [a, c] = [Math.cos(along) * scaleX, Math.sin(along) * scaleX];
    const [b, d] = [-Math.sin(upright) * scaleY, Math.cos(upright) * scaleY];
    if (!parent) {
      this.a = a;
      this.b = b;
      this.c = c;
      this.d = d;
      this.worldX = x;
      this.worldY = y;
      return;
    }
    this.a = parent.a * a + parent.b * c;
    this.b = parent.a * b + parent.b * d;
    this.c = parent.c * a + parent.d * c;
    this.d = parent.c * b + parent.d * d;
    this.worldX = parent.a * x + parent.b * y + parent.worldX;
    this.worldY = parent.c * x + parent.d * y + parent.worldY;
  }
}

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
}

/** One skeleton in its pose. */
export class Skeleton {
  readonly bones: readonly Bone[];
  readonly slots: readonly Slot[];
  /** From the back to the front. */
  drawOrder: readonly Slot[];
  readonly color: Shade = { r: 1, g: 1, b: 1, a: 1 };
  private skin: Skin | undefined;

  constructor(readonly data: SkeletonData) {
    const bones: Bone[] = [];
    for (const bone of data.bones)
      bones.push(new Bone(bone, bone.parent === undefined ? undefined : bones[bone.parent]));
    this.bones = bones;
    this.slots = this.drawOrder = data.slots.map((slot) => new Slot(slot, bones[slot.bone]!));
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
    const { index } = slot.data;
    return this.skin?.get(index)?.get(name) ?? this.data.skins.get('default')?.get(index)?.get(name);
  }

  /** Without a name the slot shows nothing. */
  setAttachment(slotName: string, name: string | undefined): void {
    const slot = this.findSlot(slotName);
    if (slot) slot.attachment = this.attachmentNamed(slot, name);
  }

  /** Dresses the skeleton anew, as it stands at rest. */
  setSkin(name: string): void {
    this.skin = this.data.skins.get(name);
    for (const slot of this.slots) slot.attachment = this.attachmentNamed(slot, slot.data.attachment);
  }

  /** Back to the pose that it was made in. */
  rest(): void {
    for (const bone of this.bones) bone.rest();
    for (const slot of this.slots) {
      Object.assign(slot.color, slot.data.color);
      slot.attachment = this.attachmentNamed(slot, slot.data.attachment);
      slot.deform = undefined;
    }
    this.drawOrder = this.slots;
  }

  /** Places all bones in the skeleton, after some of them have moved. */
  updateWorldTransform(): void {
    for (const bone of this.bones) bone.updateWorldTransform();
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

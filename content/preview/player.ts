/*
 * Poses DragonBones skeletons without a page and paints them onto a canvas. `load` has the runtime
 * parse a skeleton and its atlas under one name, `pose` builds an armature and takes it to a
 * moment of a clip, and `draw` paints its slots. The factory hooks at the end make the runtime
 * build the classes declared here, whose slots leave the worked-out matrices, colours and mesh
 * data in their fields for `paint` to read. `load` has to come before `pose`, which looks the
 * armature up under the skeleton's name.
 */
import type { Armature, Slot, TextureAtlasData, TextureData } from 'pixi-dragonbones-runtime';
import { apart, type Canvas, type Pen } from '../kit';
import type { SkeletonFile } from '../rig/dragonbones';

// The runtime's index also loads its own drawing, which expects a page.
(globalThis as { navigator?: object }).navigator ??= { userAgent: 'node' };
/**
 * Awaited here because a static import would run before the line that sets `navigator`.
 */
const runtime = await import('pixi-dragonbones-runtime');

/**
 * Says that nobody listens and drops what is sent. It serves as the event manager and as the base
 * of every armature's proxy.
 */
const silence = {
  hasDBEventListener: () => false,
  dispatchDBEvent: () => {},
  addDBEventListener: () => {},
  removeDBEventListener: () => {},
};

class PreviewAtlas extends runtime.TextureAtlasData {
  image?: Canvas;
  /**
   * The runtime's object pool tells classes apart by their text, so each class that is borrowed
   * needs one of its own.
   */
  static override toString = () => '[class PreviewAtlas]';
  /**
   * The parser asks the atlas for its textures, so this is where they become `PreviewTexture`.
   */
  createTexture(): TextureData {
    return runtime.BaseObject.borrowObject(PreviewTexture);
  }
}

class PreviewTexture extends runtime.TextureData {
  static override toString = () => '[class PreviewTexture]';
}

/** Draws nothing by itself: `paint` reads what the runtime has worked out. */
class PreviewSlot extends runtime.Slot {
  static override toString = () => '[class PreviewSlot]';
  protected _initDisplay(): void {}
  protected _disposeDisplay(): void {}
  protected _onUpdateDisplay(): void {}
  protected _addDisplay(): void {}
  protected _replaceDisplay(): void {}
  protected _removeDisplay(): void {}
  protected _updateZOrder(): void {}
  _updateVisible(): void {}
  protected _updateBlendMode(): void {}
  protected _updateColor(): void {}
  protected _updateFrame(): void {}
  protected _updateMesh(): void {}
  protected _updateTransform(): void {}
  protected _identityTransform(): void {}

  /**
   * A slot that shows nothing at the moment has no display frame and so doesn't count as lost;
   * neither does one that holds a nested armature.
   */
  get isLost(): boolean {
    return this._displayFrame?.rawDisplayData != null && !this._textureData && !this._childArmature;
  }

  paint(pen: Pen): void {
    if (this._childArmature) return this.paintRig(pen, this._childArmature);
    const texture = this._textureData;
    const image = (texture?.parent as PreviewAtlas | undefined)?.image;
    if (!texture || !image || !this._displayFrame) return;
    const { region } = texture;
    // The region is in atlas pixels and the slot in armature units: at a parsed scale of 0.5, 100
    // pixels cover 50 units.
    const scale = texture.parent!.scale;
    apart(pen, () => {
      // A canvas ignores an opacity outside 0 to 1, so the value is clamped first. Multiplying
      // keeps the paleness of a rig around this one.
      pen.globalAlpha *= Math.max(0, Math.min(1, this._colorTransform.alphaMultiplier));
      if (this._blendMode === 1) pen.globalCompositeOperation = 'lighter';
      // Mesh corners are worked out from the bones' global matrices, so the slot's own matrix must
      // not be applied to them as well.
      if (this._geometryData) return this.paintMesh(pen, image, texture);
      const { a, b, c, d, tx, ty } = this.globalTransformMatrix;
      pen.transform(a, b, c, d, tx, ty);
      const [w, h] = [region.width * scale, region.height * scale];
      pen.drawImage(image, region.x, region.y, region.width, region.height, -this._pivotX, -this._pivotY, w, h);
    });
  }

  /**
   * The nested rig's slots are placed in its own space, so the pen takes on this slot's matrix and
   * opacity for all of them.
   */
  private paintRig(pen: Pen, rig: Armature): void {
    apart(pen, () => {
      const { a, b, c, d, tx, ty } = this.globalTransformMatrix;
      pen.transform(a, b, c, d, tx, ty);
      pen.globalAlpha *= Math.max(0, Math.min(1, this._colorTransform.alphaMultiplier));
      for (const slot of rig.getSlots()) (slot as PreviewSlot).paint(pen);
    });
  }

  /**
   * Bends a weighted mesh by its bones and paints it triangle by triangle. The integers at the
   * geometry's offset start with the corner count, the triangle count and the place of the floats;
   * the corner indices of the triangles start at the fifth.
   */
  private paintMesh(pen: Pen, image: Canvas, { region }: TextureData): void {
    const geometry = this._geometryData!;
    const { intArray, floatArray } = geometry.data!;
    const count = intArray[geometry.offset]!;
    // The integers are signed and have 16 bits, so a large offset reads as negative: 40000 is held
    // as -25536, and the mask brings it back.
    const floats = intArray[geometry.offset + 2]! & 0xffff;
    const weight = geometry.weight!;
    // Skips the two header values and the list of bones: with an offset of 50 and three bones, the
    // first corner's data starts at 55.
    let index = weight.offset + 2 + weight.bones.length;
    let value = intArray[weight.offset + 1]! & 0xffff;
    // Both cursors run on from corner to corner, so the corners must be read in order. Each bone
    // adds its own idea of the place, by its share: shares of 0.75 and 0.25 with x at 10 and 30
    // give 15.
    const corners = Array.from({ length: count }, () => {
      let [x, y] = [0, 0];
      for (let bones = intArray[index++]!; bones > 0; bones--) {
        const { a, b, c, d, tx, ty } = this._geometryBones[intArray[index++]!]!.globalTransformMatrix;
        const [share, px, py] = [floatArray[value++]!, floatArray[value++]!, floatArray[value++]!];
        x += (a * px + c * py + tx) * share;
        y += (b * px + d * py + ty) * share;
      }
      return [x, y] as const;
    });
    const triangles = intArray[geometry.offset + 1]!;
    for (let i = 0; i < triangles; i++) {
      const points = [0, 1, 2].map((corner) => intArray[geometry.offset + 4 + i * 3 + corner]!);
      const from = points.map((point) => {
        // The texture coordinates follow the x and y of all corners. They run from 0 to 1 within
        // the region: 0.5 in a region at 100 with a width of 40 is pixel 120.
        const uv = floats + count * 2 + point * 2;
        return [region.x + floatArray[uv]! * region.width, region.y + floatArray[uv + 1]! * region.height] as const;
      });
      drawTriangle(
        pen,
        image,
        from,
        points.map((point) => corners[point]!),
      );
    }
  }
}

type Spots = readonly (readonly [x: number, y: number])[];

/**
 * Finds the one affine map that takes three image points to three canvas points, then draws the
 * whole image through it, clipped to the triangle.
 */
function drawTriangle(pen: Pen, image: Canvas, from: Spots, to: Spots): void {
  const [p, q, r] = from as [Spots[0], Spots[0], Spots[0]];
  const area = (q[0] - p[0]) * (r[1] - p[1]) - (r[0] - p[0]) * (q[1] - p[1]);
  // Solves one output axis. With image points (0,0), (10,0), (0,10) going to x values 5, 25, 5,
  // the area is 100 and the result is 2, 0 and an offset of 5.
  const row = (axis: 0 | 1) => {
    const [dq, dr] = [to[1]![axis] - to[0]![axis], to[2]![axis] - to[0]![axis]];
    const alongX = (dq * (r[1] - p[1]) - dr * (q[1] - p[1])) / area;
    const alongY = (dr * (q[0] - p[0]) - dq * (r[0] - p[0])) / area;
    return [alongX, alongY, to[0]![axis] - alongX * p[0] - alongY * p[1]] as const;
  };
  const [a, c, tx] = row(0);
  const [b, d, ty] = row(1);
  apart(pen, () => {
    // The clip is set before the transform because its corners are already in the pen's space, not
    // in image pixels. The first `lineTo` of an empty path only sets the start.
    pen.beginPath();
    for (const spot of to) pen.lineTo(...spot);
    pen.clip();
    pen.transform(a, b, c, d, tx, ty);
    pen.drawImage(image, 0, 0);
  });
}

/** Plays pack skeletons with the runtime's core classes, as the client does, onto a canvas. */
export class SkeletonPlayer extends runtime.BaseFactory {
  constructor() {
    super();
    this._dragonBones = new runtime.DragonBones(silence);
  }

  /**
   * The shared name is how slots find their textures. Without an image, an empty object takes its
   * place, which is enough for `pose` and `lost` but not for `draw`.
   */
  load(name: string, skeleton: SkeletonFile, atlas: unknown, image?: Canvas): void {
    if (!this.parseDragonBonesData(skeleton, name)) throw new Error(`SKELETON_UNREADABLE ${name}`);
    this.parseTextureAtlasData(atlas, image ?? {}, name);
  }

  /** The armature at a time of one of its animations. */
  pose(skeleton: string, armature: string, animation: string, seconds: number): Armature {
    const built = this.buildArmature(armature, skeleton);
    if (!built) throw new Error(`ARMATURE_MISSING ${skeleton}/${armature}`);
    if (!built.animation.hasAnimation(animation))
      throw new Error(`ANIMATION_MISSING ${skeleton}/${armature}/${animation}`);
    // A stopped animation moves bones only: it leaves every slot's picture as it was.
    built.animation.gotoAndPlayByTime(animation, seconds);
    // The jump only sets the clip's time. This tiny step makes the runtime work out bones and
    // slots for it.
    built.advanceTime(0.0001);
    return built;
  }

  /** Slots that show a picture whose texture isn't in the atlas. */
  lost(armature: Armature): string[] {
    return armature.getSlots().flatMap((slot) => ((slot as PreviewSlot).isLost ? [slot.name] : []));
  }

  draw(pen: Pen, armature: Armature): void {
    for (const slot of armature.getSlots()) (slot as PreviewSlot).paint(pen);
  }

  /**
   * The runtime calls this first without data, to get an empty atlas to parse into, and then with
   * the parsed atlas and its image.
   */
  protected override _buildTextureAtlasData(data: TextureAtlasData | null, image: unknown): TextureAtlasData {
    const atlas = (data ?? runtime.BaseObject.borrowObject(PreviewAtlas)) as PreviewAtlas;
    if (image) atlas.image = image as Canvas;
    return atlas;
  }

  protected override _buildArmature({ armature }: { armature: unknown }): Armature {
    const built = runtime.BaseObject.borrowObject(runtime.Armature);
    const proxy = { ...silence, dbInit: () => {}, dbClear: () => {}, dbUpdate: () => {}, dispose: () => {} };
    built.init(armature as never, proxy as never, {}, this._dragonBones);
    return built;
  }

  /**
   * Nested armatures are built through here too, which is what makes the casts to `PreviewSlot`
   * hold at every depth.
   */
  protected override _buildSlot(_package: unknown, data: never, armature: Armature): Slot {
    const slot = runtime.BaseObject.borrowObject(PreviewSlot);
    slot.init(data, armature, {}, {});
    return slot;
  }
}

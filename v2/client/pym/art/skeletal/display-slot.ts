import { ColorMatrixFilter, type BlendMode, type SceneNode } from '../../../../../engine/index';
import { perfCount } from '../../../../../client/src/shared/Perf';
import type { AtlasData } from './atlas';
import { crop } from '../crops';
import { Slot } from './runtime';
import { SlotMesh } from './slot-mesh';

const IDENTITY = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };

/** The runtime's blend modes that the engine tells apart. */
const BLENDS: Readonly<Record<number, BlendMode>> = { 1: 'add', 5: 'erase' };

/**
 * One place of an armature. The runtime decides what it shows and where, and calls these hooks for what has changed.
 * Its node may be destroyed from outside at any time.
 */
export class DisplaySlot extends Slot {
  /** Holds what was hung in. The runtime uses slots again, so it has to go when they are cleared. */
  holder: SceneNode | undefined;
  /** Shows the slot at the moment: its own node, or one that was hung in. */
  private render: SceneNode | undefined;
  private tint: ColorMatrixFilter | undefined;
  private mesh: SlotMesh | undefined;

  static override toString(): string {
    return '[class dragonBones.VexaSlot]';
  }

  protected override _onClear(): void {
    super._onClear();
    this.holder = this.render = this.tint = this.mesh = undefined;
  }

  /** Somebody has given it another display, which the armature's next step shows. */
  get changed(): boolean {
    return this._displayDataDirty || this._displayDirty || (this._display !== null && this._transformDirty);
  }

  protected _initDisplay(): void {}

  protected _disposeDisplay(display: SceneNode | null): void {
    display?.destroy();
  }

  protected _onUpdateDisplay(): void {
    this.render = this._display ?? this._rawDisplay;
  }

  protected _addDisplay(): void {
    if (this.render) this.root.add(this.render);
  }

  protected _replaceDisplay(old: SceneNode | null): void {
    if (!this.render) return;
    const index = old ? this.root.children.indexOf(old) : 0;
    this.root.add(this.render, Math.max(0, index));
    old?.detach();
  }

  protected _removeDisplay(): void {
    this.render?.detach();
  }

  private get root(): SceneNode {
    return this._armature.display as SceneNode;
  }

  protected _updateZOrder(): void {
    const { render } = this;
    const parent = render?.parent;
    if (!render || !parent) return;
    const index = Math.min(this._zOrder, parent.children.length - 1);
    if (parent.children[index] !== render) parent.add(render, index);
  }

  _updateVisible(): void {
    if (this.render) this.render.visible = this._parent.visible && this._visible;
  }

  protected _updateBlendMode(): void {
    const blend = BLENDS[this._blendMode] ?? 'normal';
    // A node without a blend mode of its own follows its parents.
    if (this.render && this.render.blend !== blend) this.render.blend = blend;
  }

  protected _updateColor(): void {
    const { render } = this;
    if (!render) return;
    const color = this._colorTransform;
    render.alpha = color.alphaMultiplier * this._globalAlpha;
    const {
      redMultiplier: red,
      greenMultiplier: green,
      blueMultiplier: blue,
      redOffset,
      greenOffset,
      blueOffset,
    } = color;
    if (red === 1 && green === 1 && blue === 1 && !redOffset && !greenOffset && !blueOffset) {
      render.filters = undefined;
      return;
    }
    // prettier-ignore
    const matrix = [
      red, 0, 0, 0, redOffset,
      0, green, 0, 0, greenOffset,
      0, 0, blue, 0, blueOffset,
      0, 0, 0, 1, 0,
    ];
    if (!this.tint || matrix.some((value, i) => value !== this.tint!.values[i]))
      this.tint = new ColorMatrixFilter(matrix);
    if (render.filters?.[0] !== this.tint) render.filters = [this.tint];
  }

  /** Called only while the slot shows a picture of its own. */
  protected _updateFrame(): void {
    perfCount('pym.slot.frame');
    const { render, _textureData: region, _displayFrame: frame } = this;
    if (!render) return;
    render.draw.clear();
    const atlas = region?.parent as AtlasData | undefined;
    if (!region || !atlas?.image || !frame?.display) return;
    if (this._geometryData) {
      perfCount('pym.slot.meshAlloc');
      this.mesh = SlotMesh.of(this._geometryData, region, atlas.image, this.mesh);
      this.mesh.show(render.draw);
      this._updateMesh();
      return;
    }
    const { x, y } = region.region;
    // A turned region's box is the stored one.
    const [width, height] = region.rotated
      ? [region.region.height, region.region.width]
      : [region.region.width, region.region.height];
    const scale = atlas.scale * this._armature.armatureData.scale;
    const picture = crop(atlas.image, x, y, width, height, region.rotated);
    render.draw.image(picture, -this._pivotX, -this._pivotY, width * scale, height * scale);
  }

  protected _updateMesh(): void {
    perfCount('pym.slot.skin');
    if (!this.render || !this.mesh || !this._geometryData) return;
    const deform = this._geometryData.inheritDeform ? (this._displayFrame?.deformVertices ?? []) : [];
    this.mesh.update(this._armature.armatureData.scale, deform, this._geometryBones);
    if (this._geometryData.weight) this._identityTransform();
  }

  protected _updateTransform(): void {
    perfCount('pym.slot.matrix');
    this.render?.setMatrix(this.globalTransformMatrix);
  }

  protected _identityTransform(): void {
    this.render?.setMatrix(IDENTITY);
  }
}

import { SceneNode, type Texture } from '../../../../../engine/index';
import { AtlasData } from './atlas';
import { DisplaySlot } from './display-slot';
import {
  Armature,
  BaseFactory,
  BaseObject,
  DragonBones,
  type BuildArmaturePackage,
  type Slot,
  type SlotData,
} from './runtime';

/** Nobody listens: who needs an animation's events reads their times from the skeleton file. */
const SILENT = {
  hasDBEventListener: () => false,
  dispatchDBEvent: () => {},
  addDBEventListener: () => {},
  removeDBEventListener: () => {},
};

class DisplayArmature extends Armature {
  static override toString(): string {
    return '[class dragonBones.VexaArmature]';
  }

  /** The moment that all slots show, while the armature stands still. */
  private shown: { readonly name: string; readonly time: number } | undefined;

  protected override _onClear(): void {
    super._onClear();
    this.shown = undefined;
  }

  override invalidUpdate(bone?: string | null, slots?: boolean): void {
    super.invalidUpdate(bone, slots);
    this.shown = undefined;
  }

  /** An armature whose node went with its parent ends by itself. */
  override advanceTime(seconds: number): void {
    if ((this.display as SceneNode).destroyed) {
      this.clock?.remove(this);
      this.dispose();
      return;
    }
    const { isPlaying, lastAnimationState: state } = this.animation;
    const { shown } = this;
    const stands = !isPlaying && state !== null;
    const isShown = stands && shown?.time === state.currentTime && shown.name === state.name;
    if (isShown && !this.getSlots().some(hasChanged)) return;
    super.advanceTime(seconds);
    const isWhole = stands && !this.getSlots().some(({ childArmature }) => childArmature);
    this.shown = isWhole ? { name: state.name, time: state.currentTime } : undefined;
  }
}

const hasChanged = (slot: Slot): boolean => (slot as DisplaySlot).changed;

/** Builds armatures of engine nodes from skeletons and atlases parsed into it, and has a clock that moves them. */
export class DisplayFactory extends BaseFactory {
  constructor() {
    super();
    this._dragonBones = new DragonBones(SILENT);
  }

  protected override _buildTextureAtlasData(atlas: AtlasData | null, image: Texture | null): AtlasData {
    const data = atlas ?? BaseObject.borrowObject(AtlasData);
    data.image = image ?? undefined;
    return data;
  }

  protected override _buildArmature({ armature: data }: BuildArmaturePackage): Armature {
    const armature = BaseObject.borrowObject(DisplayArmature);
    const node = new SceneNode(data.name);
    const proxy = {
      ...SILENT,
      armature,
      get animation() {
        return armature.animation;
      },
      dbInit: () => {},
      dbClear: () => node.destroy(),
      dbUpdate: () => {},
      dispose: () => {},
    };
    armature.init(data, proxy, node, this._dragonBones);
    return armature;
  }

  protected override _buildSlot(_: BuildArmaturePackage, data: SlotData, armature: Armature): Slot {
    const slot = BaseObject.borrowObject(DisplaySlot);
    const node = new SceneNode(data.name);
    node.input = 'off';
    // One node shows the slot's pictures and its meshes.
    slot.init(data, armature, node, node);
    return slot;
  }
}

export const createDragonDisplayFactory = (): DisplayFactory => new DisplayFactory();

/**
 * The skeletal runtime's core: it reads DragonBones files and moves armatures, and draws nothing. Its package also holds
 * display classes of its own over PixiJS, which nobody here uses; they want the engine's page globals before them.
 */
import '../../../../../engine/index';

export {
  Armature,
  BaseFactory,
  BaseObject,
  DragonBones,
  Slot,
  TextureAtlasData,
  TextureData,
} from 'pixi-dragonbones-runtime';
export type { BuildArmaturePackage, GeometryData, SlotData } from 'pixi-dragonbones-runtime';

import type { SceneNode } from '../../../../engine/index';

/** Art that is shown once it is given a layer, and what of the room it needs. */
export interface Mounts<Shown, Scene = void> {
  mount(layer: SceneNode, scene: Scene): Shown;
}

/*
 * Builds nodes and finds animation clips through AssetsProxy, and starts or freezes an animation
 * at a given frame. Lookups that find nothing are passed on as undefined or null, so callers have
 * to check.
 */
import {
  type Animation,
  AnimationClip,
  instantiate,
  Layers,
  Node,
  Prefab,
  UITransform,
  type AnimationState,
} from '../../../../../hosted/engine';
import { AssetsProxy } from '../assets/AssetsProxy';
import { JsUtil } from '../framework/mvc';

/** Keeps the layers that a prefab was made with. */
const OWN_LAYERS = -999;

/** Makes nodes of what the game's bundles hold, by its names. */
export const TolmoUtil = {
  createNode(name: string, layer = Layers.UI_2D!, active = true): Node {
    const node = new Node(name);
    node.layer = layer;
    node.active = active;
    node.addComponent(UITransform);
    return node;
  },

  /** Nothing where no such prefab is loaded. */
  createPrefabNode(name: string, layer = OWN_LAYERS): Node | undefined {
    const prefab = AssetsProxy.getInstance().getResource(Prefab, name);
    const node = prefab && instantiate(prefab);
    if (node && layer !== OWN_LAYERS) node.spreadLayer(layer);
    return node;
  },

  createAnimationClip: (name: string): AnimationClip | undefined =>
    AssetsProxy.getInstance().getResource(AnimationClip, name),

  adjustNodeLayer: (node: Node, layer: number): void => node.spreadLayer(layer),

  // The node is destroyed along with its children, so it can't be hung elsewhere afterwards.
  detachNodeRecursively: (node: Node): void => node.destroy(),

  gotoAndPlay(animation: Animation, clip: string, frame: number): AnimationState | null {
    const state = animation.getState(clip);
    if (!state) return null;
    animation.play(clip);
    // A frame becomes seconds by the clip's sample rate and is held within the clip: frame 30 at
    // 60 samples is 0.5. It follows play, which starts the clip from its beginning.
    state.setTime(Math.min(Math.max(0, frame / state.clip.sample), state.duration));
    return state;
  },

  gotoAndStop(animation: Animation, clip: string, frame: number): AnimationState | null {
    const state = TolmoUtil.gotoAndPlay(animation, clip, frame);
    state?.pause();
    // A paused state no longer advances, so the pose at the chosen time has to be applied by hand.
    state?.sample();
    return state;
  },

  checkClassNameExists: (name: string): boolean => JsUtil.getClassByName(name) !== undefined,
};

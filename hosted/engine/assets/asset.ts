import type { Texture } from '../../../engine/index';
import type { Node } from '../node/node';
import type { Scene } from '../node/scene';

/** What a bundle gives. One that is named twice is the same object. */
export class Asset {
  /** The last part of its path. */
  name = '';
  /** The full id. */
  uuid = '';

  get isValid(): boolean {
    return true;
  }
}

export class ImageAsset extends Asset {
  /** Called once the picture is there: it may come long after the asset. */
  readonly waiting = new Set<() => void>();
  #texture: Texture | undefined;

  get texture(): Texture | undefined {
    return this.#texture;
  }
  set texture(texture: Texture | undefined) {
    this.#texture = texture;
    for (const tell of this.waiting) tell();
    this.waiting.clear();
  }
}

export class AudioClip extends Asset {
  url = '';
}

export class JsonAsset extends Asset {
  json: unknown;
}

/** A tree of nodes that was never in a scene: `instantiate` makes living ones of it. */
export class Prefab extends Asset {
  data!: Node;
}

export class SceneAsset extends Asset {
  scene!: Scene;
}

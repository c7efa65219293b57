import type { Asset } from '../../../../../hosted/engine';
import type { Constructor } from '../../../../../hosted/engine/class-registry';
import { BaseProxy } from '../framework/mvc';

/** What the game's bundles hold, by kind and name. */
export class AssetsProxy extends BaseProxy {
  static override readonly NAME = 'AssetsProxy';

  private readonly resources = new Map<unknown, Map<string, Asset>>();

  /** What comes last under a name is what it stands for: a language's own comes after the game's. */
  addResource(type: Constructor<Asset>, asset: Asset): void {
    const named = this.resources.get(type) ?? new Map<string, Asset>();
    this.resources.set(type, named.set(asset.name, asset));
  }

  /** Nothing while no loaded bundle has it. */
  getResource<Type extends Asset>(type: Constructor<Type>, name: string): Type | undefined {
    return this.resources.get(type)?.get(name) as Type | undefined;
  }
}

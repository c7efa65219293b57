import type { M7011AssetRef } from '../../../../v2/src/mirror7011/art';
import { loadAsset } from '../../page/engine/assets';
import { cc } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';
import { makeArt } from '../art/pieces';
import { shield } from '../hand/tap';

/** A menu that lies before the sea. It is made when it is first opened, and kept. */
export abstract class Panel {
  protected opened = false;
  /** Of several openings and closings the last one counts. */
  private generation = 0;
  private making: Promise<Node> | undefined;
  private root: Node | undefined;

  constructor(
    private readonly layer: Node,
    private readonly art: M7011AssetRef,
  ) {}

  /** Makes of the art what the player reads and presses. */
  protected abstract furnish(root: Node): void | Promise<void>;
  /** The player sees it now. */
  protected abstract shown(): void;

  get blocksFire(): boolean {
    return this.opened;
  }

  async open(): Promise<void> {
    if (this.opened) return;
    this.opened = true;
    const generation = ++this.generation;
    try {
      this.making ??= this.make();
      const root = await this.making;
      if (generation !== this.generation || !root.isValid) return;
      // Over the others.
      root.removeFromParent();
      this.layer.addChild(root);
      root.active = true;
      this.shown();
    } catch (error) {
      this.making = undefined;
      if (generation === this.generation) this.close();
      throw error;
    }
  }

  close(): void {
    this.generation++;
    this.opened = false;
    if (this.root?.isValid) this.root.active = false;
  }

  private async make(): Promise<Node> {
    const root = makeArt(await loadAsset(this.art, cc.Prefab));
    try {
      shield(root);
      await this.furnish(root);
    } catch (error) {
      root.destroy();
      throw error;
    }
    this.layer.addChild(root);
    this.root = root;
    return root;
  }

  dispose(): void {
    this.close();
    this.root?.destroy();
  }
}

import { assets, type SceneNode } from '../../../../engine/index';
import type { FishActor } from './FishArtEffect';
import { Pendants } from './Pendants';

/** A fish with smaller ones hung on it. It shows once it is complete and every picture has loaded. */
export class CarrierFish implements FishActor {
  readonly root: SceneNode;
  protected readonly pendants = new Pendants();
  /** What is wrong with the fish's make-up, for good. */
  protected readonly faults: string[] = [];
  /** The images that it is drawn with, by what reports their lack. */
  protected images: ReadonlyMap<string, string | undefined> = new Map();
  /** As of the last draw. */
  private missing: readonly string[] = [];
  private disposed = false;

  constructor(
    readonly key: string,
    protected readonly base: FishActor,
    private readonly kind: string,
  ) {
    this.root = base.root;
    this.root.visible = false;
  }

  /** A time past the end of the body's clip hides the fish. The smaller ones begin anew by themselves. */
  draw(seconds: number): void {
    if (this.disposed) return;
    const isThere = (url: string | undefined) => url !== undefined && assets.texture(url) !== undefined;
    this.missing = Array.from(this.images).flatMap(([report, url]) => (isThere(url) ? [] : report));
    this.root.visible = this.faults.length === 0 && this.missing.length === 0;
    if (!this.root.visible) return;
    this.base.draw(seconds);
    this.pendants.draw(seconds);
  }

  setNodeLayout(...layout: Parameters<FishActor['setNodeLayout']>): void {
    this.base.setNodeLayout(...layout);
  }

  get diagnostics() {
    const { key, kind, disposed } = this;
    const missing = [...this.faults, ...this.missing];
    return { key, kind, mounted: this.pendants.size, ready: !disposed && missing.length === 0, missing };
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.pendants.dispose();
    this.base.dispose();
  }
}

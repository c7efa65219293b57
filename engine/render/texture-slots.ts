import { Texture, type TextureSource } from 'pixi.js';

/**
 * Which slot of the graphics card each picture takes. It keeps the slot from one batch to the next: binding pictures is
 * among the dearest things in a frame, and one that is bound already costs nothing.
 */
export class TextureSlots {
  private slots: TextureSource[] = [];
  /** The batch that each slot was last used for. */
  private users: number[] = [];
  private readonly homes = new Map<TextureSource, number>();
  private batch = 0;

  constructor(private readonly most: number) {}

  /** For a new build: pictures that are seen no more must not stay bound for ever. */
  clear(): void {
    this.slots = [];
    this.users = [];
    this.homes.clear();
  }

  beginBatch(): void {
    this.batch++;
  }

  /** The picture's slot in this batch; nothing when all slots hold other pictures of the batch. */
  take(source: TextureSource): number | undefined {
    let slot = this.homes.get(source);
    if (slot === undefined) {
      slot = this.slots.length < this.most ? this.slots.length : this.oldest();
      if (this.users[slot] === this.batch) return undefined;
      this.homes.delete(this.slots[slot]!);
      this.homes.set(source, slot);
      this.slots[slot] = source;
    }
    this.users[slot] = this.batch;
    return slot;
  }

  /** What has to be bound for this batch, by slot. Those between its own pictures are bound already. */
  bound(): TextureSource[] {
    const last = this.users.lastIndexOf(this.batch);
    return this.slots.slice(0, last + 1).map((source) => (source.destroyed ? Texture.EMPTY.source : source));
  }

  private oldest(): number {
    return this.users.indexOf(Math.min(...this.users));
  }
}

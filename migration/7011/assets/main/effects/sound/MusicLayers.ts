export interface Song {
  readonly soundTableData: { readonly id: number; readonly order: number };
  /** 0 to 1: how much is heard of it. */
  sourceVolume: number;
  fadeIn(): void;
  fadeOut(): void;
  stop(): void;
}

const NONE = -1;

/** Songs play in layers, one in each. The highest layer is heard, and the others wait for it to end. */
export class MusicLayers<Held extends Song = Song> {
  /** The layer that is heard; -1 after the last song's end. */
  order = 0;
  private readonly held = new Map<number, Held>();

  get songs(): readonly Held[] {
    return Array.from(this.held.values());
  }

  /** Takes the place of its layer's song, and gives that one back. */
  begin(song: Held): Held | undefined {
    const { order } = song.soundTableData;
    const before = this.held.get(order);
    before?.stop();
    this.held.set(order, song);
    song.sourceVolume = 0;
    if (order < this.order) return before;
    for (const other of this.songs) if (other !== song) other.fadeOut();
    song.fadeIn();
    this.order = order;
    return before;
  }

  /** The highest that is left comes back from silence. */
  end(song: Held): void {
    const { order } = song.soundTableData;
    // It may have been stopped, and another one begun in its place.
    if (this.held.get(order) === song) this.held.delete(order);
    let next: Held | undefined;
    for (const other of this.songs) {
      other.fadeOut();
      if (!next || other.soundTableData.order > next.soundTableData.order) next = other;
    }
    this.order = next?.soundTableData.order ?? NONE;
    if (!next) return;
    next.sourceVolume = 0;
    next.fadeIn();
  }

  /** Gives the song back if it was playing. */
  stop({ id, order }: Song['soundTableData']): Held | undefined {
    const song = this.held.get(order);
    if (song?.soundTableData.id !== id) return undefined;
    song.stop();
    if (order < this.order) this.held.delete(order);
    else this.end(song);
    return song;
  }

  stopAll(): Held[] {
    const stopped = [...this.songs];
    this.order = 0;
    this.held.clear();
    for (const song of stopped) song.stop();
    return stopped;
  }
}

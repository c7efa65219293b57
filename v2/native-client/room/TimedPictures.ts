import type { SceneNode } from '../../../engine/index';
import { Faults } from './RoomPart';

/** Something that is shown for a while. Times are those of the device's steady clock. */
export interface TimedPicture {
  /** Destroyed at the end. */
  readonly node: SceneNode;
  /** In the past for what is joined half-way; in the future for what isn't seen yet. */
  readonly born: number;
  readonly until: number;
  /** Draws it at a share of its time. */
  update(fraction: number): void;
  /** The last picture stays until somebody else destroys the node. */
  readonly retain?: boolean;
  /** It has left the list. */
  ended?(): void;
}

/** Everything that comes and goes over a pond. A picture that can't be drawn ends, and the others go on. */
export class TimedPictures<Picture extends TimedPicture = TimedPicture> {
  private readonly running = new Set<Picture>();
  /** Not seen yet. */
  private readonly coming = new Set<Picture>();
  private readonly faults = new Faults();

  constructor(protected readonly now: () => number) {}

  add(picture: Picture): void {
    this.running.add(picture);
    if (picture.born <= this.now()) return;
    picture.node.visible = false;
    this.coming.add(picture);
  }

  /** Ends a picture before its time. */
  remove(picture: Picture): void {
    picture.node.destroy();
    this.leave(picture);
  }

  tick(now: number): void {
    for (const picture of this.running) {
      try {
        this.show(picture, now);
      } catch (error) {
        this.faults.report(error);
        this.faults.guard(() => this.remove(picture));
      }
    }
  }

  private show(picture: Picture, now: number): void {
    const { node, born, until, retain } = picture;
    if (!node.destroyed && now < until) {
      if (now < born) return;
      if (this.coming.delete(picture)) node.visible = true;
      picture.update((now - born) / (until - born));
      return;
    }
    if (retain && !node.destroyed) picture.update(1);
    else node.destroy();
    this.leave(picture);
  }

  private leave(picture: Picture): void {
    this.coming.delete(picture);
    if (this.running.delete(picture)) picture.ended?.();
  }
}

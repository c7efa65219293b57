import { Node } from './node';

/** The topmost node of what runs. Its origin is the lower left corner of the design. */
export class Scene extends Node {
  private onGround = false;

  protected override get launched(): boolean {
    return this.onGround;
  }

  protected override alone(): Node {
    return new Scene();
  }

  launch(): void {
    this.onGround = true;
    this.follow();
  }
}

import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { addArt } from '../room/art-store';

const SCENES = 4;
const FADE_SECONDS = 0.8;

/** The ground of the sea. After each wave of fish it is another one. */
export class Background {
  index = 1 + Math.floor(Math.random() * SCENES);
  private picture: Node;

  constructor(private readonly parent: Node) {
    this.picture = this.draw();
  }

  change(): void {
    const before = this.picture;
    this.index = 1 + ((this.index + Math.floor(Math.random() * (SCENES - 1))) % SCENES);
    this.picture = this.draw();
    this.picture.siblingIndex = 0;
    tween(before.addComponent(UIOpacity))
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => before.destroy())
      .start();
  }

  private draw(): Node {
    return addArt(this.parent, 'sea', undefined, this.index);
  }
}

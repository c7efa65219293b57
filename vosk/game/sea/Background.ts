import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { addArt, FIRST_SEA, pictureOf, SEAS } from '../room/art-store';

const FADE_SECONDS = 0.8;

/** The ground of the sea. After each wave of fish it is another one, if there is one yet. */
export class Background {
  index: number = FIRST_SEA;
  private picture: Node;

  constructor(private readonly parent: Node) {
    this.picture = this.draw();
  }

  change(): void {
    const others = SEAS.filter((sea) => sea !== this.index && pictureOf('sea', sea)?.texture);
    const next = others[Math.floor(Math.random() * others.length)];
    if (next === undefined) return;
    const before = this.picture;
    this.index = next;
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

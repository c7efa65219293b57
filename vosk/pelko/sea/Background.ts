import { tween, UIOpacity, type Node } from '../../../hosted/engine';
import { addNode, addPicture } from '../../../hosted/kit/nodes';
import { nodeOf, pictureOf } from '../art';
import { HEIGHT, WIDTH, type Stage } from '../room/Stage';

const SLIDE = 2.2;
const FADE = 0.3;
/** How clear the ice is. */
const ICE = 190;

let beside: readonly string[] = [];

/** The page shows the same beside the stage, as soon as the pictures are there. */
function surround(...pictures: readonly string[]): void {
  beside = pictures;
  const frames = pictures.map((picture) => pictureOf(picture));
  const missing = frames.find((frame) => frame?.image && !frame.texture);
  if (missing) return void missing.image!.waiting.add(() => beside === pictures && surround(...pictures));
  const canvas = document.querySelector<HTMLCanvasElement>('#surroundings');
  if (canvas) for (const frame of frames) frame?.texture?.paint(canvas);
}

/** The sea, or the dragon's lair, which comes in with a wave; and ice over either. */
export class Background {
  private readonly ice: Node;
  private sea = 'sea';

  constructor(private readonly stage: Stage) {
    this.picture(stage.background, 'sea');
    surround('sea');
    this.ice = this.picture(stage.effects, 'frozenSea');
    this.ice.addComponent(UIOpacity).opacity = ICE;
    this.ice.active = false;
  }

  private picture(parent: Node, key: string): Node {
    return addPicture(parent, key, pictureOf(key), undefined, [WIDTH, HEIGHT]);
  }

  set isFrozen(isFrozen: boolean) {
    if (isFrozen === this.ice.active) return;
    this.ice.active = isFrozen;
    surround(this.sea, ...(isFrozen ? ['frozenSea'] : []));
  }

  /** Without a slide as the player comes in. */
  show(hasBoss: boolean, slides: boolean): void {
    const sea = hasBoss ? 'bossSea' : 'sea';
    if (sea === this.sea) return;
    this.sea = sea;
    surround(sea);
    const next = this.picture(this.stage.background, sea);
    // Another one may be on its way by then.
    const settle = () => {
      const { children } = this.stage.background;
      for (const child of children.slice(0, children.indexOf(next))) child.destroy();
    };
    if (!slides) return settle();
    next.setPosition(WIDTH, 0);
    const wave = nodeOf('wave') ?? addNode(next, 'wave');
    if (wave.parent !== next) next.addChild(wave);
    wave.setPosition(-WIDTH / 2, 0);
    const clear = wave.addComponent(UIOpacity);
    tween(next)
      .to(SLIDE, { position: { x: 0 } }, { easing: 'quadOut' })
      .call(() => tween(clear).to(FADE, { opacity: 0 }).call(settle).start())
      .start();
  }
}

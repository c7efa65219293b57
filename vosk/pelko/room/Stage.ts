import { Camera, Canvas, type Node } from '../../../hosted/engine';
import { addNode, setBox } from '../../../hosted/kit/nodes';
import { LAYERS } from '../../../v2/src/packages/layers';
import type { Point } from '../../../v2/src/records/geometry';

export const WIDTH = 1920;
export const HEIGHT = 1080;
/** Models may be so far behind the screen's plane, and so far before it. */
const DEPTH = { near: 1, far: 100_000, eye: 1000 };
/** Of the flat pictures that lie behind the models. */
const SEA_LAYER = 1 << 0;

/**
 * What lies over what: the sea with its flat fish, the models, and everything that stands on the screen. All share one
 * world, whose origin is the middle of the screen.
 */
export class Stage {
  readonly background: Node;
  /** Counts as the authority does, from the pond's lower left corner, and is turned for the players at its far edge. */
  readonly pond: Node;
  /** Takes the presses that nothing above it has taken. */
  readonly touch: Node;
  readonly bullets: Node;
  readonly seats: Node;
  readonly effects: Node;
  readonly controls: Node;
  readonly panels: Node;
  readonly messages: Node;
  isTurned = false;

  constructor(canvas: Node) {
    const scene = canvas.parent!;
    canvas.setPosition(0, 0);
    const sea = addNode(scene, 'Sea');
    sea.layer = SEA_LAYER;
    addCamera(scene, 'Sea Camera', SEA_LAYER, -2);
    addCamera(scene, 'Main Camera', LAYERS.DEFAULT, -1);
    // Without models the pictures lie as their nodes do.
    canvas.siblingIndex = scene.children.length - 1;
    canvas.addComponent(Canvas).camera = addCamera(canvas, 'Camera', LAYERS.UI_2D, 1);

    this.background = addNode(sea, 'background');
    this.pond = addNode(sea, 'pond');
    this.touch = addNode(canvas, 'touch');
    setBox(this.touch, [WIDTH * 2, HEIGHT * 2]);
    this.bullets = addNode(canvas, 'bullets');
    this.effects = addNode(canvas, 'effects');
    this.seats = addNode(canvas, 'seats');
    this.controls = addNode(canvas, 'controls');
    this.panels = addNode(canvas, 'panels');
    this.messages = addNode(canvas, 'messages');
    this.turn(false);
  }

  turn(isTurned: boolean): void {
    this.isTurned = isTurned;
    const side = isTurned ? 1 : -1;
    this.pond.setPosition((side * WIDTH) / 2, (side * HEIGHT) / 2);
    this.pond.angle = isTurned ? 180 : 0;
  }

  /** A point of the pond on the screen. */
  seen({ x, y }: Point): Point {
    const side = this.isTurned ? -1 : 1;
    return { x: side * (x - WIDTH / 2), y: side * (y - HEIGHT / 2) };
  }
}

function addCamera(parent: Node, name: string, visibility: number, priority: number): Camera {
  const node = addNode(parent, name);
  node.setPosition(0, 0, DEPTH.eye);
  const camera = node.addComponent(Camera);
  const { near, far } = DEPTH;
  return Object.assign(camera, {
    projection: Camera.ProjectionType.ORTHO,
    orthoHeight: HEIGHT / 2,
    near,
    far,
    visibility,
    priority,
  });
}

/** Places of the design are counted from the upper left corner, as pictures of the game's interface are drawn. */
export const fromCorner = (x: number, y: number): Point => ({ x: x - WIDTH / 2, y: HEIGHT / 2 - y });

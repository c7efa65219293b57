/*
 * Puts a turning circle of lights around a seat's cannon and takes it away again. Circles are
 * reused through one pool for each colour, and shown remembers which circle a seat has and which
 * pool it belongs to. A seat has at most one circle at a time.
 */
import { NodePool, tween, type Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import { Layers, turned } from '../room/Layers';
import { cannonAt } from '../shots/shot';

/** A kind of lights for each of the first six cannons. */
const COLOURS = ['#ffd24a', '#6aff9a', '#5ad8ff', '#b88aff', '#ff7ad0', '#ff8a3a'];
const LIGHTS = 14;
const RADIUS = 118;
const TURN_SECONDS = 6;

/** Lights that run around a cannon while it has free shots. */
export class LightCycles {
  readonly kinds: readonly string[] = COLOURS;
  readonly pools: readonly NodePool[] = COLOURS.map(() => new NodePool());
  private readonly shown = new Map<number, { readonly kind: number; readonly node: Node }>();

  show(seat: number, weaponLevel: number): void {
    // Gives back the seat's former circle first; otherwise its entry would be overwritten and
    // nothing could remove it any more.
    this.end(seat);
    // Levels count from 0, and those out of range take the nearest kind: -1 gives 0 and 9 gives 5.
    const kind = Math.min(COLOURS.length - 1, Math.max(0, weaponLevel));
    const { seats } = Layers.getInstance();
    const node = this.pools[kind]!.get() ?? circleOf(seats, COLOURS[kind]!);
    // Below the cannons.
    seats.insertChild(node, 0);
    const { x, y } = turned(cannonAt(seat));
    node.setPosition(x, y);
    this.shown.set(seat, { kind, node });
  }

  end(seat: number): void {
    const circle = this.shown.get(seat);
    // Forgotten at once, so that ending a seat twice can't put the same circle into its pool
    // twice.
    this.shown.delete(seat);
    if (circle) this.pools[circle.kind]!.put(circle.node);
  }
}

function circleOf(parent: Node, colour: string): Node {
  const circle = addNode(parent, 'lights');
  const ring = addNode(circle, 'ring');
  for (let light = 0; light < LIGHTS; light++) {
    // LIGHTS must be even for large and small lights to alternate all the way round, with no two
    // alike meeting at the start.
    const angle = (light * 2 * Math.PI) / LIGHTS;
    const [x, y] = [Math.cos(angle) * RADIUS, Math.sin(angle) * RADIUS];
    const size = light % 2 === 0 ? 9 : 6;
    ring.view.draw.circle(x, y, size * 1.9, { fill: `${colour}50` }).circle(x, y, size, { fill: colour });
    ring.view.draw.circle(x, y, size * 0.45, { fill: '#ffffff' });
  }
  tween(ring).by(TURN_SECONDS, { angle: 360 }).repeatForever().start();
  return circle;
}

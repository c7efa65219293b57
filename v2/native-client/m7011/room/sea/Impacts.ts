/*
 * Plays particles where shots land and draws the outline of range shots. A hit looks up the
 * emitter for its bullet type, makes a burst from it and hands it to add, which other parts use
 * for their own bursts too. The tick draws all running bursts with their age and forgets those
 * whose node is gone. Outlines take another way: they go to the table's pictures, which get their
 * end time.
 */
import { SceneNode } from '../../../../../engine/index';
import { mirror7011RangeOutline } from '../../../../src/mirror7011/range';
import type { M7011Camera, Point3 } from '../../../../src/packages/model';
import { M7011BattleEmitters, M7011ImpactParticles } from '../../art';
import type { ImpactShot, M7011News, M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';

/** Particles that end by themselves. */
export interface Burst {
  readonly node: SceneNode;
  draw(camera: M7011Camera, ageMs: number, extras: boolean): void;
}

interface Emitter {
  burst(point: Point3, rotation?: number): Burst;
  dispose(): void;
}

const OUTLINE = { ms: 700, color: '#ffe27a', width: 3, alpha: 220 / 255 };
const PAID_MS = 1000;
const OFF_SCREEN = -10_000;
/** A range shot has no net of its own. */
const PLAIN_FOR_RANGE = [9, 0] as const;

/** What shots do where they hit. */
export class Impacts implements M7011Part {
  /**
   * The value is the time at which the burst was added; tick subtracts it from the frame time to
   * get the age.
   */
  private readonly bursts = new Map<Burst, number>();
  /**
   * Undefined is stored as well, for types without art. That is why hit asks has before get: such
   * a type is looked up once and then stays silent.
   */
  private readonly emitters = new Map<number, Emitter | undefined>();

  constructor(private readonly table: M7011Table) {}

  meet({ event: { hits = [], range }, shot }: M7011News): void {
    if (shot) for (const { position } of hits) this.hit(position, shot);
    if (range) this.outline(range);
  }

  /** Lets particles play in the room until they end. */
  add(burst: Burst): void {
    this.table.layers.effect.add(burst.node);
    this.bursts.set(burst, this.table.host.time.now());
  }

  tick(frame: number): void {
    const { art, extras } = this.table;
    for (const [burst, born] of this.bursts) {
      burst.draw(art.camera, frame - born, extras);
      // A burst ends by destroying its node while drawing, so this is checked after the draw.
      if (burst.node.destroyed) this.bursts.delete(burst);
    }
  }

  private hit(position: Point3, { bulletType, rotationY }: ImpactShot): void {
    const type = bulletType === PLAIN_FOR_RANGE[0] ? PLAIN_FOR_RANGE[1] : bulletType;
    if (!this.emitters.has(type)) this.emitters.set(type, this.emitterOf(type));
    const emitter = this.emitters.get(type);
    if (emitter) this.add(emitter.burst(position, rotationY));
  }

  private emitterOf(type: number): Emitter | undefined {
    const { art, depth } = this.table;
    const net = art.impacts.get(type);
    // A net of the type's own comes first, paid art second; with neither, the hit shows nothing.
    if (net) return new M7011ImpactParticles(net, depth);
    const paid = art.paidImpacts.get(type);
    return paid && new M7011BattleEmitters(paid.art, { duration: PAID_MS, placement: paid.placement }, depth);
  }

  private outline(range: Parameters<typeof mirror7011RangeOutline>[0]): void {
    const { layers, art, pictures, host } = this.table;
    const node = layers.effect.add(new SceneNode('range'));
    node.input = 'off';
    node.alpha = OUTLINE.alpha;
    // The corners are projected once, so the outline stays where it was drawn even if the camera
    // moves. A corner that can't be projected is put far outside the picture.
    const corners = mirror7011RangeOutline(
      range,
      (point) => art.camera.project(point) ?? { x: OFF_SCREEN, y: OFF_SCREEN },
    );
    // Without a start value the first corner is where the line begins, so there has to be at least
    // one. Four points give three lines.
    corners.reduce((from, to) => {
      node.draw.line(from.x, from.y, to.x, to.y, OUTLINE.color, OUTLINE.width);
      return to;
    });
    const born = host.time.now();
    pictures.add({ node, born, until: born + OUTLINE.ms, update: () => {} });
  }

  dispose(): void {
    for (const emitter of this.emitters.values()) emitter?.dispose();
  }
}

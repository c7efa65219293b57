/*
 * Keeps one bar for each eligible fish that still has health. A new state adds and removes bars
 * and sets their length and colour; drawing only places them, since fish move between states. Both
 * work on the same map, keyed by fish id.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import type { AuthorityFish, AuthorityRoomState } from '../../../../src/records/authority';
import type { HealthBarArt } from '../../art/health-bar';
import type { MarlPart } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { fishRow, pairOf } from './fish-looks';

interface HealthBar {
  readonly node: SceneNode;
  readonly fills: readonly SceneNode[];
  /** Of the fish, across and up. */
  readonly radius: readonly [number, number];
  /**
   * In world units; draw multiplies it by the world's scale.
   */
  offset: number;
  previous?: Point;
}

/** How far below its fish a bar lies, as a share of what the fish covers there. */
const BELOW = 0.43;
/** Green above the first, yellow above the second, red below. */
const COLOURS = [80, 50];
const LEAST_HP = 5;
const STILL = 0.01;

/** Over the large fish of game 5004: how much they can still take. */
export class HealthBars implements MarlPart {
  private readonly bars = new Map<string, HealthBar>();

  private constructor(
    private readonly room: MarlSea,
    private readonly art: HealthBarArt,
  ) {}

  static async build(room: MarlSea): Promise<HealthBars> {
    return new HealthBars(room, await room.art.healthBar());
  }

  follow({ fish }: AuthorityRoomState): void {
    // A fish without health, or with none told, gets no bar and loses the one it had.
    const counting = fish.filter((each) => (each.hp ?? 0) > 0 && this.art.eligible.has(this.room.symbolOf(each)));
    const ids = new Set(counting.map(({ id }) => id));
    for (const [id, { node }] of this.bars) {
      if (ids.has(id)) continue;
      node.destroy();
      this.bars.delete(id);
    }
    for (const each of counting) this.fill(this.bars.get(each.id) ?? this.add(each), each.hp!);
  }

  private add(fish: AuthorityFish): HealthBar {
    const { id, radius } = fish;
    const { node, fills } = this.art.create();
    // Hidden until draw finds the fish on the screen.
    this.room.layers.health.add(node).visible = false;
    const size = pairOf(fishRow(this.room.art, this.room.symbolOf(fish)).Radius, Number(radius) || 0);
    const bar = { node, fills, radius: size, offset: BELOW * size[1] };
    this.bars.set(id, bar);
    return bar;
  }

  private fill({ fills }: HealthBar, hp: number): void {
    // Health is a percentage, held between 5 and 100 so that a sliver stays visible: 3 is shown as
    // 0.05.
    const share = Math.min(100, Math.max(LEAST_HP, hp)) / 100;
    // The limits are exclusive: 81 gives the first fill, 80 the second and 50 the third, for which
    // findIndex returns -1.
    const passed = COLOURS.findIndex((least) => share * 100 > least);
    const shown = passed < 0 ? COLOURS.length : passed;
    fills.forEach((fill, i) => {
      fill.visible = i === shown;
      fill.scaleX = share;
      // Keeps the left end in place for a fill scaled about its centre: at width 100 and share 0.6
      // it moves by -20.
      fill.x = ((share - 1) * fill.width) / 2;
    });
  }

  draw(): void {
    const { world } = this.room;
    for (const [id, bar] of this.bars) {
      const point = world.isSeen(id) ? world.fishScreen(id) : undefined;
      bar.node.visible = !!point;
      if (!point) continue;
      const { previous = point } = bar;
      const [dx, dy] = [Math.abs(point.x - previous.x), Math.abs(point.y - previous.y)];
      const moved = Math.hypot(dx, dy);
      const [across, up] = bar.radius;
      // Weighs the radii by direction. With radii 100 and 40, swimming sideways gives 0.43 * 40 =
      // 17.2 and swimming up or down gives 43. A fish that hardly moves keeps its last offset,
      // which also avoids dividing by zero.
      if (moved > STILL) bar.offset = (BELOW * (up * dx + across * dy)) / moved;
      bar.previous = point;
      bar.node.at(point.x, point.y + bar.offset * world.scale).scale(world.scale);
    }
  }
}

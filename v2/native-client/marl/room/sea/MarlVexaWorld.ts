import { lacksPicture, SceneNode, type Point } from '../../../../../engine/index';
import { isFrozen, swumMs } from '../../../../src/projection/frozen-time';
import type { ServerMs } from '../../../../src/records/authority';
import { Faults } from '../../../room/RoomPart';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import type { FishLook, FishStyle, MarlFishVisual } from './fish-looks';
import { Routes, type FishPose } from './routes';
import { WorldView } from './WorldView';

/** A fish as the world view needs it. */
export interface MarlFishMotion {
  readonly id: string;
  /** Another one means another fish of the same id. */
  readonly generation: number | undefined;
  readonly look: FishLook;
  /** The kind that it is drawn as. */
  readonly symbolId: number;
  readonly pathId: number;
  readonly bornAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly freezeSpans: readonly (readonly [from: ServerMs, to: ServerMs])[];
  readonly scale: number;
  readonly layer: number;
  /** The player's own festival fish. */
  readonly owned: boolean;
  readonly radius?: number | undefined;
}

interface MarlFishActor {
  motion: MarlFishMotion;
  readonly visual: MarlFishVisual;
  /** How much of its clip has been shown. Frozen fish don't move their fins either. */
  animationAge: number;
  hitUntil: number;
}

/** How a fish stands on the screen. */
export interface ScreenPose extends Point {
  readonly rotation: number;
  readonly flipX: number;
  readonly flipY: number;
}

export interface CaughtFish {
  readonly node: SceneNode;
  draw(age: number): void;
}

const MIDDLE = { x: 0, y: 0 };
const HIT_MS = 150;
const USUAL_RADIUS = 30;
const LEAST_PICK_RADIUS = 8;
/** Fish that begin beyond it come from the right. */
const RIGHT_SIDE_X = 720;

/** The fish of a room on their ways, and the questions of which one is where. */
export class MarlVexaWorld extends WorldView {
  readonly root = new SceneNode('sea');
  readonly fish = this.root.add(new SceneNode('fish'));
  readonly routes: Routes;
  private readonly actors = new Map<string, MarlFishActor>();
  /** Fish whose pictures are being made. */
  private readonly pending = new Map<string, MarlFishMotion>();
  private desired: ReadonlyMap<string, MarlFishMotion> = new Map();
  private readonly faults = new Faults();

  constructor(
    { world, fish }: Pick<MarlVexaArt, 'world' | 'fish'>,
    private readonly style: Pick<FishStyle, 'hasFestival' | 'turned'>,
    private readonly random: () => number = Math.random,
  ) {
    super(world.bounds);
    this.routes = new Routes(world, fish, style.hasFestival);
    this.root.input = 'off';
  }

  /** The fish that swim now. Ends when all of them have their pictures, and fails if one can't be drawn. */
  async setFish(rows: readonly MarlFishMotion[]): Promise<void> {
    if (this.root.destroyed) return;
    this.desired = new Map(rows.map((row) => [row.id, row]));
    for (const [id, actor] of this.actors) {
      const row = this.desired.get(id);
      if (!row || row.generation !== actor.motion.generation) this.remove(id);
      // Until it has its new picture it keeps the old one.
      else actor.motion = { ...row, look: actor.motion.look };
    }
    await Promise.all(rows.map((row) => this.show(row)));
  }

  private async show(row: MarlFishMotion): Promise<void> {
    const { actors, pending } = this;
    const { id } = row;
    const coming = pending.get(id);
    const isSame = (other: MarlFishMotion | undefined) =>
      other?.generation === row.generation && other?.look.key === row.look.key;
    // A newer list must not begin a slow picture anew.
    if (isSame(actors.get(id)?.motion) || isSame(coming)) return;
    pending.set(id, row);
    const isWanted = () => !this.root.destroyed && pending.get(id) === row && isSame(this.desired.get(id));
    try {
      const visual = await row.look.make();
      if (!isWanted()) return visual.node.destroy();
      const hitUntil = actors.get(id)?.hitUntil ?? 0;
      this.remove(id);
      visual.node.visible = false;
      this.fish.add(visual.node);
      actors.set(id, { motion: this.desired.get(id)!, visual, animationAge: 0, hitUntil });
    } catch (error) {
      if (isWanted()) throw error;
    } finally {
      if (pending.get(id) === row) pending.delete(id);
    }
  }

  private remove(id: string): void {
    this.actors.get(id)?.visual.node.destroy();
    this.actors.delete(id);
  }

  /** `delta`: how far the room's time has come since the frame before; nothing while it rests. */
  draw(at: ServerMs, now: number, delta: number): void {
    if (!this.visible) return;
    for (const actor of this.actors.values()) {
      // One that can't be placed must not keep the others from swimming.
      this.faults.guard(() => this.drawFish(actor, at, now, delta));
    }
  }

  private drawFish(actor: MarlFishActor, at: ServerMs, now: number, delta: number): void {
    const { motion, visual } = actor;
    const { symbolId, pathId, bornAt, expiresAt, layer } = motion;
    const { node } = visual;
    const hasGone = this.routes.isTanabata(symbolId) ? at >= expiresAt : at > expiresAt;
    node.visible = at >= bornAt && !hasGone;
    if (!node.visible) return;
    this.place(motion, node, this.routes.pose(symbolId, pathId, Math.max(0, swumMs(motion, at))));
    if (node.z !== layer) node.z = layer;
    if (!isFrozen(motion, at)) actor.animationAge += delta;
    visual.setHit?.(now < actor.hitUntil);
    visual.draw(actor.animationAge, true);
  }

  private place({ symbolId, scale }: MarlFishMotion, node: SceneNode, pose: FishPose): void {
    const { x, y } = this.toScreen(pose);
    const comesFromRight = this.rotated ? pose.entryX < RIGHT_SIDE_X : pose.entryX > RIGHT_SIDE_X;
    const size = scale * this.scale;
    node.at(x, y);
    node.rotation = (-pose.rotation * 180) / Math.PI + (this.rotated ? 180 : 0);
    // Whatever swims to the left would lie on its back.
    node.scaleX = comesFromRight && symbolId === this.style.turned ? -size : size;
    node.scaleY = comesFromRight ? -size : size;
  }

  private shown(id: string): MarlFishActor | undefined {
    const actor = this.actors.get(id);
    return this.visible && actor?.visual.node.visible ? actor : undefined;
  }

  /** Where a fish is on the screen, if it is there. */
  fishScreen(id: string): Point | undefined {
    const node = this.shown(id)?.visual.node;
    return node && { x: node.x, y: node.y };
  }

  /** Its picture may be still to come: then nobody sees the fish. */
  isSeen(id: string): boolean {
    const node = this.shown(id)?.visual.node;
    return !!node && !lacksPicture(node, MIDDLE);
  }

  fishPose(id: string): ScreenPose | undefined {
    const node = this.shown(id)?.visual.node;
    if (!node) return undefined;
    const { x, y, rotation, scaleX, scaleY } = node;
    return { x, y, rotation, flipX: Math.sign(scaleX), flipY: Math.sign(scaleY) };
  }

  /** The fish nearest to a point of the world that lies under it. */
  pick(point: Point, filter: (fish: MarlFishMotion) => boolean = () => true): string | undefined {
    if (!this.visible) return undefined;
    const { x, y } = this.toScreen(point);
    let best: { id: string; distance: number } | undefined;
    for (const [id, { motion, visual }] of this.actors) {
      if (!visual.node.visible || !filter(motion)) continue;
      const distance = Math.hypot(visual.node.x - x, visual.node.y - y);
      const reach = Math.max(LEAST_PICK_RADIUS, (motion.radius ?? USUAL_RADIUS) * this.scale);
      if (distance <= reach && distance < (best?.distance ?? Infinity)) best = { id, distance };
    }
    return best?.id;
  }

  randomVisibleFish(): { readonly id: string; readonly point: Point } | undefined {
    const inside = [...this.actors].flatMap(([id, { visual }]) => {
      const point = visual.node.visible ? this.aimAt(visual.node) : undefined;
      return point ? [{ id, point }] : [];
    });
    return inside[Math.floor(this.random() * inside.length)];
  }

  /** The fish to fire at: of the kind that comes first in the list, the one nearest to the cannon. */
  pickAutoTarget(
    priority: readonly number[],
    cannon: Point,
    isRefused: (id: string) => boolean = () => false,
  ): string | undefined {
    let best: { id: string; rank: number; distance: number } | undefined;
    for (const [id, { motion, visual }] of this.actors) {
      const { node } = visual;
      const rank = priority.indexOf(motion.symbolId);
      const point = node.visible && node.alpha === 1 && rank >= 0 && !motion.owned ? this.aimAt(node) : undefined;
      if (!point || isRefused(id)) continue;
      const distance = Math.hypot(point.x - cannon.x, point.y - cannon.y);
      const isBetter = !best || rank < best.rank || (rank === best.rank && distance < best.distance);
      if (isBetter) best = { id, rank, distance };
    }
    return best?.id;
  }

  /** Hands over a fish that dies, with all that it shows. It belongs to whoever asks. */
  takeCaughtFish(id: string): CaughtFish | undefined {
    const actor = this.shown(id);
    if (!actor) return undefined;
    const { visual, animationAge } = actor;
    this.actors.delete(id);
    this.pending.delete(id);
    visual.setHit?.(false);
    return { node: visual.node, draw: (age) => visual.draw(animationAge + age, true) };
  }

  markHit(id: string, now: number): void {
    const actor = this.actors.get(id);
    if (actor) actor.hitUntil = now + HIT_MS;
  }

  dispose(): void {
    this.actors.clear();
    this.pending.clear();
    this.root.destroy();
  }
}

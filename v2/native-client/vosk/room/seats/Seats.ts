import { SceneNode, type Point } from '../../../../../engine/index';
import type { VoskMember, VoskWeaponSetting } from '../../../../src/vosk/records';
import { isTop } from '../../art/stage';
import type { VoskWeaponArt } from '../../art/room/weapon-art';
import type { PondView } from '../stage/PondView';
import { drawCannon, drawDish, type CannonOffsets, type Dishes } from './cannon-parts';

/** A player's cannon. */
export interface VoskSeatVisual {
  /** Whose it is. */
  readonly playerId: string | undefined;
  readonly node: SceneNode;
  readonly base: SceneNode;
  /** Turns to where the player aims. */
  readonly barrel: SceneNode;
  level: number | undefined;
  /** The barrel shows its recoil until then. */
  kickUntil: number;
}

const KICK_MS = 115;
const KICKED = 0.92;
/** Coins, with no more decimals than the books have. */
export const AMOUNT = /^\d+(?:\.\d{1,4})?$/;

/** Who sits where, and the cannons. */
export class Seats {
  members: readonly VoskMember[] = [];
  private readonly visuals = new Map<number, VoskSeatVisual>();

  constructor(
    private readonly layer: SceneNode,
    private readonly art: ReadonlyMap<number, VoskWeaponArt>,
    private readonly weapons: readonly VoskWeaponSetting[],
    private readonly view: PondView,
    private readonly cannonOffsets?: CannonOffsets,
    /** What the cannons of some games stand on. */
    private readonly dishes?: Dishes,
  ) {}

  get ownSeat(): number {
    return this.view.ownSeat;
  }

  get own(): VoskMember | undefined {
    return this.members.find(({ seat }) => seat === this.ownSeat);
  }

  isOwn(seat: number): boolean {
    return seat === this.ownSeat;
  }

  /** What a shot costs, as text; nothing for a level that the room doesn't have. */
  costOf(level: number): string | undefined {
    return this.weapons.find((weapon) => weapon.level === level)?.cost.toString();
  }

  /** Of the first weapon. */
  get leastCost(): string {
    return this.weapons[0]?.cost.toString() ?? '';
  }

  install(rows: readonly VoskMember[]): void {
    this.members = rows.filter(({ seat, balance }) => this.view.cannonAt(seat) && AMOUNT.test(balance));
    for (const [seat, { node, playerId }] of this.visuals) {
      if (this.members.some((member) => member.seat === seat && member.playerId === playerId)) continue;
      node.destroy();
      this.visuals.delete(seat);
    }
    for (const { seat, weaponLevel } of this.members) this.paintWeapon(seat, weaponLevel);
  }

  /** Puts the cannon of that level at a seat. */
  paintWeapon(seat: number, level: number): void {
    const art = this.art.get(level);
    const cannon = this.view.cannonAt(seat);
    if (!art || !cannon) return;
    let visual = this.visuals.get(seat);
    if (!visual) this.visuals.set(seat, (visual = this.place(seat, cannon)));
    if (visual.level === level) return;
    visual.level = level;
    drawCannon(visual, art, level, this.cannonOffsets, this.dishes !== undefined);
  }

  /** Turns the barrel along a direction in the pond. */
  turn(seat: number, direction: Point): void {
    const visual = this.visuals.get(seat);
    if (!visual) return;
    visual.barrel.rotation = this.view.cannonHeading(direction);
    if (this.dishes) visual.base.rotation = visual.barrel.rotation;
  }

  /** Turns the barrel to a point of the pond. */
  aimAt(seat: number, { x, y }: Point): void {
    const cannon = this.view.cannonAt(seat);
    if (cannon) this.turn(seat, { x: x - cannon.x, y: y - cannon.y });
  }

  kick(seat: number, now: number): void {
    const visual = this.visuals.get(seat);
    if (visual) visual.kickUntil = now + KICK_MS;
  }

  tick(now: number): void {
    for (const { barrel, kickUntil } of this.visuals.values()) barrel.scaleY = now < kickUntil ? KICKED : 1;
  }

  private place(seat: number, cannon: Point): VoskSeatVisual {
    const node = this.view.placeFx(this.layer.add(new SceneNode('seat')), cannon);
    const { dishes } = this;
    const dish = dishes && drawDish(node, dishes, this.isOwn(seat));
    const base = node.add(new SceneNode('base'));
    // On a dish the barrel comes out from under its base.
    const barrel = dish ? node.addBelow(new SceneNode('barrel'), base) : node.add(new SceneNode('barrel'));
    // Until it is aimed, a cannon points into the pond.
    base.rotation = barrel.rotation = isTop(this.view.viewPoint(cannon)) ? 180 : 0;
    if (dish) dish.rotation = base.rotation;
    const playerId = this.members.find((member) => member.seat === seat)?.playerId;
    return { playerId, node, base, barrel, level: undefined, kickUntil: 0 };
  }
}

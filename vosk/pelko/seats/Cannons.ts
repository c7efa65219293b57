/*
 * Builds a small tree of nodes for each of four seats and keeps it in step with the room's model.
 * The root stands at the pivot and faces the table, the turning node inside it follows the aim,
 * and the parts inside that hold the pictures and recoil. So the three movements never overwrite
 * each other. arrange has to run before aiming, as it sets the root's angle that rotationCannon
 * subtracts, and again when players come or go.
 */
import { tween, type Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import type { Cannons as HostedCannons } from '../../../v2/client/vosk-pelko-adapter/hosted/interface';
import type { Point } from '../../../v2/src/records/geometry';
import { VOSK_CANNONS } from '../../../v2/src/vosk/cannons';
import { toDegrees } from '../../../v2/src/vosk/numbers';
import { addArt } from '../art';
import type { PelkoModel } from '../room/PelkoModel';
import type { Stage } from '../room/Stage';

/** How far before the pivot the parts have their middles. */
const PLACES = { dish: 27, turret: 18, barrel: 48 };
const MUZZLE = 20;
/**
 * A shot throws the parts back by this much, and they slide home within the time.
 */
const KICK = { back: -14, seconds: 0.1 };

interface Cannon {
  readonly root: Node;
  readonly turning: Node;
  readonly dish: Node;
  readonly parts: Node;
  /**
   * Level of the pictures now in parts. It starts at -1, so the first setLevel sees a difference
   * and draws even level 0.
   */
  level: number;
}

/** The cannons of the four seats. Points are the screen's. */
export class Cannons implements HostedCannons {
  private readonly cannons: readonly Cannon[];

  constructor(
    private readonly stage: Stage,
    private readonly model: PelkoModel,
  ) {
    this.cannons = [0, 1, 2, 3].map((seat) => {
      const root = addNode(stage.seats, `cannon${seat}`);
      root.active = false;
      const dish = addNode(root, 'dish', { x: 0, y: PLACES.dish });
      const turning = addNode(root, 'turning');
      return { root, dish, turning, parts: addNode(turning, 'parts'), level: -1 };
    });
  }

  /**
   * Worked out on each call instead of stored, so it follows whatever the stage gives at that
   * moment.
   */
  pivot(seat: number): Point {
    return this.stage.seen(VOSK_CANNONS[38003][seat]!);
  }

  /** Shows who sits where. The seats at the upper edge look down. */
  arrange(): void {
    for (const [seat, cannon] of this.cannons.entries()) {
      const { x, y } = this.pivot(seat);
      const player = this.model._aryRoomInfo[seat];
      cannon.root.active = Boolean(player);
      // Whoever comes next hasn't aimed yet.
      if (!player) cannon.turning.angle = 0;
      cannon.root.setPosition(x, y);
      // At the upper edge the whole tree is turned round, so offsets such as the barrel's y of 48
      // point into the table from there too.
      cannon.root.angle = y > 0 ? 180 : 0;
      cannon.dish.destroyAllChildren();
      addArt(cannon.dish, this.model.isOwn(seat) ? 'gui.cannonDishOwn' : 'gui.cannonDish');
      this.setLevel(seat, player?.weaponLevel ?? 0);
    }
  }

  /** The player sees the cannon that he has chosen: a shot of his may tell of the one before. */
  setLevel(seat: number, told: number): void {
    const cannon = this.cannons[seat]!;
    const level = this.model.isOwn(seat) ? this.model._weaponLevel : told;
    // Shots call this constantly, and pictures are rebuilt only for a new level. They count from
    // 1: level 2 shows cannon_barrel.3.
    if (cannon.level === level) return;
    cannon.level = level;
    cannon.parts.destroyAllChildren();
    for (const part of ['barrel', 'turret'] as const)
      addArt(cannon.parts, `cannon_${part}.${level + 1}`, { x: 0, y: PLACES[part] });
  }

  /**
   * Finds the level by its price in the score pool. A cost that isn't there leaves the cannon as
   * it is.
   */
  changeBulletStyle(seat: number, cost: number): void {
    const level = this.model._aryScorePool.findIndex(([score]) => score === cost);
    if (level >= 0) this.setLevel(seat, level);
  }

  rotationCannon(seat: number, x: number, y: number): void {
    const pivot = this.pivot(seat);
    const { root, turning } = this.cannons[seat]!;
    // The art points upwards, hence the 90. Straight up from a lower seat gives 90 - 90 - 0 = 0;
    // straight down from an upper one gives -90 - 90 - 180 = -360, again no turn against its root.
    turning.angle = toDegrees(Math.atan2(y - pivot.y, x - pivot.x)) - 90 - root.angle;
  }

  getCannonPosition(seat: number): { p: Point; r: Point } {
    const { turning } = this.cannons[seat]!;
    // r is measured through the turning node, so it depends on the last aim, while p doesn't.
    return { p: this.pivot(seat), r: turning.toWorld({ x: 0, y: MUZZLE }) };
  }

  /** A prop works here. */
  shine(seat: number): void {
    const light = addArt(this.cannons[seat]!.root, 'gui.propHighlight', { x: 0, y: PLACES.barrel });
    tween(light)
      .to(0.5, { scale: { x: 2.4, y: 2.4 } }, { easing: 'quadOut' })
      .call(() => light.destroy())
      .start();
  }

  /** Lights up while the cannon rages. */
  rage(seat: number, isOn: boolean): void {
    const cannon = this.cannons[seat];
    // The old flame goes first, so switching on twice doesn't leave two of them.
    cannon?.turning.getChildByName('rage')?.destroy();
    if (!cannon || !isOn) return;
    const flame = addArt(cannon.turning, 'gui.propHighlight', { x: 0, y: PLACES.barrel });
    flame.name = 'rage';
    // First among its siblings, the flame is drawn beneath the parts. It isn't one of them, so a
    // change of level doesn't wipe it out.
    flame.siblingIndex = 0;
    tween(flame)
      .to(0.15, { scale: { x: 1.25, y: 1.25 } })
      .to(0.15, { scale: { x: 1, y: 1 } })
      .repeatForever()
      .start();
  }

  fire(seat: number, level: number): void {
    this.setLevel(seat, level);
    const { parts } = this.cannons[seat]!;
    // Set outright, not moved by a step, so quick shots don't push the parts further and further
    // back.
    parts.setPosition(0, KICK.back);
    tween(parts)
      .to(KICK.seconds, { position: { y: 0 } })
      .start();
  }
}

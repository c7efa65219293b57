/*
 * Draws the player's lock from one tick after another: a reticle follows the target, and light
 * figures shine for a second after a new lock or a call of `flashLine`. The figures are made when
 * first needed, hidden between flashes and rebuilt when the kind of lights changes. Line and top
 * light use the target's point in the player's view, the bottom light its world place. `clear`
 * takes everything down, and a later tick can start anew.
 */
import type { Point, SceneNode } from '../../../../engine/index';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { AimTarget, LockLights } from '../../battle-base/part';
import { LockReticle } from './LockReticle';
import { createLockFigures, lowerScale, type LockFigures } from './torvane-lock-art';

const SHOT_FX_MS = 1000;

/** The player's own aim, where locks have lights of their own: a reticle and, for some cannons, a beam to the fish. Times are local. */
export class TorvaneAimEffects {
  /**
   * Running counts of new locks and of created figure sets; `clear` leaves them as they are.
   */
  readonly evidence = { locks: 0, lines: 0 };
  private readonly marker: LockReticle;
  private targetKey = '';
  private lights: LockLights | undefined;
  private effects: LockFigures | undefined;
  private lineUntil = 0;

  constructor(
    /** As the player sees the field. */
    private readonly front: SceneNode,
    /** World coordinates, with the fish in it. */
    private readonly behind: SceneNode,
  ) {
    this.marker = new LockReticle(front, 'torvane-lock-target');
  }

  flashLine(now: number): void {
    this.lineUntil = now + SHOT_FX_MS;
  }

  tick(now: number, target?: AimTarget, lights: LockLights = 'line', start?: Point): void {
    if (!target) return this.hide(now);
    // The kind of lights is part of the key, so a change of it on the same fish counts as a new
    // lock and closes the ring again.
    const key = `${target.key}:${lights}`;
    const age = this.marker.follow(target.point, key, now);
    if (age === undefined) return;
    if (key !== this.targetKey) {
      this.targetKey = key;
      this.evidence.locks += 1;
      // Has to run before `lineUntil` is tested below, or a new lock would stay dark in its first
      // tick.
      this.flashLine(now);
    }
    // Figures of the other kind must go first, since `??=` below would keep them.
    if (lights !== this.lights) this.disposeEffects();
    this.lights = lights;
    if (!start || now >= this.lineUntil || lights === 'none') return this.setEffectsVisible(false);
    this.effects ??= this.createEffects(lights);
    if (this.effects) this.shine(this.effects, { start, target, seconds: age / 1000 });
  }

  private shine(
    { line, top, bottom }: LockFigures,
    { start, target, seconds }: { start: Point; target: AimTarget; seconds: number },
  ): void {
    this.setEffectsVisible(true);
    for (const light of [line, top, bottom]) light?.tick?.(seconds);
    const { point, world, symbol } = target;
    const [dx, dy] = [point.x - start.x, point.y - start.y];
    const [length, width] = [Math.hypot(dx, dy), line.node.bounds().width];
    line.node.visible = length > 0 && width > 0;
    // The line is stretched along the way: a picture 40 wide over a distance of 500 gets 12.5. A
    // length or width of zero hides it instead, which also avoids dividing by zero.
    if (line.node.visible) line.node.at(start.x, start.y).scale(length / width, SOURCE_SCALE);
    line.node.rotation = (Math.atan2(dy, dx) * 180) / Math.PI;
    top.node.at(point.x, point.y).scale(SOURCE_SCALE);
    bottom?.node.at(world.x, world.y).scale(SOURCE_SCALE * lowerScale(symbol));
  }

  private hide(now: number): void {
    this.setEffectsVisible(false);
    // With the key forgotten, the same fish counts as a new lock when it comes back.
    this.targetKey = '';
    this.marker.release(now);
  }

  private createEffects(lights: Exclude<LockLights, 'none'>): LockFigures | undefined {
    const effects = createLockFigures(lights);
    if (!effects) return undefined;
    const { line, top, bottom } = effects;
    line.node.name = 'torvane-lock-line';
    this.front.add(line.node, 0);
    this.front.add(top.node, 1);
    if (bottom) this.behind.add(bottom.node, 0);
    for (const light of [line, top, bottom]) if (light) light.node.input = 'off';
    this.evidence.lines += 1;
    return effects;
  }

  private setEffectsVisible(visible: boolean): void {
    const { line, top, bottom } = this.effects ?? {};
    for (const light of [line, top, bottom]) if (light) light.node.visible = visible;
  }

  /**
   * Dropping the reference lets the next lit tick create a fresh set.
   */
  private disposeEffects(): void {
    const { line, top, bottom } = this.effects ?? {};
    for (const light of [line, top, bottom]) light?.dispose();
    this.effects = undefined;
  }

  clear(): void {
    this.disposeEffects();
    this.marker.clear();
    this.targetKey = '';
    this.lights = undefined;
    this.lineUntil = 0;
  }
}

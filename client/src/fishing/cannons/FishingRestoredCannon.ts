import { SceneNode } from '../../../../engine/index';
import { FISHING_CANNON_BODY_ART } from '../../shared/effects/fishingCannonBodyArt';
import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import { FISHING_WEAPON_MOTION } from '../../shared/effects/fishingWeaponMotion';
import { RecoveredEffect } from '../clips/RecoveredEffect';
import { cannonBodyScale, ORIGINAL_CANNON_STAR_ATTACK_LAYOUT, type StarLayout } from './FishingCannonVisuals';
import { OriginalBodyEffect } from './OriginalBodyEffect';

const SHORTEST_STAND = 0.001;

/** A state of the cannon: what shows it, and how many seconds one pass lasts. */
interface BodyState {
  readonly player: OriginalBodyEffect | RecoveredEffect;
  readonly seconds: number;
}

export function hasRestoredCannon(id: number): boolean {
  const { weapons, effects } = FISHING_WEAPON_MOTION;
  return FISHING_CANNON_BODY_ART.weapons[id] !== undefined || effects[weapons[id]?.stand ?? ''] !== undefined;
}

/**
 * A first-generation cannon that breathes, kicks and overheats. Times are those of `performance.now()`. Only for cannons that
 * `hasRestoredCannon` knows.
 */
export class FishingRestoredCannon {
  readonly root: SceneNode;
  private readonly stand: BodyState;
  private readonly attacking: BodyState | undefined;
  private readonly overheat: BodyState | undefined;
  private idleAt = performance.now();
  private attackAt: number | undefined;
  /** The last tick has shown an attack. */
  private wasAttacking = false;
  private heat = 0;
  private blocked = false;
  private overheatAt = 0;

  constructor(
    readonly id: number,
    parent: SceneNode,
  ) {
    this.root = parent.add(new SceneNode(`restored-cannon-${id}`)).scale(cannonBodyScale(id));
    this.root.input = 'off';
    const body = FISHING_CANNON_BODY_ART.weapons[id];
    const play = body ? this.bodyState : this.motionState;
    const { stand = '', attack } = body ?? FISHING_WEAPON_MOTION.weapons[id] ?? {};
    this.stand = play(stand);
    this.attacking = attack === undefined ? undefined : play(attack);
    this.overheat = body?.overheat === undefined ? undefined : play(body.overheat);
    this.tick(this.idleAt);
  }

  private readonly bodyState = (key: string): BodyState => {
    const clip = FISHING_CANNON_BODY_ART.effects[key]!;
    return { player: new OriginalBodyEffect(key, this.root, clip), seconds: clipSeconds(clip) };
  };

  private readonly motionState = (key: string): BodyState => {
    const player = new RecoveredEffect(key, this.root, FISHING_WEAPON_MOTION);
    return { player, seconds: clipSeconds(FISHING_WEAPON_MOTION.effects[key]!) };
  };

  /** The authority alone says how hot the cannon is, and when it is too hot to fire. */
  setHeat(heat: number, blocked: boolean): void {
    this.heat = Number.isFinite(heat) ? Math.min(100, Math.max(0, heat)) : 0;
    const now = performance.now();
    if (blocked && !this.blocked) this.overheatAt = now;
    if (!blocked && this.blocked) {
      this.idleAt = now;
      this.attackAt = undefined;
      this.wasAttacking = false;
    }
    this.blocked = blocked;
  }

  /** Each shot begins the kick anew. */
  attack(now: number): void {
    this.attackAt = now;
    this.tick(now);
  }

  tick(now: number): void {
    if (this.root.destroyed) return;
    const { stand, attacking, overheat, attackAt } = this;
    if (overheat && this.blocked) return this.show(overheat, since(this.overheatAt, now));
    if (attacking && attackAt !== undefined && since(attackAt, now) < attacking.seconds) {
      this.wasAttacking = true;
      return this.show(attacking, since(attackAt, now));
    }
    // The next breath begins where the kick has ended, however late this frame comes.
    if (this.wasAttacking && attacking && attackAt !== undefined) this.idleAt = attackAt + attacking.seconds * 1000;
    this.wasAttacking = false;
    const idle = since(this.idleAt, now);
    // Bodies repeat by themselves.
    const repeats = stand.player instanceof OriginalBodyEffect;
    this.show(stand, repeats ? idle : idle % Math.max(SHORTEST_STAND, stand.seconds));
  }

  private show(state: BodyState, seconds: number): void {
    for (const each of [this.stand, this.attacking, this.overheat]) {
      if (each && each !== state) each.player.root.visible = false;
    }
    state.player.root.visible = true;
    state.player.draw(seconds, this.heat);
  }

  private get shown(): BodyState {
    return [this.overheat, this.attacking].find((state) => state?.player.root.visible) ?? this.stand;
  }

  /** What hangs here moves with the body that shows now. */
  get starAttachment(): SceneNode {
    return this.shown.player.starAttachment;
  }

  get starSlot(): SceneNode | undefined {
    return this.shown.player.starSlot;
  }

  get starLayerLayout(): StarLayout | undefined {
    return this.attacking?.player.root.visible ? ORIGINAL_CANNON_STAR_ATTACK_LAYOUT[this.id] : undefined;
  }

  dispose(): void {
    for (const state of [this.stand, this.attacking, this.overheat]) state?.player.dispose();
    this.root.destroy();
  }
}

/** Seconds. A frame's time may lie before what has begun while it is drawn: that counts as none. */
const since = (at: number, now: number): number => Math.max(0, now - at) / 1000;

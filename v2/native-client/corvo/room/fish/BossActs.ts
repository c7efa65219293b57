import type { ServerMs } from '../../../../src/records/authority';
import type { CorvoPose } from '../../../../src/mirror-corvo/world/pose';

import { breathOf, corvoBossMouthParticles } from '../../particles/boss-mouth';
import { SceneNode } from '../../../../../engine/index';
import type { CorvoModelProjection } from '../../model/CorvoModelProjection';
import type { CorvoPond } from '../CorvoPond';

/** What a fish is seen doing since a moment of the server's time. */
export interface FishAct {
  readonly name: string;
  readonly at: ServerMs;
}

const FLAG = 103;
const SHARK = 104;
const DRAGON = 105;
const DAMAGE = 'damage';

/** Milliseconds into a clip of the dragon's when fire comes. */
const FIRES: Readonly<Record<string, number>> = { idle: 350, idleaim: 350, fly: 2350, idle_fly: 2350 };
const SHARK_BREATH = 2300;
const SHARK_CUE = 1800;
const DRAGON_LEAD = 300;
/** A cue that has just passed when the boss is first seen is heard all the same. */
const LATE = 34;

export const hasBossActs = (symbol: number): boolean => symbol >= FLAG && symbol <= DRAGON;

/** What a boss is seen doing: what its scene says, and in between how it takes a hit. Times are milliseconds of play. */
export class BossActs {
  private act: FishAct | undefined;
  private role = 'idle';
  private startedAt = 0;
  /** How far into the role the last frame was. */
  private sampled = 0;
  private interrupted: { readonly role: string; readonly elapsed: number } | undefined;
  private hasBegun = false;
  private breath:
    | { readonly key: number; readonly node: SceneNode; readonly draw: ReturnType<typeof corvoBossMouthParticles> }
    | undefined;

  constructor(
    private readonly pond: CorvoPond,
    private readonly symbol: number,
    private readonly visual: CorvoModelProjection,
    private readonly bornAt: ServerMs,
  ) {}

  private get now(): number {
    return this.pond.shows.now * 1000;
  }

  /** A new act of the scene ends whatever went on. */
  private follow(act: FishAct | undefined, at: ServerMs): void {
    if (this.hasBegun && act === this.act) return;
    this.hasBegun = true;
    this.act = act;
    const elapsed = Math.max(0, at - (act?.at ?? this.bornAt));
    this.role = act?.name ?? 'idle';
    this.startedAt = this.now - elapsed;
    this.sampled = elapsed - LATE;
    this.interrupted = undefined;
  }

  hit(act: FishAct | undefined, at: ServerMs): void {
    this.follow(act, at);
    if (this.role !== DAMAGE) this.interrupted = { role: this.role, elapsed: this.now - this.startedAt };
    this.role = DAMAGE;
    this.startedAt = this.now;
    this.sampled = -1;
  }

  /** What is seen in this frame, and how many milliseconds into it. */
  frame(act: FishAct | undefined, at: ServerMs): { readonly role: string; readonly elapsed: number } {
    this.follow(act, at);
    let elapsed = Math.max(0, this.now - this.startedAt);
    const length = this.visual.duration(this.role) * 1000;
    if (this.role === DAMAGE && elapsed >= length) {
      // The dragon writhes until its scene goes on.
      if (this.symbol === DRAGON) return { role: DAMAGE, elapsed: Math.max(0, length - 0.001) };
      const { role = 'idle', elapsed: before = 0 } = this.interrupted ?? {};
      this.role = role;
      this.startedAt += length - (this.symbol === FLAG ? before : 0);
      this.interrupted = undefined;
      this.sampled = -1;
      elapsed = Math.max(0, this.now - this.startedAt);
    }
    this.soundCues(elapsed);
    this.sampled = elapsed;
    return { role: this.role, elapsed };
  }

  private soundCues(elapsed: number): void {
    const { symbol, role, sampled, pond } = this;
    if (symbol === SHARK && role === 'idle' && elapsed >= SHARK_CUE) {
      const length = this.visual.duration('idle') * 1000;
      const cue = SHARK_CUE + (length > 0 ? Math.floor((elapsed - SHARK_CUE) / length) * length : 0);
      if (sampled < cue) pond.sounds.play(59);
    }
    const cue = (FIRES[role] ?? Infinity) - DRAGON_LEAD;
    if (symbol === DRAGON && sampled < cue && elapsed >= cue) pond.sounds.play(61);
  }

  /** Draws what comes out of its mouth in this frame. */
  drawBreath(pose: CorvoPose, scale: number, role: string, elapsed: number): void {
    const { pond, symbol } = this;
    const looks = pond.art.mouths.get(symbol) ?? [];
    const { seconds, pictures } = breathOf(symbol);
    if (!pond.settings.effects || symbol === FLAG || looks.length !== pictures) return;
    const length = this.visual.duration('idle') * 1000;
    const round = symbol === SHARK && length > 0 ? Math.floor(elapsed / length) * length : 0;
    const delay = symbol === DRAGON ? (FIRES[role] ?? Infinity) : role === 'idle' ? SHARK_BREATH : Infinity;
    const age = (elapsed - round - delay) / 1000;
    if (!(age >= 0 && age < seconds)) return;
    const mount = symbol === SHARK ? pose : this.visual.fireMount(pose, scale, elapsed / 1000, role);
    if (!mount) return;
    const key = this.startedAt + round;
    if (this.breath?.key !== key) {
      this.breath?.node.destroy();
      const node = pond.layers.effects.add(new SceneNode('breath'));
      this.breath = { key, node, draw: corvoBossMouthParticles(node, looks, symbol, pond.depth) };
    }
    this.breath.node.visible = true;
    this.breath.draw(mount, scale, age);
  }

  hideBreath(): void {
    if (this.breath) this.breath.node.visible = false;
  }

  dispose(): void {
    this.breath?.node.destroy();
  }
}

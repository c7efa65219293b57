/*
 * Keeps one node for each fish on show, moves it and plays its end. `sync` takes the authority's
 * list and decides who appears, who goes and who leads the boss; `tick` then does the moving
 * between states, by the performance or by the glide. A killed fish passes from `shown` to
 * `dying`, where nothing moves it any more, and its node is destroyed once the presentation clock
 * reaches its end.
 */
import { isSwimming } from '../../../../v2/src/mirror7011/fire-rules';
import type { Mirror7011Fish, Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import type { ServerMs } from '../../../../v2/src/records/authority';
import type { Node } from '../../page/engine/members';
import { mirror7011PlayAnimation, placeArt } from '../art/pieces';
import type { RoomArt } from '../art/RoomArt';
import type { Mirror7011OmbrelMotion } from '../ombrel/Motion';
import { fadeMirror7011Art } from '../rewards/fade';
import type { Reports } from '../Reports';
import { Glide } from './Glide';

interface Swimmer {
  readonly glide: Glide;
  readonly symbolId: number;
  /** The boss swims by a performance of his own, while the authority agrees with it. */
  motion: Mirror7011OmbrelMotion | undefined;
  /**
   * True while the performance moves the node, false while the glide does. It starts true if there
   * is a motion at birth, and after that only `sync` changes it.
   */
  followsMotion: boolean;
}

/**
 * The node is kept 300 ms, a little longer than the 280 ms fade, so the fade is through before the
 * node is destroyed.
 */
const FADE = { seconds: 0.28, ms: 300 };

export interface FishHooks {
  readonly art: RoomArt;
  readonly reports: Reports;
  authorityNow(): ServerMs;
  presentationNow(): number;
  /** The boss's performance, where there is one for his way. */
  perform(node: Node, fish: Mirror7011Fish): Mirror7011OmbrelMotion | undefined;
}

/** All that swims, and what is dying. */
export class Fish {
  private readonly shown = new Map<string, Swimmer>();
  private readonly dying = new Map<string, { readonly node: Node; readonly end: number }>();

  constructor(
    private readonly layer: Node,
    private readonly hooks: FishHooks,
  ) {}

  get size(): number {
    return this.shown.size + this.dying.size;
  }

  /** Of a fish that lives and is shown. */
  nodeOf(id: string): Node | undefined {
    return this.shown.get(id)?.glide.node;
  }

  motionOf(id: string): Mirror7011OmbrelMotion | undefined {
    return this.shown.get(id)?.motion;
  }

  *motions(): Iterable<readonly [id: string, motion: Mirror7011OmbrelMotion]> {
    for (const [id, { motion }] of this.shown) if (motion) yield [id, motion];
  }

  *living(): Iterable<readonly [id: string, node: Node]> {
    for (const [id, { glide }] of this.shown) yield [id, glide.node];
  }

  /** `stateAt` is the time of a state that has just come. */
  sync(fish: ReadonlyMap<string, Mirror7011Fish>, now: number, stateAt?: ServerMs): void {
    for (const id of this.shown.keys()) if (!fish.has(id)) this.remove(id);
    const at = this.hooks.authorityNow();
    for (const row of fish.values()) {
      // The authority's list may still hold a fish whose end is playing; without this it would be
      // added again beside its dying node.
      if (this.dying.has(row.id)) continue;
      const known = this.shown.get(row.id);
      // Only newcomers are asked whether they swim. One already shown stays until it leaves the
      // list or dies.
      if (!known && !isSwimming(row, at)) continue;
      const swimmer = known ?? this.add(row, now);
      // Must come before `follow`, which begins a new way at the glide's place. The glide isn't
      // ticked while the performance leads, so its place would be an old one and the boss would
      // jump back.
      if (swimmer.followsMotion) swimmer.glide.takeOver();
      swimmer.glide.follow(row, now);
      const { motion } = swimmer;
      // Without a new state there is nothing to compare, and whoever led before goes on leading.
      if (motion && stateAt !== undefined) swimmer.followsMotion = motion.agrees(stateAt, row.position, row.rotationY);
    }
  }

  private add(row: Mirror7011Fish, now: number): Swimmer {
    const node = this.make(row.symbolId);
    const motion = this.hooks.perform(node, row);
    const table = this.hooks.art.table.symbols?.[row.symbolId];
    // A fish with a performance gets no swimming clip from here.
    if (!motion) mirror7011PlayAnimation(node, table?.useMultiAnimation ? 'idle_A' : 'move', true);
    const glide = new Glide(node, row, now);
    const swimmer = { glide, symbolId: row.symbolId, motion, followsMotion: motion !== undefined };
    this.shown.set(row.id, swimmer);
    return swimmer;
  }

  /** What they perform by has come: whoever was there before performs from the next state on. */
  perform(fish: ReadonlyMap<string, Mirror7011Fish>): void {
    for (const [id, swimmer] of this.shown) {
      const row = fish.get(id);
      // A motion that exists is kept. A new one doesn't lead yet: `followsMotion` stays false
      // until a `sync` with a state's time finds that it agrees.
      if (row) swimmer.motion ??= this.hooks.perform(swimmer.glide.node, row);
    }
  }

  private make(symbolId: number): Node {
    return placeArt(this.hooks.art.symbols.get(symbolId)!, this.layer);
  }

  remove(id: string): void {
    // An unknown id does nothing, and a dying fish isn't touched, as only `shown` is looked at.
    this.shown.get(id)?.glide.node.destroy();
    this.shown.delete(id);
  }

  /** Plays its end, where it has one; a fish that was never shown ends where it was hit. */
  die(id: string, symbolId: number, position: Readonly<Mirror7011Point>): void {
    const { art, reports, presentationNow } = this.hooks;
    const label = art.table.symbols?.[symbolId]?.dieLabelName;
    // The table can also say "null" as a word, in any case; such a fish goes at once, without an
    // end.
    if (!label || label.toLowerCase() === 'null') return this.remove(id);
    const known = this.nodeOf(id);
    const node = known ?? this.make(symbolId);
    if (!known) node.setWorldPosition(position);
    // Taken out without destroying the node, so `tick` and `sync` stop moving it while its end
    // plays.
    this.shown.delete(id);
    const play = () => mirror7011PlayAnimation(node, label) * 1000;
    // The clip's seconds become milliseconds, 1.5 giving 1500. No result counts as 0 and leads to
    // the fade below.
    let length = reports.attempt(`MIRROR7011_DEATH_PLAY:${symbolId}`, play) ?? 0;
    if (length <= 0) {
      reports.once(`MIRROR7011_DEATH_CLIP:${symbolId}:${label}`);
      fadeMirror7011Art(node, FADE.seconds);
      length = FADE.ms;
    }
    this.dying.set(id, { node, end: presentationNow() + length });
  }

  /** `ombrelNow` is the authority's time, made smooth. */
  tick(now: number, ombrelNow: ServerMs): void {
    for (const { glide, motion, followsMotion } of this.shown.values()) {
      // The performance is updated even when it doesn't lead, and is told so; the glide must not
      // run while it does, or both would set the position.
      motion?.update(ombrelNow, now, followsMotion);
      if (!followsMotion) glide.tick(now);
    }
    for (const [id, { node, end }] of this.dying) {
      if (this.hooks.presentationNow() < end) continue;
      node.destroy();
      this.dying.delete(id);
    }
  }
}

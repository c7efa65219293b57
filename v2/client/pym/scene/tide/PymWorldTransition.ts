import { SOURCE_PACKS } from '../../../../src/numeric/source-packs';
import { RecentMap } from '../../../../src/projection/recent';
import { TIDE_MS } from '../../../../src/pym/path-delay';
import { PYM_WORLD_SOURCE, type PymWorldSource } from '../../../../src/pym/world-source';
import type { ServerMs } from '../../../../src/records/authority';
import type { PymTideWarning } from '../../../../src/records/pym';
import type { SourcePackId } from '../../../../src/records/source-pack';
import { pymTransitionFrame, type TransitionFrame } from './transition-frame';

/** One tide, from one sea of the pack to the next. */
export interface TransitionSpec {
  readonly sourceId: SourcePackId;
  readonly source: PymWorldSource;
  readonly fromBackground: number;
  readonly toBackground: number;
  readonly at: ServerMs;
  readonly endsAt: ServerMs;
}

export interface TransitionPort {
  /** Makes a sea the scene's. */
  applyBackground(id: number): void;
  create(spec: TransitionSpec): Sweep;
}

interface Sweep {
  draw(frame: TransitionFrame): void;
  /** Takes the wave off, but leaves the fish hidden. */
  settle(): void;
  dispose(): void;
}

type Tide = TransitionSpec & { readonly handle: Sweep };

interface Room {
  readonly sourceId: SourcePackId;
  readonly source: PymWorldSource;
  readonly roomId: string;
  /** Tides announced before are none of this player's. */
  readonly joinedAt: ServerMs;
}

/** A warning may be this much ahead of the local idea of the server's clock. */
const AHEAD_MS = 100;
/** The room's states go on naming the old sea until one from after the tide arrives, and the fish that it took away. */
const LAGGING_MS = 1000;
const LAST_FISH_MS = 300;

/** Keeps the scene's sea in step with the room, and lets tides sweep from one to the next. */
export class PymWorldTransition {
  started = 0;
  finished = 0;
  stale = 0;
  duplicate = 0;
  private room: Room | undefined;
  private background = 0;
  private readonly seen = new RecentMap<string, true>(128);
  private active: Tide | undefined;
  /** The tide that ended last. */
  private last: Tide | undefined;
  private now: ServerMs = 0;

  constructor(private readonly port: TransitionPort) {}

  /** 0 for a room without such seas. */
  configure(sourceId: number, roomId: string, background: number, serverNow: ServerMs): void {
    if (this.room?.sourceId !== sourceId || this.room.roomId !== roomId) {
      this.clear();
      const pack = SOURCE_PACKS.get(sourceId)?.sourceId;
      if (!pack || !roomId || !Number.isFinite(serverNow)) return;
      this.room = { sourceId: pack, source: PYM_WORLD_SOURCE[pack], roomId, joinedAt: serverNow };
    }
    this.syncBackground(background);
  }

  /** The room names its sea. While a tide runs, and shortly after, that is still the old one. */
  syncBackground(id: number): void {
    const { room, active, last } = this;
    if (!room?.source.backgrounds.some((each) => each.id === id)) return;
    if (active?.fromBackground === id) return;
    if (!active && last?.fromBackground === id && this.now < last.endsAt + LAGGING_MS) return;
    if (active && active.toBackground !== id) this.stop();
    if (id === this.background) return;
    this.background = id;
    this.port.applyBackground(id);
  }

  /** Starts the tide that a world event announces. Answers nothing when it is refused. */
  event(warning: PymTideWarning, serverNow: ServerMs): { soundId: number; id: string; at: ServerMs } | undefined {
    const { room } = this;
    const { kind, id, at, fromBackground, background: toBackground } = warning;
    if (!room || warning.roomId !== room.roomId || warning.sourceId !== room.sourceId) return undefined;
    if (kind !== 'tide-warning' || !id) return undefined;
    if (this.seen.has(id)) {
      this.duplicate += 1;
      return undefined;
    }
    const isFresh = at >= room.joinedAt && serverNow >= at - AHEAD_MS && serverNow < at + TIDE_MS;
    if (!isFresh) {
      this.stale += 1;
      return undefined;
    }
    const { sourceId, source } = room;
    if (!source.backgrounds.some((each) => each.id === fromBackground && each.nextID === toBackground))
      return undefined;
    this.seen.set(id, true);
    this.stop();
    const spec = { sourceId, source, fromBackground, toBackground, at, endsAt: at + TIDE_MS };
    this.active = { ...spec, handle: this.port.create(spec) };
    this.syncBackground(toBackground);
    this.started += 1;
    this.tick(serverNow);
    return { soundId: source.billboard.soundID, id, at };
  }

  tick(serverNow: ServerMs): void {
    this.now = serverNow;
    const { active, last } = this;
    if (last && serverNow >= last.endsAt + LAST_FISH_MS) last.handle.dispose();
    if (!active) return;
    if (serverNow < active.endsAt) return active.handle.draw(pymTransitionFrame(serverNow - active.at));
    active.handle.settle();
    this.active = undefined;
    this.last = active;
    this.finished += 1;
  }

  clear(): void {
    this.stop();
    this.seen.clear();
    this.room = undefined;
    this.last = undefined;
    this.background = 0;
  }

  get activeTransition() {
    if (!this.active) return undefined;
    const { sourceId, fromBackground, endsAt } = this.active;
    return { sourceId, fromBackground, background: this.background, endsAt };
  }

  private stop(): void {
    const { active, last } = this;
    this.active = undefined;
    last?.handle.dispose();
    active?.handle.dispose();
  }
}

import { FIRST_BOSS_PATH, WORMHOLE_PATH } from '../../../v2/src/mirror-corvo/world/curves';
import type { ServerMs } from '../../../v2/src/records/authority';
import type { Feature, Room } from '../../rooms/room';
import { release, type CorvoFish } from './course';
import type { Scene } from './scene';

interface Visit {
  readonly symbolId: number;
  readonly pathId: number;
  /** The background that the boss brings along. */
  readonly background?: number;
}

/** One after the other. */
const VISITS: readonly Visit[] = [
  { symbolId: 104, pathId: 9001, background: 3 },
  { symbolId: 102, pathId: FIRST_BOSS_PATH },
  { symbolId: 105, pathId: WORMHOLE_PATH, background: 4 },
  { symbolId: 100, pathId: 9001 },
  { symbolId: 103, pathId: FIRST_BOSS_PATH, background: 3 },
  { symbolId: 101, pathId: FIRST_BOSS_PATH },
];

const BETWEEN_MS = 45_000;
const SHOWN_AFTER_MS = 3000;
const WARNING_MS = 3000;
const WORMHOLE_MS = 8000;
/** A dragon flies and rests by turns; only a new turn wakes it from a hit. */
const DRAGON = 105;
const TURN_MS = 5000;
/** Players see a boss evolve for so long, before the sea that he came with leaves too. */
const EVOLUTION_MS = 5000;
/** Fish that were scattered are gone from the screen by then. */
const SCATTER_MS = 2500;

/** Announces a boss, lets it in, and calms the sea when it has gone. */
export class BossVisits implements Feature {
  private visits = 0;
  private current: (Visit & { readonly fish: CorvoFish }) | undefined;
  private calmAt: ServerMs | undefined;
  private quietSince: ServerMs;
  private wormholeClosesAt = Infinity;
  private nextTurnAt = 0;
  private turns = 0;

  constructor(
    private readonly room: Room,
    private readonly scene: Scene,
  ) {
    this.quietSince = room.now;
  }

  step(now: ServerMs): void {
    const { room, scene, current } = this;
    if (now >= this.wormholeClosesAt) {
      scene.turnWormhole(false, now);
      this.wormholeClosesAt = Infinity;
    }
    if (!current) {
      const { next } = this;
      if (!room.paused && now >= this.quietSince + next.pauseMs) this.begin(next.visit, now);
    } else if (!room.fish.has(current.fish.id)) {
      // Nothing but an evolution takes a boss before his time.
      this.calmAt ??= now < current.fish.expiresAt ? now + EVOLUTION_MS : now;
      if (now >= this.calmAt) this.end(current, now);
    } else if (current.symbolId === DRAGON && now >= this.nextTurnAt) this.turn(current.fish, now);
  }

  private get next(): { visit: Visit; pauseMs: number } {
    const { show, rules } = this.room;
    const inTurn = [...VISITS.slice(this.visits), ...VISITS];
    const shown = inTurn.find(({ symbolId }) =>
      rules.species.some((species) => species.symbolId === symbolId && species.shows === show),
    );
    return shown ? { visit: shown, pauseMs: SHOWN_AFTER_MS } : { visit: inTurn[0]!, pauseMs: BETWEEN_MS };
  }

  private begin(visit: Visit, now: ServerMs): void {
    const { room, scene } = this;
    const { symbolId, background } = visit;
    this.visits = (VISITS.indexOf(visit) + 1) % VISITS.length;
    const species = room.rules.species.find((row) => row.symbolId === symbolId)!;
    const { paths } = species;
    const pathId = paths.includes(visit.pathId) ? visit.pathId : paths[0]!;
    scene.announceBoss(symbolId, now);
    if (background !== undefined) scene.changeBackground(background, 12, now);
    const bornAt = now + WARNING_MS;
    if (pathId === WORMHOLE_PATH) {
      scene.turnWormhole(true, now);
      this.wormholeClosesAt = bornAt + WORMHOLE_MS;
    }
    this.nextTurnAt = bornAt;
    this.current = { ...visit, fish: release(room, species, pathId, bornAt) };
  }

  private turn(fish: CorvoFish, now: ServerMs): void {
    this.nextTurnAt = now + TURN_MS;
    this.turns += 1;
    this.scene.animate(fish, this.turns % 2 === 0 ? 'idle' : 'fly', now);
  }

  private end({ background }: Visit, now: ServerMs): void {
    const { room, scene } = this;
    this.current = undefined;
    this.calmAt = undefined;
    this.quietSince = now;
    if (background === undefined) return;
    scene.scatter(now);
    for (const fish of room.fish.values()) if (fish.bornAt <= now) room.fish.delete(fish.id);
    scene.changeBackground(background === 3 ? 2 : 1, 10, now);
    room.nextShoalAt = now + SCATTER_MS;
  }
}

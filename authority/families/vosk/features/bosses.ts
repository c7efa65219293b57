/*
 * Runs one boss at a time through warning, entry, active and ended, driven by step and kept in a
 * single hunt record. After a quiet pause the pond is reserved and the boss announced; at his
 * spawn time the other fish are removed and he is released. From then on his absence from
 * room.fish is what ends the hunt. A change of phase is told as a room event, and the same
 * lifecycle record goes into the room's fields until the hunt is dropped.
 */
import type { Fields } from '../../../../v2/src/primitives';
import { swumMs } from '../../../../v2/src/projection/frozen-time';
import type { ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_CARRIERS } from '../../../../v2/src/vosk/carriers';
import { PELKO_BOSS_PATH, WD_BOSS_PATHS } from '../../../../v2/src/vosk/paths/path-table';
import type { VoskBossLifecycle, VoskBossPhase, VoskRoomStatus } from '../../../../v2/src/vosk/room-state';
import { tell } from '../../../rooms/events';
import { plainPrize } from '../../../rooms/hits';
import type { Fish, Hit, Prize, Room } from '../../../rooms/room';
import { isShown } from '../bonuses';
import { wdBossCourse, WD_BOSS_DURATIONS, WD_BOSS_ENTRY_MS } from '../course';
import { isTaken, release, speciesOf, takePond } from '../newcomers';
import { RULE_VERSION, type TablePart } from '../table';

interface BossGame {
  readonly symbolId: number;
  readonly pathId: number;
  /** From its birth until it can be hit. */
  readonly entryMs: number;
}

/**
 * Looked up by source id without a check, so a room with Bosses must have one of these two ids.
 */
const GAMES: Readonly<Record<number, BossGame>> = {
  38002: { symbolId: VOSK_CARRIERS[38002].Boss[0], pathId: WD_BOSS_PATHS[0]!, entryMs: WD_BOSS_ENTRY_MS },
  38003: { symbolId: VOSK_CARRIERS[38003].Boss[0], pathId: PELKO_BOSS_PATH, entryMs: 5000 },
};

const BETWEEN_MS = 120_000;
const SHOWN_AFTER_MS = 8000;
const WARNING_MS = 3000;
/** A boss that has gone stays in the record for so long. */
const LISTED_MS = 3000;

interface Hunt {
  readonly cycleId: string;
  readonly warningAt: ServerMs;
  readonly spawnAt: ServerMs;
  readonly entryEndsAt: ServerMs;
  /**
   * An estimate from the path's travel time during the warning, then the expiry of the fish
   * itself.
   */
  endsAt: ServerMs;
  fish?: Fish;
  phase: VoskBossPhase;
  endedAt?: ServerMs;
}

/** Announces a boss, clears the pond for it, and says when it is gone. */
export class Bosses implements TablePart {
  private readonly game: BossGame;
  private hunt: Hunt | undefined;
  /**
   * The pause before the next warning counts from here: first from the room's start, later from
   * the moment the last hunt was dropped.
   */
  private quietSince: ServerMs;
  private count = 0;

  constructor(private readonly room: Room) {
    this.game = GAMES[room.rules.sourceId]!;
    this.quietSince = room.now;
  }

  /** Nothing else may happen to the whole pond meanwhile. */
  get isHunting(): boolean {
    // An ended hunt no longer counts, although its record is still listed for a while.
    return this.hunt !== undefined && this.hunt.phase !== 'ended';
  }

  /** While he is in the pond. */
  get boss(): Fish | undefined {
    return this.isHunting ? this.hunt?.fish : undefined;
  }

  /** Only the dragon of 38003 gets here: the other boss brings a bonus game, which comes first. */
  prize(hit: Hit): Prize | undefined {
    // With no boss in the pond the right side is undefined, which equals no fish.
    const isShownNow = hit.fish === this.boss && isShown(this.room, 'Boss');
    return isShownNow ? { ...plainPrize(hit), worth: 0 } : undefined;
  }

  step(now: ServerMs): void {
    const { hunt } = this;
    if (!hunt) {
      // A pond that is taken merely delays the warning. The test is made again in the next step,
      // and the pause does not start anew.
      if (now >= this.quietSince + this.pauseMs && !isTaken(this.room, now)) this.warn(now);
      return;
    }
    if (hunt.phase === 'warning' && now >= hunt.spawnAt) this.spawn(hunt, now);
    else if (hunt.phase === 'entry' && now >= hunt.entryEndsAt) this.enter(hunt, 'active', now);
    // Captured or swum away, he is gone as soon as another part of the room has deleted his fish.
    // The reason is worked out later from the time.
    if (hunt.fish && hunt.phase !== 'ended' && !this.room.fish.has(hunt.fish.id)) this.end(hunt, now);
    // A boss who ended at 200,000 is listed until 203,000, and the next pause counts from the
    // drop, not from his end.
    if (hunt.endedAt !== undefined && now >= hunt.endedAt + LISTED_MS) {
      this.hunt = undefined;
      this.quietSince = now;
    }
  }

  roomFields(): Fields {
    const { hunt } = this;
    if (!hunt) return {};
    const isHere = hunt.phase === 'entry' || hunt.phase === 'active';
    const status: VoskRoomStatus = { s: 2, st: hunt.spawnAt, et: hunt.endsAt };
    return {
      bossLifecycle: this.lifecycle(hunt),
      ...(this.room.rules.sourceId === 38003 && isHere && { roomStatus: status }),
    };
  }

  private get pauseMs(): number {
    return isShown(this.room, 'Boss') ? SHOWN_AFTER_MS : BETWEEN_MS;
  }

  private warn(now: ServerMs): void {
    const spawnAt = now + WARNING_MS;
    // This reserves the pond for the warning alone; spawn takes it again until his end, which is
    // known for certain only then.
    takePond(this.room, spawnAt);
    const { pathId, entryMs } = this.game;
    const { travelMs } = this.room.rules;
    const endsAt = spawnAt + travelMs(speciesOf(this.room, this.game.symbolId), pathId);
    const cycleId = `${this.room.id}_boss_${++this.count}`;
    // A warning at 120,000 puts spawnAt at 123,000. For 38003, with its entry of 5000 ms,
    // entryEndsAt is then 128,000.
    this.hunt = { cycleId, warningAt: now, spawnAt, entryEndsAt: spawnAt + entryMs, endsAt, phase: 'warning' };
    this.announce(this.hunt, now);
  }

  private spawn(hunt: Hunt, now: ServerMs): void {
    const { room, game } = this;
    room.fish.clear();
    // The planned spawnAt is passed and not now, so a late step does not shift the times that were
    // announced.
    hunt.fish = release(room, speciesOf(room, game.symbolId), game.pathId, hunt.spawnAt);
    hunt.endsAt = hunt.fish.expiresAt;
    takePond(room, hunt.endsAt);
    this.enter(hunt, 'entry', now);
  }

  private end(hunt: Hunt, now: ServerMs): void {
    // Must be set before enter, whose announcement needs it to tell a capture from an escape.
    hunt.endedAt = now;
    this.room.nextShoalAt = now;
    this.enter(hunt, 'ended', now);
  }

  private enter(hunt: Hunt, phase: VoskBossPhase, now: ServerMs): void {
    // The phase changes first, because the announcement reads it from the hunt.
    hunt.phase = phase;
    this.announce(hunt, now);
  }

  private announce(hunt: Hunt, at: ServerMs): void {
    const vosk = { schema: 1, ruleVersion: RULE_VERSION, bossLifecycle: this.lifecycle(hunt) };
    // The entry event alone carries the whole fish row; later ones name him by fishId.
    const comes = hunt.phase === 'entry' && hunt.fish;
    tell(this.room, { kind: 'vosk-room', at, vosk, ...(comes && { fish: [this.room.rules.fishRow(comes, at)] }) });
  }

  /**
   * The rest, times, passes on cycleId and the planned times as they are, so a field added to Hunt
   * is published too unless it is taken out here. An end before the fish's expiry counts as a
   * capture: with an expiry of 200,000, an end at 199,960 is 'captured' and one at 200,000 is
   * 'escaped'. An ended hunt has a fish, since step ends none without one.
   */
  private lifecycle({ fish, phase, endedAt, ...times }: Hunt): Partial<VoskBossLifecycle> {
    const { rules, now } = this.room;
    return {
      sourceId: rules.sourceId as VoskBossLifecycle['sourceId'],
      origin: 'natural',
      phase,
      ...times,
      ...(fish && { fishId: fish.id }),
      ...(fish && rules.sourceId === 38002 && phase === 'active' && courseOf(fish, now)),
      ...(endedAt !== undefined && { endedAt, endedBy: endedAt < fish!.expiresAt ? 'captured' : 'escaped' }),
    };
  }
}

/**
 * Turns the time he has swum into a path of the course and the time spent on it. The durations are
 * copied, so the published record does not share the constant array.
 */
function courseOf(fish: Fish, now: ServerMs) {
  const { index, elapsedMs } = wdBossCourse(swumMs(fish, now));
  return { pathIndex: index, pathElapsedMs: elapsedMs, pathDurationsMs: [...WD_BOSS_DURATIONS] };
}

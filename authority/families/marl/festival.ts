/*
 * Runs the shared festival as a cycle: caught hearts raise the score, a full score puts a festival
 * fish into the room with a later birth time, and collecting starts again when that fish is gone.
 * Whether `fish` is set decides between the two halves of the cycle. Changes are told as events,
 * and `state` gives the same record for the room's current time.
 */
import { TANABATA_SCORE, TANABATA_SYMBOL, TANABATA_WARNING_MS } from '../../../v2/src/mirror-marl/owned-tanabata';
import {
  TANABATA_LIFETIME_MS,
  TANABATA_MOVEMENT_MS,
  TANABATA_PATH_IDS,
} from '../../../v2/src/mirror-marl/world/tanabata-path';
import type { ServerMs } from '../../../v2/src/records/authority';
import { tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room } from '../../rooms/room';
import { heartOf, type MarlFish } from './fish-row';

/** A caught heart fills the meter by so much. */
export const heartScore = ({ show }: Room) => (show === 'festival' ? 33 : 3);

/** A festival fish that will come in at a time and swim for five minutes. */
export function festivalFish(room: Room, spawnAt: ServerMs, ownerSessionId?: string): MarlFish {
  // The room's common counter gives both the generation and the id, so a festival fish can't share
  // them with another fish that is numbered from it.
  const generation = ++room.lastFish;
  const species = room.rules.species.find(({ symbolId }) => symbolId === TANABATA_SYMBOL)!;
  const fish: MarlFish = {
    id: `fish_${generation}`,
    generation,
    species,
    multiple: species.prizes[0]!.multiple,
    pathId: TANABATA_PATH_IDS[0]!,
    bornAt: spawnAt,
    travelMs: TANABATA_MOVEMENT_MS,
    expiresAt: spawnAt + TANABATA_LIFETIME_MS,
    freezeSpans: [],
    place: { x: 0, y: 0 },
    ...(ownerSessionId !== undefined && { ownerSessionId }),
  };
  // The place is worked out from the fish itself, so it is set once the other fields are there.
  fish.place = room.rules.placeOf(fish, room.now);
  // The fish is in the room from now on, although its birth may still lie ahead.
  room.fish.set(fish.id, fish);
  return fish;
}

/** The festival that all players share: caught hearts fill one meter, and then its fish swims for everybody. */
export class SharedFestival implements Feature {
  private score = 0;
  private fish: MarlFish | undefined;

  constructor(private readonly room: Room) {}

  prize({ fish, shot, at }: Hit): Prize | undefined {
    // Hearts caught while a festival fish is there don't count, and the catch is left to other
    // rules.
    if (this.fish || heartOf(fish) === 0) return undefined;
    return {
      parts: [{ fish, units: fish.multiple * shot.weapon.power }],
      multiple: fish.multiple,
      win: () => {
        this.collect(at);
        return {};
      },
    };
  }

  step(now: ServerMs): void {
    const { fish, room } = this;
    if (!fish) return;
    // Once the fish has left the room, collecting begins again, and the new phase is told below.
    if (!room.fish.has(fish.id)) this.fish = undefined;
    else if (now < fish.bornAt || room.now >= fish.bornAt) return;
    this.tell(now);
  }

  state() {
    return { tanabata: this.record(this.room.now) };
  }

  private collect(at: ServerMs): void {
    this.score += heartScore(this.room);
    if (this.score >= TANABATA_SCORE) {
      // Points above the full score are dropped, not carried into the next round.
      this.score = 0;
      this.fish = festivalFish(this.room, at + TANABATA_WARNING_MS);
    }
    this.tell(at);
  }

  private tell(at: ServerMs): void {
    tell(this.room, { kind: 'tanabata', at, tanabata: this.record(at) });
  }

  private record(at: ServerMs) {
    const { fish, score } = this;
    const totalScore = TANABATA_SCORE;
    // While collecting, both times are 0.
    if (!fish) return { totalScore, score, phase: 'collecting', spawnAt: 0, endAt: 0 };
    const phase = at < fish.bornAt ? 'warning' : 'active';
    // The field `score` is already back at 0 by now, so the meter is reported as full for as long
    // as the fish is there.
    return { totalScore, score: totalScore, phase, spawnAt: fish.bornAt, endAt: fish.expiresAt };
  }
}

/*
 * Keeps the room's bonus games from their opening until some time after their end. A game enters
 * through `open` or `add`, and from then on a player's request, its deadline or the player's
 * leaving moves it forward. All three go through `take`, the one place that replaces a game's
 * value and notes when it ended. `state` lists running and ended games alike, and `step` drops the
 * ended ones once their time on the list is over.
 */
import {
  type AuthoritySourceSpecial,
  projectMirror7011SourceSpecial,
  SOURCE_SPECIAL_CONTRACT,
} from '../../../v2/src/mirror7011/specials/source-special';
import { SPECIAL_CHOICE_MS } from '../../../v2/src/mirror7011/specials/make-special';
import { isCardOpen, takeStage } from '../../../v2/src/mirror7011/specials/stages';
import type { Mirror7011Special } from '../../../v2/src/mirror7011/records';
import { fail, isInteger, requireValue, type Fields } from '../../../v2/src/primitives';
import type { ServerMs, UnitText } from '../../../v2/src/records/authority';
import { nothingElse } from '../../../v2/src/records/commands/fields';
import type { Feature, Hit, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { poseOf } from './course';
import { STAMP } from './rule-records';

/** Ended games stay listed while players still see them played. */
const LISTED_MS = 20_000;
/** Clients take no more in one state. */
const MOST_SPECIALS = 90;

/**
 * The value is replaced as a whole at a step, never changed in place. `endedAt` stays unset while
 * choices are open, and its presence is what marks a game as removable.
 */
interface Opened {
  readonly seat: Seat;
  value: Mirror7011Special;
  endedAt?: ServerMs;
}

/** What a capture says of its bonus game. */
export interface SettledGame extends Pick<AuthoritySourceSpecial, 'kind' | 'grantedCount'> {
  readonly stageRewards: readonly UnitText[];
  readonly criticalMultiplier?: number;
}

/** The bonus games of the room. Their totals are paid when they open; the players' choices only uncover them. */
export class Specials implements Feature {
  private opened: Opened[] = [];
  private last = 0;

  constructor(private readonly room: Room) {}

  static of(room: Room): Specials {
    // Expects the feature to be among the room's own: without it the result is undefined in spite
    // of the type.
    return room.features.find((feature) => feature instanceof Specials)!;
  }

  readonly requests = {
    'm7011-special-step': (seat, { specialId, expectedRevision, choice, ...rest }, now) => {
      nothingElse(rest);
      // An unknown id gives the same error as another player's game.
      const special = this.opened.find(({ value }) => value.id === specialId) ?? fail('MIRROR_SPECIAL_OWNER');
      const { value } = special;
      requireValue(special.seat === seat, 'MIRROR_SPECIAL_OWNER');
      // The request has to name the revision that the server holds now, so a choice made on
      // another view of the game is refused.
      const waits = value.phase === 'choice' && value.revision === expectedRevision;
      requireValue(waits, 'MIRROR_SPECIAL_REVISION');
      // Options are counted from 0: a stage with 5 of them takes 0 to 4.
      requireValue(isInteger(choice, 0, value.stages[value.stage]!.options - 1), 'MIRROR_SPECIAL_CHOICE');
      requireValue(!isCardOpen(value, choice), 'KEEL_7011_CARD_ALREADY_OPENED');
      this.take(special, choice, now);
      return { sessionId: seat.sessionId, state: special.value };
    },
  } satisfies FeatureRequests;

  nextId(): string {
    // The counter only goes up, so an id isn't used again in this room after its game has left the
    // list.
    this.last += 1;
    return `special_${this.last}`;
  }

  add(seat: Seat, value: Mirror7011Special, now: ServerMs): void {
    // A game may arrive already ended. It then gets its end time here, since `take` will never run
    // for it.
    this.opened.push({ seat, value, ...(value.phase === 'ended' && { endedAt: now }) });
    if (this.opened.length <= MOST_SPECIALS) return;
    // New games are appended, so the first ended one found is the one that was added earliest. A
    // game that still waits for choices is not removed to make room.
    const ended = this.opened.findIndex(({ endedAt }) => endedAt !== undefined);
    if (ended >= 0) this.opened.splice(ended, 1);
  }

  /** Opens the bonus game of a capture, and gives the event's fields. */
  open({ fish, shot, at }: Hit, game: SettledGame, units: number): Fields {
    const { room } = this;
    const appliedReward = String(units);
    // The order of the fields matters: a multiplier in `game` replaces the 1 set before it, and
    // `stageRewards` comes last so that a fresh array takes the place of the read-only one.
    const sourceSpecial: AuthoritySourceSpecial = {
      schema: SOURCE_SPECIAL_CONTRACT,
      ...STAMP,
      id: this.nextId(),
      totalReward: appliedReward,
      criticalMultiplier: 1,
      ...game,
      stageRewards: [...game.stageRewards],
    };
    // The same record feeds both the listed value and the event, so the two describe one game.
    const value = projectMirror7011SourceSpecial(sourceSpecial, {
      roomId: room.id,
      epoch: room.epoch,
      seat: shot.seat.number,
      fishId: fish.id,
      generation: fish.generation,
      symbolId: fish.species.symbolId,
      at,
      power: shot.weapon.power,
      position: poseOf(fish, at).position,
      appliedReward,
    });
    this.add(shot.seat, value, at);
    return { sourceSpecial };
  }

  step(now: ServerMs): void {
    // Overdue games are finished before the filter runs. One that ends at 100,000 stays listed
    // until just before 120,000. For a game that has already ended `finish` does nothing, so its
    // end time doesn't move.
    for (const special of this.opened) if (now >= special.value.expiresAt) this.finish(special, now);
    this.opened = this.opened.filter(({ endedAt }) => endedAt === undefined || now < endedAt + LISTED_MS);
  }

  state() {
    return { sourceSpecials: this.opened.map(({ seat, value }) => ({ sessionId: seat.sessionId, value })) };
  }

  leave(seat: Seat, now: ServerMs): void {
    for (const special of this.opened) if (special.seat === seat) this.finish(special, now);
  }

  private finish(special: Opened, now: ServerMs): void {
    // Plays the remaining stages with their default choices. The value has to be read again on
    // each turn, because `take` replaces it.
    while (special.value.phase === 'choice') {
      const { stages, stage } = special.value;
      this.take(special, stages[stage]!.defaultChoice, now);
    }
  }

  private take(special: Opened, choice: number, now: ServerMs): void {
    // The default of the coming stage is checked right after a step, so `finish` can use it
    // without asking whether the card is open.
    special.value = keepDistinct(takeStage(special.value, choice, now, SPECIAL_CHOICE_MS));
    if (special.value.phase === 'ended') special.endedAt = now;
  }
}

/** The next default of a long draw must be a card that is still closed. */
function keepDistinct(special: Mirror7011Special): Mirror7011Special {
  const { stages, stage, phase } = special;
  if (phase === 'ended' || !isCardOpen(special, stages[stage]!.defaultChoice)) return special;
  // Takes the lowest closed card: with 0 and 2 open and a default of 0, the new default is 1. It
  // relies on one of the five being closed while the game still waits for a choice.
  const defaultChoice = [0, 1, 2, 3, 4].find((card) => !isCardOpen(special, card))!;
  return { ...special, stages: stages.map((row) => (row.index === stage ? { ...row, defaultChoice } : row)) };
}

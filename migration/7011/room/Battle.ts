/*
 * Carries the authority's messages into the room's parts. Each snapshot or event goes to the model
 * first, which may refuse it; only then do the clocks, features, guns and hits follow, and `sync`
 * brings fish and shots in line with the model. `tick` moves everything on between messages. The
 * boss is built first, because fish and shots are given parts of it.
 */
import { mirror7011GunHeading } from '../../../v2/src/mirror7011/fire-rules';
import type { Mirror7011Battle, Mirror7011BattleEvent } from '../../../v2/src/mirror7011/records';
import { NORMAL_SHOT, RANGE_SHOT } from '../../../v2/src/mirror7011/weapons';
import type { Fields } from '../../../v2/src/primitives';
import { monotonicNow } from './Clocks';
import type { Features } from './Features';
import { Ombrel } from './ombrel/Ombrel';
import type { RoomParts } from './parts';
import { Fish } from './sea/Fish';
import { Hits, type HittingShot } from './sea/Hits';
import { Shots } from './sea/Shots';
import { Background } from './stage/Background';

/** Shows what the authority says: the sea as it is, and what has happened in it. */
export class Battle {
  /**
   * `impacts` counts hits, not events: an event with three hits adds three.
   */
  readonly counts = { launches: 0, impacts: 0, captures: 0, duplicates: 0 };
  readonly fish: Fish;
  readonly background: Background;
  readonly ombrel: Ombrel;
  readonly shots: Shots;
  private readonly hits: Hits;
  /** What is older has been seen already. */
  private readonly since: number;

  constructor(private readonly parts: RoomParts) {
    const { stage, art, reports, presentationNow, clock, model, effects, audio } = parts;
    this.since = model.at;
    this.ombrel = new Ombrel(parts);
    const { perform } = this.ombrel;
    this.fish = new Fish(stage.fish, { art, reports, authorityNow: () => clock.now(), presentationNow, perform });
    this.shots = new Shots(stage.bullets, art, this.ombrel.stage);
    this.hits = new Hits(parts, this.fish);
    const play = (music: number) => void audio.setBackground(music);
    this.background = new Background(stage, effects, art.table.bubbles, reports, presentationNow, play);
  }

  /** All of the boss's art has come. */
  armOmbrel(): void {
    this.ombrel.arm();
    // Goes over the fish that the model already holds, which may have come before the boss was
    // armed.
    this.fish.perform(this.parts.model.fish);
  }

  begin(): void {
    this.sync(this.since);
  }

  receive(message: Fields, features: Features): void {
    if (message.type === 'mirror7011.room.snapshot') this.takeState(message, features);
    else if (message.type === 'mirror7011.room.event') this.takeEvent(message.event as Mirror7011BattleEvent, features);
  }

  private takeState({ snapshot, players, walletCredit }: Fields, features: Features): void {
    const { model, clock, reports } = this.parts;
    // Has to come first: the time, the background and the fish read below are those that this call
    // has taken in.
    if (!model.snapshot(snapshot, players, walletCredit)) return;
    clock.set(model.at);
    this.ombrel.clock.observe(model.at, monotonicNow());
    features.takeState((snapshot as Mirror7011Battle).specials);
    this.background.set(model.background).catch(() => reports.add('BACKGROUND_LOAD'));
    this.sync(model.at);
  }

  private takeEvent(event: Mirror7011BattleEvent, features: Features): void {
    const { model, clock } = this.parts;
    // The model forgets the shot with this very event.
    const shot = this.shotOf(event);
    // A refused event stops here, so that its launch and hits aren't shown or counted twice.
    if (!model.event(event)) return void this.counts.duplicates++;
    // An event never asks for an earlier time: with the clock at 1200, one of 1150 sets 1200
    // again. A snapshot's time is set as it is.
    clock.set(Math.max(clock.now(), event.at));
    features.takeEvent(event);
    if (event.kind === 'launch') this.launch(event);
    for (const hit of event.hits ?? []) {
      this.counts.impacts++;
      if (hit.captured) this.counts.captures++;
      // Hits no later than the starting state are still counted and shown, but the boss doesn't
      // react to them. If that state is of 5000, an event at 5000 is left out and one at 5001
      // isn't.
      if (event.at > this.since)
        this.ombrel.react(this.fish, hit, event.at, isWon(event, hit), event.seat === this.parts.selfSeat);
      this.hits.show(event, hit, shot);
    }
    // Follows the hits, which therefore still meet the fish as they were before this event,
    // although the model has already taken it in.
    this.sync();
  }

  private shotOf({ removedProjectileIds, impactShot, range }: Mirror7011BattleEvent): HittingShot | undefined {
    const flying = this.parts.model.projectiles.get(removedProjectileIds?.[0] ?? '');
    // What the event says of the shot wins over what was known in flight. Without a flying one,
    // the event's part stands alone.
    if (impactShot) return { ...flying, ...impactShot };
    if (flying) return { bulletType: NORMAL_SHOT, ...flying };
    return range && { bulletType: RANGE_SHOT };
  }

  private launch({ projectile, seat }: Mirror7011BattleEvent): void {
    // Compared with undefined, because a seat of 0 must pass.
    if (!projectile || seat === undefined) return;
    const { guns, selfSeat, art, audio } = this.parts;
    const { bulletType = NORMAL_SHOT, direction } = projectile;
    guns.show(seat, bulletType);
    guns.turn(seat, mirror7011GunHeading(direction));
    guns.fire(seat);
    this.counts.launches++;
    const sound = art.table.weaponAssets[bulletType]?.fireSoundId;
    if (seat === selfSeat && sound) audio.play(sound);
  }

  /**
   * `stateAt` is given for a whole state, and left out after a single event.
   */
  private sync(stateAt?: number): void {
    const now = monotonicNow();
    const { model } = this.parts;
    this.fish.sync(model.fish, now, stateAt);
    this.shots.sync(model.projectiles, now);
  }

  tick(): void {
    const now = monotonicNow();
    // The authority's time for this local moment, from the pairs of times that `takeState` has
    // handed to the boss's clock.
    const at = this.ombrel.clock.at(now);
    const { reports, effects } = this.parts;
    // Fish and shots share one attempt, so an error in the fish skips the shots of this frame. The
    // boss has an attempt of its own.
    reports.attempt('MIRROR7011_SEA_FRAME', () => {
      this.fish.tick(now, at);
      this.shots.tick(now);
    });
    reports.attempt('MIRROR7011_OMBREL_FRAME', () => this.ombrel.tick(this.fish, at));
    this.background.tick();
    effects.tick();
    this.hits.tick();
  }

  dispose(): void {
    this.hits.dispose();
    this.ombrel.dispose();
  }
}

/** The hit has paid, or has opened what pays. */
const isWon = (
  { specials = [] }: Mirror7011BattleEvent,
  { reward, fishId }: { reward: string; fishId: string },
): boolean =>
  Number(reward) > 0 ||
  specials.some(({ sourceFishId, totalReward }) => sourceFishId === fishId && Number(totalReward) > 0);

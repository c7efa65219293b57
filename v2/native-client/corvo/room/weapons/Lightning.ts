/*
 * Runs the lightning cannon of each seat from grant to last beam. grant() brings a new cannon, by
 * a flight from the meter for the own player and at once for others; restore() rebuilds one from
 * the authority's row. open() starts the beam of a shot, credit() adds its wins to the medal, and
 * close() plays the closing clips and then gives the seat its old cannon back. Delayed steps
 * compare the beam they began with to the one in `beams`, so they do nothing once it was replaced
 * or forgotten.
 */
import { corvoDirection } from '../../../../src/mirror-corvo/geometry';
import { LIGHTNING_BULLET, type LightningRow } from '../../../../src/mirror-corvo/messages';
import type { CorvoLightningNews } from '../../../../src/mirror-corvo/room-state';
import { clamped } from '../../../../src/presentation/easing';
import type { Point } from '../../../../src/records/geometry';
import { playClip, queueClip, type CorvoPond } from '../CorvoPond';
import { LIGHTNING_FORT, type Seats } from '../seats/Seats';
import type { ShownShot } from '../shots/Shots';
import type { Show, SpineShow } from '../stage/Shows';
import { bow } from '../stage/motion';
import type { WeaponRules } from './Gauss';
import type { WeaponMedals } from './WeaponMedals';

interface Beam {
  readonly id: string;
  readonly effect: SpineShow;
  isClosing: boolean;
}

/**
 * How long a beam stays on when its start or end isn't known, or the end isn't after the start.
 */
const UNTOLD_SECONDS = 6;
const LONGEST_SECONDS = 30;
/**
 * Room for the closing clip after the beam's time; close() then sets the exact end.
 */
const CLOSING_SECONDS = 2;
/**
 * The 0.8 seconds before the flight and the 0.9 of the flight itself, as used in grant().
 */
const PICKUP_SECONDS = 1.7;
const OWN_ALPHA = 220 / 255;

/** The lightning cannon: a meter fills, and one beam is won when it is full. */
export class Lightning {
  isOffered = false;
  /** How full the meter is, in money units: at a bet it is full. */
  charge = 0;
  /**
   * A beam stays in here until its closing clips are over, so isBusy holds that long.
   */
  private readonly beams = new Map<number, Beam>();
  private pickup: Show | undefined;

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
    private readonly medals: WeaponMedals,
    private readonly rules: WeaponRules & {
      /** From where the cannon is picked up. */
      meterSpot(): Point;
      shake(): void;
    },
  ) {}

  /** The authority has told how full the meter is. */
  follow(): void {
    const { enabled = false, bonusCumulativeRate = 0 } = this.pond.facts.meter(this.pond.ownSeat) ?? {};
    this.isOffered = enabled;
    this.charge = bonusCumulativeRate;
  }

  /** The cannon is on its way, or its beam is on: nothing can be fired meanwhile. */
  get isBusy(): boolean {
    return this.pickup !== undefined || this.beams.has(this.pond.ownSeat);
  }

  /** It is won, and waits for the player's shot. */
  get isArmed(): boolean {
    const grant = this.pond.facts.lightning(this.pond.ownSeat);
    // A grant that was fired has a finite firedAt; a missing one means that the shot is still to
    // come.
    return grant !== undefined && !Number.isFinite(grant.firedAt) && !this.isBusy;
  }

  get isFiring(): boolean {
    return this.beams.get(this.pond.ownSeat)?.isClosing === false;
  }

  /** Shows a cannon whose news never came. */
  restore(row: LightningRow, launch: (shot: ShownShot) => void): void {
    const { location: seat, grant } = row;
    if (!grant?.active || !this.seats.all.has(seat)) return;
    this.rules.bind(seat, grant);
    this.seats.setFort(seat, LIGHTNING_FORT);
    const { grantId, totalBudget, budgetRemaining } = grant;
    // Credited only if the medal doesn't hold this grant yet, or its wins would count twice. A
    // budget of 1000 with 400 remaining gives 600.
    if (!this.medals.counts(seat, grantId)) {
      this.medals.credit(seat, grantId, Number(totalBudget) - Number(budgetRemaining));
      this.medals.show(seat, true);
    }
    const { bulletID, angle, firedAt, expiresAt } = grant;
    // Not fired yet: the cannon is in place and waits for its shot.
    if (bulletID === undefined || angle === undefined || firedAt === undefined) return;
    const shot = {
      bulletID,
      bulletType: LIGHTNING_BULLET,
      totalBet: 0,
      fortAngle: angle,
      lockFishID: '',
      extension: '{}',
    };
    launch({ ...shot, location: seat, firedAt, expiresAt });
  }

  grant(seat: number, news: CorvoLightningNews): void {
    const { pond, seats } = this;
    if (!seats.all.has(seat)) return;
    this.rules.bind(seat, news);
    this.medals.credit(seat, news.grantId, 0);
    if (!pond.isOwn(seat)) return this.arm(seat);
    this.rules.stop();
    // Cancelling skips `ended`, so an earlier pickup doesn't arm the cannon while the new one is
    // still flying.
    this.pickup?.cancel();
    const visual = pond.actor('lightningPickup', pond.layers.effects);
    playClip(visual, ['idle'], true);
    const [from, to] = [this.rules.meterSpot(), seats.spotOf(seat)];
    let isHeard = false;
    this.pickup = pond.shows.spine(visual, {
      seconds: PICKUP_SECONDS,
      place: (age) => bow(from, to, clamped((age - 0.8) / 0.9)),
      draw: (age) => {
        visual.node.visible = age >= 0.5;
        // Grows from 1 to 2 between 0.5 and 0.8 seconds, then shrinks to 1.5 on its way: at 0.65
        // it is 1.5, at 1.25 it is 1.75.
        visual.node.scale(age < 0.8 ? 1 + Math.max(0, age - 0.5) / 0.3 : 2 - 0.5 * clamped((age - 0.8) / 0.9));
        if (age < 0.5 || isHeard) return;
        isHeard = true;
        pond.sounds.play(23);
      },
      ended: () => {
        this.pickup = undefined;
        this.arm(seat);
      },
    });
  }

  private arm(seat: number): void {
    this.seats.setFort(seat, LIGHTNING_FORT);
    this.seats.turn(seat, 0);
    this.medals.show(seat);
  }

  /** A hit of the beam, or its end. */
  credit(seat: number, { phase, grantId }: CorvoLightningNews, units: number): void {
    if (phase === 'hit' || phase === 'finish') {
      this.medals.credit(seat, grantId, units);
      this.medals.show(seat);
    }
    if (phase === 'finish' || phase === 'meter-close') this.close(seat);
    // Nothing is left to do after the medal, as close() restores the cannon by itself.
    if (phase === 'finish') this.medals.finish(seat, grantId, () => {});
  }

  open({ location: seat, bulletID, fortAngle, firedAt, expiresAt }: ShownShot, isRestored: boolean): void {
    const { pond, seats } = this;
    const player = seats.all.get(seat);
    // The same shot may be told more than once; its beam goes on undisturbed.
    if (!player || this.beams.get(seat)?.id === bulletID) return;
    this.beams.get(seat)?.effect.cancel();

    const { serverAt } = pond.room.time;
    const grant = pond.facts.lightning(seat);
    const start = firedAt ?? grant?.firedAt;
    const end = expiresAt ?? grant?.expiresAt;
    const elapsed = start === undefined ? 0 : Math.max(0, (serverAt - start) / 1000);
    const isTold = start !== undefined && end !== undefined && end > start;
    // Fired at 10000 and expiring at 16000, a beam that is opened at 12000 has 2 seconds behind it
    // and 4 left. One that has expired still shows for 0.1 seconds and then closes in the usual
    // way.
    const left = isTold ? Math.min(LONGEST_SECONDS, Math.max(0.1, (end - serverAt) / 1000)) : UNTOLD_SECONDS;

    seats.setFort(seat, LIGHTNING_FORT);
    const effect = pond.effect('laser', {
      at: seats.spotOf(seat),
      clip: 'Laser_open',
      seconds: left + CLOSING_SECONDS,
      alpha: pond.isOwn(seat) ? OWN_ALPHA : pond.alphaOf(seat),
      layer: pond.layers.shots,
    });
    effect.node.rotation = pond.view.turn(corvoDirection(seat, fortAngle));
    for (const [visual, clips] of [
      [effect.visual, ['Laser_open', 'Laser_wait']],
      [player.gun, ['Type05_open', 'Type05_wait']],
    ] as const) {
      const [open, wait] = clips;
      playClip(visual, [open], false, true);
      queueClip(visual, wait, true);
      // Comes after the queueing, so that the time gone by can run past the opening clip into the
      // waiting one.
      if (elapsed > 0) visual.tick(elapsed);
    }
    const beam = { id: bulletID, effect, isClosing: false };
    this.beams.set(seat, beam);
    if (pond.isOwn(seat) && !isRestored) {
      pond.sounds.play(25);
      this.rules.shake();
    }
    pond.shows.after(left, () => {
      if (this.beams.get(seat) === beam) this.close(seat);
    });
  }

  close(seat: number): void {
    const { pond, seats } = this;
    if (pond.isOwn(seat)) this.cancelPickup();
    const player = seats.all.get(seat);
    const restore = () => {
      // Checked when it runs, not when the beam starts to close: by then someone else may have the
      // seat, or the cannon may be another.
      if (player && seats.all.get(seat) === player && player.type === LIGHTNING_FORT) this.rules.restoreFort(seat);
    };
    const beam = this.beams.get(seat);
    // Without a beam, as when the meter closes before the shot, there is no clip to wait for.
    if (!beam) return restore();
    // The end can come from the news and from the timer in open(); the second one does nothing.
    if (beam.isClosing) return;
    beam.isClosing = true;
    if (pond.isOwn(seat)) pond.sounds.play(56);
    const { effect } = beam;
    const { visual } = effect;
    playClip(visual, ['Laser_close'], false, true);
    effect.endAt(effect.age + visual.duration('Laser_close'));
    if (player?.type === LIGHTNING_FORT) playClip(player.gun, ['Type05_close'], false, true);
    // Waits for the longer clip: with 0.4 and 0.6 seconds the cannon comes back after 0.6.
    const seconds = Math.max(visual.duration('Laser_close'), player?.gun.duration('Type05_close') ?? 0);
    pond.shows.after(seconds, () => {
      if (this.beams.get(seat) !== beam) return;
      this.beams.delete(seat);
      restore();
    });
  }

  /**
   * Drops everything at once, without closing clips and without restoring the cannon.
   */
  forget(seat: number): void {
    this.beams.get(seat)?.effect.cancel();
    this.beams.delete(seat);
    if (this.pond.isOwn(seat)) this.cancelPickup();
  }

  private cancelPickup(): void {
    this.pickup?.cancel();
    // A cancelled show doesn't run `ended`, so the field has to be cleared here, or isBusy would
    // stay true.
    this.pickup = undefined;
  }
}

/*
 * Builds the parts of one played room, ties them together and drives them. Messages run through a
 * table of handlers keyed by command name, frames through one method that ticks the parts in a
 * fixed order, and the player's buttons and seat plates come back as callbacks that change the
 * bet, the extra bet or the fire mode. The pond is the ground that the parts share, while the
 * wager holds the own bet that the fort, the barred fish and the meter's sound are read from. A
 * changed viewport ends automatic fire and lays everything out anew.
 */
import { onViewport, type ViewportGeometry } from '../../../../client/src/ui/ViewportLayout';
import * as hands from '../../../src/hand/hand';
import { PASSED_FISH, type ExtraBetMode } from '../../../src/mirror-corvo/extra-bets';
import type { CorvoNews, JoinedRoom, WorldBody } from '../../../src/mirror-corvo/messages';
import type { CorvoWager } from '../../../src/mirror-corvo/room-state';
import { mirrorCorvoFit } from '../../../src/mirror-corvo/plane';
import type { Room } from '../../room/Room';
import type { CorvoRoomArt } from '../art/CorvoRoomArt';
import { CODE_TEXTS } from '../texts';
import { Awards } from './awards/Awards';
import { BossMedals } from './awards/BossMedals';
import { Blocking } from './blocking';
import { Captures } from './Captures';
import { CorvoPond, NOTICE_MS } from './CorvoPond';
import { Shoal } from './fish/Shoal';
import { Hud, type HudActions } from './hud/Hud';
import { SeatPlate } from './hud/SeatPlate';
import { ScopeShows } from './scope/ScopeShows';
import { GAUSS_FORT, LIGHTNING_FORT, Seats } from './seats/Seats';
import { Aim, type FireMode } from './shots/Aim';
import { Gun, type Ask } from './shots/Gun';
import { Shots } from './shots/Shots';
import { Wager } from './shots/Wager';
import { Backdrop } from './stage/Backdrop';
import { Scene } from './stage/Scene';
import { Shake } from './stage/Shake';
import { Gauss } from './weapons/Gauss';
import { Lightning } from './weapons/Lightning';
import { WeaponMedals } from './weapons/WeaponMedals';

const TOO_EARLY: readonly unknown[] = ['FIRE_TOO_FAST', 'MIRROR_CORVO_FIRE_TOO_FAST'];
/** Refusals that are no news to the player: he just goes on. */
const SILENT: readonly unknown[] = [...TOO_EARLY, 'MIRROR_CORVO_BULLET_LIMIT'];
/**
 * Unlike the other mentioned code, this one reaches the player only if the gun's `loseTarget`
 * answers true.
 */
const TARGET_GONE = 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE';
/** After these he can go on too, once he knows. */
const MENTIONED: readonly unknown[] = ['INSUFFICIENT_COINS', TARGET_GONE];

const METER_FULL = 20;
const ARMED = 24;
const BEAM = [54, 55];

/**
 * Mapped over the news type, so a command added there without a handler below no longer compiles.
 * The join is added by hand with its own body type.
 */
type BattleCommands = {
  readonly [Command in keyof CorvoNews]: (body: CorvoNews[Command]) => void;
} & { EV_SG_JOIN_FISHING(body: JoinedRoom): void };

/** A room while it is played: which parts there are, and the order in which they work. */
export class CorvoBattle {
  readonly pond: CorvoPond;
  readonly seats: Seats;
  private readonly shoal: Shoal;
  private readonly shots: Shots;
  private readonly aim: Aim;
  private readonly wager: Wager;
  private readonly gun: Gun;
  readonly gauss: Gauss;
  readonly lightning: Lightning;
  private readonly medals: WeaponMedals;
  private readonly awards: Awards;
  readonly bossMedals: BossMedals;
  private readonly captures: Captures;
  private readonly backdrop: Backdrop;
  private readonly scene: Scene;
  private readonly shake: Shake;
  readonly hud: Hud;
  /**
   * Field initialisers run before the constructor's body, so `Blocking` gets a battle without its
   * parts. It may keep the reference, but can read the parts only later.
   */
  private readonly blocking = new Blocking(this);
  private readonly unbindViewport: () => void;

  /**
   * The order of building matters: a part that is handed over directly must exist already. Where
   * two parts need each other, the earlier one gets an arrow function that reads `this` when it is
   * called, so none of these callbacks may run before its part is assigned.
   */
  constructor(room: Room, art: CorvoRoomArt, ownSeat: number, ask: Ask) {
    const pond = (this.pond = new CorvoPond(room, art, ownSeat));
    const isBanned = (symbol: number) => this.isBanned(symbol);
    const stop = () => this.stop();
    this.wager = new Wager(pond.bets);
    // The seats and the HUD share these four plates. Each plate's step callback changes the own
    // bet, whatever its place.
    const plates = [0, 1, 2, 3].map((place) => new SeatPlate(pond, place, (by) => this.stepBet(by)));
    const seats = (this.seats = new Seats(pond, plates));
    const shoal = (this.shoal = new Shoal(pond, isBanned));
    const shake = (this.shake = new Shake(pond));
    this.backdrop = new Backdrop(pond, {
      // Neither the boss medals nor the scene exist yet at this point, so both are looked up at
      // the time of asking.
      isHushed: () => this.bossMedals.isEvolving,
      isWarned: () => this.scene.isWarning,
    });
    this.scene = new Scene(pond, shoal, this.backdrop, () => this.aim.rest());
    const awards = (this.awards = new Awards(pond, seats));
    const bossMedals = (this.bossMedals = new BossMedals(pond, seats, awards));
    this.medals = new WeaponMedals(pond, seats);
    const weapons = {
      stop,
      bind: (seat: number, wager: CorvoWager) => this.bindWager(seat, wager),
      restoreFort: (seat: number) => this.restoreFort(seat),
    };
    const gauss = (this.gauss = new Gauss(pond, seats, this.medals, weapons));
    const lightning = (this.lightning = new Lightning(pond, seats, this.medals, {
      ...weapons,
      meterSpot: () => this.hud.meterSpot,
      shake: () => shake.strike(),
    }));
    const shots = (this.shots = new Shots(pond, seats, (row, isRestored) => lightning.open(row, isRestored)));
    const { blocking, wager } = this;
    const fire = () => this.gun.tryFire(room.time.now());
    const aim = (this.aim = new Aim(pond, shoal, seats, blocking, { isBanned, fire }));
    const scope = new ScopeShows(pond, shoal, seats, awards);
    this.captures = new Captures(pond, { shoal, seats, awards, bossMedals, scope, gauss, lightning, shake });
    this.gun = new Gun(pond, blocking, { aim, wager, shots, lightning }, ask, stop);
    const actions: HudActions = {
      stop,
      toggle: (mode) => this.toggleMode(mode),
      toggleExtra: (mode) => this.toggleExtra(mode),
      activateLightning: () => room.run(this.gun.activateLightning()),
    };
    this.hud = new Hud(pond, blocking, plates, { seats, aim, wager, lightning }, actions);
    // Bound last because `layout` reaches the aim, backdrop, scene and HUD. A call that came
    // earlier would meet undefined parts.
    this.unbindViewport = onViewport(room.layer, (screen) => this.layout(screen));
  }

  /** What each of the game's commands makes of the room. */
  readonly commands: BattleCommands = {
    EV_SG_JOIN_FISHING: ({ seatInfo, turnID }) => {
      for (const [place, row] of Object.entries(seatInfo)) this.seats.take(Number(place), row);
      this.backdrop.show(turnID);
    },
    EV_SG_OTHERS_LOGIN: (row) => this.seats.take(row.location, row),
    EV_SG_OTHERS_LOGOUT: ({ location }) => this.forget(location),
    V2_WORLD: (body) => this.install(body),
    V2_REMOVE: ({ ids }) => ids.forEach((id) => this.shoal.remove(id)),
    EV_SG_FIRE: ({ entity }) => entity.forEach((row) => this.shots.launch(row)),
    EV_SG_SYNC: ({ entity }) => entity.forEach((row) => this.captures.show(row)),
    V2_BULLET_END: ({ location, bulletID, userPoint, refund, continueGauss, timeStamp }) => {
      // The time is passed on only for a shot that ended for good. A refunded one, or one that
      // continues as Gauss, ends without it.
      this.shots.end(location, bulletID, refund || continueGauss ? undefined : timeStamp);
      this.seats.setBalance(location, userPoint);
    },
    V2_FIRE_ACCEPTED: ({ userPoint }) => this.seats.setBalance(this.pond.ownSeat, userPoint),
    V2_FIRE_REJECTED: ({ bulletID, error }) => this.refuse(bulletID, error),
    V2_LIGHTNING_METER: ({ location, bonusCumulativeRate }) => {
      // The charge belongs to the own cannon alone, so news of another seat's meter is dropped
      // here.
      if (location === this.pond.ownSeat) this.lightning.charge = bonusCumulativeRate;
    },
    V2_LIGHTNING_STATE: ({ weapons }) => {
      this.lightning.follow();
      // Shots found in a restored weapon go the same way as fresh ones, with `true` marking them
      // as restored.
      for (const row of weapons) this.lightning.restore(row, (shot) => this.shots.launch(shot, true));
    },
    V2_GAUSS_STATE: ({ weapons }) => {
      // `forget` is handed over without its object, so it has to work without being called on
      // `captures`.
      for (const row of weapons) this.gauss.restore(row, this.captures.forget);
    },
  };

  /**
   * The clock observes the message's time before the scene and the shoal use the world. Only an
   * explicit `true` offers extra bets, so a missing presentation withdraws them. Balances come
   * from the gateway's state and not from this body, and without a state they stay as they are.
   */
  private install(body: WorldBody): void {
    const { pond, seats, lightning } = this;
    pond.room.time.observe(body.at);
    this.wager.offersExtra = body.presentation?.extraBetEnabled === true;
    this.scene.follow(body.presentation, body.at);
    this.shoal.install(body);
    for (const { seat, balanceUnits } of pond.facts.state?.players ?? []) seats.setBalance(seat, Number(balanceUnits));
    lightning.follow();
  }

  /**
   * The refused bullet ends first, whatever the reason. After that a shot that was too early is
   * asked for again, silent codes end here, mentioned ones show a notice while automatic fire goes
   * on, and the rest stop it and are told as an error. For `INSUFFICIENT_COINS` that means a
   * notice of 2500 ms and no `stop`.
   */
  private refuse(bulletId: string, error: unknown): void {
    this.shots.end(this.pond.ownSeat, bulletId);
    if (TOO_EARLY.includes(error)) hands.fireAgain(this.pond.room.hand);
    // The player may follow another fish by now.
    if (SILENT.includes(error) || (error === TARGET_GONE && !this.gun.loseTarget())) return;
    const { room } = this.pond;
    const code = String(error ?? 'CORVO_FIRE_UNCONFIRMED');
    // Each code in `MENTIONED` needs an entry in `CODE_TEXTS`: the `!` only quiets the type check.
    if (MENTIONED.includes(code)) return room.mention(CODE_TEXTS[code]!, NOTICE_MS);
    this.stop();
    room.tell(new Error(code));
  }

  /** A player has left, with all that was his. */
  private forget(seat: number): void {
    // The seat is given up last, so that it still stands while the weapons, medals and shots let
    // go of what they hold for it.
    this.gauss.forget(seat);
    this.lightning.forget(seat);
    this.medals.remove(seat);
    this.shots.forget(seat);
    this.seats.leave(seat);
  }

  /** Whether the own shots can't catch such a fish now. */
  private isBanned(symbol: number): boolean {
    // A Gauss grant overrules the extra bet: while it lasts, only symbol 203 can be barred, and
    // only once its retriggers are used up. With `maxRetriggers` 3, a count of 2 still allows it
    // and 3 bars it.
    const grant = this.pond.facts.gauss(this.pond.ownSeat);
    if (grant) return symbol === 203 && grant.triggerCount >= grant.maxRetriggers;
    return PASSED_FISH[this.wager.mode].includes(symbol);
  }

  /**
   * The defaults build on each other from left to right, so `extraBetMode` must stay before
   * `basisPower`. At power 100, a mode of 2 without a given basis yields 50, and the plate then
   * shows 50 * 2 = 100.
   */
  private bindWager(seat: number, { power, extraBetMode = 1, basisPower = power / extraBetMode }: CorvoWager): void {
    const { pond, seats, wager } = this;
    // A basis that is not exactly one of the room's bets drops the whole message, for the own seat
    // and for others alike.
    if (!pond.bets.includes(basisPower)) return;
    if (pond.isOwn(seat)) wager.adopt({ power, basisPower, extraBetMode });
    seats.showWager(seat, basisPower * extraBetMode);
    seats.showExtra(seat, extraBetMode);
    const player = seats.all.get(seat);
    // Kept for `restoreFort`, which has no wager to ask for another player's seat.
    if (player) player.basisPower = basisPower;
  }

  /** A weapon is over: the cannon of the seat's own bet comes back. */
  private restoreFort(seat: number): void {
    const { pond, seats, wager } = this;
    const player = seats.all.get(seat);
    // Does nothing for an empty seat or for a cannon that is neither of the two weapons, so a
    // repeated call leaves a normal fort as it is.
    if (player?.type !== GAUSS_FORT && player?.type !== LIGHTNING_FORT) return;
    seats.setFort(seat, seats.fortOf(pond.isOwn(seat) ? wager.power : player.basisPower));
    seats.turn(seat, 0);
  }

  /**
   * The change is handed to the gun as a function and not made at once. The wager steps before the
   * fort is chosen, since `fortOf` needs the new power.
   */
  private stepBet(by: 1 | -1): void {
    const { gun, wager, seats, pond } = this;
    const step = () => {
      pond.room.endForBet();
      wager.step(by);
      seats.setFort(pond.ownSeat, seats.fortOf(wager.power));
      pond.sounds.play(by > 0 ? 8 : 9);
    };
    pond.room.run(gun.betweenShots(step));
  }

  private toggleExtra(mode: ExtraBetMode): void {
    const { gun, wager, pond } = this;
    const toggle = () => {
      // Asked inside the function, because a newer world may have withdrawn the offer by the time
      // the gun runs it.
      if (!wager.offersExtra) return;
      wager.toggle(mode);
      pond.sounds.play(15);
    };
    pond.room.run(gun.betweenShots(toggle));
  }

  private toggleMode(mode: FireMode): void {
    const { pond, aim } = this;
    if (!pond.isPlayable) return;
    // Choosing the mode that is already on switches back to manual.
    aim.switchTo(aim.mode === mode ? 'manual' : mode);
    pond.sounds.play(10);
  }

  /**
   * Asleep, only the HUD ticks, with an assumed step of 1/60 second, and the loops fall silent.
   * Awake, the depth world's frame is opened before the shoal ticks and painted after the shows,
   * so what the parts in between put into it belongs to the same picture.
   */
  frame(now: number, isAwake: boolean): void {
    const { pond } = this;
    const seconds = isAwake ? pond.shows.begin(now) : 0;
    this.hud.tick(isAwake ? seconds : 1 / 60, now);
    if (!isAwake) return pond.sounds.loop([]);
    this.gun.tryFire(now);
    this.backdrop.tick();
    this.shake.tick();
    this.scene.tick(seconds);
    pond.depth?.beginFrame();
    this.shoal.tick(pond.room.time.animation.at);
    this.aim.tick(seconds);
    this.seats.tick(seconds);
    this.medals.tick(seconds);
    pond.shows.tick();
    pond.depth?.paint();
    // They fly by the authority's time, however slowly the device draws.
    this.shots.tick(pond.room.time.animation.delta / 1000, this.aim.lockedFish());
    pond.sounds.loop([...this.weaponLoops(), ...this.awards.rolls.loops]);
  }

  /** What the own weapon sounds like while it waits. */
  private weaponLoops(): readonly number[] {
    // The first state that fits wins: a firing beam drowns the armed cannon, and that drowns the
    // full meter. At a bet of 100 the meter sounds from a charge of 100, not at 99, and not while
    // the bet is blocked.
    const { lightning, pond, wager, blocking } = this;
    if (!pond.isPlayable) return [];
    if (lightning.isFiring) return BEAM;
    if (lightning.isArmed) return [ARMED];
    return lightning.isOffered && lightning.charge >= wager.power && !blocking.holds('bet') ? [METER_FULL] : [];
  }

  /**
   * Automatic fire ends before the plane changes under the aim. The new fit must be set before the
   * parts lay themselves out, as they can read it from the pond.
   */
  private layout({ full, safe, scale }: ViewportGeometry): void {
    const { pond } = this;
    this.stop();
    pond.fit = mirrorCorvoFit(full.width, full.height);
    pond.layers.layout(full, pond.fit);
    pond.depth?.resize(full.width * scale, full.height * scale, pond.fit.planeWidth, pond.fit.planeHeight);
    this.backdrop.layout(full);
    this.scene.layout();
    this.hud.layout(safe, full);
  }

  /** Nothing fires by itself any more. */
  stop(): void {
    this.aim.switchTo('manual');
    // A hidden page draws no frames that would end them.
    this.pond.sounds.loop([]);
  }

  /**
   * The viewport is let go first, so that no late change of size lays out a HUD that is already
   * disposed of.
   */
  dispose(): void {
    this.unbindViewport();
    this.hud.dispose();
    this.pond.sounds.stop();
    this.shoal.dispose();
    this.pond.depth?.dispose();
  }
}

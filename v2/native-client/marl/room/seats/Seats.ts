/*
 * Keeps four stations in step with the room state and lays them out on the screen. A new state or
 * a new safe area leads to the same full installation, which places the bet buttons first, then
 * each cannon, then the purses that must keep clear of them. Shots, bets and frames between
 * installations only touch the stations already standing. Stations and extras are indexed by the
 * room's seat, while free-seat pictures and docks go by the display seat, so the two must not be
 * mixed.
 */
import type { Point, Rect, SceneNode } from '../../../../../engine/index';
import { gunDirection } from '../../../../src/mirror-marl/aim';
import { fieldsOf, isFinite, list } from '../../../../src/packages/model/records';
import { isInteger } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import type { Marl5009ModeHud } from '../../features/modes/mode-hud';
import type { Bets } from '../fire/Bets';
import type { MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { BetButtons } from './BetButtons';
import {
  around,
  boxOf,
  isUpperSeat,
  joined,
  ravikWallet,
  scaledBounds,
  walletDock,
  walletShift,
  type Box,
} from './docks';
import type { SeatExtras } from './seat-extras';
import { Station } from './Station';

/** What a free seat shows, as the game's scene places it. */
interface FreeSeat {
  readonly node: SceneNode;
  readonly at: Point;
  readonly scaleX: number;
  readonly scaleY: number;
}

/** The four seats: who sits there, with which cannon, purse and bet. */
export class Seats implements MarlPart {
  /**
   * Stands in until the first layout call, so a state that arrives earlier can already be
   * installed.
   */
  private safe: Box = boxOf({ x: 0, y: 0, width: 1280, height: 720 });

  private constructor(
    private readonly room: MarlSea,
    private readonly stakes: Bets,
    readonly stations: readonly Station[],
    private readonly extras: readonly SeatExtras[],
    private readonly free: readonly FreeSeat[],
    private readonly buttons: BetButtons,
  ) {}

  static async build(
    room: MarlSea,
    bets: Bets,
    press: (step: -1 | 1) => void,
    modes?: Marl5009ModeHud,
  ): Promise<Seats> {
    const { art, layers, game } = room;
    // A game without seat extras yields undefined here, and every seat then gets an empty object
    // whose optional hooks are simply skipped.
    const [waiting, makeExtras, buttons] = await Promise.all([
      art.waitingSeats(),
      game.prepareSeatExtras?.(art, modes),
      BetButtons.build(room, press),
    ]);
    for (const node of waiting) layers.guns.add(node);
    // The authored places are remembered before any installation moves or scales the nodes;
    // otherwise each layout would scale an already scaled node again. The sign of y is turned
    // because the docks handed to displayPoint count y upwards.
    const free = waiting.map((node) => ({
      node,
      at: { x: node.x, y: -node.y },
      scaleX: node.scaleX,
      scaleY: node.scaleY,
    }));
    const extras = waiting.map(() => makeExtras?.() ?? {});
    const stations: Station[] = [];
    // One after the other: they lie over each other in the order of the seats.
    for (const extra of extras) stations.push(await Station.build(room, extra));
    return new Seats(room, bets, stations, extras, free, buttons);
  }

  /** Where a seat's cannon stands on the screen; nothing while the world isn't shown. */
  cannon(seat: number): Point | undefined {
    const { world, art } = this.room;
    const base = art.world.cannon.seats[seat];
    return base && world.visible ? world.toScreen(base) : undefined;
  }

  muzzle(seat: number, angle: number): Point | undefined {
    const { world, art } = this.room;
    const { seats, muzzleLength } = art.world.cannon;
    const base = seats[seat];
    if (!base || !world.visible) return undefined;
    const { x, y } = gunDirection(seat, angle);
    // The barrel's length is added in world units before the conversion, so it grows and shrinks
    // with the world.
    return world.toScreen({ x: base.x + x * muzzleLength, y: base.y + y * muzzleLength });
  }

  stationOf(uid: unknown): Station | undefined {
    // Ids are compared as text, so a numeric 7 finds the player whose displayId is '7'. Free
    // stations have no player and never match.
    return this.stations.find(({ player }) => player?.displayId === String(uid));
  }

  /** Of a player in that state. One who has just come is told of before he is shown. */
  extrasOf(uid: unknown, state?: AuthorityRoomState): SeatExtras | undefined {
    const player = this.room.playerOf(uid, state);
    return player && this.extras[player.seat];
  }

  get own(): Station {
    return this.stations[this.room.ownSeat]!;
  }

  /** Where the player reads his balance. */
  get ownPurse(): Box {
    const { own } = this;
    return scaledBounds(own.boundsOf(false), own.bank, own.bank.scaleX, own.bank.scaleY);
  }

  /** Above it nothing belongs to the player's seat, however he turns his cannon. */
  get ownTop(): number {
    const cannon = this.cannon(this.room.ownSeat);
    // The barrel's full radius is used rather than its present angle, so the result holds while it
    // turns. Without a visible world the cannon counts as Infinity and the purse alone decides.
    return Math.min(this.ownPurse.minY, cannon ? cannon.y - this.own.reach.all : Infinity);
  }

  /** Where coins fly to that a player has won; nothing once he has left. */
  walletAt(uid: unknown): Point | undefined {
    const purse = this.stationOf(uid)?.purse;
    return purse && !purse.destroyed ? purse.toNode({ x: 0, y: 0 }, this.room.layers.effects) : undefined;
  }

  /** A cannon turns and flashes. */
  fire(seat: number, angle: number, at: ServerMs): void {
    const { room } = this;
    const muzzle = this.muzzle(seat, angle);
    const station = this.stations[seat];
    if (!station || !muzzle) return;
    const rotation = room.world.shotRotation(gunDirection(seat, angle));
    station.fire(rotation, at);
    // A station with its own flash shows it through its draw method, so the shared effect is
    // played only for the others.
    if (!station.hasFlash) room.play('bulletFire1', { at, ...muzzle, rotation });
  }

  readonly messages = {
    shot: ({ body, at, player }: News) => {
      const angle = Number(body.angel);
      if (player && isFinite(angle)) this.fire(player.seat, angle, at);
    },
    players: ({ body, state }: News) => {
      for (const { uid, level } of list(body.role).map(fieldsOf)) {
        if (isInteger(level, 1)) this.extrasOf(uid, state)?.writeLevel?.(String(level));
      }
    },
  } satisfies MarlPart['messages'];

  follow(state: AuthorityRoomState): void {
    this.install(state);
  }

  bets(): void {
    for (const station of this.stations) {
      const { player } = station;
      // Changed bets rewrite texts only; nothing is moved, and free seats are left alone.
      if (player) station.write(player, this.stakeOf(player.displayId, station === this.own));
    }
  }

  layout(safe: Rect): void {
    this.safe = boxOf(safe);
    // Before the first state the area is only stored, and follow uses it later.
    if (this.room.state) this.install(this.room.state);
  }

  draw(at: ServerMs): void {
    this.buttons.draw(this.stakes);
    for (const station of this.stations) station.draw(at);
  }

  private install({ players }: AuthorityRoomState): void {
    const { room, safe, stations } = this;
    const { world, game, ownSeat } = room;
    const { isBesideCannon, scale: purse } = game.seats.wallet;
    // Must come before the cannon lookups: a hidden world gives no cannon point, and the assertion
    // below relies on there being one.
    if (!world.visible) return;
    const { scale } = world;
    const own = around(this.cannon(ownSeat)!, this.own.baseReach * scale);
    // The buttons go first because their box limits where purses may stand. They keep clear of the
    // cannon's base, not of its turning barrel.
    const buttons = this.buttons.place(world.displaySeat(ownSeat), safe, own);
    const blockers: Box[] = [buttons];
    stations.forEach((station, seat) => {
      const player = players.find((each) => each.seat === seat);
      const displaySeat = world.displaySeat(seat);
      this.showFree(displaySeat, !player);
      // Runs for empty seats too, since this is what hides the cannon and purse of someone who has
      // left.
      station.seat(player, seat === ownSeat);
      const cannon = this.cannon(seat);
      if (!player || !cannon) return;
      station.place(cannon, displaySeat, scale);
      station.write(player, this.stakeOf(player.displayId, seat === ownSeat));
      // Read after place, which stores the world scale that reach multiplies by.
      const { all, side } = station.reach;
      // Purses that stand by the sea's side wait until the loop is done, as each must avoid the
      // cannons of all occupied seats, including later ones.
      if (!isBesideCannon) return void blockers.push(around(cannon, all));
      const beside = { ...around(cannon, side) };
      // The player's own purse has to clear the buttons as well as the barrel. A cannon from 600
      // to 700 with buttons from 560 to 740 gives a row from 560 to 740.
      const row = seat === ownSeat ? joined([beside, buttons]) : beside;
      const dock = world.displayPoint(walletDock(game.seats, displaySeat));
      const bounds = station.boundsOf(isUpperSeat(displaySeat));
      const at = ravikWallet(bounds, dock, displaySeat, safe, row, { world: scale, purse });
      station.placePurse(at, at.size, displaySeat);
    });
    if (!isBesideCannon) this.placePurses(blockers);
  }

  /** Once it is known where the cannons and buttons stand. */
  private placePurses(blockers: readonly Box[]): void {
    const { room, safe } = this;
    const { world, game } = room;
    const size = game.seats.wallet.scale * world.scale;
    this.stations.forEach((station, seat) => {
      if (!station.player) return;
      const displaySeat = world.displaySeat(seat);
      const isUpper = isUpperSeat(displaySeat);
      const dock = world.displayPoint(walletDock(game.seats, displaySeat));
      // An upper purse is mirrored, so its height is scaled negatively; scaledBounds still returns
      // its edges in order.
      const box = scaledBounds(station.boundsOf(isUpper), dock, size, isUpper ? -size : size);
      const { x, y } = walletShift(box, safe, blockers, isUpper, world.scale);
      station.placePurse({ x: dock.x + x, y: dock.y + y }, size, displaySeat);
    });
  }

  private showFree(displaySeat: number, isFree: boolean): void {
    const { node, at, scaleX, scaleY } = this.free[displaySeat]!;
    const { world } = this.room;
    node.visible = isFree;
    const { x, y } = world.displayPoint(at);
    node.at(x, y).scale(scaleX * world.scale, scaleY * world.scale);
  }

  private stakeOf(uid: string, isOwn: boolean): number | undefined {
    const { stakes, room } = this;
    // A claimed stake comes first for the player's own seat, then the stake known for that id,
    // then the current power. With a claim of 50 and a known stake of 20, the own seat shows 50.
    // Others without a known stake get undefined, which leaves their bet text blank.
    return (isOwn ? room.claims.stake : undefined) ?? stakes.of(uid) ?? (isOwn ? stakes.power : undefined);
  }
}

/*
 * Keeps a record of each taken seat and changes it as notifications arrive. The mediator turns
 * protocol, seat and bet events into calls on the seat and bet proxies, which change their data
 * and send notifications of their own. The room's login has to come first, since it fills the bet
 * steps and the defaults that new seats read. Stakes and wins on their way are held in the seat
 * and taken off the shown credit until a sync or a later notification releases them.
 */
import { BaseProxy, notify, RootMediator, type EventMap } from '../../framework/mvc';
import { DataEvent } from '../../framework/events';
import { ProtocolEvent } from '../../protocol/events';
import {
  seatsOf,
  type SCPlayerRoomLoginProtocolData,
  type SCPlayerRoomLogoutProtocolData,
  type SCRoomLoginProtocolData,
} from '../../protocol/messages';
import { ProtocolProxy, type SCFireProtocolData } from '../../protocol/ProtocolProxy';
import { getAddMagazineEntityArray, type SCSyncProtocolData } from '../../protocol/sync';
import { AttackModeTableEnum } from '../../tables/records/attack';
import { tables } from '../../tables/TableProxy';
import { multiply } from './bets';
import { SeatEvent } from './events';
import { RoomBetProxy } from './RoomBetProxy';
import { SeatConfig, SeatData } from './SeatData';

/** Who sits in the room, and what each of them has. */
export class SeatProxy extends BaseProxy {
  static override readonly NAME = 'SeatProxy';

  /**
   * By seat number. An empty seat has no entry, so a lookup gives undefined there.
   */
  private readonly seats = new Map<number, SeatData>();

  get selfPlayerID(): number | undefined {
    return ProtocolProxy.getInstance().selfPlayerID;
  }

  get selfSeatID(): number | undefined {
    return this.getSelfSeatData()?.seatId;
  }

  getSelfSeatData(): SeatData | undefined {
    return this.find((seat) => seat.isSelf);
  }

  getSeatDataBySeatId(seatId: number): SeatData | undefined {
    return this.seats.get(seatId);
  }

  getSeatDataByPlayerId(playerId: number): SeatData | undefined {
    return this.find((seat) => seat.playerId === playerId);
  }

  getSeatIdByPlayerId(playerId: number): number | undefined {
    return this.getSeatDataByPlayerId(playerId)?.seatId;
  }

  /** The player sits in this room. */
  checkPlayerID(playerId: number): boolean {
    return this.getSeatDataByPlayerId(playerId) !== undefined;
  }

  /**
   * Player ids aren't the map's key, so this goes through the seats one by one.
   */
  private find(test: (seat: SeatData) => boolean): SeatData | undefined {
    return Array.from(this.seats.values()).find(test);
  }

  setSeatData(seatId: number, seat: SeatData): void {
    this.seats.set(seatId, seat);
  }

  cleanSeatData(seatId: number): void {
    this.seats.delete(seatId);
  }

  // ── Who comes and goes ─────────────────────────────────────────────────────────────────────────────────────────────

  onSelfLoginDone(login: SCRoomLoginProtocolData): void {
    // The bet steps and the defaults must be in place before the loop: a new seat copies the
    // defaults as it is built and takes its bet and level from the steps.
    RoomBetProxy.getInstance().setRoom(login);
    this.setDefaultConfig();
    for (const [seatId, player] of seatsOf(login, tables().getConfigTableData().playerCountInRoom).entries()) {
      if (player) {
        const seat = this.seat(seatId, player.id, player.uid, player.cb);
        notify(seat.isSelf ? SeatEvent.INIT_SELF_SEAT_DATA_DONE : SeatEvent.INIT_OTHER_SEAT_DATA_DONE, seat);
      } else {
        // Whoever sat here at an earlier login would otherwise stay in the map.
        this.cleanSeatData(seatId);
        notify(SeatEvent.INIT_EMPTY_SEAT_DATA_DONE, seatId);
      }
    }
    notify(SeatEvent.INIT_ALL_SEAT_DATA_DONE);
  }

  /** Before the player's own login nobody has a seat. The whole room is told of that one, too: he sits there already. */
  onOtherLoginDone({ iLocation, iPlayerID, sUid, llPlayerCent }: SCPlayerRoomLoginProtocolData): void {
    // Without steps there is no lowest bet to give the newcomer.
    if (RoomBetProxy.getInstance().steps.length === 0 || iPlayerID === this.selfPlayerID) return;
    notify(SeatEvent.ADD_OTHER_SEAT_DATA_DONE, this.seat(iLocation, iPlayerID, sUid, llPlayerCent));
  }

  onOtherRoomLogoutDone({ iLocation }: SCPlayerRoomLogoutProtocolData): void {
    // Fetched before it is deleted, because the notification carries the seat that has gone.
    const seat = this.seats.get(iLocation);
    this.cleanSeatData(iLocation);
    if (seat) notify(SeatEvent.DELETE_OTHER_SEAT_DATA_DONE, seat);
  }

  onSelfLogout(): void {
    this.seats.clear();
  }

  /**
   * Builds a seat and replaces whatever was stored under its number. Login and late arrivals both
   * come through here.
   */
  private seat(seatId: number, playerId: number, name: string, credits: number): SeatData {
    const seat = new SeatData(playerId === this.selfPlayerID, seatId, playerId);
    const { bet, steps } = RoomBetProxy.getInstance();
    // Stored before the bet and credit are set, since these setters send notifications and the one
    // for credit carries only the seat number to look up.
    this.setSeatData(seatId, seat);
    seat.playerName = name;
    // The setter also works out the bet level. Others begin at the lowest bet until their first
    // shot tells the real one.
    seat.bet = seat.isSelf ? bet : steps[0]!;
    // Needs the level from the line above. A mode or level without a cannon in the tables leaves
    // the default.
    seat.fortID = fortOf(seat) ?? seat.fortID;
    seat.serverCreditCent = credits;
    return seat;
  }

  private setDefaultConfig(): void {
    const mode = AttackModeTableEnum.OneFireByClickSymbol;
    const fort = tables().getAttackModeTableData(mode)?.betLevelFortIDs[0];
    // Compared with undefined, so a cannon numbered 0 would still be looked up.
    const row = fort === undefined ? null : tables().getFortTableData(fort);
    if (!row) return;
    const { id, bulletType } = row;
    // Changes the shared object in place. Seats that exist already keep the values they copied.
    Object.assign(SeatConfig, {
      DEFAULT_ATTACK_MODE: mode,
      DEFAULT_BET_LEVEL: 0,
      DEFAULT_FORT_ID: id,
      DEFAULT_BULLET_TYPE: bulletType,
    });
  }

  // ── How they play ──────────────────────────────────────────────────────────────────────────────────────────────────

  setAttackMode(seatId: number, mode: number): void {
    const seat = this.seats.get(seatId);
    if (!seat) return;
    seat.attackModeTableEnum = mode;
    notify(SeatEvent.ON_ATTACK_MODE_CHANGED, seatId);
  }

  setFortID(seatId: number, fortId: number): void {
    const seat = this.seats.get(seatId);
    const fort = tables().getFortTableData(fortId);
    // An unknown cannon changes nothing, so a seat's cannon and bullet type stay a pair from the
    // same row.
    if (!seat || !fort) return;
    seat.fortID = fortId;
    seat.bulletType = fort.bulletType;
    notify(SeatEvent.ON_FORT_ID_CHANGED, seatId);
  }

  /** The player's own choice, which a better cannon may come with. */
  onSelfBetChanged(): void {
    const seat = this.getSelfSeatData();
    // A choice made during the lock isn't lost: the bet proxy keeps it, and unlocking reads it
    // from there.
    if (!seat || seat.isLockBetCentBySelf) return;
    seat.bet = RoomBetProxy.getInstance().bet;
    const fort = fortOf(seat);
    // The bet is set first because the cannon follows from its level. The comparison spares
    // listeners a notification when the level keeps the same cannon.
    if (fort !== undefined && fort !== seat.fortID) this.setFortID(seat.seatId, fort);
  }

  /** While it is locked, shots are worth what an award has said. */
  setSelfLockBet(isLocked: boolean): void {
    const seat = this.getSelfSeatData();
    if (!seat) return;
    seat.isLockBetCentBySelf = isLocked;
    if (!isLocked) seat.bet = RoomBetProxy.getInstance().bet;
  }

  onScFireDone({ iPlayerID, iBet, isSelf, iBulletType, sExtraData }: SCFireProtocolData): void {
    const seat = this.getSeatDataByPlayerId(iPlayerID);
    // The extra data wins over the plain field, even when its type is 0.
    const type = sExtraData.bulletType ?? iBulletType;
    const bullet = tables().getBulletTypeTableData(type);
    if (!seat || !bullet) return;
    if (!isSelf) return this.onOtherFire(seat, iBet, type, sExtraData.attackMode);
    // A free bullet holds no stake and only tells listeners that the player is busy. A paid one at
    // bet 10 and ratio 3 holds 30, which lowers the shown credit until the sync releases it.
    if (bullet.isFree) notify(SeatEvent.ON_SELF_IDLE_CHANGED, false);
    else seat.pushDataToHoldCostCentArray(multiply(iBet, bullet.betRatio));
  }

  /** Others change their bet and their cannon without a word: their shots tell. */
  private onOtherFire(seat: SeatData, bet: number, bulletType: number, mode = seat.attackModeTableEnum): void {
    // Before the checks below, so that the bet follows the shot even where cannon and mode stay as
    // they are.
    seat.bet = bet;
    const isOther = seat.bulletType !== bulletType;
    // A seat whose present bullets are free keeps its cannon and mode when a shot of another type
    // comes in.
    if (isOther && tables().getBulletTypeTableData(seat.bulletType)?.isFree) return;
    seat.attackModeTableEnum = mode;
    const fort = fortOf(seat);
    if (fort === undefined || fort === seat.fortID) return;
    // Set before the cannon changes, so that listeners to that notification already find it right.
    seat.fireChange = isOther;
    this.setFortID(seat.seatId, fort);
  }

  onScSyncDone(sync: SCSyncProtocolData): void {
    const seat = this.getSeatDataByPlayerId(sync.playerId);
    if (!seat) return;
    const [magazine] = getAddMagazineEntityArray(sync);
    // Only the first magazine counts. Its credit becomes the bet at once, and the lock, which
    // comes back through the mediator, keeps the player's own choice from replacing it.
    if (seat.isSelf && magazine) {
      seat.directChangeBet(magazine.bulletInfo.credit);
      notify(SeatEvent.SET_SELF_IS_LOCK_BET, true);
    }
    seat.serverCreditCent = sync.creditBalance;
    // The held stake goes once the new balance is in, or it would count twice. With 1000 and a
    // stake of 10, 990 is shown; a balance of 990 with the stake released shows 990 again. The
    // amount must equal the held one exactly. If none matches, as for other players, whose stakes
    // aren't held, only the credit is announced again.
    seat.deleteDataToHoldCostCentArray(sync.spinRequest.credit);
  }

  pushWinCentInQueue(playerId: number, winCent: number): void {
    this.getSeatDataByPlayerId(playerId)?.pushDataToHoldWinCentArray(winCent);
  }

  popWinCentInQueue(playerId: number, winCent: number): void {
    // Removes one held win of exactly this amount, so two equal wins need two calls. Nothing
    // happens if the player has left.
    this.getSeatDataByPlayerId(playerId)?.deleteDataToHoldWinCentArray(winCent);
  }
}

/** The cannon that goes with a seat's way to shoot and its bet. */
const fortOf = ({ attackModeTableEnum, betLevel }: SeatData) =>
  tables().getAttackModeTableData(attackModeTableEnum)?.betLevelFortIDs[betLevel];

/** A win that the player shall see before it counts. */
export class SeatQueue {
  constructor(
    readonly playerID: number,
    readonly winCent: number,
    readonly historyID: string | undefined,
  ) {}

  /**
   * Needs a later deQueueWinCent on the same object: until then the win is missing from the shown
   * credit, and the own seat doesn't count as idle.
   */
  queueWinCent(): void {
    notify(SeatEvent.PUSH_HOLD_WIN_CENT, [this.playerID, this.winCent, this.historyID]);
  }

  deQueueWinCent(): void {
    notify(SeatEvent.POP_HOLD_WIN_CENT, [this.playerID, this.winCent, this.historyID]);
  }
}

/**
 * The history id travels along for other listeners; the handlers here use the first two entries.
 */
type HeldWin = readonly [playerId: number, winCent: number, historyId?: string];

export class SeatMediator extends RootMediator {
  static override readonly NAME = 'SeatMediator';

  override registerNotification(): EventMap {
    // Looked up at each notification, not when the handlers are registered.
    const seats = () => SeatProxy.getInstance();
    const bet = () => RoomBetProxy.getInstance();
    return {
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: (login: SCRoomLoginProtocolData) => seats().onSelfLoginDone(login),
      [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: () => seats().onSelfLogout(),
      [ProtocolEvent.ON_SET_SC_PLAYER_ROOM_LOGIN_DONE]: (login: SCPlayerRoomLoginProtocolData) =>
        seats().onOtherLoginDone(login),
      [ProtocolEvent.ON_SET_SC_PLAYER_ROOM_LOGOUT_DONE]: (logout: SCPlayerRoomLogoutProtocolData) =>
        seats().onOtherRoomLogoutDone(logout),
      [ProtocolEvent.ON_SET_SC_FIRE_DONE]: (fire: SCFireProtocolData) => seats().onScFireDone(fire),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => seats().onScSyncDone(sync),
      // A failed sync is treated like a good one, so its stake is released too.
      [ProtocolEvent.ON_SET_SC_SYNC_FAIL]: (sync: SCSyncProtocolData) => seats().onScSyncDone(sync),
      [SeatEvent.PUSH_HOLD_WIN_CENT]: ([playerId, win]: HeldWin) => seats().pushWinCentInQueue(playerId, win),
      [SeatEvent.POP_HOLD_WIN_CENT]: ([playerId, win]: HeldWin) => seats().popWinCentInQueue(playerId, win),
      [SeatEvent.SET_SELF_IS_LOCK_BET]: (isLocked: boolean) => seats().setSelfLockBet(isLocked),
      [SeatEvent.ON_SET_ATTACK_MODE]: ([seatId, mode]: readonly [number, number]) =>
        seats().setAttackMode(seatId, mode),
      // The step stores the new index, which sends the room bet notification handled below, and
      // only that changes the seat's bet. At either end of the steps nothing is sent.
      [SeatEvent.ON_SET_BET_ADD]: () => bet().step(1),
      [SeatEvent.ON_SET_BET_SUBTRACT]: () => bet().step(-1),
      [DataEvent.ON_ROOM_BET_CHANGED]: () => seats().onSelfBetChanged(),
    };
  }
}

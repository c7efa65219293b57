/*
 * Stores the latest message of each kind and raises events around the storing, which is what
 * drives the rest of the game. The server's messages come in by assignment to a property, the
 * player's requests by `NEW_PROTOCOL` and `request`; both end in `take`. A request leaves for the
 * server only because `GameServerMediator` listens for its `DONE` event, so holding that event
 * back holds back the request. Hits and syncs have paths of their own, with switches and checks
 * that the other kinds don't have.
 */
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import { BaseConfig } from '../framework/settings';
import { Logger } from '../util/Logger';
import { ClientTypeProtocolEnum } from './commands';
import { GameServerEvent, ProtocolEvent, type MessageKind } from './events';
import type {
  JackpotPoolProtocolData,
  Own,
  SCChangeBalanceProtocolData,
  SCGameLoginProtocolData,
  SCJackpotHitProtocolData,
  SCJackpotRankListProtocolData,
  SCLobbyInfoProtocolData,
  SCPlayerRoomLoginProtocolData,
  SCPlayerRoomLogoutProtocolData,
  SCQuickRoomLoginFailProtocolData,
  SCRoomLoginProtocolData,
  SCRoomLogoutProtocolData,
  SCTransferAmountProtocolData,
  SCTurnProtocolData,
  SCUserInfoProtocolData,
} from './messages';
import type {
  CSFireProtocolData,
  CSHitProtocolData,
  CSProtocolData,
  CSQuickRoomLoginProtocolData,
  CSRoomLogoutProtocolData,
  ExtraDataProtocolData,
} from './requests';
import type { SCSyncProtocolData } from './sync';

/** A shot of anybody in the room. */
export interface SCFireProtocolData extends Own {
  readonly iBet: number;
  readonly iBulletID: number;
  readonly iBulletType: number;
  readonly iPlayerID: number;
  /** Hundredths of a degree. */
  readonly iRotation: number;
  readonly iTargetSN: number;
  readonly rtp?: number;
  readonly ts: number;
  readonly sExtraData: Readonly<Partial<ExtraDataProtocolData>>;
}

/** Somebody's win that all rooms hear of. */
export interface SCBroadcastDataProtocolData {
  readonly multiplier: number;
  readonly roomType: number;
  readonly targetId: number;
  readonly uid: string;
  readonly win: number;
}

/** A room of the server's, the lobby among them. */
export interface ServerRoom {
  readonly id: number;
  readonly name: string;
  /** Not the lobby. */
  readonly isGame?: boolean;
}

/** The last message of each kind. */
interface Slots {
  csGameLogin: CSProtocolData;
  scGameLogin: SCGameLoginProtocolData;
  scLobbyJoin: ServerRoom;
  scLobbyInfo: SCLobbyInfoProtocolData;
  scUserInfo: SCUserInfoProtocolData;
  csQuickRoomLogin: CSQuickRoomLoginProtocolData;
  scQuickRoomLoginFail: SCQuickRoomLoginFailProtocolData;
  scRoomJoin: ServerRoom;
  scRoomLogin: SCRoomLoginProtocolData;
  csRoomLogout: CSRoomLogoutProtocolData;
  scRoomLogout: SCRoomLogoutProtocolData;
  scPlayerRoomLogin: SCPlayerRoomLoginProtocolData;
  scPlayerRoomLogout: SCPlayerRoomLogoutProtocolData;
  scTurn: SCTurnProtocolData;
  csFire: CSFireProtocolData;
  scFire: SCFireProtocolData;
  csHit: CSHitProtocolData;
  scSync: SCSyncProtocolData;
  scChangeBalance: SCChangeBalanceProtocolData;
  csAchievementDraw: CSProtocolData;
  scAchievementDraw: object;
  scAchievementDrawError: object;
  scMaintenanceAnnounce: boolean;
  scBroadcast: SCBroadcastDataProtocolData;
  csTransferAmount: CSProtocolData;
  scTransferAmount: SCTransferAmountProtocolData;
  scJackpotPoolBroadcast: { readonly jpPools: readonly JackpotPoolProtocolData[] };
  scJackpotHitBroadcast: SCJackpotHitProtocolData;
  csJackpotRankList: CSProtocolData;
  scJackpotRankList: SCJackpotRankListProtocolData;
  csAnimationComplete: CSProtocolData;
}

type Slot = keyof Slots;

/**
 * Ties each property to the middle part of its events' names. It is written out because the two
 * don't always match: `csJackpotRankList` belongs to `CS_GET_JACKPOT_RANKING_LIST`. For a shot,
 * `requestEvents` goes from the id to `csFire`, then to `CS_FIRE`, and so to
 * `ON_SET_CS_FIRE_DONE`.
 */
const KINDS: { readonly [Name in Slot]: MessageKind } = {
  csGameLogin: 'CS_GAME_LOGIN',
  scGameLogin: 'SC_GAME_LOGIN',
  scLobbyJoin: 'SC_LOBBY_JOIN',
  scLobbyInfo: 'SC_LOBBY_INFO',
  scUserInfo: 'SC_USER_INFO',
  csQuickRoomLogin: 'CS_QUICK_ROOM_LOGIN',
  scQuickRoomLoginFail: 'SC_QUICK_ROOM_LOGIN_FAIL',
  scRoomJoin: 'SC_ROOM_JOIN',
  scRoomLogin: 'SC_ROOM_LOGIN',
  csRoomLogout: 'CS_ROOM_LOGOUT',
  scRoomLogout: 'SC_ROOM_LOGOUT',
  scPlayerRoomLogin: 'SC_PLAYER_ROOM_LOGIN',
  scPlayerRoomLogout: 'SC_PLAYER_ROOM_LOGOUT',
  scTurn: 'SC_TURN',
  csFire: 'CS_FIRE',
  scFire: 'SC_FIRE',
  csHit: 'CS_HIT',
  scSync: 'SC_SYNC',
  scChangeBalance: 'SC_CHANGE_BALANCE',
  csAchievementDraw: 'CS_ACHIEVEMENT_DRAW',
  scAchievementDraw: 'SC_ACHIEVEMENT_DRAW',
  scAchievementDrawError: 'SC_ACHIEVEMENT_DRAW_ERROR',
  scMaintenanceAnnounce: 'SC_MAINTENANCE',
  scBroadcast: 'SC_BROADCAST',
  csTransferAmount: 'CS_TRANSFER_AMOUNT',
  scTransferAmount: 'SC_TRANSFER_AMOUNT',
  scJackpotPoolBroadcast: 'SC_JACKPOT_POOL_BROADCAST',
  scJackpotHitBroadcast: 'SC_JACKPOT_HIT_BROADCAST',
  csJackpotRankList: 'CS_GET_JACKPOT_RANKING_LIST',
  scJackpotRankList: 'SC_GET_JACKPOT_RANKING_LIST',
  csAnimationComplete: 'CS_ANIMATION_COMPLETE',
};

/** What is forgotten with the room. */
const OF_THE_ROOM: readonly Slot[] = [
  'csQuickRoomLogin',
  'scQuickRoomLoginFail',
  'scRoomJoin',
  'scRoomLogin',
  'csRoomLogout',
  'scRoomLogout',
  'scPlayerRoomLogin',
  'scPlayerRoomLogout',
  'scTurn',
  'csFire',
  'scFire',
  'csHit',
  'scSync',
  'scBroadcast',
];

/** Where each request is kept, by its message id. */
const REQUESTS = new Map<number, Slot>([
  [ClientTypeProtocolEnum.CSGameLogin, 'csGameLogin'],
  [ClientTypeProtocolEnum.CSQuickRoomLogin, 'csQuickRoomLogin'],
  [ClientTypeProtocolEnum.CSRoomLogout, 'csRoomLogout'],
  [ClientTypeProtocolEnum.CSFire, 'csFire'],
  [ClientTypeProtocolEnum.CSHit, 'csHit'],
  [ClientTypeProtocolEnum.CSAchievementDraw, 'csAchievementDraw'],
  [ClientTypeProtocolEnum.CSTransferAmount, 'csTransferAmount'],
  [ClientTypeProtocolEnum.CS_GET_JACKPOT_RANKING_LIST, 'csJackpotRankList'],
  [ClientTypeProtocolEnum.CSAnimationComplete, 'csAnimationComplete'],
]);

/** What is told once a request may go out, by its message id. */
export const requestEvents: readonly (readonly [id: number, event: string])[] = Array.from(REQUESTS, ([id, slot]) => [
  id,
  ProtocolEvent[`ON_SET_${KINDS[slot]}_DONE`],
]);

/** Milliseconds for which a hit is held while hits aren't to be sent. */
const HIT_HOLD = 10_000;

/** Has a property for each kind. */
const SlotsProxy = BaseProxy as unknown as Pick<typeof BaseProxy, 'getInstance' | 'NAME'> &
  (abstract new () => BaseProxy & Partial<Slots>);

/**
 * Keeps the last message of each kind and tells everybody of it: assign one to its property, and `ProtocolEvent` goes out before
 * and after it is kept. Who assigns a message again tells of it again.
 */
export class ProtocolProxy extends SlotsProxy {
  static override readonly NAME = 'ProtocolProxy';

  gsxConfig: unknown;
  selfPlayerID: number | undefined;
  /**
   * Asked for hits alone: while it is false they are kept but not sent.
   */
  enableCSSendNotification = true;
  enableCSHitSendNotification = true;
  /**
   * Asked for syncs alone; the server's other messages are told regardless.
   */
  enableSCSendNotification = true;
  /**
   * One below the first number, so the first hit gets 0 and the next 1. `clearRoomData` doesn't
   * reset it.
   */
  protocolOrder = -1;
  /**
   * Holds the messages themselves. Writing here directly raises no event, unlike writing to the
   * property.
   */
  private readonly kept: Partial<Slots> = {};

  constructor() {
    super();
    // The properties are made at run time from the keys of `KINDS`; `SlotsProxy` gives only their
    // types. Each reads as undefined until its first message.
    for (const slot of Object.keys(KINDS) as Slot[])
      Object.defineProperty(this, slot, {
        get: () => this.kept[slot],
        set: (message: Slots[Slot]) => {
          this.take(slot, message);
        },
      });
  }

  /** A request goes where its kind is kept, and from there to the server. */
  request(id: number, request: CSProtocolData): void {
    const slot = REQUESTS.get(id);
    // An id that `REQUESTS` lacks is ignored: the request is neither kept nor sent.
    if (slot) this.take(slot, request as Slots[Slot]);
  }

  private take<Name extends Slot>(slot: Name, message: Slots[Name]): void {
    if (this.hasLog) Logger.d(`${slot}: ${JSON.stringify(message)}`, this);
    if (slot === 'csHit') this.takeHit(message as CSHitProtocolData);
    else if (slot === 'scSync') this.takeSync(message as SCSyncProtocolData);
    else {
      // Listeners to `START` get the new message as the body, while the property still gives the
      // one before.
      notify(ProtocolEvent[`ON_SET_${KINDS[slot]}_START`], message);
      this.kept[slot] = message;
      // The operator's settings are in it, by which the others read it.
      if (slot === 'scUserInfo') notify(ProtocolEvent.ON_SET_SC_USER_INFO_DONE_BEFORE, message);
      notify(ProtocolEvent[`ON_SET_${KINDS[slot]}_DONE`], message);
      // Comes after `DONE`, so that the logout is sent and its listeners can still read the room.
      // The logout itself is forgotten here too. The server's `scRoomLogout` clears nothing.
      if (slot === 'csRoomLogout') this.clearRoomData();
    }
  }

  private takeHit(hit: CSHitProtocolData): void {
    notify(ProtocolEvent.ON_SET_CS_HIT_START, hit);
    this.kept.csHit = hit;
    if (!this.enableCSSendNotification) return;
    // Before the login `selfPlayerID` is undefined, so each hit fails here. A refused hit is kept
    // all the same.
    if (!this.checkSelfPlayerID(hit.iPlayerID)) {
      return Logger.e(`csHit, iPlayerID:${hit.iPlayerID} is not self`, this);
    }
    // The number is taken on sending, not when the hit comes in. If hit A is held, sending is
    // switched on again and hit B goes out at once as 5, A follows as 6 when its time is up.
    const release = () => {
      if (hit.sExtraData) hit.sExtraData.sort = this.getProtocolOrder();
      notify(ProtocolEvent.ON_SET_CS_HIT_DONE, hit);
    };
    // Switching sending on again doesn't release held hits early; each waits out its own
    // `HIT_HOLD`.
    if (this.enableCSHitSendNotification) release();
    // By then the player may have left the room.
    else setTimeout(() => this.kept.scRoomLogin && release(), HIT_HOLD);
  }

  /**
   * A sync may be dropped before it is kept: in single player those of others go without any
   * event, and elsewhere those that `checkScSync` answers with false go after `START`. Where there
   * is no `BonusAssetProxy` the answer is undefined, and the sync goes on.
   */
  private takeSync(sync: SCSyncProtocolData): void {
    if (BaseConfig.isSinglePlayer && !sync.isSelf) return;
    notify(ProtocolEvent.ON_SET_SC_SYNC_START, sync);
    // The player's own hits change what he has, so they count also where their show isn't loaded.
    if (!sync.isSelf && proxyNamed('BonusAssetProxy')?.checkScSync(sync) === false) return;
    this.kept.scSync = sync;
    if (!this.enableSCSendNotification) return;
    // A sync without a result raises `FAIL` in place of both `DONE` events, but stays kept.
    if (!sync.spinResult) return notify(ProtocolEvent.ON_SET_SC_SYNC_FAIL, sync);
    notify(ProtocolEvent.ON_SET_SC_SYNC_DONE, sync);
    notify(ProtocolEvent.ON_SET_SC_SYNC_DONE2, sync);
  }

  clearRoomData(): void {
    // Deletes from `kept` and not through the properties, whose setters would raise events.
    for (const slot of OF_THE_ROOM) delete this.kept[slot];
  }

  /** The server wants hits in the order in which they were sent. */
  getProtocolOrder(): number {
    return (this.protocolOrder += 1);
  }

  checkSelfPlayerID(playerId: number): boolean {
    return playerId === this.selfPlayerID;
  }
}

export class ProtocolMediator extends RootMediator {
  static override readonly NAME = 'ProtocolMediator';

  override registerNotification(): EventMap {
    const store = () => ProtocolProxy.getInstance();
    return {
      [ProtocolEvent.NEW_PROTOCOL]: ([id, request]: readonly [number, CSProtocolData]) => store().request(id, request),
      [ProtocolEvent.ENABLE_SC_SEND_NOTIFICATION]: (isOn: boolean) => void (store().enableSCSendNotification = isOn),
      [ProtocolEvent.ENABLE_CS_HIT_SEND_NOTIFICATION]: (isOn: boolean) =>
        void (store().enableCSHitSendNotification = isOn),
      // Forgets only what `OF_THE_ROOM` lists; `scLobbyJoin` and `scLobbyInfo` stay.
      [ProtocolEvent.CLEAR_LOBBY_ROOM_DATA]: () => store().clearRoomData(),
      [GameServerEvent.ON_CS_CONNECTION_DONE]: (config: unknown) => void (store().gsxConfig = config),
      // From here on `checkSelfPlayerID` can tell the player's own hits, so none is sent before
      // it.
      [GameServerEvent.ON_SC_LOGIN_DONE]: ({ user }: { readonly user: { readonly id: number } }) =>
        void (store().selfPlayerID = user.id),
    };
  }
}

import { MIRROR_7011_BULLETS } from '../../../../v2/src/mirror7011/bridge';
import { BOSS, CRATE } from '../../../../v2/src/mirror7011/specials/symbols';
import { PAID_CANNONS } from '../../../../v2/src/mirror7011/weapons';
import type { Fields } from '../../../../v2/src/primitives';
import { BOARD_CODES } from '../../assets/main/boards/records';
import { BulletTypeTableEnum } from '../../assets/main/tables/records/bullets';
import { mechanismOf } from '../../assets/main/tables/records/paid-by';
import { memberName } from '../../assets/main/tables/records/table';
import type { Hit, Result } from './hit';
import { jackpotHit, jackpotPools, jackpotRanks } from './jackpots';
import {
  anyManner,
  BETS,
  guest,
  mannerOf,
  newcomer,
  nextBullet,
  SEATS,
  WON,
  type Player,
  type Room,
  type Shot,
} from './players';
import { chanceResult, oddsOf, resultOf } from './results';

/** How a message reaches the game: as an answer to this player, or as one for the whole room. */
export type Tell = (channel: 'extension' | 'public' | 'roomJoin' | 'lost', command: string, fields: Fields) => void;

/** What can be settled beforehand, so that a game can be seen again. */
export interface TableOptions {
  readonly playerId: number;
  readonly name: string;
  readonly balance?: number;
  /** Waves follow from these two. */
  readonly turn?: number;
  readonly roomNumber?: number;
  readonly seat?: number;
  /** The results of the next hits, one after the other: "SF_48.wheel,kill". */
  readonly next?: string;
  /** The types of rooms that the player may choose from: "0,2". */
  readonly rooms?: string | number;
  /** He needn't choose. */
  readonly specificRoomType?: number;
  /** He sees no hits but his own. */
  readonly singleMode?: boolean;
  /** The room is broadcast: the server hears when he has seen each of his wins. */
  readonly streamer?: boolean;
  /** The targets that the others may hit. */
  readonly sea?: () => readonly Target[];
}

export interface Target {
  readonly targetId: number;
  readonly targetSN: number;
  /** Degrees that turn a seat's cannon towards it. */
  readonly angleFrom?: (seat: number) => number;
}

const TURN = 4000;
/** Times the bet. */
const GREAT = 50;
/** What these bring is told by their own show: no target is paid before. */
const SHOWN_LATER: readonly unknown[] = ['SF_44', 'SF_53', ...BOARD_CODES];
/** They go on paying. */
const IMMORTAL: readonly number[] = [BOSS, CRATE];
const FIRE_ERROR = 4;
const INSUFFICIENT = 10;
/** Why a room lets nobody in. */
const NO_MONEY = 2;

const bulletInfo = (type: number, credit: number) => ({
  bulletType: memberName(BulletTypeTableEnum, type),
  credit,
  rtp: 96,
});

/**
 * The game's server for the one player at the page. It seats him among others, who play by themselves, and decides what hits
 * bring. Of what he sends it believes only where he shoots.
 */
export class TableServer {
  balance: number;
  private room: Room | undefined;
  private turn: number;
  private histories = 0;
  private readonly wishes: string[];

  constructor(
    private readonly options: TableOptions,
    private readonly tell: Tell,
  ) {
    this.balance = options.balance ?? 20_000_000;
    this.turn = options.turn ?? Math.floor(Date.now() / TURN);
    this.wishes = options.next?.split(',') ?? [];
  }

  // ── What developers ask for ────────────────────────────────────────────────────────────────────────────────────────

  /** The player's next hits bring these: "SF_48", "SF_48.wheel.grand", "open-blue". `results.ts` has the names. */
  next(...wishes: string[]): void {
    this.wishes.push(...wishes);
  }

  /** Somebody else hits a target. */
  other(wish?: string): void {
    const { room } = this;
    const player = Array.from(room?.players.values() ?? []).find(({ isOwn }) => !isOwn);
    if (room && player) this.hitByOther(room, player, wish);
  }

  /** The player has so many free bullets. */
  give(bulletType: number, count: number, bet: number): void {
    this.room?.own.magazines.set(bulletType, { left: count, bet });
  }

  /** The server is about to go for a while. */
  maintain(): void {
    this.tell('extension', 'maintenanceAnnounce', {});
  }

  /** The line breaks. */
  lose(): void {
    this.close();
    this.tell('lost', '', { reason: 'unknown' });
  }

  // ── Coming and going ───────────────────────────────────────────────────────────────────────────────────────────────

  handle(command: string, fields: Fields): void {
    const requests: Readonly<Record<string, () => void>> = {
      gameLogin: () => this.login(),
      EV_GS_QUICK_LOGIN: () => this.enter(Number(fields.iRoomType)),
      EV_GS_LOGOUT: () => this.leave(),
      EV_GS_FIRE: () => this.fire(fields),
      EV_GS_HIT: () => this.hit(fields),
      EV_GS_TRANSFER_AMOUNT: () => this.tell('extension', 'EV_SG_TRANSFER_AMOUNT', { allowed: false }),
      EV_GS_BONUS_JACKPOT_GET_RANKING_LIST: () =>
        this.tell('extension', 'EV_SG_BONUS_JACKPOT_GET_RANKING_LIST', { entity: jackpotRanks(Date.now()) }),
      GEN_HEARTBEAT: () => this.tell('extension', 'heartbeat', {}),
    };
    requests[command]?.();
  }

  private login(): void {
    const { balance } = this;
    this.tell('extension', 'gameLoginReturn', { data: true, balance, serverId: 'develop', ts: Date.now() });
    this.tell('roomJoin', '', { id: 1, name: 'Lobby', isGame: false });
    this.tellLobby();
  }

  private tellLobby(): void {
    const { name, rooms = '0,1,2', specificRoomType, singleMode = false } = this.options;
    const types = String(rooms).split(',').map(Number);
    this.tell('extension', 'EV_SG_USERINFO', {
      iDenom: types.map(() => 1),
      iMinBet: types.map((type) => BETS[type]![0]),
      iMaxBet: types.map((type) => BETS[type]![1]),
      iRoomCount: types.length,
      iRoomType: types,
      llCent: this.balance,
      showName: name,
      availableBalance: '',
      singleMode,
      ...(specificRoomType !== undefined && { specificRoomType }),
    });
    const iLobbyRoomInfo = types.map((type) => 12 + 7 * type);
    this.tell('public', 'EV_SG_LOBBY_INFO', { iLobbyRoomInfo, iRoomCount: types.length });
  }

  private enter(type: number): void {
    this.close();
    const [iMinBet, iMaxBet] = BETS[type] ?? [Infinity, Infinity];
    if (this.balance < iMinBet) return this.tell('extension', 'EV_SG_QUICK_LOGIN', { iErrorCode: NO_MONEY });
    const { playerId: id, name, seat = 0, roomNumber = 1, streamer: bStreamer = false } = this.options;
    const own = newcomer({ id, name, seat, isOwn: true, credits: this.balance, bet: iMinBet });
    const players = new Map(SEATS.map((place) => [place, place === seat ? own : guest(place, type)]));
    const room: Room = { type, own, players, timers: [], flying: new Map(), dead: new Set() };
    this.room = room;
    const view = Array.from(players, ([place, player]) => [
      place,
      { cb: player.credits, id: player.id, uid: player.name },
    ]);
    this.tell('roomJoin', '', { id: 10 + type, name: `Room ${type}`, isGame: true });
    this.tell('extension', 'EV_SG_LOGIN', {
      bLogInSuccess: true,
      iDenom: 1,
      iMinBet,
      iMaxBet,
      iRoomNum: roomNumber,
      iRoomType: type,
      llTurn: this.turn,
      sRoomView: JSON.stringify(Object.fromEntries(view)),
      jackpotPools: jackpotPools(this.turn),
      bStreamer,
    });
    this.tellArrival(own);
    const every = (ms: number, act: () => void) => void room.timers.push(setInterval(act, ms));
    this.nextTurn();
    every(TURN, () => this.nextTurn());
    every(700, () => this.playOthers(room));
    every(45_000, () => this.changeOthers(room));
  }

  private leave(): void {
    this.close();
    this.tell('extension', 'EV_SG_LOGOUT', { bLogOutSuccess: true });
    this.tellLobby();
  }

  /** Nobody hears anything more of the room. */
  close(): void {
    for (const timer of this.room?.timers ?? []) clearInterval(timer);
    this.room = undefined;
  }

  private nextTurn(): void {
    this.turn += 1;
    this.tell('public', 'EV_SG_TURN', { llTurn: this.turn });
    this.tell('public', 'BONUS_JACKPOT_POOL_BROADCAST', { entity: jackpotPools(this.turn) });
  }

  // ── Shots and hits ─────────────────────────────────────────────────────────────────────────────────────────────────

  private fire({ iBulletID, iBulletType, iBet, iRotation, iTargetSN, sExtraData }: Fields): void {
    const { room } = this;
    const type = Number(iBulletType);
    // Somebody who has just been put out may have fired once more.
    if (!room) return;
    const shot = this.shotOf(room, type, Number(iBet));
    if (!shot) return this.refuse(FIRE_ERROR);
    if (shot.stake > this.balance) return this.putOut();
    // Nobody tells of bullets that hit nothing: their numbers come again.
    room.flying.set(Number(iBulletID), shot);
    this.tellFire(room.own, { iBulletID, iBulletType, iBet: shot.bet, iRotation, iTargetSN, sExtraData });
  }

  /** Nothing for a shot that the player may not fire. */
  private shotOf(room: Room, type: number, bet: number): Shot | undefined {
    const price = MIRROR_7011_BULLETS.find(({ id }) => id === type);
    const [lowest, highest] = BETS[room.type]!;
    if (!price?.free)
      return price && bet >= lowest && bet <= highest ? { type, bet, stake: bet * price.betRatio } : undefined;
    const magazine = room.own.magazines.get(type);
    return magazine && magazine.left > 0 ? { type, bet: magazine.bet, stake: 0 } : undefined;
  }

  private tellFire({ id: iPlayerID }: Player, shot: Fields): void {
    this.tellEntries('EV_SG_FIRE', [{ ...shot, iPlayerID, rtp: 96 }]);
  }

  private hit({ iBulletID, sTargetInfo }: Fields): void {
    const { room } = this;
    const bulletId = Number(iBulletID);
    const shot = room?.flying.get(bulletId);
    if (!room || !shot) return;
    room.flying.delete(bulletId);
    if (shot.stake > this.balance) return this.putOut();
    const { targetId, targetSN, otherFishId = [] } = JSON.parse(String(sTargetInfo)) as TargetInfo;
    const hit = { bet: shot.bet, targetId, targetSN, others: otherFishId };
    this.settle(room, room.own, { bulletId, shot, hit, wish: this.wishes.shift() });
    this.balance = room.own.credits;
  }

  /** Whoever hits a target that has died already has paid nothing. */
  private settle(room: Room, player: Player, { bulletId, shot, hit, wish }: Settled): void {
    const { targetId, targetSN } = hit;
    const magazine = player.magazines.get(shot.type);
    if (magazine) magazine.left -= 1;
    const result = room.dead.has(targetSN)
      ? undefined
      : resultOf(wish ?? chanceResult(targetId), hit, oddsOf(targetId));
    if (result?.isDead && !IMMORTAL.includes(targetId)) room.dead.add(targetSN);
    if (result) player.credits += result.win - shot.stake;
    this.histories += 1;
    const entry = {
      bulletId,
      playerId: player.id,
      creditBalance: player.credits,
      targetSN,
      historyId: `develop-${this.histories}`,
      spinRequest: {
        playerId: player.id,
        targetId,
        credit: shot.stake,
        bulletInfo: bulletInfo(shot.type, shot.bet),
        targetInfo: JSON.stringify({ targetType: 'TI_01', targetId, targetSN }),
      },
    };
    const spinResult = result && { mechanismResult: this.mechanism(player, shot, hit, result) };
    this.tellEntries('EV_SG_SYNC', [{ ...entry, spinResult }]);
    if (result) this.announce(room, player, targetId, shot.bet, result);
  }

  /** All rooms hear of great wins. */
  private announce(
    { type: roomType }: Room,
    { name: uid }: Player,
    targetId: number,
    bet: number,
    result: Result,
  ): void {
    const { win, features = [] } = result;
    const multiplier = win / bet;
    if (multiplier >= GREAT) this.tellEntries('EV_SG_AWARD', [{ multiplier, roomType, targetId, uid, win }]);
    if (features.some(({ grandFlag }) => grandFlag))
      this.tell('public', 'BONUS_JACKPOT_HIT_BROADCAST', { entity: jackpotHit(uid) });
  }

  private mechanism({ magazines }: Player, { type, bet }: Shot, { targetId, targetSN }: Hit, result: Result): Fields {
    const { isDead, win, features = [], magazine, bowls } = result;
    if (magazine) magazines.set(magazine.bulletType, { left: magazine.count, bet });
    const isPaidLater = features.some(
      ({ specialFeatureType, totalWin }) => totalWin !== 0 && SHOWN_LATER.includes(specialFeatureType),
    );
    const given = magazine && { bulletInfo: bulletInfo(magazine.bulletType, bet), count: magazine.count };
    const left = Array.from(magazines, ([kind, each]) => ({
      bulletInfo: bulletInfo(kind, each.bet),
      count: each.left,
    }));
    return {
      mechanismType: mechanismOf(targetId, type),
      totalWin: win,
      hitResult: { killCount: isDead ? 1 : 0, totalWin: win },
      oddsList: isPaidLater ? [] : [win / bet],
      fishWinsList: isPaidLater ? [] : [String(win)],
      targetId,
      targetSN,
      addMagazineBag: { magazines: given ? [given] : [] },
      magazineBag: { magazines: left },
      isTreasureBowlShow: bowls?.grows ?? [false, false],
      isTreasureBowlOpen: bowls?.opens ?? [false, false],
      specialFeatureResults: features,
    };
  }

  /** The game leaves without a word then. */
  private putOut(): void {
    this.refuse(INSUFFICIENT);
    this.close();
  }

  private refuse(iErrorCode: number): void {
    this.tell('extension', 'EV_SG_ERROR', { bSystemError: false, iErrorCode, iPlayerID: this.options.playerId });
  }

  private tellEntries(command: string, entries: readonly Fields[]): void {
    this.tell('public', command, { entity: JSON.stringify(entries), ts: Date.now() });
  }

  // ── The others ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private playOthers(room: Room): void {
    for (const player of room.players.values()) {
      const chance = Math.random();
      if (player.isOwn || chance < 0.4) continue;
      if (chance > 0.97) player.manner = anyManner();
      // Each won bullet hits, so that he comes to their end.
      if (mannerOf(player) === WON || chance > 0.9) this.hitByOther(room, player);
      this.fireByOther(room, player);
    }
  }

  private fireByOther(room: Room, player: Player): void {
    const { bet, seat } = player;
    const { type, attackMode, isAimed } = mannerOf(player);
    const target = isAimed ? this.anyTarget(room, type) : undefined;
    if (isAimed && !target) return;
    const angle = target?.angleFrom?.(seat) ?? (Math.random() - 0.5) * 100;
    this.tellFire(player, {
      iBulletID: nextBullet(player, type),
      iBulletType: type,
      iBet: bet,
      iRotation: Math.round(angle) * 100,
      iTargetSN: target?.targetSN ?? 0,
      sExtraData: { bulletType: type, credit: bet, attackMode, betRatio: 1 },
    });
  }

  /** One that such a bullet can hurt. */
  private anyTarget({ dead }: Room, type: number): Target | undefined {
    const first = PAID_CANNONS.get(type)?.firstSymbol ?? 0;
    const living = (this.options.sea?.() ?? []).filter((each) => each.targetId >= first && !dead.has(each.targetSN));
    return living[Math.floor(Math.random() * living.length)];
  }

  private hitByOther(room: Room, player: Player, wish?: string): void {
    const { bet } = player;
    const { type } = mannerOf(player);
    const target = this.anyTarget(room, type);
    if (!target) return;
    const { free, betRatio } = MIRROR_7011_BULLETS.find(({ id }) => id === type)!;
    const stake = free ? 0 : bet * betRatio;
    const hit = { ...target, bet, others: [] };
    this.settle(room, player, { bulletId: nextBullet(player, type), shot: { type, bet, stake }, hit, wish });
  }

  /** One of them goes, or another comes. */
  private changeOthers(room: Room): void {
    const iLocation = SEATS.findLast((seat) => seat !== room.own.seat)!;
    const leaving = room.players.get(iLocation);
    if (leaving) {
      room.players.delete(iLocation);
      const { id: iPlayerID, credits: llPlayerCent } = leaving;
      return this.tell('public', 'EV_SG_OTHERS_LOGOUT', { iLocation, iPlayerID, llPlayerCent });
    }
    const coming = guest(iLocation, room.type);
    room.players.set(iLocation, coming);
    this.tellArrival(coming);
  }

  /** Also to himself. */
  private tellArrival({ seat: iLocation, id: iPlayerID, credits: llPlayerCent, name: sUid }: Player): void {
    this.tell('public', 'EV_SG_OTHERS_LOGIN', { iLocation, iPlayerID, llPlayerCent, sUid });
  }
}

interface TargetInfo extends Target {
  readonly otherFishId?: readonly number[];
}

interface Settled {
  readonly bulletId: number;
  readonly shot: Shot;
  readonly hit: Hit;
  /** What it brings. Without it chance decides. */
  readonly wish: string | undefined;
}

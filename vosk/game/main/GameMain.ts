/*
 * Receives what the page reports and passes each record to a function that carries it out, often
 * together with this component. Those functions share state through its public fields, so a field
 * renamed here changes for them too. `init` sets the game up, `_onEnterRoom` takes the player into
 * a room, and until `isEnterRoom` is true the frame loop does nothing. Subclasses widen single
 * handlers and call the parent's version for the rest.
 */
import { Component } from '../../../hosted/engine';
import type { TolmoGame } from '../../../v2/client/vosk-tolmo-adapter/games';
import type { GameMain as HostedMain, Message } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { wake } from '../../../v2/src/hand/hand';
import type { ArtKey } from '../art';
import { BONUS } from '../bonus/codes';
import { TouchManager } from '../hand/TouchManager';
import type { CannonUI } from '../hud/CannonUI';
import type { InfoBar } from '../hud/InfoBar';
import type { GameLobby } from '../room/GameLobby';
import { model } from '../room/GameModel';
import type { PlayerInfoUI } from '../seats/PlayerInfoUI';
import type { Background } from '../sea/Background';
import { beginBonus, type BonusHit, type BonusSeat } from './begin-bonus';
import { endBonus, type BonusEnd } from './end-bonus';
import { enterRoom, takeFishSetting, takeWeaponScore, updateSeat, type SeatRecord } from './entry';
import { fire, sendShoot, stopFire } from './fire';
import { getFish, getFishComing, type FormationNews } from './fish';
import { launchShot, returnBullets, showImpact, type Impact, type Launch } from './shots';
import { playBonus, showBombHits, showLuckyBonus, type BombHits, type BonusShot } from './play-bonus';
import { setUpGame } from './set-up';
import { stepSea } from './step-sea';

/**
 * The game. It decides nothing: the page around it calls the handlers with what has happened, and gets the player's wishes
 * through `sendMessage`, which it puts here itself.
 */
export abstract class GameMain extends Component implements HostedMain {
  abstract readonly sourceId: TolmoGame;
  /**
   * Missing until the page puts it in; callers use `?.`, so a wish sent before then is dropped
   * without an error.
   */
  sendMessage?: (route: number | string, payload?: Message) => unknown;
  isEnterRoom = false;
  /** The bonus game that was last begun anywhere, and the player's own. */
  inBonusGameType: number = BONUS.NONE;
  /**
   * Kept apart from the field above because another player's bonus game must not count as the
   * player's own.
   */
  customBonusGameType: number = BONUS.NONE;
  luckyBonusShootTotal = 1;
  luckyBonusShootCnt = 0;
  /**
   * This and the fields below are empty after construction, whatever their types say; they can be
   * used only once they have been filled in.
   */
  playerInfoUI!: PlayerInfoUI;
  cannonUI!: CannonUI;
  infoBar!: InfoBar;
  background!: Background;
  fishGameLobby!: GameLobby;

  init(): Promise<void> {
    return setUpGame(this);
  }

  override update(): void {
    // The component gets frames before the player is in a room, when there is no seat to fire
    // from.
    if (!this.isEnterRoom) return;
    // The order counts: the sea moves on first, then the hand learns the time, and firing comes
    // last, so that a shot goes by the state of this frame.
    this.updateBySetTimeout();
    wake(TouchManager.getInstance().hand, performance.now());
    this.getTouchFireBullet();
  }

  /**
   * A step of its own so that a subclass can add to it: `BackpackMain` also moves its free-bullet
   * bars on here.
   */
  updateBySetTimeout(): void {
    stepSea();
  }

  /** The page around the game also asks for it with each press. */
  getTouchFireBullet(): void {
    fire(this);
  }

  sendShoot(rotation: number, lockFishId = 0): void {
    // The bare name is the imported function and not this method, so nothing calls itself; the
    // same holds in `stopFire` below. Subclasses may send some shots another way, as `CourtMain`
    // does for range levels.
    sendShoot(this, rotation, lockFishId);
  }

  /** Whether the player can pay for a shot of his cannon. */
  checkPointEnough(): boolean {
    const seat = model.customSeatID;
    // Having exactly the cost is enough: a credit of 10 pays for a shot of 10. As long as the seat
    // has no data, the first level's cost is used.
    return model.creditOf(seat) >= model.costOf(model.getPlayerData(seat)?.weaponLevel ?? model.firstLevel);
  }

  stopFire(): void {
    stopFire();
  }

  // The page leaves the game in their place.
  onLeaveRoomClick(): void {}

  // ── The room ───────────────────────────────────────────────────────────────────────────────────────────────────

  _onEnterRoom(record: Message): void {
    enterRoom(this, record as { sn: number });
  }

  _onGetWeaponScore(record: Message): void {
    // The casts from here on check nothing when the game runs. A record of another shape fails
    // only in the function that reads it.
    takeWeaponScore(this, record as unknown as Parameters<typeof takeWeaponScore>[1]);
  }

  _onGetFishSetting(record: Message): void {
    takeFishSetting(record as unknown as Parameters<typeof takeFishSetting>[0]);
  }

  _onUpdateSeat(record: Message, full?: boolean): void {
    // `full` is handed on as it comes, also when it is left out.
    updateSeat(this, record as unknown as SeatRecord, full);
  }

  _onGetSwitchWeapon({ s, w }: Message): void {
    this.playerInfoUI.switchWeapon(s as number, w as number);
  }

  // ── Fish ───────────────────────────────────────────────────────────────────────────────────────────────────────

  _onGetFish({ fs }: Message): void {
    // Only the list of fish is passed on. `CourtMain` ends its boss scene before calling this.
    getFish(fs as readonly unknown[]);
  }

  _onGetFishComing(record: Message): void {
    getFishComing(this, record as unknown as FormationNews);
  }

  /** The page around the game may choose another one. */
  getRandomFishComingBGM(): ArtKey {
    return 'waveMusic';
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  _onGetBulletCanFire(record: Message): void {
    launchShot(this, record as unknown as Launch);
  }

  _onSpin(record: Message): void {
    showImpact(this, record as unknown as Impact);
  }

  _onGetBackPoint({ b }: Message): void {
    returnBullets(b as readonly number[]);
  }

  // ── Bonus games ────────────────────────────────────────────────────────────────────────────────────────────────

  onHitBonusGame(weapon: number, hit: Message, seat: Message, own: boolean): void {
    // Runs for every seat, with `own` telling whether it is the player's. `CourtMain` calls this
    // first and adds its envelopes afterwards.
    beginBonus(this, weapon, hit as unknown as BonusHit, seat as unknown as BonusSeat, own);
  }

  _onGetBonusGame(record: Message): void {
    playBonus(this, record as unknown as BonusShot);
  }

  _onGetBombSpin(record: Message): void {
    showBombHits(record as unknown as BombHits);
  }

  _onGetEndGame(record: Message): void {
    // In games with a backpack, free bullets get here under `BONUS.FREE_BULLETS`: `BackpackMain`
    // replaces the game's own number before it calls this.
    endBonus(this, record as unknown as BonusEnd);
  }

  _onGetLuckyBonus({ s, p }: Message): void {
    showLuckyBonus(this, s as number, p as number);
  }
}

import type { Message } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { VoskFeaturePresentation } from '../../../v2/src/vosk/records';
import type { Node } from '../../../hosted/engine';
import type { BackpackItem } from '../../../v2/src/vosk/backpack';
import type { AchievementManager } from '../bonus/AchievementManager';
import { BONUS } from '../bonus/codes';
import { FreeBullets } from '../bonus/FreeBullets';
import { ShootManager } from '../hand/ShootManager';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { addNode } from '../../../hosted/kit/nodes';
import { GameMain } from './GameMain';
import { startBonus } from './shots';

interface ItemUse {
  readonly s: number;
  readonly b: number;
  readonly id: string | number;
  readonly d: Partial<VoskFeaturePresentation> & { readonly weapon: number };
}

/** What the number of an achievement message says: the list of the backpack. */
const BACKPACK = 4;

/** The main component of the games that have free bullets and a backpack. */
export abstract class BackpackMain extends GameMain {
  /** The page around the game puts the panel here, before the player comes into the room. */
  achievementNodeOut!: Node;
  achievementMsg!: AchievementManager;
  /** Of a free-bullet bar, as its width is set. */
  readonly loadingBarWidth = 1;
  private free!: FreeBullets;

  override async init(): Promise<void> {
    await super.init();
    this.achievementNodeOut = addNode(Layers.getInstance().controls, 'achievement');
  }

  override _onEnterRoom(record: Message): void {
    super._onEnterRoom(record);
    this.achievementMsg.backpack.onUse = (id) => this.sendMessage?.('activeProp', { pi: id });
    this.free = new FreeBullets();
    this.fishGameLobby.onEnterRoom();
  }

  override updateBySetTimeout(): void {
    super.updateBySetTimeout();
    this.free.tick(Date.now());
  }

  get freeBulletloadingBar() {
    return this.free?.bars;
  }

  get CD_TIME() {
    return this.free.CD_TIME;
  }

  get startTime() {
    return this.free.startTime;
  }

  setFreeBulletBarWidth(width: number, seat: number): void {
    this.free.setWidth(width / this.loadingBarWidth, seat);
  }

  cancelFreeBulletBarWait(seat: number): void {
    this.free.end(seat);
  }

  /** A bonus game from the backpack, or free bullets from anywhere. */
  _onGetItemUse(record: Message): void {
    const { s: seat, b: code, id, d } = record as unknown as ItemUse;
    if (code !== model.spec.freeBullets) {
      return startBonus(this, seat, d.weapon, { b: code, r: d.r ?? d.multiple ?? 0, d });
    }
    this.free.begin(seat, Date.now());
    // They are for the cannon that was fired last. The player may have chosen another one since.
    this.playerInfoUI.switchWeapon(seat, d.weapon);
    this.achievementMsg.checkStandbyLightCycleNode(seat, d.weapon);
    model.setPlayerBonusType(seat, code);
    if (!model.isOwn(seat)) return;
    this.customBonusGameType = code;
    // The one before may have ended only just now.
    ShootManager.getInstance().unlockShootByBonus();
    this.cannonUI.setCannonBtnEnabled(false);
    this.achievementMsg.setFreeShotLB(d.count ?? 0);
    this.achievementMsg.setFreeShotSprite(String(id));
  }

  override _onGetEndGame(record: Message): void {
    if (record.b !== model.spec.freeBullets) return super._onGetEndGame(record);
    this.free.end(record.s as number);
    this.achievementMsg.reCycleLightCycleNode(record.s as number);
    if (model.isOwn(record.s as number)) this.achievementMsg.setFreeShotLB(0);
    // The games number them differently.
    super._onGetEndGame({ ...record, b: BONUS.FREE_BULLETS });
  }

  _onGetAchievement({ c, d }: Message): void {
    if (c !== BACKPACK) return;
    const { list } = d as { list: Readonly<Record<string, BackpackItem>> };
    this.achievementMsg.backpack.take(Object.values(list));
  }
}

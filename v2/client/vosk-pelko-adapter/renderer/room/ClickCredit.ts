import { replaceMember } from '../../../vosk-page/replace';
import type { HostedRoom } from './HostedRoom';

/** Tells the game's pointer what the player has left. With less than a shot costs, or while clicks are off, it is 0. */
export class ClickCredit {
  private isReady = false;
  private isBlockedByGame = false;
  private given = '';
  private readonly restores: (() => void)[] = [];

  constructor(
    private readonly room: HostedRoom,
    private readonly isDialogOpen: () => boolean,
  ) {
    const { mouse } = this;
    const { blockALL, unBlockALL } = mouse ?? {};
    if (mouse && blockALL) {
      const block = (...parameters: unknown[]) => {
        this.isBlockedByGame = true;
        return blockALL.apply(mouse, parameters);
      };
      this.restores.push(replaceMember(mouse, 'blockALL', block));
    }
    if (mouse && unBlockALL) {
      const unblock = (...parameters: unknown[]) => {
        this.isBlockedByGame = false;
        const result = unBlockALL.apply(mouse, parameters);
        this.sync(true);
        return result;
      };
      this.restores.push(replaceMember(mouse, 'unBlockALL', unblock));
    }
  }

  private get mouse() {
    return this.room.main._gameLogic?._mouseBehavior;
  }

  /** Whether the player's clicks do nothing. */
  get isBlocked(): boolean {
    return this.isBlockedByGame || this.isDialogOpen();
  }

  start(): void {
    this.isReady = true;
    this.sync(true);
  }

  /** Without `isForced`, only when something has changed since. */
  sync(isForced = false): void {
    const { mouse } = this;
    if (!this.isReady || !mouse?.setCreditToClickArea) return;
    const credit = this.credit;
    const cost = this.cost;
    const given = `${credit} ${cost}`;
    if (!isForced && given === this.given) return;
    this.given = given;
    const isEnough = cost > 0 && Number.isFinite(credit) && credit >= cost;
    const isOff = this.isBlocked || Boolean(mouse._drillblock);
    mouse.setCreditToClickArea(isEnough && !isOff ? credit : 0);
  }

  /** What the game has for its player, once it has him on his seat. */
  private get credit(): number {
    const { model, own, ownSeat } = this.room;
    const isSeated = model._playerTableId === ownSeat && model._aryRoomInfo?.[ownSeat]?.userID === own.visualId;
    return isSeated ? model._credit : 0;
  }

  private get cost(): number {
    const { main, own } = this.room;
    const { _bulletSystem: bullets } = main;
    return bullets?.getGunScore ? bullets.getGunScore(bullets._strNowAction) : this.room.costOf(own.weaponLevel);
  }

  dispose(): void {
    this.isReady = false;
    this.mouse?.setCreditToClickArea?.(0);
    this.mouse?.resetClickStatus?.();
    for (const restore of this.restores) restore();
  }
}

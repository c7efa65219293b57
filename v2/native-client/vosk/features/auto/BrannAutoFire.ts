import { createVoskBrannAutoSettings, type VoskBrannAutoPanel } from '../../hud';
import type { BrannLock } from '../../room/aim/brann-lock';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { AutoFire, VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import { mostWanted, ranksOf, type Ranks } from './most-wanted';

/** Game 38001: fires at the kinds of fish that the player chooses, wherever they come before his cannon. */
export class BrannAutoFire implements AutoFire, VoskPart {
  isOn = false;
  readonly aimsItself = true;
  private readonly panel: VoskBrannAutoPanel | undefined;
  private ranks: Ranks = new Map();

  constructor(private readonly room: VoskPond) {
    const { layers, art, play } = room;
    const { brannAutoSettings, brannAudio } = art;
    const confirm = (types: readonly number[]) => this.choose(types);
    const sound = () => play(brannAudio?.button);
    this.panel =
      brannAutoSettings && createVoskBrannAutoSettings(layers.dialogs, brannAutoSettings, { confirm, sound });
  }

  get isChoosing(): boolean {
    return this.panel?.isOpen ?? false;
  }

  /** Ends it, or lets the player choose. */
  press(): void {
    const { room, panel, isOn } = this;
    if (!this.isFree || this.isChoosing) return;
    if (!panel) return room.host.tell('自动选鱼资源读取失败');
    room.play(room.art.brannAudio?.button);
    room.stopAll();
    room.aim.lockMode = false;
    if (!isOn) panel.open();
    room.paintControls();
  }

  private choose(types: readonly number[]): void {
    if (!this.isFree) return;
    this.ranks = ranksOf(types);
    this.isOn = types.length > 0;
    this.room.paintControls();
  }

  private get isFree(): boolean {
    const { link, sounds, isInGame } = this.room;
    return link.isCurrent && !link.paused && !isInGame && !sounds.isPanelOpen;
  }

  stop(): void {
    this.isOn = false;
    this.panel?.close();
  }

  target(locked: VoskFishActor | undefined): VoskFishActor | undefined {
    const { shoal, aim, isInGame } = this.room;
    if (locked || !this.isOn || isInGame) return locked;
    const lock = aim.rules as BrannLock;
    return mostWanted(shoal.actors.values(), this.ranks, (fish) => lock.targetPoint(fish, true) !== undefined);
  }

  fires(locked: VoskFishActor | undefined): boolean {
    return locked !== undefined && !this.room.isInGame;
  }
}

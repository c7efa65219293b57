/*
 * Lets the player choose kinds of fish in a panel and then names the next fish to fire at. A press
 * stops what is going on and opens the panel if automatic fire was off; confirming stores the
 * ranks and switches the hand to automatic; next() then searches the shoal by those ranks.
 */
import { createVoskBrannAutoSettings, type VoskBrannAutoPanel } from '../../hud';
import type { BrannLock } from '../../room/aim/brann-lock';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { AutoFire, VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import { mostWanted, ranksOf, type Ranks } from './most-wanted';

/** Game 38001: fires at the kinds of fish that the player chooses, wherever they come before his cannon. */
export class BrannAutoFire implements AutoFire, VoskPart {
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
    const { room, panel } = this;
    const { hand } = room;
    // Read before stopAll, so that whether the panel opens depends on the state at the moment of
    // the press.
    const isOn = hand.isAutomatic;
    if (!this.isFree || this.isChoosing) return;
    if (!panel) return room.host.tell('自动选鱼资源读取失败');
    room.play(room.art.brannAudio?.button);
    room.stopAll();
    hand.isLocking = false;
    if (!isOn) panel.open();
    room.paintControls();
  }

  private choose(types: readonly number[]): void {
    // Asked again here, since the room may have paused or entered a game while the panel was open.
    if (!this.isFree) return;
    this.ranks = ranksOf(types);
    // Confirming an empty choice leaves automatic fire off.
    this.room.hand.isAutomatic = types.length > 0;
    this.room.paintControls();
  }

  private get isFree(): boolean {
    const { link, sounds, isInGame } = this.room;
    return link.isCurrent && !link.paused && !isInGame && !sounds.isPanelOpen;
  }

  stop(): void {
    this.panel?.close();
  }

  next(): VoskFishActor | undefined {
    const { shoal, aim } = this.room;
    // The cast isn't checked when it runs. It relies on autoFire making this class for game 38001
    // alone.
    const lock = aim.rules as BrannLock;
    return mostWanted(shoal.actors.values(), this.ranks, (fish) => lock.targetPoint(fish, true) !== undefined);
  }
}

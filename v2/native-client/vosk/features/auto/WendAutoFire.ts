/*
 * Fires at chosen kinds of fish, with a panel for the choice. A press while it is on just ends it;
 * otherwise the panel opens, and confirming sets the ranks and the hand. next() then picks among
 * the fish that reaches() accepts, which leaves out those at the player's own edge.
 */
import { createVoskWendAutoSettings, type VoskWendAutoPanel } from '../../hud';
import type { VoskWendAutoArt } from '../../hud';
import { STAGE } from '../../art/stage';
import { actorPosition, isAround, type VoskFishActor } from '../../room/fish/FishActor';
import type { AutoFire } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import { mostWanted, ranksOf, type Ranks } from './most-wanted';

/** Fish that swim beside the player's own cannon are left alone. */
const BANK = 10;

/** Game 38002: fires at the kinds of fish that the player chooses. Its range weapons can't. */
export class WendAutoFire implements AutoFire {
  isChoosing = false;
  private readonly panel: VoskWendAutoPanel;
  private readonly bankEdge: number;
  private choice: readonly number[] = [];
  private ranks: Ranks = new Map();
  /**
   * Handed to actorPosition for each fish, so that the search through the shoal makes no new point
   * every time.
   */
  private readonly place = { x: 0, y: 0 };

  constructor(
    private readonly room: VoskPond,
    art: VoskWendAutoArt,
  ) {
    // Seat 0 must have a cannon when this is made, or reading its y throws. Its height serves all
    // seats, as reaches() mirrors the upper ones.
    this.bankEdge = room.view.cannonAt(0)!.y + BANK;
    this.panel = createVoskWendAutoSettings(room.layers.dialogs, art, {
      onConfirm: (types) => this.choose(types),
      onClose: () => void (this.isChoosing = false),
      sound: () => room.play(room.art.wendButtonSound),
    });
  }

  /** Ends it, or lets the player choose. */
  press(): void {
    const { room } = this;
    const { hand } = room;
    const isOn = hand.isAutomatic;
    // Ending it is possible at any time; only starting needs a free room.
    if (!isOn && !this.isFree) return;
    room.play(room.art.wendButtonSound);
    if (isOn) {
      hand.isAutomatic = false;
      room.aim.unlock();
      room.paintControls();
      return;
    }
    room.host.letGo();
    this.isChoosing = true;
    this.panel.open(this.choice, room.init.settings.fish.selection);
  }

  private choose(types: readonly number[]): void {
    const { room } = this;
    this.isChoosing = false;
    // Stored before the check, so the panel opens with it next time even if it can't take effect
    // now.
    this.choice = types;
    if (!this.isFree) return;
    room.aim.unlock();
    this.ranks = ranksOf(types);
    room.hand.isAutomatic = types.length > 0;
    room.paintControls();
  }

  private get isFree(): boolean {
    const { link, sounds, weapon, isInGame } = this.room;
    return link.canRequest && !isInGame && !sounds.isPanelOpen && !weapon.isRange;
  }

  stop(): void {
    this.panel.close();
  }

  next(now: number): VoskFishActor | undefined {
    return mostWanted(this.room.shoal.actors.values(), this.ranks, (fish) => this.reaches(fish, now));
  }

  reaches(fish: VoskFishActor, now: number): boolean {
    const { weapon, aim, view } = this.room;
    // With a range weapon no fish passes, so next() finds nothing even while the hand is still
    // automatic.
    if (weapon.isRange || !isAround(fish) || !aim.selection.allows(fish.source)) return false;
    const { x, y } = actorPosition(fish, now, this.place);
    // Height is counted from the player's own edge: for seats 2 and 3 a fish at y = 1000 is at
    // 1080 - 1000 = 80.
    const height = view.ownSeat < 2 ? y : STAGE.height - y;
    return x > 0 && x < STAGE.width && height > this.bankEdge && height < STAGE.height;
  }
}

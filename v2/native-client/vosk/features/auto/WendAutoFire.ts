import { createVoskWendAutoSettings, type VoskWendAutoPanel } from '../../hud';
import type { VoskWendAutoArt } from '../../hud';
import { STAGE } from '../../art/stage';
import { actorPosition, isAround, type VoskFishActor } from '../../room/fish/FishActor';
import type { AutoFire } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import { mostWanted, ranksOf, type Ranks } from './most-wanted';

const LOOKS_EVERY_MS = 50;
/** Fish that swim beside the player's own cannon are left alone. */
const BANK = 10;

/** Game 38002: fires at the kinds of fish that the player chooses. Its range weapons can't. */
export class WendAutoFire implements AutoFire {
  isOn = false;
  isChoosing = false;
  readonly aimsItself = true;
  private readonly panel: VoskWendAutoPanel;
  private readonly bankEdge: number;
  private choice: readonly number[] = [];
  private ranks: Ranks = new Map();
  private aimed: VoskFishActor | undefined;
  private looksAt = 0;
  private readonly place = { x: 0, y: 0 };

  constructor(
    private readonly room: VoskPond,
    art: VoskWendAutoArt,
  ) {
    this.bankEdge = room.view.cannonAt(0)!.y + BANK;
    this.panel = createVoskWendAutoSettings(room.layers.dialogs, art, {
      onConfirm: (types) => this.choose(types),
      onClose: () => void (this.isChoosing = false),
      sound: () => room.play(room.art.wendButtonSound),
    });
  }

  /** Ends it, or lets the player choose. */
  press(): void {
    const { room, isOn } = this;
    if (!isOn && !this.isFree) return;
    room.play(room.art.wendButtonSound);
    if (isOn) {
      this.isOn = false;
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
    this.choice = types;
    if (!this.isFree) return;
    room.aim.unlock();
    this.ranks = ranksOf(types);
    this.isOn = types.length > 0;
    this.looksAt = 0;
    room.paintControls();
  }

  private get isFree(): boolean {
    const { link, sounds, weapon, isInGame } = this.room;
    return link.canRequest && !isInGame && !sounds.isPanelOpen && !weapon.isRange;
  }

  stop(): void {
    this.isOn = false;
    this.panel.close();
  }

  target(locked: VoskFishActor | undefined, now: number): VoskFishActor | undefined {
    if (!this.isOn || this.room.isInGame) return locked;
    if (locked && this.canHit(locked, now)) return (this.aimed = locked);
    // Another fish takes the place of one that got away at once.
    if (!this.aimed && now < this.looksAt) return undefined;
    this.looksAt = now + LOOKS_EVERY_MS;
    const { actors } = this.room.shoal;
    return (this.aimed = mostWanted(actors.values(), this.ranks, (fish) => this.canHit(fish, now)));
  }

  private canHit(fish: VoskFishActor, now: number): boolean {
    const { weapon, aim, view } = this.room;
    if (weapon.isRange || !isAround(fish) || !aim.selection.allows(fish.source)) return false;
    const { x, y } = actorPosition(fish, now, this.place);
    const height = view.ownSeat < 2 ? y : STAGE.height - y;
    return x > 0 && x < STAGE.width && height > this.bankEdge && height < STAGE.height;
  }

  fires(locked: VoskFishActor | undefined): boolean {
    const { time, isInGame } = this.room;
    return locked !== undefined && !isInGame && this.canHit(locked, time.now());
  }
}

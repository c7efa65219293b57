/*
 * Fires at chosen kinds of fish and uses chosen props in turn. The panel hands its choice to
 * choose(), which sets the ranks, the hand and the time of the first prop; from then on tick()
 * uses the props and next() names the fish. Both rest on the same stored choice, which also fills
 * the panel when it opens again.
 */
import { createVoskPelkoAutoSettings, defaultPelkoAutoFish } from '../../hud';
import type { VoskPelkoAutoArt, VoskPelkoAutoChoice, VoskPelkoAutoPanel } from '../../hud';
import { STAGE } from '../../art/stage';
import type { VoskFishActor } from '../../room/fish/FishActor';
import type { AutoFire, VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';
import type { Props } from '../props/Props';
import { firstWanted, ranksOf, type Ranks } from './most-wanted';

const USES_EVERY_MS = 600;
const CALM = 0;

/** Game 38003: fires at the kinds of fish that the player chooses, and uses the props that he chooses in turn. */
export class PelkoAutoFire implements AutoFire, VoskPart {
  isChoosing = false;
  private readonly panel: VoskPelkoAutoPanel;
  private choice: VoskPelkoAutoChoice = { fishTypes: [], props: [] };
  private ranks: Ranks = new Map();
  /**
   * Infinity means that no prop is due, as tick() returns while now is smaller.
   */
  private usesAt = Infinity;
  private nextProp = 0;
  private roomStatus = CALM;

  constructor(
    private readonly room: VoskPond,
    art: VoskPelkoAutoArt,
    private readonly props: Props | undefined,
  ) {
    this.panel = createVoskPelkoAutoSettings(room.layers.dialogs, art, {
      onConfirm: (choice) => this.choose(choice),
      onClose: () => this.open(false),
      sound: () => room.play(room.art.pelkoAudio?.button),
    });
  }

  /** Lets the player choose; choosing nothing ends it. */
  press(): void {
    const { room } = this;
    if (!this.isFree) return;
    room.host.letGo();
    room.play(room.art.pelkoAudio?.button);
    this.open(true);
    this.panel.open(defaultPelkoAutoFish, this.choice);
  }

  private open(isOpen: boolean): void {
    this.isChoosing = isOpen;
    this.room.paintControls();
  }

  private choose(choice: VoskPelkoAutoChoice): void {
    const { room } = this;
    // Kept even if the room isn't free just now, so the panel shows it next time, though ranks and
    // hand stay as they were.
    const { fishTypes, props } = (this.choice = choice);
    this.open(false);
    if (!this.isFree) return;
    room.aim.unlock();
    this.ranks = ranksOf(fishTypes);
    const isOn = fishTypes.length > 0;
    room.hand.isAutomatic = isOn;
    if (isOn) room.hand.isLocking = false;
    this.nextProp = 0;
    // The first prop waits a full interval: confirmed at 10000, it is due at 10600.
    this.usesAt = isOn && props.length ? room.time.now() + USES_EVERY_MS : Infinity;
    room.paintControls();
  }

  private get isFree(): boolean {
    const { link, sounds, isInGame } = this.room;
    // A shot may be under way: the choice counts all the same.
    return link.isCurrent && !link.paused && !isInGame && !sounds.isPanelOpen;
  }

  stop(): void {
    this.usesAt = Infinity;
    this.panel.close();
  }

  scene({ roomStatus }: { readonly roomStatus?: { readonly s: number } }): void {
    this.roomStatus = roomStatus?.s ?? CALM;
  }

  tick(now: number): void {
    const { choice, props, room } = this;
    // Nothing is moved on here, so a use that is due waits until the room can take requests again.
    if (now < this.usesAt || !room.hand.isAutomatic || this.isChoosing || !room.link.canRequest) return;
    this.usesAt = now + USES_EVERY_MS;
    // The remainder makes the props go round: with two of them, turns 0, 1, 2 give the first, the
    // second, the first. An empty list gives undefined, which the next line catches.
    const prop = choice.props[this.nextProp % choice.props.length];
    // The turn isn't counted, so the same prop is tried again 600 ms later.
    if (this.roomStatus !== CALM || !prop) return;
    this.nextProp += 1;
    if (props) room.run(props.use(prop));
  }

  next(now: number): VoskFishActor | undefined {
    return firstWanted(this.room.shoal.actors.values(), this.ranks, (fish) => this.reaches(fish, now));
  }

  reaches(fish: VoskFishActor, now: number): boolean {
    const at = this.room.aim.rules.aimAt(fish, now);
    if (!at) return false;
    // The dragon looks in from the edges: its middle lies on them or beyond.
    const isDragon = fish.source.vosk.bossPose !== undefined;
    // The left and bottom borders are outside and the right and top ones inside: x = 0 is refused,
    // x = 1920 is accepted.
    return isDragon || (at.x > 0 && at.x <= STAGE.width && at.y > 0 && at.y <= STAGE.height);
  }
}

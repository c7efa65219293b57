import type { PlayerInfoUI as HostedInfo } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { PAID_LAST } from '../bonus/codes';
import { playEffect } from '../room/AudioController';
import { model, type Player } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import type { Shot } from '../shots/shot';
import { Seat } from './Seat';
import { SeatBonus } from './SeatBonus';
import type { Treasure } from './Treasure';

const SEATS = [0, 1, 2, 3];

/** The four seats with all that stands at them. */
export class PlayerInfoUI extends Manager implements HostedInfo {
  fishTreasure!: Treasure;
  private seats: readonly Seat[] = [];
  private bonuses: readonly SeatBonus[] = [];

  /** By seat, what ends the wait for a prize. */
  private readonly waits = new Map<number, () => void>();

  /** Puts the seats where the player sees them from his own. */
  arrange(): void {
    const { seats, controls } = Layers.getInstance();
    seats.destroyAllChildren();
    this.seats = SEATS.map((seat) => new Seat(seats, seat));
    this.bonuses = SEATS.map((seat) => new SeatBonus(seats, seat));
    this.fishTreasure.place(controls);
  }

  seat(seat: number): Seat {
    return this.seats[seat]!;
  }

  setPlayer(seat: number, player: Player | undefined): void {
    model.setPlayer(seat, player);
    if (player) this.noteOwnLevel(seat, player.weaponLevel);
    this.seats[seat]?.setPlayer(player);
    if (!player) this.playSeatBonusAnimationOff(seat);
  }

  switchWeapon(seat: number, weaponLevel: number): void {
    const player = model.getPlayerData(seat);
    if (!player || player.weaponLevel === weaponLevel) return;
    player.weaponLevel = weaponLevel;
    this.noteOwnLevel(seat, weaponLevel);
    this.seats[seat]?.setLevel(weaponLevel);
    if (model.isOwn(seat)) playEffect('switchWeapon');
  }

  fire({ seat, rotation }: Shot): void {
    this.seats[seat]?.cannon.fire(rotation);
  }

  /** The page around the game aims by it. */
  private noteOwnLevel(seat: number, weaponLevel: number): void {
    if (model.isOwn(seat)) model.spec.info.customCannonLV = weaponLevel;
  }

  /** The page around the game calls it with each balance that the authority tells. */
  updatePureCreditBySeat(seat: number): void {
    this.seats[seat]?.showCredit();
  }

  /** Shows at a seat which bonus game is played there. */
  playSeatBonusAnimationOn(seat: number, code: number): void {
    if (model.getPlayerData(seat)?.state) this.bonuses[seat]?.show(code);
    const wait = PAID_LAST.includes(code) ? this.seat(seat).keepPrize() : undefined;
    this.showPrize(seat);
    if (wait) this.waits.set(seat, wait);
  }

  /** It is seen what a bonus game has paid. */
  showPrize(seat = model.customSeatID): void {
    this.waits.get(seat)?.();
    this.waits.delete(seat);
  }

  playSeatBonusAnimationOff(seat = model.customSeatID): void {
    this.endSeatBonus(seat);
    this.showPrize(seat);
  }

  endSeatBonus(seat: number): void {
    this.bonuses[seat]?.hide();
  }
}

import type { Point } from '../../../../../engine/index';
import * as hands from '../../../../src/hand/hand';
import { codeOf } from '../../../../src/primitives';
import type { FishIdentity } from '../../../../src/vosk/page/fish-key';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { ShotSpeed } from '../../hud';
import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';

/** Nothing can be aimed at from so near. */
const TOO_NEAR = 2;
/** No weapon is ready sooner, where the room doesn't say when. */
const LEAST_MS = 180;
const LOCK_REFUSALS = ['VOSK_LOCK_UNAVAILABLE', 'VOSK_LOCK_TARGET_UNAVAILABLE'];

/** Whether a bonus game waits for the player's aim, or for a free shot of his. */
const takesShot = ({ phase, remainingShots, pendingShots }: VoskSceneFeature): boolean =>
  phase === 'aim-ready' || (phase === 'shooting' && remainingShots > 0 && pendingShots === 0);

/** The player's own cannon: what a shot is, and how it asks for one. */
export class Gun {
  /** How fast the player lets it fire, in game 14003. */
  speed: ShotSpeed = 4;

  constructor(
    private readonly room: VoskPond,
    private readonly features: RoomFeatures,
    /** The number of the last shot that the authority took. */
    private sequence: number,
  ) {}

  /** Fires if a shot is due and there is something to fire at. Asked in every frame, and with every touch. */
  fire(): void {
    const { link, hand, aim, ownCannon: cannon, time, game, weapon, games } = this.room;
    const { setting, level } = weapon;
    const now = time.now();
    if (!link.canRequest || !setting || this.features.autoFire.isChoosing || !hands.isDue(hand, now)) return;
    const bonus = games.current?.state;
    if (bonus && !takesShot(bonus)) {
      // Each free shot waits until the one before has landed.
      if (bonus.phase === 'shooting' && bonus.remainingShots > 0) hands.hold(hand, now);
      return;
    }
    const target = aim.wanted(now);
    if (!target || Math.hypot(target.at.x - cannon.x, target.at.y - cannon.y) <= TOO_NEAR) return;
    hands.fired(hand, now, Math.max(game.shotMs(level, this.speed), setting.intervalMs || LEAST_MS));
    this.room.run(bonus ? this.playGame(bonus, target.at) : this.send(target));
  }

  private async send({ at, fish }: hands.Aim): Promise<void> {
    const { link, weapon } = this.room;
    const seq = this.sequence + 1;
    const target = fish && { targetFishId: String(fish.id), targetGeneration: fish.generation };
    const shot = { seq, cannonId: String(weapon.level), power: 1, aimX: at.x, aimY: at.y, ...target };
    try {
      await link.request('room.fire', shot);
      if (link.isBound) this.sequence = seq;
    } catch (error) {
      this.refused(error, fish as FishIdentity | undefined);
    }
  }

  /** A bonus game takes the shot: as its aim, or as one of its free shots. */
  private async playGame(state: VoskSceneFeature, at: Point): Promise<void> {
    const isAim = state.phase === 'aim-ready';
    await this.features.step(state, isAim ? 'aim' : 'shoot', at);
    if (isAim) this.room.stopAll();
  }

  /** Goes on where that is sound; otherwise the shooting ends, and whoever fired hears why. */
  private refused(error: unknown, target: FishIdentity | undefined): void {
    const { aim, hand, time, stopAll, isInGame } = this.room;
    const code = codeOf(error, '');
    if (code === 'FIRE_TOO_FAST') return hands.fireAgain(hand);
    if (target && LOCK_REFUSALS.includes(code)) {
      aim.selection.reject(target);
      hands.refuse(hand, target, time.now());
      // The next shot goes to another fish; or this one has brought a bonus game, which decides what goes on.
      if (isInGame || hand.rules.lockFires || (hand.isAutomatic && hand.rules.automaticSeeks)) return;
    }
    stopAll();
    throw error;
  }

  /** One weapon up or down. */
  async changeWeapon(delta: 1 | -1): Promise<void> {
    const { art, game, host, init, link, weapon, seats, play, isInGame, time } = this.room;
    if (!link.canRequest || isInGame) return;
    const { weapons } = init.settings;
    const at = weapons.findIndex(({ level }) => level === weapon.level) + delta;
    const next = weapons[game.weaponsGoRound ? (at + weapons.length) % weapons.length : at];
    if (!next || next.level === weapon.level) return;
    play(art.brannAudio?.button ?? art.pelkoAudio?.switchWeapon);
    host.endForBet();
    await link.request('room.equip', { cannonId: String(next.level) });
    play(art.switchWeaponSound);
    weapon.change(next.level, time.now());
    seats.paintWeapon(seats.ownSeat, next.level);
    this.room.paintControls();
  }
}

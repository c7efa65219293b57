import { codeOf } from '../../../../src/primitives';
import type { ShotSpeed } from '../../hud';
import type { Aim } from '../aim/Aim';
import type { RoomFeatures } from '../joins';
import type { VoskPond } from '../VoskPond';

/** Nothing can be aimed at from so near. */
const TOO_NEAR = 2;
/** No weapon is ready sooner, where the room doesn't say when. */
const LEAST_MS = 180;
const LOCK_REFUSALS = ['VOSK_LOCK_UNAVAILABLE', 'VOSK_LOCK_TARGET_UNAVAILABLE'];

/** The player's own cannon: when it fires, and at what. */
export class Gun {
  /** How fast the player lets it fire, in game 14003. */
  speed: ShotSpeed = 4;

  constructor(
    private readonly room: VoskPond,
    private readonly features: RoomFeatures,
    /** The number of the last shot that the authority took. */
    private sequence: number,
  ) {}

  /** Whether a shot is due in this frame. */
  isDue(now: number): boolean {
    const { aim, link, pace, isInGame } = this.room;
    const { autoFire } = this.features;
    if (!pace.isDue(now) || autoFire.isChoosing || !link.canRequest) return false;
    const followsLock = aim.rules.firesAlone && aim.lockMode && aim.locked !== undefined && !isInGame;
    return aim.isHeld || followsLock || (autoFire.isOn && autoFire.fires(aim.target));
  }

  async fire(): Promise<void> {
    const { game, link, aim, ownCannon: cannon, pace, time, weapon, isInGame } = this.room;
    const { setting, level } = weapon;
    const { x, y } = aim.point;
    if (!link.canRequest || !setting || Math.hypot(x - cannon.x, y - cannon.y) <= TOO_NEAR) return;
    const now = time.now();
    if (!pace.isDue(now)) return;
    pace.spend(now, Math.max(game.shotMs(level, this.speed), setting.intervalMs || LEAST_MS));
    if (isInGame) return this.playGame();
    const { locked } = aim;
    const seq = this.sequence + 1;
    const target = locked && { targetFishId: locked.id, targetGeneration: locked.generation };
    const shot = { seq, cannonId: String(level), power: 1, aimX: x, aimY: y, ...target };
    try {
      await link.request('room.fire', shot);
      if (link.isBound) this.sequence = seq;
    } catch (error) {
      this.refused(error, locked);
    }
  }

  /** A bonus game takes the shot: as its aim, or as one of its free shots. */
  private async playGame(): Promise<void> {
    const { aim, games, stopAll } = this.room;
    const { state } = games.current!;
    if (state.phase === 'aim-ready') {
      await this.features.step(state, 'aim', aim.point);
      stopAll();
    } else if (state.phase === 'shooting' && state.remainingShots > 0 && state.pendingShots === 0) {
      await this.features.step(state, 'shoot', aim.point);
    }
  }

  /** Goes on where that is sound; otherwise the shooting ends, and whoever fired hears why. */
  private refused(error: unknown, target: Aim['locked']): void {
    const { aim, stopAll } = this.room;
    const { autoFire } = this.features;
    const code = codeOf(error, '');
    if (code === 'FIRE_TOO_FAST') return;
    if (target && LOCK_REFUSALS.includes(code)) {
      aim.selection.reject(target);
      if (aim.locked?.id === target.id) aim.unlock();
      // The next shot goes to another fish.
      if (aim.rules.firesAlone || (autoFire.isOn && autoFire.aimsItself)) return;
    }
    stopAll();
    throw error;
  }

  /** One weapon up or down. */
  async changeWeapon(delta: 1 | -1): Promise<void> {
    const { art, game, host, init, link, weapon, seats, play, isInGame, stopAll, time } = this.room;
    if (!link.canRequest || isInGame) return;
    const { weapons } = init.settings;
    const at = weapons.findIndex(({ level }) => level === weapon.level) + delta;
    const next = weapons[game.weaponsGoRound ? (at + weapons.length) % weapons.length : at];
    if (!next || next.level === weapon.level) return;
    play(art.brannAudio?.button);
    if (game.weaponsGoRound) host.letGo();
    else stopAll();
    await link.request('room.equip', { cannonId: String(next.level) });
    play(art.switchWeaponSound);
    weapon.change(next.level, time.now());
    seats.paintWeapon(seats.ownSeat, next.level);
    this.room.paintControls();
  }
}

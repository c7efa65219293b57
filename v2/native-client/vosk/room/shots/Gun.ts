import type { VoskMember, VoskWeaponSetting } from '../../../../src/vosk/records';
import { isRangeLevel } from '../../../../src/vosk/weapons';
import type { Aim } from '../aim/Aim';
import type { ShotSpeed } from '../../hud';
import type { VoskBattle } from '../VoskBattle';
import { shotInterval } from './pacing';

/** Nothing can be aimed at from so near. */
const TOO_NEAR = 2;
const LOCK_REFUSALS = ['VOSK_LOCK_UNAVAILABLE', 'VOSK_LOCK_TARGET_UNAVAILABLE'];

/** The player's own cannon: how fast it fires, and with which weapon. */
export class Gun {
  /** How fast the player lets it fire, in game 14003. */
  speed: ShotSpeed = 4;
  private nextShotAt = 0;

  constructor(
    private readonly room: VoskBattle,
    /** The weapon's level. */
    public level: number,
    /** The number of the last shot that the authority took. */
    private sequence: number,
  ) {}

  /** Takes over what the authority knows of the weapon, unless the player is just changing it. */
  follow(own: VoskMember | undefined): void {
    if (own && !this.room.link.isBusy) this.level = own.weaponLevel;
  }

  get weapon(): VoskWeaponSetting | undefined {
    return this.room.init.settings.weapons.find(({ level }) => level === this.level);
  }

  /** The upper weapons of game 38002 strike a place. No shot of theirs can be locked. */
  get isRange(): boolean {
    return isRangeLevel(this.room.init.gameType, this.level);
  }

  /** Whether a shot is due in this frame. */
  isDue(now: number): boolean {
    const { aim, features, link } = this.room;
    const { autoFire, desk } = features;
    if (now < this.nextShotAt || autoFire.isChoosing || !link.canRequest) return false;
    const followsLock = aim.rules.turnsCannon && aim.lockMode && aim.locked !== undefined && !desk.current;
    return aim.pointer !== undefined || followsLock || (autoFire.isOn && autoFire.fires(aim.target));
  }

  async fire(): Promise<void> {
    const { init, link, aim, ownCannon: cannon, time, features } = this.room;
    const { weapon } = this;
    const { x, y } = aim.point;
    if (!link.canRequest || !weapon || Math.hypot(x - cannon.x, y - cannon.y) <= TOO_NEAR) return;
    const now = time.now();
    if (now < this.nextShotAt) return;
    // Counted from here: a shot that is refused has used up its time too.
    this.nextShotAt = now + shotInterval(init.gameType, weapon, this.speed);
    if (features.desk.current) return this.playFeature();

    const { locked } = aim;
    const seq = this.sequence + 1;
    const target = locked && { targetFishId: locked.id, targetGeneration: locked.generation };
    const shot = { seq, cannonId: String(this.level), power: 1, aimX: x, aimY: y, ...target };
    try {
      await link.request('room.fire', shot);
      if (link.isBound) this.sequence = seq;
    } catch (error) {
      this.refused(error, locked);
    }
  }

  /** A bonus game takes the shot: as its aim, or as one of its free shots. */
  private async playFeature(): Promise<void> {
    const { aim, features, stopAll } = this.room;
    const { desk } = features;
    const state = desk.current!;
    if (state.phase === 'aim-ready') {
      await desk.step(state, 'aim', aim.point);
      stopAll();
    } else if (state.phase === 'shooting' && state.remainingShots > 0 && state.pendingShots === 0) {
      await desk.step(state, 'shoot', aim.point);
    }
  }

  /** Goes on where that is sound; otherwise the shooting ends, and whoever fired hears why. */
  private refused(error: unknown, target: Aim['locked']): void {
    const { art, aim, features, stopAll } = this.room;
    const code = error instanceof Error ? error.message : '';
    if (code === 'FIRE_TOO_FAST') return;
    if (target && LOCK_REFUSALS.includes(code)) {
      aim.selection.reject(target);
      if (aim.locked?.id === target.id) aim.unlock();
      // The next shot goes to another fish.
      if (art.sourceId === 38001 || (features.autoFire.isOn && features.autoFire.aimsItself)) return;
    }
    stopAll();
    throw error;
  }

  /** One weapon up or down. */
  async changeWeapon(delta: 1 | -1): Promise<void> {
    const { art, init, link, aim, seats, features, play, stopAll } = this.room;
    if (!link.canRequest || features.desk.current) return;
    const { weapons } = init.settings;
    const isBrann = art.sourceId === 38001;
    const at = weapons.findIndex(({ level }) => level === this.level) + delta;
    const next = weapons[isBrann ? (at + weapons.length) % weapons.length : at];
    if (!next || next.level === this.level) return;
    play(art.brannAudio?.button);
    if (isBrann) aim.pointer = undefined;
    else stopAll();
    await link.request('room.equip', { cannonId: String(next.level) });
    play(art.switchWeaponSound);
    this.level = next.level;
    seats.paintWeapon(seats.ownSeat, next.level);
    this.room.paintControls();
  }
}

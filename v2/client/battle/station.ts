import { FishingCannonChange } from '../../../client/src/fishing/cannons/FishingCannonChange';
import { FishingPowerDisplay } from '../../../client/src/fishing/seats/FishingPowerDisplay';
import type { FishingPerspective } from '../../../client/src/room/FishingPerspective';
import { SceneNode, type Point } from '../../../engine/index';
import { cannonPosition } from '../../src/combat/domain';
import type { LaunchSegment } from '../../src/presentation/shot-heading';
import type { BattleViewport } from '../../src/records/battle-viewport';
import { attempt } from '../battle-base/attempt';
import { battleControls, magazinePose } from '../battle-base/BattleLayout';
import type { BattleMember } from '../battle-base/records';
import { PymNativeCannon } from '../pym/cannons/PymNativeCannon';
import type { PymCannonState } from '../pym/cannons/PymNativeCannonRules';
import { drawPymNativeSeat, PymNativeBetDisplay } from '../pym/controls';
import { Dragon7001Magazine } from '../pym/magazines/Dragon7001Magazine';
import { CannonArt, cannonMuzzle, drawCannonBase, type CannonBody } from './CannonArt';

/** Cannons point into the field while they rest. */
const restAngle = (seat: number) => (seat < 2 ? 0 : 180);

/** Its shots are strokes over the field, so it never turns. */
const STILL_CANNON = 10;

const BET = { width: 106, height: 38 } as const;

export interface StationGround {
  /** Holds the cannons. */
  seats: SceneNode;
  /** Holds bets and magazines, which no cannon turns. */
  camera: SceneNode;
}

/** One player's cannon with all that stands around it. A picture that could not be made is absent. */
export class BattleStation {
  /** Stands on the seat's cannon point; turned half round at the upper edge. */
  readonly root = new SceneNode();
  readonly base = this.root.add(new SceneNode());
  /** Moved by the change clip. */
  readonly rig = this.root.add(new SceneNode());
  /** Turned to the aim; carries the cannon. */
  readonly barrel = this.rig.add(new SceneNode());
  readonly change = new FishingCannonChange(this.rig);
  readonly sessionId: string;
  readonly seat: number;
  readonly power: PymNativeBetDisplay | FishingPowerDisplay;
  readonly magazine: Dragon7001Magazine | undefined;
  /** World heading in degrees: 0 up, clockwise. */
  angle: number;
  lastLaunch: (LaunchSegment & { weaponId: number; seq: number }) | undefined;
  /** The first-generation cannon on show. */
  id = 0;
  /** The second family's cannon. */
  native: PymNativeCannon | undefined;
  private body: CannonArt | undefined;
  private configured = false;
  private coolAt = Infinity;

  constructor(
    { seat, sessionId }: BattleMember,
    own: boolean,
    readonly pack: number,
    ground: StationGround,
  ) {
    const { seats, camera } = ground;
    this.seat = seat;
    this.sessionId = sessionId;
    this.angle = restAngle(seat);
    this.root.name = `battle-seat-${seat}`;
    seats.add(this.root);
    const board = pack ? attempt(() => new PymNativeBetDisplay(camera, pack, { own, ...BET })) : undefined;
    this.power = board ?? new FishingPowerDisplay(camera, { ...BET, prefix: pack ? '' : 'x' });
    this.magazine = attempt(() => new Dragon7001Magazine(camera));
  }

  get art(): CannonBody | undefined {
    return this.native ?? this.body;
  }

  /** No shot and no new bet until the cannon stands again. */
  get changing(): boolean {
    return this.native?.changing === true || this.change.active;
  }

  get turns(): boolean {
    return this.pack !== 0 || this.id !== STILL_CANNON;
  }

  /** Shows a first-generation cannon. */
  showCannon(id: number): void {
    if (id === this.id) return;
    this.body?.dispose();
    this.id = id;
    this.body = attempt(() => new CannonArt(id, this.barrel));
    if (!this.turns) this.angle = restAngle(this.seat);
    this.drawBase();
  }

  /** Shows the second family's cannon for what the seat fires with. */
  configure(state: PymCannonState): void {
    if (this.configured) return attempt(() => this.native?.configure(state));
    // Tried once: what the pack lacks now it will lack at the next update too.
    this.configured = true;
    this.native = attempt(() => new PymNativeCannon(this.pack, this.barrel, state));
    this.drawBase();
  }

  /** Points the cannon along a shot, unless no shot of the launch moves. */
  follow(segment: LaunchSegment | undefined, shot: { weaponId: number; seq: number }): void {
    if (!segment) return;
    if (this.turns) this.angle = segment.angle;
    this.lastLaunch = { ...segment, ...shot };
  }

  /** Where shots leave the cannon, in the barrel's space. */
  get muzzle(): Point | undefined {
    return this.native?.muzzleLocal ?? (this.body && cannonMuzzle(this.id));
  }

  showPower(value: number): void {
    attempt(() => this.power.setPower(value));
  }

  showMagazine(magazine: BattleMember['magazine']): void {
    attempt(() => this.magazine?.update(magazine));
  }

  attack(now: number): void {
    attempt(() => this.art?.attack(now));
  }

  /** A cannon that is too hot cools by itself after so many milliseconds. */
  setHeat(progress: number, blockedMs: number, now: number): void {
    this.coolAt = blockedMs > 0 ? now + blockedMs : Infinity;
    attempt(() => this.art?.setHeat(progress, blockedMs > 0));
  }

  tick(now: number): void {
    if (now >= this.coolAt) this.setHeat(0, 0, now);
    if (!this.pack) this.change.tick(now);
    attempt(() => this.art?.tick(now));
  }

  place(perspective: FishingPerspective, viewport: BattleViewport): void {
    const displaySeat = perspective.displaySeat(this.seat);
    const cannon = cannonPosition(displaySeat);
    const { powerScale } = battleControls(viewport);
    const magazine = magazinePose(displaySeat, cannon, viewport);
    this.root.at(cannon.x, cannon.y);
    this.power.root
      .scale(powerScale)
      .at(cannon.x - (BET.width / 2) * powerScale, cannon.y + (displaySeat < 2 ? 22 : -60));
    this.magazine?.root.scale(magazine.scale).at(magazine.x, magazine.y);
    this.pose(perspective);
  }

  /** Turns the cannon to its heading as the player sees it. */
  pose(perspective: FishingPerspective): void {
    this.root.rotation = perspective.displaySeat(this.seat) < 2 ? 0 : 180;
    this.barrel.rotation = perspective.angle(this.angle) - this.root.rotation;
  }

  dispose(): void {
    const { art, power, magazine } = this;
    for (const part of [art, power, magazine]) attempt(() => part?.dispose());
    this.root.destroy();
  }

  private drawBase(): void {
    const { base, art, pack } = this;
    base.draw.clear();
    if (art) art.root.y = pack ? 0 : 20;
    if (pack) attempt(() => drawPymNativeSeat(base, pack));
    else drawCannonBase(base, this.id, 130, 100);
  }
}

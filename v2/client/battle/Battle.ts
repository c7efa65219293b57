import { catalogCannon } from '../../../client/src/fishing/cannons/FishingCannonVisuals';
import { FishingPerspective } from '../../../client/src/room/FishingPerspective';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import type { ActionButton } from '../../../client/src/ui/Theme';
import { onViewport } from '../../../client/src/ui/ViewportLayout';
import { assets, type Point, type Rect, type SceneNode, type Texture } from '../../../engine/index';
import { cannonPosition } from '../../src/combat/domain';
import { PYM_VIEWPORT_MIN_WIDTH, pymViewportBounds, type WorldBounds } from '../../src/combat/PymViewport';
import { launchSegment, segmentHeading } from '../../src/presentation/shot-heading';
import type { BattleViewport } from '../../src/records/battle-viewport';
import type { PymMode } from '../../src/records/pym';
import { battleViewport, pymBattleWidth } from '../battle-base/BattleLayout';
import type { BackgroundPose } from '../battle-base/records';
import type { PymCannonState } from '../pym/cannons/PymNativeCannonRules';
import { walletPose } from '../pym/money/wallet-pose';
import { pymAttackButtonModeAllowed } from '../pym/weapons/PymPaidCannonRules';
import { ATTACK_MODES, BattleControls } from './BattleControls';
import { BattleHeading } from './BattleHeading';
import { BattleLayers } from './BattleLayers';
import { battleEvidence } from './evidence';
import { Presses } from './presses';
import type { BattleIntents, BattleLaunch, BattleRoom } from './records';
import { BattleStation } from './station';
import { cannonState, emptyTable, neighbourBet, ownMagazine, ownMember, seatPower, type Table } from './table';
import { TEXTS } from './texts';

/**
 * The battle screen: seats with their cannons, bets and money around the field on which the driver draws fish and shots.
 * It sends nothing, decides nothing and has no clock.
 */
export class Battle {
  readonly root: SceneNode;
  /** The driver puts its sea effects right below it. */
  readonly camera: SceneNode;
  /** World coordinates; flipped for a player at the upper edge. Takes the presses. */
  readonly field: SceneNode;
  /** World size, never flipped: for effects that are read. */
  readonly readable: SceneNode;
  /** Placed and flipped like the field, above the money panels. */
  readonly coinLayer: SceneNode;
  /** Placed like the camera, never flipped. */
  readonly ownerBonusLayer: SceneNode;
  readonly leave: ActionButton;
  /** By world seat. */
  readonly stations = new Map<number, BattleStation>();
  perspective = new FishingPerspective();
  viewport: BattleViewport = battleViewport();

  /** The driver's word on bet changes, on the paid cannon in use, and on overlays that cover the controls. */
  canChangeBet: () => boolean = () => true;
  pymPaidModeWeapon: () => number = () => 0;
  pymControlsBlocked: () => boolean = () => false;

  /** For the view's own files. */
  readonly table = emptyTable();
  readonly layers: BattleLayers;
  readonly controls: BattleControls;
  private readonly heading: BattleHeading;
  private readonly presses = new Presses(this);
  private modeWeaponType = 0;
  /** What the last layout found. */
  private found = { covered: false, changing: false };

  constructor(
    parent: SceneNode,
    readonly intents: BattleIntents,
  ) {
    const layers = new BattleLayers();
    this.layers = layers;
    this.root = layers.root;
    this.camera = layers.camera;
    this.field = layers.field;
    this.readable = layers.readable;
    this.coinLayer = layers.coinLayer;
    this.ownerBonusLayer = layers.ownerBonusLayer;
    this.heading = new BattleHeading(this.root);
    this.controls = new BattleControls(this.root, layers.besideCannon, this.presses);
    this.leave = this.controls.leave;
    this.root.visible = false;
    parent.add(this.root);
    onViewport(this.root, ({ safe }) => this.fit(safe));
  }

  /** 0 in a first-generation room. */
  get pymPack(): number {
    return this.table.pack;
  }
  get pymMode(): PymMode {
    return this.table.mode;
  }
  get projectileWidth(): number {
    return this.pymPack ? pymBattleWidth(this.viewport) : PYM_VIEWPORT_MIN_WIDTH;
  }
  get projectileBounds(): WorldBounds {
    return pymViewportBounds(this.projectileWidth);
  }

  // ── The room ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** Dresses the view for a pack, 0 for the first generation. `creditScale`: the room's units in one shown credit. */
  setPymSource(pack: number, creditScale = 1): void {
    this.learn({ pack, creditScale, mode: 'normal' });
    this.modeWeaponType = 0;
    this.layers.money.setPack(pack);
    this.controls.dress(pack);
    this.controls.showMode('normal');
  }

  /** Shows the view for a room. The background's picture has to be loaded. */
  open(name: string, powers: readonly number[], selected: number, background: string, tier?: string): void {
    this.root.visible = true;
    this.learn({ powers: [...powers], selected });
    this.heading.show(name, this.pymPack, tier, powers);
    const picture = assets.texture(background);
    if (picture) this.setBackground(picture);
    this.setLeaving(false);
    AccessibleButton.syncAll();
  }

  /** After every change of the room. `weapon` and `star`: the player's first-generation cannon. */
  update(room: BattleRoom, ownId: string, weapon: number, selected: number, nickname: string, star = 0): void {
    const { table, stations } = this;
    this.learn({ room, ownId, selected });
    const own = ownMember(table);
    if (!own) return;
    if (own.seat !== table.ownSeat) this.intents.stop();
    table.ownSeat = own.seat;
    this.perspective = new FishingPerspective(own.seat);
    this.layers.mirror(this.perspective.mirrored, this.viewport);
    this.controls.gunButton.setCaption(TEXTS.cannon(catalogCannon(weapon)?.name ?? TEXTS.unnamedCannon(weapon), star));

    for (const [seat, station] of stations) {
      if (room.members.some((member) => member.seat === seat && member.sessionId === station.sessionId)) continue;
      station.dispose();
      stations.delete(seat);
    }
    for (const member of room.members) {
      const { seat, cannonId } = member;
      let station = stations.get(seat);
      if (!station) {
        const { seats, camera } = this.layers;
        station = new BattleStation(member, member === own, table.pack, { seats, camera });
        stations.set(seat, station);
      }
      if (!table.pack) station.showCannon(member === own ? weapon : Number(cannonId ?? 1));
      station.showPower(this.displayPower(seatPower(table, seat)));
      station.showMagazine(member.magazine);
    }
    this.syncModeWeapon();
    this.layers.money.update(table, nickname);
    this.updateNativeModes();
  }

  clear(): void {
    this.intents.stop();
    this.heading.clear();
    this.root.visible = false;
    this.learn({ room: undefined, mode: 'normal', modal: false });
    this.controls.undress();
    for (const station of this.stations.values()) station.dispose();
    this.stations.clear();
    this.layers.money.clear();
  }

  setBackground(texture: Texture): void {
    this.layers.setBackground(texture);
  }
  setBackgroundMotion(pose: BackgroundPose): void {
    this.layers.setBackgroundMotion(pose);
  }
  showOmbrelSignal(rtt: number, now: number): void {
    this.heading.showSignal(rtt, now);
  }

  // ── The player ─────────────────────────────────────────────────────────────────────────────────────────────────

  get readyToFire(): boolean {
    const { disabled, modal } = this.table;
    return !disabled && !modal && !this.changing(this.ownStation);
  }
  /** A dialog covers the battle. */
  setModal(modal: boolean): void {
    this.intents.stop();
    this.table.modal = modal;
    this.layout();
  }
  setLeaving(leaving: boolean): void {
    this.table.disabled = leaving;
    this.leave.setEnabled(!leaving);
    this.layout();
  }

  setPymMode(mode: PymMode): void {
    this.table.mode = mode;
    this.updateNativeModes();
  }
  /** Shows the modes on the buttons and on the cannons. */
  updateNativeModes(): void {
    this.controls.showMode(this.pymMode);
    if (this.pymPack) for (const [seat, station] of this.stations) station.configure(this.nativeState(seat));
    this.layout();
  }
  /** Bullet type of the next own shot. */
  currentModeWeapon(): number {
    return this.pymPack ? (ownMagazine(this.table)?.type ?? this.pymPaidModeWeapon()) : 0;
  }
  pymModeAllowed(mode: PymMode): boolean {
    return !this.pymPack || pymAttackButtonModeAllowed(this.pymPack, this.currentModeWeapon(), mode);
  }
  /** True when the bullet type has changed since the last call. A mode that it forbids ends. */
  syncModeWeapon(): boolean {
    const type = this.currentModeWeapon();
    if (type === this.modeWeaponType) return false;
    this.modeWeaponType = type;
    if (!this.pymModeAllowed(this.pymMode)) {
      this.intents.stop();
      if (this.freeAmmo()) this.intents.onModeLost?.();
    }
    return true;
  }

  /** To the next bet up (1) or down (-1). */
  step(direction: 1 | -1): void {
    this.presses.step(direction);
  }
  selectPower(bet: number): void {
    this.presses.selectPower(bet);
  }
  /** The player's own free weapon is in force. */
  freeAmmo(): boolean {
    return ownMagazine(this.table) !== undefined;
  }
  /** A bet as players read it. */
  displayPower(value: number): number {
    return value / this.table.creditScale;
  }

  // ── Shots ──────────────────────────────────────────────────────────────────────────────────────────────────────

  get ownStation(): BattleStation | undefined {
    return this.stations.get(this.table.ownSeat);
  }
  changing(station?: BattleStation): boolean {
    return station?.changing === true;
  }

  /** Turns the own cannon to a world point. */
  aim(point: Point): void {
    const station = this.ownStation;
    if (!station?.turns || station.changing) return;
    station.angle = segmentHeading(cannonPosition(station.seat), point);
    station.pose(this.perspective);
  }

  launch({ seat, seq, power, pymMode, at, combat }: BattleLaunch): void {
    const station = this.stations.get(seat);
    if (!station) return;
    // The player may have changed his own since that shot.
    const own = seat === this.table.ownSeat;
    if (this.pymPack && !own) station.configure(this.nativeState(seat, power, pymMode));
    else if (!this.pymPack) station.showCannon(combat.weaponId);
    const { weaponId, projectiles, heat } = combat;
    station.follow(launchSegment(projectiles), { weaponId, seq });
    station.pose(this.perspective);
    const now = performance.now();
    station.attack(now);
    if (heat) station.setHeat(heat.progress, heat.blockedUntil - at, now);
    if (!own && Number.isSafeInteger(power)) station.showPower(this.displayPower(power));
  }

  /** What a seat fires with; what is given overrules what the room says. */
  nativeState(seat = this.table.ownSeat, power?: number, mode?: PymMode): PymCannonState {
    return cannonState(this.table, seat, power, mode);
  }

  /** The world point where a seat's shots leave its cannon. */
  muzzleOrigin(seat: number): Point {
    const station = this.stations.get(seat);
    const muzzle = station?.muzzle;
    return muzzle ? station.barrel.toNode(muzzle, this.field) : { ...cannonPosition(seat) };
  }

  /** From a seat's cannon point to the coin of its money panel, in `coinLayer`. Any other point stays as it is. */
  creditCoinPosition(point: Point): Point {
    const seat = [0, 1, 2, 3].find((each) => {
      const { x, y } = cannonPosition(each);
      return x === point.x && y === point.y;
    });
    if (seat === undefined) return point;
    const displaySeat = this.perspective.displaySeat(seat);
    const { x, y, scale } = walletPose(
      this.pymPack,
      displaySeat,
      seat === this.table.ownSeat,
      this.viewport.safe,
      this.viewport,
    );
    return this.root.toNode({ x: x + 18 * scale, y: y + 56 * scale }, this.coinLayer);
  }

  // ── Frames and places ──────────────────────────────────────────────────────────────────────────────────────────

  /** Once a frame, after fish and shots. `now` is `performance.now()`. */
  tick(now: number): void {
    const newWeapon = this.syncModeWeapon();
    this.heading.tick(now);
    for (const station of this.stations.values()) station.tick(now);
    const { covered, changing } = this.found;
    if (newWeapon || covered !== this.covered || changing !== this.changing(this.ownStation)) this.layout();
    this.layers.money.tick(now);
  }

  /** Puts everything in its place and lets the player press what may be pressed now. */
  layout(): void {
    const { table, viewport, perspective, controls } = this;
    const { pack, powers, selected, disabled, modal, ownSeat } = table;
    const { left, right } = this.projectileBounds;
    this.field.hitArea = { x: left, y: 90, width: right - left, height: 515 };
    this.heading.place(pack, viewport);
    for (const station of this.stations.values()) station.place(perspective, viewport);
    controls.place(pack, perspective.displaySeat(ownSeat), viewport);

    const { covered, changing } = (this.found = { covered: this.covered, changing: this.changing(this.ownStation) });
    const free = !disabled && !modal;
    const clear = free && !covered;
    const paid = !this.freeAmmo();
    controls.enableChoices(free && paid);
    for (const mode of ATTACK_MODES) controls.enableMode(mode, { allowed: this.pymModeAllowed(mode), clear });
    const canStep = clear && paid && !changing && powers.includes(selected) && this.canChangeBet();
    const may = (direction: 1 | -1) => canStep && neighbourBet(table, direction) !== undefined;
    controls.enableBets(may(-1), may(1));
  }

  evidence(): ReturnType<typeof battleEvidence> {
    return battleEvidence(this);
  }

  private learn(news: Partial<Table>): void {
    Object.assign(this.table, news);
  }

  private get covered(): boolean {
    return this.pymPack !== 0 && this.pymControlsBlocked();
  }

  private fit(safe: Rect): void {
    // Before the first room nothing fires, and the driver isn't ready to hear of it.
    if (this.root.visible) this.intents.stop();
    this.viewport = battleViewport(safe);
    this.layers.fit(this.viewport, this.perspective);
    this.layout();
    AccessibleButton.syncAll();
  }
}

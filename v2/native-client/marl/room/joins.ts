import type { Point, Rect, SceneNode } from '../../../../engine/index';
import type { MarlBounds, MirrorMarlMessage } from '../../../src/mirror-marl/records';
import type { WeaponSymbol } from '../../../src/mirror-marl/weapons';
import type { Fields } from '../../../src/primitives';
import type { AuthorityFish, ServerMs, UnitText } from '../../../src/records/authority';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import type { MarlVexaClip } from '../art/MarlVexaClip';

/*
 * Where the games' special features join a room. `marl/features` makes what is shown and gives it out as one table,
 * `marlPresenters`; the room decides when. A presenter is prepared from the game's art, mounted on a layer of the room,
 * drawn in every frame and disposed of at the end. It never asks the authority for anything, except the queue of the
 * second stage.
 *
 * All times are the authority's, as the room shows them: they stand still while the room is paused, and what a late message
 * starts begins half-way. Points are those of the layer that is named; seats on the screen are 0 and 1 below, 2 and 3 above.
 */

/** What `marl/features` gives out. The room plays without those that are missing. */
export interface MarlPresenters {
  // All games.
  prepareMarlBattleMenu(art: MarlVexaArt): Promise<BattleMenuArt>;
  prepareMarlCatchCoins(art: MarlVexaArt): Promise<MarlCatchCoins>;
  prepareMarlSeatCoinStack(art: MarlVexaArt): Promise<(hud: SceneNode) => MarlSeatCoinStack>;
  // 5004 and 5005.
  prepareMarlTanabataHud(art: MarlVexaArt): Promise<Mounts<MarlTanabataHud> & Drawn>;
  // 5004.
  prepareMarl5004TanabataFeedback(art: MarlVexaArt): Promise<Mounts<Marl5004TanabataFeedback>>;
  prepareMarl5004CannonArt(art: MarlVexaArt): Promise<CannonSkins5004>;
  prepareMarlLaser5004Button(art: MarlVexaArt, button: SceneNode): Promise<MarlLaser5004Button>;
  prepareMarlLaser5004Aim(art: MarlVexaArt): Promise<Mounts<MarlLaser5004Aim>>;
  prepareMarlLaser5004Profit(art: MarlVexaArt): Promise<Mounts<MarlLaser5004Profit>>;
  drawMarlLaser5004Beam: DrawLaserBeam;
  // 5001, 5004 and 5009; nothing for 5005, whose button switches automatic fire directly.
  /** The whole panel in which players choose what to fish for: art, grids, scrolling and buttons. */
  prepareMarlAutoFishPanel(art: MarlVexaArt): Promise<MarlAutoFishArt | undefined>;
  // 5001 and 5009; nothing for the others.
  prepareMarlWeaponArt(art: MarlVexaArt): Promise<WeaponArt | undefined>;
  prepareMarlWeaponReady(art: MarlVexaArt): Promise<MarlWeaponReady>;
  /** Where the three bombs of a chain fall, in the world. */
  marlWeaponBombPoints(point: Point, bounds: MarlBounds, angleFor: (point: Point) => number): BombPoint[];
  // 5009.
  prepareMarl5009CatchAll(art: MarlVexaArt): Promise<CatchAll>;
  prepareMarl5009ModeHud(art: MarlVexaArt): Promise<Marl5009ModeHud>;
  prepareMarl5009Settlement(art: MarlVexaArt): Promise<Mounts<Marl5009Settlement, RewardScene>>;
  prepareMarl5009LuckyCoin(art: MarlVexaArt): Promise<Mounts<Marl5009LuckyCoin, LuckyCoinScene>>;
  /** `seatStatus`: the node below each seat's purse that a countdown stands in. */
  prepareMarl5009ProfitAdd(
    art: MarlVexaArt,
    hud: SceneNode,
    seatStatus: readonly SceneNode[],
  ): Promise<Marl5009ProfitAdd>;
  prepareMarl5009Stage2Notices(art: MarlVexaArt, hud: SceneNode): Promise<Marl5009Stage2Notices>;
  /** How much the whole room swells, so many ms after one of the player's own badges has come. */
  marl5009SettlementPulse(age: number): number;
  MarlStage2Native: new (scene: Stage2Scene) => MarlStage2Native;
}

interface Drawn {
  dispose(): void;
}

/** Drawn in every frame. */
export interface Presenter extends Drawn {
  draw(at: ServerMs): void;
}

/** Art that is shown once it is given a layer, and what of the room it needs. */
export interface Mounts<Shown, Scene = void> {
  mount(layer: SceneNode, scene: Scene): Shown;
}

// ── Menu ───────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface BattleMenuActions {
  /** The menu opens: the room stops firing. */
  beforeOpen(): void;
  exit(): void;
  rules(): void;
  settings(): void;
  report(): void;
}

export interface BattleMenuArt {
  /** Gives back what takes the menu off again. */
  mount(hud: SceneNode, actions: BattleMenuActions): () => void;
  /** The room has closed before it was mounted. */
  destroy(): void;
}

// ── Coins ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** A catch that pays. Points are those of the effects' layer. */
export interface MarlCatchCoinActions {
  readonly position: Point;
  /** Of the world. */
  readonly scale: number;
  /** Where the winner's purse is now; nothing once he has left. */
  walletAt(): Point | undefined;
  /** False where the fish lives on. */
  readonly captured: boolean;
  readonly forceMulti: number;
  readonly profitLogo: boolean;
  /** The coins reach the purse so many ms after the catch. */
  onCollect?(duration: number): void;
}

export interface MarlCatchCoins {
  create(symbol: number, units: UnitText, own: boolean, actions: MarlCatchCoinActions): Promise<MarlCatchCoinReward>;
}

/** The room adds the node, draws it with its age, and destroys it after `expiry` ms. */
export interface MarlCatchCoinReward {
  readonly node: SceneNode;
  readonly expiry: number;
  /** It plays the sound of a critical hit. */
  readonly critical: boolean;
  /** Called at the end, for coins that haven't arrived by then. */
  collect(): void;
  draw(age: number): void;
}

export interface MarlSeatCoinStack extends Presenter {
  place(safe: Rect, ownDisplaySeat: number): void;
  show(units: UnitText, betUnits: number, at: ServerMs): void;
}

// ── Festival fish of 5004 and 5005 ─────────────────────────────────────────────────────────────────────────────────

export interface MarlTanabataHud extends Presenter {
  /** `body`: that of a message 21/40. */
  update(body: Fields, at: ServerMs, warning?: boolean): void;
  /** Where hearts fly to, in that layer; nothing while it is hidden. */
  collectPoint(layer: SceneNode): Point | undefined;
}

export interface Marl5004TanabataFeedback extends Presenter {
  /** The player's own festival fish, if there is one. */
  observe(fish: AuthorityFish | undefined, at: ServerMs): void;
}

// ── Cannon and laser of 5004 ───────────────────────────────────────────────────────────────────────────────────────

export interface CannonSkins5004 {
  mount(barrel: SceneNode, flash: SceneNode, plate: SceneNode): { setPower(units: number): void };
}

export interface MarlLaser5004Button extends Presenter {
  setReady(ready: boolean, at: ServerMs): void;
  showChargingTip(at: ServerMs): void;
}

export interface MarlLaser5004Aim extends Drawn {
  /** From the intro until it is closed. */
  readonly active: boolean;
  open(onReady: () => void): void;
  close(): void;
}

export interface MarlLaser5004Profit extends Presenter {
  show(displaySeat: number, units: UnitText, own: boolean, at: ServerMs): void;
}

/** A beam that has closed is drawn for `LASER_CLOSE_MS` more. */
export type DrawLaserBeam = (
  clip: MarlVexaClip,
  origin: Point,
  rotation: number,
  scale: number,
  at: ServerMs,
  startedAt: ServerMs,
  closedAt?: ServerMs,
) => void;
export const LASER_CLOSE_MS = 1000 / 6;

// ── Automatic fishing ──────────────────────────────────────────────────────────────────────────────────────────────

export interface MarlAutoFishArt {
  /** Makes the panel on the controls' layer, hidden. */
  create(hud: SceneNode): Promise<MarlAutoFishPanel>;
}

/** No press on an open panel gets through to the sea. */
export interface MarlAutoFishPanel {
  open(request: AutoFishRequest): void;
  /** What has been caught since the start, while the panel is open. */
  updateResults(results: readonly AutoFishResult[]): void;
  layout(safe: Rect): void;
  /** Closes it without a word to the room. */
  destroy(): void;
}

export interface AutoFishRequest {
  /** "results" while automatic fishing runs. */
  readonly mode: 'select' | 'results';
  /** The kinds of fish of the game, and how much of a bet each pays. */
  readonly catalog: readonly { readonly fishId: number; readonly rate: number }[];
  /** Chosen at the last start. */
  readonly last: readonly number[];
  /** Chosen now. */
  readonly initial: readonly number[];
  readonly results: readonly AutoFishResult[];
  /** The panel is busy until it ends, and stays open if it fails. */
  onStart(fishIds: readonly number[]): Promise<void>;
  onStop(): void;
  /** The panel has closed, by its button or after a start or stop. */
  onClose(): void;
  onError(error: unknown): void;
}

export interface AutoFishResult {
  readonly fishId: number;
  readonly count: number;
  /** Coin text. */
  readonly total: string;
}

// ── Weapons of 5001 and 5009 ───────────────────────────────────────────────────────────────────────────────────────

/** A caught weapon needs so long to reach the cannon. */
export const WEAPON_ACQUIRE_MS = 2000;

export type WeaponArt = Mounts<MarlWeaponArt, MarlWeaponScene>;

/** Points of the screen; nothing where the world isn't shown, or the seat or fish isn't there. */
export interface MarlWeaponScene {
  toScreen(world: Point): Point;
  fish(id: string): Point | undefined;
  cannon(seat: number): Point | undefined;
  muzzle(seat: number, angle: number): Point | undefined;
  rotation(seat: number, angle: number): number;
  scale(): number;
  sound(name: string): void;
  /** Turns a cannon, and lets it flash. */
  fire(seat: number, angle: number, at: ServerMs): void;
}

export interface MarlWeaponArt extends Presenter {
  acquire(origin: Point, seat: number, at: ServerMs): void;
  /** `body`: that of a message 38/5. */
  use(body: Fields, seat: number, at: ServerMs): void;
  /** `body`: that of a message 21/42. */
  award(body: Fields, at: ServerMs): void;
}

export interface MarlWeaponReady {
  readonly node: SceneNode;
  /** `remaining`: share of the time in which it can be used. */
  show(symbol: WeaponSymbol, remaining: number, point: Point, scale: number): void;
}

/** In the world, with the angle from the player's cannon. */
export interface BombPoint extends Point {
  readonly angel: number;
}

// ── 5009 ───────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface CatchAllTarget {
  readonly point: Point;
  readonly rotation: number;
  /** It spins as it dies. */
  readonly turn: boolean;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly symbolId: number;
}

export interface CatchAll {
  create(
    root: Point,
    targets: readonly CatchAllTarget[],
    scale: number,
  ): { readonly node: SceneNode; readonly duration: number; draw(age: number): void };
}

/** Buttons by index: 0 and 1 enchant, 2 charges. */
export interface Marl5009ModeHud {
  disposeUnused(): void;
  mount(hud: SceneNode, toggle: (index: number) => void): Marl5009ModeControls;
  /** The free bullets left at one seat. */
  count(): Promise<{ readonly node: SceneNode; update(count: number): void }>;
  /** Free bullets fly to a player's cannon. */
  grant(layer: SceneNode, amount: number, point: () => Point | undefined, own: boolean): FreeGrantView;
}

export interface Marl5009ModeControls extends Presenter {
  update(index: number, state: ModeControlState): void;
}

export interface ModeControlState {
  readonly visible: boolean;
  readonly enabled: boolean;
  readonly active: boolean;
  /** Units of one shot. */
  readonly wager?: bigint;
}

export interface FreeGrantView extends Drawn {
  readonly expiry: number;
  draw(age: number): void;
}

/** A badge beside a player's cannon that tells what he was paid. */
export interface Marl5009SettlementEntry {
  readonly uid: string;
  readonly type: number;
  readonly units: UnitText;
  readonly at: ServerMs;
  readonly slot?: number;
  readonly zOrder?: number;
  readonly forceMulti?: number;
}

export interface SeatPlace {
  /** The cannon's base on the screen. */
  readonly point: Point;
  readonly upper: boolean;
  readonly own: boolean;
  /** On the screen. */
  readonly index: number;
}

export interface RewardScene {
  seat(uid: string): SeatPlace | undefined;
  scale(): number;
  /** One of the player's own badges has come: the room swells. */
  pulse(at: ServerMs): void;
}

export interface Marl5009Settlement extends Presenter {
  /** False for what has no badge. */
  show(entry: Marl5009SettlementEntry): boolean;
  flightTarget(uid: string, slot: number): Point | undefined;
}

export interface LuckyCoinScene extends Omit<RewardScene, 'pulse'> {
  center(): Point;
  sound(name: string): void;
}

export interface Marl5009LuckyCoin extends Presenter {
  receive(message: MirrorMarlMessage): void;
  /** True when it shows the catch; the badge follows at the time that `finished` gets. */
  show(entry: Marl5009SettlementEntry, finished: (at: ServerMs) => void): boolean;
}

export interface Marl5009ProfitAdd extends Drawn {
  update(body: Fields, uid: string, seat: number, at: ServerMs): void;
  /** Whether a catch at that time shows that it has paid more. */
  logo(uid: string, at: ServerMs): boolean;
  retain(uids: ReadonlySet<string>): void;
  layout(safe: Rect): void;
  draw(at: ServerMs, ownUid: string): void;
}

export type Stage2Notice = 'freeRefund' | 'shootTip';

export interface Marl5009Stage2Notices extends Presenter {
  show(kind: Stage2Notice, at: ServerMs): void;
  layout(full: Rect): void;
}

/** What the queue of wheels and pearls needs of the room. Points are those of the effects' layer. */
export interface Stage2Scene {
  readonly art: MarlVexaArt;
  /** The effects' layer: wheels of others, and pearls. */
  readonly root: SceneNode;
  /** Above the controls: the player's own wheels. */
  readonly wheelLayer: SceneNode;
  /** Of the seat that the player has now. */
  currentEpoch(): number | undefined;
  /** Sends a receipt: 21/45, 21/52 or 21/57. Fails if the authority doesn't take it; then it has to be sent again. */
  action(command: number, body: Fields): Promise<unknown>;
  status(error: unknown): void;
  /** True while a wheel or pearl of the player's own is shown: he neither fires nor opens panels. */
  pause(presenting: boolean): void;
  notify(kind: Stage2Notice, at: ServerMs): void;
  walletAt(uid: string): Point | undefined;
  peerWheelAt(uid: string): Point | undefined;
  peerTipAt(uid: string): Point | undefined;
  pearlTarget(uid: string, slot: number): Point | undefined;
  settle(entry: Marl5009SettlementEntry): boolean;
  sound(name: string): void;
}

export interface MarlStage2Native extends Presenter {
  /** Every message, before the room shows anything of it. */
  receive(message: MirrorMarlMessage, ownUid: string, at: ServerMs): void;
  /** A pearl fish has died there. */
  notePearlCapture(uid: string, origin: Point, at: ServerMs): void;
  /** Who is in the room, with every new state of it. */
  updatePlayers(uids: ReadonlySet<string>): void;
}

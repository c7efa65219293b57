import type { SceneNode } from '../../../engine/index';
import type { SceneRules } from '../../src/combat/domain';
import { RecentMap } from '../../src/projection/recent';
import type { Point } from '../../src/records/geometry';
import type { BattleFish } from '../battle-base/fish';
import type { Battle } from '../battle/Battle';
import { state } from '../main';
import { FireCadence } from '../pym/cannons/FireCadence';
import type { PymCannonState } from '../pym/cannons/PymNativeCannonRules';
import type { PymOriginalHelp } from '../pym/help/PymOriginalHelp';
import { PymMagazineState } from '../pym/magazines/PymMagazineState';
import type { PymOriginalMenu } from '../pym/menu/PymOriginalMenu';
import type { Parts } from './parts/roles';
import type { NetActor } from './shots/nets';
import type { ShotActor } from './shots/shot-actor';

/** The battle screen with all that the driver draws into it. Made once; every room uses it. */
export interface Scene {
  /** Holds dialogs and whatever covers the battle. */
  readonly design: SceneNode;
  readonly view: Battle;
  /** The fish, and above them shots, nets and catches: in world coordinates. */
  readonly actors: SceneNode;
  readonly fx: SceneNode;
  /** Between the sea and the world. */
  readonly sea: SceneNode;
  readonly parts: Parts;
}

/** What the battle's files share beside the client's own `state`. */
export const driver = {
  scene: undefined as Scene | undefined,
  fish: new Map<string, BattleFish>(),
  /** Shots in flight. */
  projectiles: new Map<string, ShotActor>(),
  nativeNets: [] as NetActor[],
  /** What each launch was fired with, until its impact: the net is that cannon's. By session and shot. */
  pymShotStates: new RecentMap<string, PymCannonState>(1024),
  fireCadence: new FireCadence(),
  magazineViews: new PymMagazineState(),
  sceneRules: { speed: 1 } as SceneRules,
  /** The bet that the player has chosen, while his free shots are fired with the one that won them. */
  chosenBet: undefined as number | undefined,
  /** Whether the player has been asked to aim himself; nothing while he needn't. */
  isAimAsked: undefined as boolean | undefined,
  /** An own shot awaits its answer. */
  busy: false,
  pymOriginalMenu: undefined as PymOriginalMenu | undefined,
  pymOriginalHelp: undefined as PymOriginalHelp | undefined,
  /** The sea that shows now, counted from 1; 0 before the first. */
  currentDragonBackground: 0,
  /** The last stroke of a cannon that strokes, for diagnostics. */
  scratchEvidence: undefined as { seat: number; muzzle: Point; stroke: Point; end: Point } | undefined,
  /** What the purse keeps back of the player's balance, in money units. */
  keptBack: 0,
  /** The last frame's time. */
  animationAt: 0,
};

export const serverTime = (now = performance.now()): number => now + state.clockOffset;

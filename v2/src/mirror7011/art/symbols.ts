import { BONUS_FISH } from '../specials/symbols';
import { MIRROR7011_MULTIPLES } from '../world/multiples';

/** All that swims here: ordinary and golden fish, the boss, and those that open a bonus game. */
export const MIRROR7011_SYMBOLS: readonly number[] = [...MIRROR7011_MULTIPLES.keys(), ...BONUS_FISH];

/** Bullet types that have a cannon, a shot and, but for the range cannon, a net of their own. */
export const MIRROR7011_WEAPONS = [0, 5, 9, 11, 12] as const;

export const OMBREL = 100;

/** What readers look for in the models, by the name of the clip. Case doesn't count. */
export const MIRROR7011_CLIPS = {
  /** Fish swim with the first clip that their row in "room-art.json" names; these have one of their own. */
  idle: { 100: 'Idel_A', 101: 'Idle', 102: 'Idle' } as Readonly<Record<number, string>>,
  /** Hits that don't kill. */
  shellHit: 'Hit',
  crabHit: { plain: 'hit', critical: 'hitCritical' },
  /** Paid cannons wait with this one, the others with that of their row. */
  paidAim: 'Aim_Idle',
  /** Of the shots 0 and 9. */
  flight: 'Take 001',
  bowl: ['IDLE_LV1', 'IDLE_LV2', 'IDLE_LV3', 'IDLE_LV4', 'IDLE_LV5', 'IDLE_LV6', 'IDLE_LV7', 'IDLE_LV8'],
} as const;

/** The models of the bonus games that are played in the sea, by their key in "room-art.json". */
export const MIRROR7011_FEATURE_CLIPS = {
  SourceSymbol103: ['Jump', 'Jump4', 'Out'],
  SourceSymbol104: ['dead', 'deadCritical'],
  Hammer: ['Hammer_Get', 'Hammer_GetCritical', 'Hammer_Fire', 'Hammer_FireCritical', 'Hammer_Out'],
} as const;

/** How many emitters a set has; readers refuse any other number. */
export const MIRROR7011_EMITTERS = {
  tigerNet: 8,
  dragonNet: 10,
  goldDeath: 11,
  hammer: 5,
  hammerCritical: 6,
  launcherWin: 5,
  launcherHit: 1,
  shellHit: 8,
  ombrel: 11,
} as const;

/** Nodes of the models that effects hang on, and the boss's switches by their paths from his own node on. */
export const MIRROR7011_BONES = {
  firecrackerFuse: 'Bone_All/Bone001/Dummy001/Bone_Barrel01',
  ombrel: 'Symbol_100_Bone/Dummy100',
  ombrelTracks: 'Symbol_100/FBX/Symbol_100_Bone/Dummy100',
  hammer: 'Root/Rot/Scale',
  hammerRoot: 'Symbol_104_W',
  bowl: 'Dummy001',
} as const;

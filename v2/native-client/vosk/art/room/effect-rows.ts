/*
 * These tables name the prefabs a room loads for its effects and its bonus panels, game by game. A
 * row holds a path and, where needed, settings for the part, the motion, looping and centring;
 * readVisuals turns the rows into clips under the same keys. EFFECT_ROWS has an entry for every
 * source id, but PANEL_ROWS is keyed by plain numbers and has only 14003 and 38001, so other ids
 * give undefined there. In announced the extra options are spread last, which is how game 14003
 * empties optionalLayers.
 */
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VisualOptions } from '../../../kit/prefab/visual-options';
import type { VisualRows } from './visual-rows';

/**
 * Leaves loop unset, so the loader's own default decides whether these motions repeat.
 */
const centred = { centerRoot: true };
const once = { centerRoot: true, loop: false };

/** The words that announce a wave, or the boss. Some packages keep the wave's picture elsewhere. */
const announced = (root: string, motion: string, more?: VisualOptions): VisualOptions => ({
  root,
  motion,
  loop: false,
  optionalLayers: ['wave'],
  ...more,
});

/**
 * Spread into games 14003 and 38001. The 'lightning-flight' row stays outside because its prefab
 * and options differ between the two.
 */
const STRIKES: VisualRows = {
  'lightning-column': ['prefab/bonus/Lighting/LightingColumn', { ...centred, motion: 'LightingColumn' }],
  'lightning-point': ['prefab/bonus/Lighting/LightNode', { ...centred, motion: 'LightingPoint' }],
  'bomb-jump': ['prefab/bonus/Bomb/BombNode', { ...once, motion: 'BombJump' }],
  bomb: ['prefab/bonus/Bomb/BombExplosionNode', { ...once, motion: 'BombExplosion' }],
};

/**
 * Without "as const" the result would widen to a plain array and no longer fit the pair that
 * VisualRows asks for.
 */
const lockTarget = (prefab: string) =>
  [`prefab/fish/${prefab}`, { ...centred, root: 'lockTarget', motion: 'lockTargetRotate' }] as const;

/** What a game's prefabs show beside fish and cannons, by the keys that the room knows it by. */
export const EFFECT_ROWS: Readonly<Record<VoskSourceId, VisualRows>> = {
  14003: {
    wave: ['scene/Quillvane', announced('fishComingWave', 'FishComing', { scene: true, optionalLayers: [] })],
    ...STRIKES,
    'lightning-flight': [
      'prefab/bonus/Lighting/LightBullet',
      {
        ...once,
        motion: 'LightBulletExport',
        sourceFrames: { pic: 'texture/QuillvaneThunderBeam/pic_lightning_bullet' },
      },
    ],
    'lock-target': lockTarget('FishBonus29'),
  },
  38001: {
    wave: ['prefab/Brannock', announced('fishComingWave', 'FishComing')],
    ...STRIKES,
    'lightning-flight': ['prefab/bonus/Lighting/Bullet_Light', once],
    'lock-target': lockTarget('FishBonus29'),
    'brann-big-fish-hit': [
      'prefab/coin/BigFishHitBG',
      { ...once, motion: 'bigCoinFishBase', attachedClips: ['light'] },
    ],
  },
  38002: {
    wave: ['prefab/Wendlow', announced('fishComing', 'FishComing')],
    'boss-warning': ['prefab/Wendlow', announced('bossComing', 'BossComing', { attachedClips: ['bossComing_Coin'] })],
    'lock-target': lockTarget('FishWheel'),
  },
  38003: {
    pelkoBoss: ['prefab/aniEffect/aniKillDragonTitle'],
    pelkoSummon: ['prefab/aniEffect/itemCallTowerFx'],
    pelkoRage: ['prefab/aniEffect/itemCrazyTowerFx'],
  },
};

/** The bonus games' panels, by the kind of the feature. */
export const PANEL_ROWS: Readonly<Record<number, VisualRows>> = {
  14003: {
    Secret: ['prefab/bonus/Secret/Crab', { motion: 'CrabAnimation' }],
    Roulette: ['prefab/bonus/Roulete/RouleteBonus', { motion: 'rouleteBonus', loop: false }],
  },
  38001: {
    Secret: ['prefab/bonus/SecretPackUnCustom'],
    Roulette: ['prefab/bonus/RouleteBonus', { motion: 'rouleteBonus', loop: false }],
  },
};

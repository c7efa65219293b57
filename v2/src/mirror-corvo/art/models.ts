/** What a fish can be seen doing. Only "idle" is needed of each. */
export const CORVO_MODEL_ROLES = [
  'idle',
  'damage',
  'switch',
  'switchaim',
  'fly',
  'switchleft',
  'switchright',
  'switchright_b',
  'idleaim',
  'idle_fly',
] as const;

export type CorvoModelRole = (typeof CORVO_MODEL_ROLES)[number];

/** A fish's prefabs, models and clips are found at this path and "@" and the role. */
export function corvoModelPath(symbol: number): string {
  const name = `symbol${String(symbol).padStart(3, '0')}`;
  return `${symbol >= 103 && symbol <= 105 ? 'boss' : 'fishing/3d'}/${name}/${name}`;
}

/** The gauss fish as it looks while nobody may catch it. */
export const CORVO_BANNED_MATERIAL = `${corvoModelPath(203)}_gray`;
/** The joint in the dragon's mouth. */
export const CORVO_FIRE_JOINT = 'joint_head10';

export const CORVO_PARTICLE_EFFECT = 'effects/builtin-3d-particle';
const PLAIN_PARTICLE = 'materials/builtin-3d-particle';

export const CORVO_PARTICLES = {
  /** A prefab of six materials. */
  bossHit: 'fishing/prefab/effect/HitTheBossFx',
  mouths: {
    104: ['fishing/particle/glow10', PLAIN_PARTICLE, 'fishing/particle/Trial01'],
    105: ['fishing/particle/fireA', 'fishing/particle/fireB'],
  },
  /** Flames and orbs, then stars. */
  attached: [PLAIN_PARTICLE, 'fishing/particle/star_01'],
} as const;

/** Tables of the game, by symbol and by coin level. */
export const CORVO_TABLES = {
  symbols: 'lobby/configplanc/symbol_config_c',
  coins: 'lobby/configplanc/coin_config_c',
} as const;

/** Stamp of the features that are derived from the original games' own. */
export const MARL_CONTRACT = 'marl-original-derived-v1';
export const MARL_LASER5004_CONTRACT = 'marl5004-laser-owned-derived-v1';
/** Stamp of the festival whose fish belongs to one player. */
export const MARL_OWNED_TANABATA = 'marl-owned-tanabata-derived-v1';

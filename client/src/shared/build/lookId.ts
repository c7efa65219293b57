import { SPRITE_IDS } from '../spriteIds';

/** The names that the shared ids go by in their sets. */
const FIXED: Readonly<Record<string, string>> = {
  'ui/shangchenggrounding': SPRITE_IDS.dialogPanel,
  'ui/btdk_2': SPRITE_IDS.dialogTitle,
  'ui/close3': SPRITE_IDS.closeButton,
  'ui/grounding29': SPRITE_IDS.buttonSkin,
  'hall/tishi': SPRITE_IDS.newsDot,
  'host/baoxiang3': SPRITE_IDS.chest,
};

/**
 * The id of a picture or clip, by its set and name. A name makes the same id in every run and every table, so tables
 * speak of pictures by name and still share textures by id.
 */
export const lookId = (key: string): string => FIXED[key] ?? uuidOf(key);

/** A version 8 UUID, the kind that is free for one's own scheme, from four FNV-1a hashes. */
function uuidOf(key: string): string {
  const hex = [0, 1, 2, 3].map((seed) => hash(`${seed}${key}`).toString(16).padStart(8, '0')).join('');
  const variant = ((Number.parseInt(hex[16]!, 16) & 3) | 8).toString(16);
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `8${hex.slice(13, 16)}`,
    `${variant}${hex.slice(17, 20)}`,
    hex.slice(20),
  ].join('-');
}

function hash(text: string): number {
  let value = 0x811c9dc5;
  for (let index = 0; index < text.length; index++) value = Math.imul(value ^ text.charCodeAt(index), 0x01000193);
  return value >>> 0;
}

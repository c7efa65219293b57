/*
 * Loads the cannon, bullet and net pictures for all weapon levels of a game. ARSENALS gives the
 * range of levels and a function from level to picture paths; readWeapons walks that range and
 * readWeapon loads the parts of one level. Base, barrel, cap and bullet are required where they
 * are named, so one failure rejects the whole set, while flash, net and the moving net may be
 * missing.
 */
import { PELKO_FOLDERS } from '../../../../src/vosk/pelko-art/frames';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { ClipArt } from '../../../kit/picture/clip-art';
import type { FrameArt } from '../../../kit/picture/frame-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';

/** The cannon of one weapon level, and what it fires. */
export interface VoskWeaponArt {
  readonly base: FrameArt;
  readonly barrel: FrameArt;
  /** Holds the barrel in games 14003 and 38001. */
  readonly cap?: FrameArt;
  /**
   * Absent in games 38002 and 38003, whose arsenals name no such picture.
   */
  readonly flash?: FrameArt;
  readonly bullet: FrameArt;
  /** Shown where a shot has hit. */
  readonly net?: FrameArt;
  /** The same in motion, in game 38001. */
  readonly netClip?: ClipArt;
}

type Part = 'base' | 'barrel' | 'cap' | 'flash' | 'bullet' | 'net';
/** Only seen for a moment. */
const PASSING: readonly string[] = ['flash', 'net'] satisfies Part[];

/**
 * Both bounds are inclusive. The functions are taken off the object before they are called, so
 * they must not use "this".
 */
interface Arsenal {
  readonly first: number;
  readonly last: number;
  frames(level: number): Partial<Record<Part, string>>;
  /** A prefab. */
  net?(level: number): string;
}

/**
 * Levels start at -1 but files count from 1, hence the 2: level -1 reads pic_fort1 and level 4
 * reads pic_fort6. The flash picture is the same at all levels.
 */
const twinFrames = (folder: string) => (level: number) => ({
  base: `${folder}TowerUI/pic_fort${level + 2}_3`,
  barrel: `${folder}TowerUI/pic_fort${level + 2}_1`,
  cap: `${folder}TowerUI/pic_fort${level + 2}_2`,
  flash: `${folder}TowerFx/pic_fortFire`,
  bullet: `${folder}TowerFx/pic_bullet_${level + 2}`,
  net: `${folder}TowerFx/pic_net_${level + 2}`,
});

const twoDigits = (number: number) => String(number).padStart(2, '0');

const ARSENALS: Readonly<Record<VoskSourceId, Arsenal>> = {
  14003: { first: -1, last: 4, frames: twinFrames('texture/Quillvane') },
  38001: {
    first: -1,
    last: 4,
    frames: twinFrames('texture/FishingBrann'),
    // A moving net beside the still one that twinFrames names; either can fail without the other.
    net: (level) => `prefab/fishNet/FishNet_${level + 2}`,
  },
  38003: {
    first: 0,
    last: 4,
    frames: (level) => ({
      base: `${PELKO_FOLDERS.gui}cannon_turret_${level + 1}`,
      barrel: `${PELKO_FOLDERS.gui}cannon_barrel_${level + 1}`,
      bullet: `${PELKO_FOLDERS.gui}bullet_${level + 1}`,
      net: `${PELKO_FOLDERS.gui}fishNet_${level + 1}`,
    }),
  },
  38002: {
    first: 1,
    last: 8,
    // Pictures for bullets stop at 5 and for nets at 4, so level 8 uses pic_fort_lv08 with
    // pic_bullet_05 and pic_fishing_net_04.
    frames: (level) => ({
      base: `texture/WendlowUI/pic_fort_lv${twoDigits(level)}`,
      barrel: `texture/WendlowUI/pic_fort_lv${twoDigits(level)}_gun`,
      // The highest levels share them.
      bullet: `texture/WendlowUI/pic_bullet_${twoDigits(Math.min(level, 5))}`,
      net: `texture/WendlowUI/pic_fishing_net_${twoDigits(Math.min(level, 4))}`,
    }),
  },
};

/** All weapons of the game by their levels. A room can't do without one of them. */
export async function readWeapons(source: VoskSourceArt): Promise<ReadonlyMap<number, VoskWeaponArt>> {
  const arsenal = ARSENALS[source.sourceId];
  // The 1 is there because both ends count: from -1 to 4 gives 4 + 1 + 1 = 6 levels.
  const levels = Array.from({ length: arsenal.last - arsenal.first + 1 }, (_, i) => arsenal.first + i);
  const weapons = levels.map(async (level) => [level, await readWeapon(source, arsenal, level)] as const);
  return new Map(await Promise.all(weapons));
}

async function readWeapon(source: VoskSourceArt, { frames, net }: Arsenal, level: number): Promise<VoskWeaponArt> {
  const parts = Object.entries(frames(level)).map(async ([part, path]) => {
    // The path serves both as the place to read from and as the label for an optional part. A
    // required part is awaited bare, so that its failure reaches readWeapons.
    const reading = source.frame(path);
    return [part, await (PASSING.includes(part) ? source.optional(path, reading) : reading)] as const;
  });
  // Undefined for games without a net prefab, and then nothing is loaded below.
  const prefab = net?.(level);
  const motion = { motion: 'FishNet', loop: false, centerRoot: true };
  const [art, netClip] = await Promise.all([
    Promise.all(parts),
    prefab && source.optional(prefab, loadPrefabVisual(source, prefab, motion)),
  ]);
  // The cast is needed because the parts come back as loose pairs; it holds only as long as the
  // arsenal names base, barrel and bullet. The netClip key is added only when a clip was read,
  // while a failed flash or net stays as a key with undefined.
  return { ...(Object.fromEntries(art) as unknown as VoskWeaponArt), ...(netClip && { netClip }) };
}

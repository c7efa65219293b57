/*
 * Builds two lightning clips from a sprite sheet and ties sounds to keys. Cannons and scenes do
 * not name files but keys of the sounds table, so a file can be exchanged in one place, and a new
 * key needs an entry there. The chain's size is used both to cut the sheet and as chainSize, so
 * stretching starts from the true picture size.
 */
import { effectNode } from '../build/motion';
import { spriteMap, spriteSheet } from '../build/sprites';
import type { RecoveredEffectClip, RecoveredMotionLibrary } from '../records/motion';
import type { RecoveredSpriteFrame } from '../records/sprite';

export interface PresentationArt extends RecoveredMotionLibrary {
  /** Sound files by the key that code asks for. */
  readonly sounds: Readonly<Record<string, string>>;
  /** Firing sound of each cannon. */
  readonly weapons: Readonly<Record<string, { readonly sound: string }>>;
  /** Music of each scene. */
  readonly scenes: Readonly<Record<string, { readonly bgm: string }>>;
  /** Size of the lightning between two fish before it is stretched. */
  readonly chainSize: { readonly width: number; readonly height: number };
}

const CHAIN = { width: 64, height: 256 };

const LIGHTNING = spriteSheet(
  { set: 'lightning', url: 'fishing/original-effects-v2/lightning.png', width: 1024, origin: 'lightning' },
  {
    ball_1: [200, 200],
    ball_2: [200, 200],
    ball_3: [200, 200],
    chain_1: [CHAIN.width, CHAIN.height],
    chain_2: [CHAIN.width, CHAIN.height],
    chain_3: [CHAIN.width, CHAIN.height],
  },
);

const SAMPLE = 30;
/** Each picture of a flash stays for two frames. */
const STEP = 2 / SAMPLE;

/**
 * Cycles through the pictures for the given number of seconds and fades out at the end. The list
 * must not be empty, as the first picture is also the initial frame.
 */
function flash(name: string, duration: number, pictures: readonly RecoveredSpriteFrame[]): RecoveredEffectClip {
  // Rounding absorbs the error of dividing by 2 / 30. A duration of 0.8 gives 12 steps, so three
  // pictures go round four times; 0.6 gives 9 steps and three rounds.
  const frames = Array.from({ length: Math.round(duration / STEP) }, (_, index) => {
    return { at: index * STEP, frame: pictures[index % pictures.length]!.uuid };
  });
  // Here frame holds seconds, not a frame number. For 0.8 seconds the flash stays opaque until
  // 0.56 and then fades to nothing.
  const opacity = [
    { frame: 0, value: 255 },
    { frame: duration * 0.7, value: 255 },
    { frame: duration, value: 0 },
  ];
  const node = effectNode(name, -1, { initialFrame: pictures[0]!.uuid, frames, props: { opacity } });
  return { name, duration, speed: 1, sample: SAMPLE, nodes: [node] };
}

/**
 * These strings become the keys of the scenes table, so their spelling has to stay as it is.
 */
const SCENES = ['scene_mutiple_1', 'scene_mutiple_2', 'scene_mutiple_3', 'scene_mutiple_4'];
const HEAVY_CANNONS = new Set([6, 10, 15]);

/**
 * Covers the ids 1 to 15 without a gap. Cannon 6 gets fire_heavy, which the sounds table resolves
 * to the same file as skill_4.
 */
const cannonSounds = Array.from({ length: 15 }, (_, index) => {
  const id = index + 1;
  return [id, { sound: HEAVY_CANNONS.has(id) ? 'fire_heavy' : 'fire_light' }] as const;
});

/** Sounds of hall and battle, and the lightning that jumps between captured fish. */
export const FISHING_PRESENTATION_POLISH_ART: PresentationArt = {
  sprites: spriteMap(LIGHTNING),
  effects: {
    lightningBall: flash('lightningBall', 0.8, [LIGHTNING.ball_1, LIGHTNING.ball_2, LIGHTNING.ball_3]),
    lightningChain: flash('lightningChain', 0.6, [LIGHTNING.chain_1, LIGHTNING.chain_2, LIGHTNING.chain_3]),
  },
  chainSize: CHAIN,
  sounds: {
    ui_click: 'sounds/click.mp3',
    ui_littlegold: 'sounds/coin.mp3',
    ui_moregold: 'sounds/coins.mp3',
    skill_4: 'sounds/heavyShot.mp3',
    skill_8: 'sounds/explosion.mp3',
    fire_light: 'sounds/shot.mp3',
    fire_heavy: 'sounds/heavyShot.mp3',
    bgm_city: 'sounds/sea.mp3',
    bgm_boss: 'fishing/audio/bgm_boss.mp3',
    bgm_tide: 'fishing/audio/bgm_tide.mp3',
  },
  weapons: Object.fromEntries(cannonSounds),
  scenes: Object.fromEntries(SCENES.map((id) => [id, { bgm: 'bgm_city' }])),
};

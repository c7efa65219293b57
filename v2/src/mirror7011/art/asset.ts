import type { OriginalAssetRef } from '../../packages/model';

/** An asset of the game's package by its bundle and the path in it. */
export type M7011AssetRef = OriginalAssetRef;

/** The folder of the game's pages and bundles in its package. */
export const MIRROR7011_HOME = 'migration/7011/';

/** What the rooms have to know of the package, for pages and app. */
export const MIRROR7011_ROOM_ART = `${MIRROR7011_HOME}room-art.json`;

/** What a page of the game starts its engine with, from the page's own folder on. */
export const MIRROR7011_SETTINGS = 'src/settings-preview.json';

const inBundle =
  (bundle: string) =>
  (path: string): M7011AssetRef => ({ bundle, path });

export const batch2 = inBundle('batch2');
export const batch2cn = inBundle('batch2_cn');
export const bonus1 = inBundle('bonus1');
export const bonus2 = inBundle('bonus2');

/** Assets that are asked for by a fixed name. All others stand in "room-art.json". */
export const MIRROR7011_ASSETS = {
  stage: batch2('scene/prefab/Stage3D'),
  camera: batch2('scene/prefab/3DCameraNode'),
  firstGun: batch2('battle/3d/prefab/Gun/Battle_Gun01'),
  firstBullet: batch2('battle/3d/prefab/Bullet/Bullet_01'),
  coinTurn: batch2('battle/3d/prefab/coin/coin'),
  betControl: batch2('battle/2d/prefab/BetControl'),
  betInfo: batch2('battle/2d/prefab/SelfBetInfo'),
  creditCoin: batch2('battle/2d/texture/spriteFrame/Battle_UI_Credit_Board_Coin/spriteFrame'),
  autoMenu: batch2('battle/2d/prefab/AiMenuLayer'),
  infinity: batch2('battle/2d/texture/AiMenu/spriteFrame/Battle_AI_Infinity/spriteFrame'),
  reticle: batch2('battle/2d/spine/Battle_UI_TargetAim/Battle_UI_TargetAim'),
  jackpot: batch2('battle/2d/prefab/Jackpot_UI_BG'),
  jackpotLoop: batch2('battle/2d/animation/Jackpot_UI_Loop'),
  bowls: batch2('scene/prefab/JuBaoPenLayer'),
  bowlBlue: batch2('battle/3d/prefab/JuBaoPen/JuBaoPen_B'),
  bowlGreen: batch2('battle/3d/prefab/JuBaoPen/JuBaoPen_G'),
  plane: batch2('battle/3d/prefab/FX/Shader_Model_Plane'),
  planeEffect: batch2('battle/3d/meterial/ParticleShader/ParticleShader'),
  shadow: bonus1('3d/prefab/Symbol/Shadow'),
  duel: bonus1('2d/prefab/Bonus_GoldenGame'),
  duelIn: bonus1('2d/animation/Bonus_GoldenGame_In'),
  duelLoop: bonus1('2d/animation/Bonus_GoldenGame_Loop'),
  duelReel: bonus1('2d/spine/BonusGame/Bonus_GoldenGame_Reel'),
  /** By their last letter. */
  duelStar: { A: bonus1('2d/prefab/Particle_Star_A'), B: bonus1('2d/prefab/Particle_Star_B') },
  duelStarLoop: { A: bonus1('2d/animation/Particla_Star_Loop_A'), B: bonus1('2d/animation/Particla_Star_Loop_B') },
  ombrelHit: bonus1('3d/prefab/FX/Symbol_100_Hit'),
  launcherWin: bonus1('3d/prefab/FX/Symbol_200_Hit_2'),
  launcherHit: bonus1('3d/prefab/FX/Symbol_200_Hit_1'),
  goldDeath: bonus2('3d/prefab/FX/Symbol_18_FX_Die_Aim'),
  scratchMark: bonus2('2d/prefab/ScratchCard_Select'),
  help: batch2('battle/2d/prefab/HelpLayer'),
  helpData: { bundle: 'preload', path: 'json/Data' },
} as const satisfies Record<string, M7011AssetRef | Record<string, M7011AssetRef>>;

/** The effects of particles, which readers know by these paths wherever they lie. */
export const MIRROR7011_EFFECTS = {
  particles: 'db:/internal/effects/particles/builtin-particle',
  trails: 'db:/internal/effects/particles/builtin-particle-trail',
  billboard: 'db:/internal/effects/particles/builtin-billboard',
} as const;

/** A material that ends so adds its light. */
export const MIRROR7011_ADDING = '/blend_Add';

/** The game's scripts that readers know by their class, which stands in prefabs in this short form. */
export const MIRROR7011_SCRIPTS = {
  coinShadow: '22dabcED0tE86DknXf6Bh4R',
  helpText: '5645eD57ehBbrrh2+vHnDiU',
  helpImage: '34ebdsIPRJBJYKK/ZCI6IBn',
} as const;

/*
 * Joins the names by which the client knows its skeletons to the functions that draw them, and
 * turns each pair into a piece for the build. Every piece goes through one check: its figure is
 * made, its clips are compared with the names the client asks for, and a gap stops the work with
 * an error. The tables are typed by the client's own names, so a skeleton added there has to be
 * given a figure here before the code compiles.
 */
import {
  CORVO_CLIPS,
  CORVO_GUIDE,
  CORVO_LOBBY,
  CORVO_SKELETONS,
  corvoCardClip,
  type CorvoAssetName,
  type CorvoSkeletonName,
} from '../../../v2/src/mirror-corvo/art';
import type { Rig } from '../../rig/rig';
import { skeletonPiece } from '../build/kinds';
import type { Piece } from '../build/pieces';
import { EMBER, LAMP } from '../look';
import * as controls from './controls';
import * as evolution from './evolution';
import * as guns from './guns';
import * as lobby from './lobby';
import * as prizes from './prizes';
import * as scenes from './scenes';
import * as shots from './shots';

/**
 * Shared by a shot and the net it belongs beside, so that both keep one colour.
 */
const ROSE = '#ff3a5a';
const COLD = '#5ab8ff';

/** Who draws what, by the names that the client has for it. */
export const FIGURES: Readonly<Record<CorvoSkeletonName, () => Rig>> = {
  fort: guns.fort,
  pressure: guns.pressure,
  laser: guns.laser,
  gaussFortChange: guns.fortChange,
  lightningPickup: guns.lightningPickup,
  meter: controls.meter,
  credit: controls.credit,
  menuSound: controls.menuSound,
  menuEffects: controls.menuEffects,
  auto: controls.auto,
  lock: controls.lock,
  extra1: controls.extra1,
  extra2: controls.extra2,
  extra3: controls.extra3,
  aim: controls.aim,
  bullet: shots.harpoons('bullet', '#fff0c0', undefined, true),
  bullet1: shots.harpoons('bullet_best_1', LAMP),
  bullet2: shots.harpoons('bullet_best_2', EMBER),
  bullet3: shots.harpoons('bullet_best_3', ROSE),
  gaussBullet: shots.harpoons('bullet_best_4', COLD, ['bullet_04']),
  net: shots.nets('bullet_hit', {
    type_1: ['#ffe6a8', 44],
    type_2: [LAMP, 52],
    type_3: [EMBER, 60],
    type_4: [COLD, 64, 'frost'],
    type_5: ['#ffd24a', 62, 'burst'],
  }),
  net1: shots.nets('bullet_hit_1', { play: [EMBER, 68, 'burst'] }),
  net2: shots.nets('bullet_hit_2', { play: [ROSE, 76, 'burst'] }),
  whaleCircle: shots.whaleCircle,
  death: shots.death,
  lion: shots.lion,
  coin: prizes.coin,
  coinSpray: prizes.coinSpray,
  medalA: prizes.medalA,
  medalB: prizes.medalB,
  medalC: prizes.medalC,
  medalD: prizes.medalD,
  medalE: prizes.medalE,
  medalG: prizes.medalG,
  evolutionShark: evolution.evolutionShark,
  evolutionDragon: evolution.evolutionDragon,
  evolutionMedal: evolution.evolutionMedal,
  evolutionMultiple: evolution.evolutionMultiple,
  wormhole: scenes.wormhole,
  transition: scenes.transition,
  warningA: scenes.warningA,
  warningB: scenes.warningB,
  gaussBanner: scenes.gaussBanner,
  bear: scenes.bear,
};

/** Clients ask for clips by name: a figure that lacks one is not made. */
const skeleton = (own: string, name: CorvoAssetName, figure: () => Rig, clips: readonly string[]): Piece =>
  skeletonPiece(own, name, () => {
    const made = figure();
    // Looks one way only: a figure may have more clips than are asked for. All absent names go
    // into a single error, such as one ending in laser: Laser_wait.
    const missing = clips.filter((clip) => !made.clips[clip]);
    if (missing.length) throw new Error(`CORVO_CLIPS_MISSING ${own}: ${missing.join()}`);
    return made;
  });

const LOBBY_FIGURES: Readonly<Record<keyof typeof CORVO_LOBBY.skeletons, () => Rig>> = {
  backdrop: lobby.backdrop,
  cards: lobby.cards,
  hand: lobby.hand,
  player: lobby.player,
};

/**
 * The lobby's cards name their clips with the same function, so the check and the figure can't
 * drift apart in spelling.
 */
const CARDS = [0, 1, 2].map(corvoCardClip);

/**
 * Object.entries widens keys to plain strings, hence the casts back. Lobby pieces get a prefix
 * with a space, which keeps their names apart from those in FIGURES; apart from the cards, they
 * need just an idle clip.
 */
export const SKELETON_PIECES: readonly Piece[] = [
  ...Object.entries(FIGURES).map(([own, figure]) =>
    skeleton(own, CORVO_SKELETONS[own as CorvoSkeletonName], figure, CORVO_CLIPS[own as CorvoSkeletonName]),
  ),
  skeleton('guide', { path: CORVO_GUIDE }, controls.guide, CORVO_CLIPS.guide),
  ...Object.entries(CORVO_LOBBY.skeletons).map(([own, path]) =>
    skeleton(
      `lobby ${own}`,
      { path },
      LOBBY_FIGURES[own as keyof typeof LOBBY_FIGURES],
      own === 'cards' ? CARDS : ['idle'],
    ),
  ),
];

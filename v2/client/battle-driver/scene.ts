/*
 * Builds the battle screen on demand and keeps it for later rooms. ensureBattle waits for the
 * common scene and then, for a legacy room, for the first generation's pictures. buildScene loads
 * its pictures, creates the view with layers for fish, effects and sea, and publishes the scene in
 * driver and state; only then does it make the parts, bind the input and start the frame loop.
 */
import { assets, frames, refuseLoss, SceneNode } from '../../../engine/index';
import { Battle } from '../battle/Battle';
import { BATTLE_ASSETS } from '../battle/BattleAssets';
import { CANNON_ASSETS } from '../battle/CannonArt';
import { calls, state } from '../main';
import { diagnostics } from '../main/diagnostics';
import { fishArt } from '../main/fish-art';
import { pymBonusBlocksControls, pymPresentationBlocked } from './blocking';
import { askForAim, setPymMode } from './controls/attack-mode';
import { openCannons, openPowers } from './controls/pickers';
import { driver, type Scene } from './driver';
import { FIRST_LOOK, loadFirstPieces } from './first-look';
import { runFrame } from './frame';
import { bindInput } from './input';
import { makeParts } from './parts/list';

const FIRST_SEA = 'fishing/bg01.jpg';
const FIRST_SEAS = ['02', '03', '04'].map((number) => `fishing/original/resources/game/images/bg${number}.jpg`);

/** The battle screen's own, whatever the game. */
export const SCENE_PICTURES: readonly string[] = [FIRST_SEA, ...BATTLE_ASSETS];

/**
 * Promises are kept instead of flags, so a call made during loading waits for the same work and
 * doesn't start a second build.
 */
const ready: { battle?: Promise<void>; legacy?: Promise<void> } = {};

/** Builds the battle screen once, and loads the first generation's pictures with the first such room. */
export async function ensureBattle(legacy: boolean): Promise<void> {
  await once('battle', buildScene);
  if (legacy) await once('legacy', loadFirstLook);
}

/** What fails is tried again at the next call. */
function once(name: keyof typeof ready, work: () => Promise<void>): Promise<void> {
  // Clearing the entry makes the retry possible, and throwing again still tells those who wait on
  // this promise.
  ready[name] ??= work().catch((error: unknown) => {
    ready[name] = undefined;
    throw error;
  });
  return ready[name];
}

async function buildScene(): Promise<void> {
  refuseLoss(await assets.load(SCENE_PICTURES));
  // state.design has to be set by the time the pictures have loaded.
  const design = state.design!;
  const view = new Battle(design, {
    onLeave: () => void calls.leaveRoom(),
    onPower(bet) {
      state.power = bet;
      calls.updateMembers();
    },
    stop: () => calls.stopFire(),
    onWeapons: openCannons,
    onPowers: openPowers,
    onModeLost: askForAim,
    onMode: setPymMode,
  });
  const layer = (name: string) => Object.assign(new SceneNode(name), { input: 'off' as const });
  const scene: Scene = {
    design,
    view,
    actors: view.field.add(layer('battle-fish')),
    fx: view.field.add(layer('battle-effects')),
    sea: view.root.addBelow(layer('battle-sea'), view.camera),
    parts: {},
  };
  view.field.visible = false;
  view.pymControlsBlocked = () => pymPresentationBlocked() || pymBonusBlocksControls();
  // The parts are looked up at each call, because scene.parts is still empty here and makeParts
  // gets the scene only further down.
  view.canChangeBet = () => !scene.parts.specials?.changing && !view.pymControlsBlocked();
  view.pymPaidModeWeapon = () => scene.parts.specials?.selected ?? 0;
  driver.scene = scene;
  state.battle = { view, fish: driver.fish };
  makeParts(scene);
  bindInput(scene);
  frames.each(driver, (now) => runFrame(scene, now));
}

async function loadFirstLook(): Promise<void> {
  await loadFirstPieces();
  const fish = [...fishArt().values()].flatMap((art) => art.frames);
  const pictures = [
    FIRST_SEA,
    ...FIRST_SEAS,
    ...BATTLE_ASSETS,
    ...CANNON_ASSETS,
    ...(FIRST_LOOK.assets ?? []),
    ...fish,
  ];
  // The Set asks only once for a path that stands in several lists. Losses are merely counted
  // here, while buildScene hands its own to refuseLoss.
  diagnostics.assetsMissing = (await assets.load(new Set(pictures))).length;
  FIRST_LOOK.warm?.();
}

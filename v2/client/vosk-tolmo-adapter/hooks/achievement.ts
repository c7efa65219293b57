/*
 * Loads the panel for free shots from its own bundle, mounts it under the game's main component
 * and waits until its first assets are there. The panel is fitted out before it enters the scene,
 * since its components may start as soon as it does. Its picture setter is wrapped to note item
 * pictures that the atlas lacks. A failed load, a closed game or a timeout rejects the promise.
 */
import { fail, requireValue } from '../../../src/primitives';
import { afterTolmoComponentsStarted } from '../../vosk-page/after-start';
import { ENGINE, exported, virtual, type ModuleLoader, type ModuleRegistry } from '../../vosk-page/modules';
import type { TolmoGame } from '../games';
import type { AssetBundle, Constructor, HostedEngine } from '../../vosk-page/game-engine';
import type { AchievementPanel, GameMain } from '../hosted/game';
import { loadBundle, loadNode } from '../../vosk-page/loading';
import { installWdFreeBulletLightCycles, type LightCyclePanel } from './light-cycles';

interface MountedPanel extends AchievementPanel, LightCyclePanel {
  acBundle: AssetBundle;
  isFirstLoadBundleComplete?: boolean;
  readonly itemAtlas?: { getSpriteFrame(name: string): unknown };
  setFreeShotSprite?(displayId: unknown): unknown;
  /** What the last free shots were, and the pictures that the game has no file for. */
  voskDisplayId?: string;
  voskMissingIcons: string[];
}

type MountingMain = GameMain & { firstGetAH?: boolean };

const POLL_MS = 16;
const LONGEST_LOAD_MS = 15_000;
const MISSING_KEPT = 32;

/** Puts the panel that counts free shots into the game, as the platform around it would have done. */
export async function prepareOriginalAchievement(
  loader: ModuleLoader,
  main: MountingMain,
  registry: ModuleRegistry,
  gameType: TolmoGame,
): Promise<void> {
  // Does nothing for a game without a place for the panel, or when a panel is already mounted.
  if (!main.achievementNodeOut || main.achievementMsg) return;
  const engine = (await loader.import(ENGINE)) as unknown as HostedEngine;
  const bundle = await loadBundle(engine, 'achievement');
  const node = await loadNode(engine, bundle, 'prefab/achievementMod');
  const panel =
    node.getComponent(exported<Constructor<MountedPanel>>(registry, 'AchievementManager')) ??
    fail('VOSK_ACHIEVEMENT_UI_REQUIRED');
  panel.acBundle = bundle;
  panel.platformRequestCheck = () => ['none', -1];
  // The list must exist before the wrapped setter runs, because the setter reads it on each call
  // with a string id.
  panel.voskMissingIcons = [];
  noteIcons(panel, registry);
  main.achievementNodeOut.addChild(node);
  panel.hideBagBtn();
  panel.hideTaskBtn();
  main.achievementMsg = panel;
  main.firstGetAH = true;
  await afterTolmoComponentsStarted(loader, main, () => {});
  await firstAssets(main, panel);
  if (gameType === 38002) installWdFreeBulletLightCycles(panel);
}

async function firstAssets(main: GameMain, panel: MountedPanel): Promise<void> {
  const deadline = Date.now() + LONGEST_LOAD_MS;
  // Only an explicit false means that loading goes on. A panel that lacks the flag counts as
  // ready.
  while (panel.isFirstLoadBundleComplete === false) {
    // Ends the wait when the game is torn down, which would otherwise poll until the deadline.
    requireValue(main.node.isValid, 'VOSK_ACHIEVEMENT_CANCELLED');
    requireValue(Date.now() < deadline, 'VOSK_ACHIEVEMENT_ASSETS_TIMEOUT');
    await new Promise((resolve) => setTimeout(resolve, POLL_MS));
  }
}

type IconNames = { getSpriteFrameName?(displayId: string): { readonly name?: string } | undefined };

/** The game shows nothing for an item that it has no picture of. The panel keeps what these were, to be looked up. */
function noteIcons(panel: MountedPanel, registry: ModuleRegistry): void {
  const show = panel.setFreeShotSprite;
  if (typeof show !== 'function') return;
  panel.setFreeShotSprite = (displayId) => {
    // An id that is not a string never reaches the game's own setter, and the last noted id stays
    // as it was.
    if (typeof displayId !== 'string') return undefined;
    const result = show.call(panel, displayId);
    panel.voskDisplayId = displayId;
    // The module may not be registered, and then no name can be found and nothing is noted.
    const items = registry.has(virtual('BackpackItem')) ? exported<IconNames>(registry, 'BackpackItem') : undefined;
    const name = items?.getSpriteFrameName?.(displayId)?.name;
    const missing = panel.voskMissingIcons;
    // A panel without an atlas counts the picture as missing. Each name is kept once, however
    // often it is shown.
    if (name && !panel.itemAtlas?.getSpriteFrame(name) && !missing.includes(name)) {
      missing.push(name);
      // Drops the oldest name when a 33rd is added, so the list never holds more than 32 between
      // calls.
      if (missing.length > MISSING_KEPT) missing.shift();
    }
    return result;
  };
}

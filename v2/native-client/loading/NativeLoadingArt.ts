import { assets, type SceneNode } from '../../../engine/index';
import { familyOf } from '../../src/primitives/sources';
import { barScreen, type LoadingArt } from './bar-screen';
import { corvoLoading, corvoLoadingFiles } from './corvo-loading';
import { marlLoading, marlLoadingFiles } from './marl-loading';

const SCREENS = {
  corvo: { files: corvoLoadingFiles, draw: corvoLoading },
  marl: { files: marlLoadingFiles, draw: marlLoading },
};

const screenOf = (sourceId: number) => {
  const family = familyOf(sourceId);
  return family === 'corvo' || family === 'marl' ? SCREENS[family] : undefined;
};

/** Whether a game's family has a loading screen of its own. */
export const nativeLoadingArtSource = (sourceId: number): boolean => screenOf(sourceId) !== undefined;

export function showNativeLoadingArt(container: SceneNode, sourceId: number): LoadingArt | undefined {
  const screen = screenOf(sourceId);
  return screen && barScreen(container, screen.draw);
}

/** Has the pictures come that an entry into one of the game's rooms begins with. */
export function expectLoadingArt(sourceId: number): void {
  const screen = screenOf(sourceId);
  if (screen) void assets.load(screen.files());
}

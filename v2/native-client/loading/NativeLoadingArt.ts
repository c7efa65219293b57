import type { SceneNode } from '../../../engine/index';
import { familyOf } from '../../src/primitives/sources';
import { barScreen, type LoadingArt } from './bar-screen';
import { corvoLoading } from './corvo-loading';
import { marlLoading } from './marl-loading';

const SCREENS = { corvo: corvoLoading, marl: marlLoading };

const screenOf = (sourceId: number) => {
  const family = familyOf(sourceId);
  return family === 'corvo' || family === 'marl' ? SCREENS[family] : undefined;
};

/** Whether a game's family has a loading screen of its own. */
export const nativeLoadingArtSource = (sourceId: number): boolean => screenOf(sourceId) !== undefined;

export function showNativeLoadingArt(container: SceneNode, sourceId: number): LoadingArt | undefined {
  const screen = screenOf(sourceId);
  return screen && barScreen(container, screen);
}

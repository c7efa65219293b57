import { assetManager, director } from '../../../hosted/engine';

const BUNDLES = ['common', 'Quillvane_Lang_cn', 'Quillvane'];

/** Opens the scenes of game 14003. */
export class SceneManager {
  static readonly instance = new SceneManager();

  /** Calls back when the game's bundles can be read. Those that only hold more art may be missing. */
  initBundle(done: () => void): void {
    let left = BUNDLES.length;
    for (const name of BUNDLES) assetManager.loadBundle(name, () => --left === 0 && done());
  }

  changeScene(_gameType: number, _index: number): void {
    director.loadScene('scene/Quillvane', undefined, true);
  }
}

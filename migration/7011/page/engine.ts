import { ENGINE } from '../../../v2/src/packages/script-ids';
import { MIRROR7011_SETTINGS } from '../../../v2/src/mirror7011/art/asset';
import { fallbackFont } from '../../../engine/index';
import { Camera, Canvas, director, game, Layers, Node, Scene, UITransform, view } from '../../../hosted/engine';
import { modules } from '../../../hosted/engine/module-loader';
import { MIRROR7011_DESIGN } from '../../../v2/src/mirror7011/screen';

/** Starts the engine without a scene of the package. The client around the page finds it on the window, and can halt it. */
export async function startEngine(): Promise<void> {
  await modules.import(ENGINE);
  await game.init({
    settingsPath: MIRROR7011_SETTINGS,
    overrideSettings: {
      launch: { launchScene: '' },
      profiling: { showFPS: false },
      screen: { designResolution: MIRROR7011_DESIGN, orientation: 'auto' },
    },
  });
  game.run();
  provideLetters();
}

/** The page's own texts take the engine's letters, too, on a machine that has no Chinese. */
function provideLetters(): void {
  const provide = () => {
    const { body } = document;
    body.style.fontFamily = fallbackFont.css('sans-serif');
    if (fallbackFont.source('鱼') !== 'loading') body.dataset.letters = 'ready';
  };
  provide();
  document.fonts.addEventListener('loadingdone', provide);
  // Not every browser tells of fonts that a script has loaded.
  void fallbackFont.arrived.then(provide);
}

export function runScene(name: string): Scene {
  const scene = new Scene();
  scene.name = name;
  director.runScene(scene);
  view.setDesignSize(MIRROR7011_DESIGN.width, MIRROR7011_DESIGN.height);
  return scene;
}

/** The flat screen: its middle is the origin, y points upwards. Its camera sees it alone. */
export function addScreen(scene: Scene, name: string, cameraName: string): { screen: Node; camera: Camera } {
  const screen = new Node(name);
  const eye = new Node(cameraName);
  eye.setPosition(0, 0, 1000);
  const camera = eye.addComponent(Camera);
  camera.projection = Camera.ProjectionType.ORTHO;
  camera.orthoHeight = MIRROR7011_DESIGN.height / 2;
  camera.far = 2000;
  camera.visibility = Layers.UI_2D!;
  screen.addComponent(UITransform).setContentSize(MIRROR7011_DESIGN);
  screen.addChild(eye);
  screen.addComponent(Canvas).camera = camera;
  scene.addChild(screen);
  return { screen, camera };
}

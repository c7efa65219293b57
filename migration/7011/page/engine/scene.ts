import { MIRROR7011_SETTINGS } from '../../../../v2/src/mirror7011/art/asset';
import { MIRROR7011_DESIGN } from '../../../../v2/src/mirror7011/screen';
import { LAYERS } from '../../../../v2/src/packages/layers';
import { addNode, setBox } from './build';
import { cc, start } from './cc';
import type { Camera, Node } from './members';

/** Shows the whole design, with bars on the spare sides. */
const SHOW_ALL = 2;

/** Starts the engine without a scene of the package. */
export const startEngine = (): Promise<void> =>
  start({
    debugMode: cc.DebugMode?.ERROR,
    settingsPath: MIRROR7011_SETTINGS,
    overrideSettings: {
      launch: { launchScene: '' },
      profiling: { showFPS: false },
      splashScreen: { totalTime: 0 },
      screen: {
        exactFitScreen: false,
        orientation: 'auto',
        designResolution: { ...MIRROR7011_DESIGN, policy: SHOW_ALL },
      },
    },
  });

export function runScene(name: string): Node {
  const scene = new cc.Scene(name);
  cc.director.runScene(scene);
  return scene;
}

/** The flat screen: places on it count from its middle, y points upwards. Its camera sees it alone. */
export function addScreen(scene: Node, name: string, cameraName: string): { screen: Node; camera: Camera } {
  const screen = new cc.Node(name);
  const { width, height } = MIRROR7011_DESIGN;
  screen.layer = LAYERS.UI_2D;
  // Some engines show what lies here, whatever the camera sees.
  screen.setPosition(width / 2, height / 2);
  setBox(screen, [width, height]);
  const eye = addNode(screen, cameraName);
  eye.setPosition(0, 0, 1000);
  const camera = eye.addComponent(cc.Camera);
  camera.projection = cc.Camera.ProjectionType.ORTHO;
  camera.orthoHeight = height / 2;
  camera.near = 1;
  camera.far = 2000;
  camera.visibility = LAYERS.UI_2D;
  const canvas = screen.addComponent(cc.Canvas);
  if ('camera' in canvas) canvas.camera = camera;
  scene.addChild(screen);
  return { screen, camera };
}

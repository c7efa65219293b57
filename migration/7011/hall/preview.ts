/*
 * Builds a look at the hall that cannot be played, from the game's art alone. The engine starts
 * first, then the background goes up; the lobby prefab is stripped, given its title plates and
 * handed to the caller's setup while still inactive. Last come the entrance, the idle animation
 * and the logo. One diagnostics object hangs on the window from the start and is filled step by
 * step, so a run that breaks off shows how far it got.
 */
import { MIRROR7011_PREVIEW_ASSETS, type M7011AssetRef } from '../../../v2/src/mirror7011/art';
import { MIRROR7011_DESIGN } from '../../../v2/src/mirror7011/screen';
import { fail } from '../../../v2/src/primitives';
import type { Point } from '../../../v2/src/records/geometry';
import { expectAssets, loadAsset } from '../page/engine/assets';
import { addPicture } from '../page/engine/build';
import { cc, surround } from '../page/engine/cc';
import { backControl, showStatus } from '../page/document';
import { addScreen, runScene, startEngine } from '../page/engine/scene';
import { followView, type Layout } from '../page/follow-view';
import type { Clip, Constructor, Node, Picture } from '../page/engine/members';
import { bindMirror7011Orientation, type Mirror7011OrientationState } from '../page/orientation';
import { textOf } from '../page/error-text';
import { nodeAt } from '../page/engine/tree';
import { sanitizeMirror7011PreviewNode, type Sanitized } from './inert';

/** For a look behind the scenes. The page's guard adds uncaught errors. */
export interface Mirror7011PreviewDiagnostics {
  readonly sourceId: 7011;
  mode: string;
  readonly embedded: boolean;
  engineReady: boolean;
  /** "bundle:path", as they came. */
  readonly resourcesLoaded: string[];
  animationPlaying: boolean;
  readonly gameplayEnabled: false;
  readonly walletConnected: false;
  readonly serverConnected: false;
  readonly sourceAssetsModified: false;
  readonly errors: string[];
  orientation?: Mirror7011OrientationState;
  layout?: Layout & { readonly cameraOrthoHeight: number };
  resizeCount: number;
  sanitized?: Sanitized;
  animationRoot?: string;
  animationNames?: readonly string[];
  /**
   * True only after the logo stands; engineReady says no more than that the engine has started.
   */
  ready: boolean;
  dpr?: number;
  viewport?: { readonly width: number; readonly height: number };
}

export interface Preview {
  readonly diagnostics: Mirror7011PreviewDiagnostics;
  dispose(): void;
}

const BACKDROP = [3, 23, 39] as const;
const LOBBY_Y = -22;
const LOGO = { at: { x: 0, y: 243 }, box: { width: 500, height: 140 } };

/** A page of its own shows the way back; in the client's frame the client has one. */
export function configureMirror7011PreviewNavigation(): boolean {
  // At the top level a window is its own parent, so the two differ only inside a frame.
  const embedded = window.parent !== window;
  const back = backControl();
  if (back) back.hidden = embedded;
  return embedded;
}

/** Shows the game's own hall. `setupHall` changes it before it is seen. */
export async function startMirror7011Preview(setupHall?: (lobby: Node) => void): Promise<Preview> {
  const diagnostics: Mirror7011PreviewDiagnostics = {
    sourceId: 7011,
    mode: 'original-art-preview',
    embedded: configureMirror7011PreviewNavigation(),
    engineReady: false,
    resourcesLoaded: [],
    animationPlaying: false,
    gameplayEnabled: false,
    walletConnected: false,
    serverConnected: false,
    sourceAssetsModified: false,
    errors: [],
    resizeCount: 0,
    ready: false,
  };
  Object.assign(window, { __mirror7011Preview: diagnostics });
  try {
    await startEngine();
    diagnostics.engineReady = true;
    return await show(diagnostics, setupHall);
  } catch (error) {
    const message = textOf(error);
    diagnostics.errors.push(message);
    showStatus(`原版资源加载失败：${message}`);
    // Thrown on after it is noted and shown, so that a caller awaiting the preview goes no
    // further.
    throw error;
  }
}

async function show(diagnostics: Mirror7011PreviewDiagnostics, setupHall?: (lobby: Node) => void): Promise<Preview> {
  const { screen, camera } = addScreen(runScene('Mirror7011ReadonlyPreview'), 'PreviewCanvas', 'PreviewCamera');
  camera.clearFlags = cc.Camera.ClearFlag.SOLID_COLOR;
  if ('color' in camera) camera.color = new cc.Color(...BACKDROP);
  const unfollow = followView(camera, (layout) => {
    diagnostics.layout = { ...layout, cameraOrthoHeight: camera.orthoHeight };
    diagnostics.resizeCount++;
  });
  const orientation = bindMirror7011Orientation();
  diagnostics.orientation = orientation;
  const dispose = () => {
    unfollow();
    orientation.dispose();
  };
  Object.assign(window, { __mirror7011PreviewDispose: dispose });
  window.addEventListener('pagehide', unfollow, { once: true });

  const load = async <Type>(asset: M7011AssetRef, type: Constructor<Type>): Promise<Type> => {
    const loaded = await loadAsset(asset, type);
    // Noted only after arrival: a failed load throws above and leaves no entry, and the two clips,
    // loaded together, stand in the order they came.
    diagnostics.resourcesLoaded.push(`${asset.bundle}:${asset.path}`);
    return loaded;
  };
  const { background, logo, lobby, hallNames, inAnimation, idleAnimation } = MIRROR7011_PREVIEW_ASSETS;
  // Starts the loads together, so that the awaits below don't fetch one file after another. A
  // failure is swallowed here; the later load of the same asset shares this request, or asks again
  // if it has failed already, and that one throws.
  expectAssets([background, ...hallNames, logo], cc.SpriteFrame);
  expectAssets([lobby], cc.Prefab);
  expectAssets([inAnimation, idleAnimation], cc.AnimationClip);
  const sea = await load(background, cc.SpriteFrame);
  placePicture(screen, 'OriginalLoadingBackground', sea, MIRROR7011_DESIGN);
  surround(sea);

  const hall = cc.instantiate(await load(lobby, cc.Prefab));
  // Stays inactive until titles, position and setupHall are done, so no half-made hall is drawn.
  hall.active = false;
  // Has to come before setupHall: it blanks labels and removes scripts, and would undo what is
  // written or added there.
  diagnostics.sanitized = sanitizeMirror7011PreviewNode(hall);
  for (const plate of hallNames) {
    const node = nodeAt(hall, plate.node) ?? fail(`MIRROR7011_ORIGINAL_HALL_TITLE_MISSING:${plate.node}`);
    const sprite = node.getComponent(cc.Sprite) ?? fail('MIRROR7011_ORIGINAL_HALL_TITLE_SPRITE');
    sprite.spriteFrame = await load(plate, cc.SpriteFrame);
  }
  hall.setPosition(0, LOBBY_Y);
  screen.addChild(hall);
  setupHall?.(hall);
  hall.active = true;

  const clips = await Promise.all([load(inAnimation, cc.AnimationClip), load(idleAnimation, cc.AnimationClip)]);
  playHall(hall, clips);
  diagnostics.animationPlaying = true;
  diagnostics.animationRoot = 'LobbyHall/All';
  diagnostics.animationNames = clips.map(({ name }) => name);
  placePicture(screen, 'OriginalLoadingLogo', await load(logo, cc.SpriteFrame), LOGO.box, LOGO.at);

  diagnostics.ready = true;
  diagnostics.dpr = window.devicePixelRatio || 1;
  diagnostics.viewport = { width: window.innerWidth, height: window.innerHeight };
  showStatus('Ombrel JACKPOT · 原版选场美术预览（尚未开放游戏，不连接账户）');
  // Goes out before the caller gets the preview, so listeners still see the mode set at the start.
  // The detail is the live object, not a copy.
  window.dispatchEvent(new CustomEvent('mirror7011.preview.ready', { detail: diagnostics }));
  return { diagnostics, dispose };
}

/** The cards come in, and then go on moving. */
function playHall(hall: Node, [enter, idle]: readonly [Clip, Clip]): void {
  const root = hall.getChildByName('All') ?? fail('MIRROR7011_ORIGINAL_ANIMATION_ROOT_MISSING');
  const animation = root.getComponent(cc.Animation) ?? root.addComponent(cc.Animation);
  // The sanitizing switches off an animation whose clips carry events, and this may be one of
  // them.
  animation.enabled = true;
  for (const clip of [enter, idle]) animation.addClip(clip);
  const { FINISHED } = cc.Animation.EventType;
  const goOn = () => {
    // Heard once, or the end of the idle clip would start it again.
    animation.off(FINISHED, goOn);
    animation.play(idle.name);
  };
  animation.on(FINISHED, goOn);
  animation.play(enter.name);
}

/** As large as fits into the box. */
function placePicture(
  screen: Node,
  name: string,
  frame: Picture,
  box: { readonly width: number; readonly height: number },
  at?: Point,
): void {
  // A frame whose original width is 0 is measured by its rect.
  const { width, height } = frame.originalSize.width ? frame.originalSize : frame.rect;
  // The smaller ratio wins, so the picture keeps its shape and neither side leaves the box: 1000
  // by 200 in the logo's 500 by 140 gives min(0.5, 0.7) = 0.5, hence 500 by 100.
  const scale = Math.min(box.width / width, box.height / height);
  addPicture(screen, name, frame, at, [width * scale, height * scale]);
}

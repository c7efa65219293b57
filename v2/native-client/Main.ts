/*
 * Starts the app in its shell and joins the login screen to the hall. main2 picks the platform,
 * puts the platform's own loading, sound and network in place, starts the stage and hands over to
 * openLogin. There the rules and the hall live in variables that the app object, the session's end
 * and the login callback share. While the hall stands the login layer is hidden, not removed, so
 * the way back only shows it again.
 */
import { hostStorage, isHidden } from '../../client/src/platform/RuntimeHost';
import { fishingAudio } from '../../client/src/sound/FishingOriginalAudio';
import { LoginArtwork } from '../../client/src/ui/LoginArtwork';
import { DESIGN } from '../../client/src/ui/ViewportGeometry';
import { assets, provideChineseFont, SceneNode, startStage } from '../../engine/index';
import { APP_HALL_ASSETS } from '../client/hall/hall-assets';
import { pagePlatform } from '../client/keel/platform';
import { usePackageAccess } from '../client/pym/art/package-access';
import { createNativeAccountView } from './account/NativeAccountView';
import { nativeRememberedLogin } from './account/remembered-login';
import { NOT_REMEMBERED } from './account/texts';
import { placeLogo, standUpright } from './account/upright';
import type { App } from './app';
import { BUILD } from './build';
import { NativeRules } from './dialogs/NativeRules';
import { hasEmbeddedGames } from './files/embedded-games';
import { installLocalAssetLoader } from './files/NativeAssetFiles';
import { loadPymMeta } from './files/package-files';
import { subgameAssetCacheKey, subgameUrl } from './files/SceneAssets';
import { NativeHall } from './hall/NativeHall';
import { installLocalAudio } from './platform/NativeLocalAudio';
import { installNativeRoomGlobals } from './platform/NativeRuntime';
import { installNativeViewport } from './platform/NativeViewport';
import { remembered } from './platform/remembered';
import { sealedCredentials } from './platform/sealed-credentials';
import { windowsPlatform } from './platform/WindowsPlatform';
import { CurrentV2 } from './session/CurrentV2';
import { nativeResourceBridge } from './session/game-cache';
import { nativeShell, type ClassBridge } from './shell/native-shell';
import { installNativeHttp } from './transport/http-channel';
import { friendly } from './texts';
import { nativeSocket, requestJson } from './transport/NativeTransport';

/** What the shell's runtime lacked when it started, for whoever reads a device's log. */
interface RuntimeReport {
  __tidewynPolyfilled?: readonly string[];
  __tidewynMissingBuiltins?: readonly string[];
}

/** Starts the app inside the shell. Ends when the login screen stands. */
export async function main2(): Promise<void> {
  // The choice made here returns below: HTTP and local audio are installed through the platform
  // only when it is not Windows.
  const platform = BUILD.isWindows ? windowsPlatform(remembered(hostStorage, sealedCredentials)) : nativeShell();
  // The defaults let the log show empty lists when the runtime left no report.
  const { __tidewynPolyfilled = [], __tidewynMissingBuiltins = [] } = globalThis as RuntimeReport;
  console.log('[tidewyn] runtime polyfills', __tidewynPolyfilled, 'other missing builtins', __tidewynMissingBuiltins);
  BUILD.embeddedSubgames = hasEmbeddedGames();
  // One bridge serves both the random bytes here and the session below.
  const cache = nativeResourceBridge(platform);
  installNativeRoomGlobals(cache.randomBytes);
  if (!BUILD.isWindows) installNativeHttp(platform);
  // Changes the shared object in place, so modules that have already imported pagePlatform see the
  // new functions too.
  Object.assign(pagePlatform, { fetch: requestJson, isHidden });

  const stage = await startStage({ orientation: 'landscape', background: '#083553' });
  // Loader, package access and font are set before openLogin builds the first screen.
  installLocalAssetLoader(assets);
  if (!BUILD.isWindows) installLocalAudio(platform);
  usePackageAccess({ url: subgameUrl, cacheKey: subgameAssetCacheKey, meta: loadPymMeta });
  provideChineseFont();
  const root = stage.root.add(new SceneNode('design').size(DESIGN.width, DESIGN.height));
  installNativeViewport(root, platform);
  openLogin(root, new CurrentV2(cache, requestJson, nativeSocket), platform);
  console.log('Tidewyn Native login screen initialized');
}

/** Shows the login screen, and from there the whole app. */
export function openLogin(root: SceneNode, session: CurrentV2, platform: ClassBridge): void {
  const layer = root.add(new SceneNode('native-login').size(DESIGN.width, DESIGN.height));
  standUpright(layer);
  new LoginArtwork(layer, placeLogo);
  let rules: NativeRules | undefined;
  let hall: NativeHall | undefined;
  const app: App = {
    root,
    session,
    openRules(parent, onClose) {
      // While the rules are open a second call builds nothing, and its parent and onClose are not
      // used.
      rules ??= new NativeRules(
        parent,
        () => session.loadRulesCatalog(),
        () => {
          // Cleared so that the next openRules builds a new dialog.
          rules = undefined;
          onClose?.();
        },
      );
    },
    closeRules() {
      rules?.dispose();
      rules = undefined;
    },
    async showLogin() {
      // `account` is declared further down, so this may run only after openLogin has got that far;
      // earlier it would throw. The layer appears once the switch is done.
      await account.switchAccount();
      layer.visible = true;
    },
  };
  session.onEnded = () => {
    // No hall exists before the first login.
    hall?.leave();
    layer.visible = true;
    account.tell(friendly('AUTH_REQUIRED'));
  };
  const lastLogin = nativeRememberedLogin(platform);
  const login = async (name: string, password: string, remember: boolean) => {
    // A device lets only the player's own press begin the sound, and the hall opens with music.
    fishingAudio.unlock();
    // Login and hall assets load side by side. If either fails, the rest is skipped: no password
    // is saved, no hall is built, and the login layer stays in view.
    const [data] = await Promise.all([session.login(name, password), assets.load(APP_HALL_ASSETS)]);
    // Saves only when the player asked for it. The notice thus appears in one case: `remember` was
    // set and the save did not succeed.
    const isKept = !remember || (await lastLogin.save(name, password));
    hall = new NativeHall(app, data, isKept ? '' : NOT_REMEMBERED);
    // Comes last, so an error while the hall is built leaves the login screen visible.
    layer.visible = false;
  };
  // The rules open through `app`, so this button and other callers share the one dialog.
  const account = createNativeAccountView(
    layer,
    { login, register: (request) => session.register(request), rules: () => app.openRules(root) },
    lastLogin,
  );
}

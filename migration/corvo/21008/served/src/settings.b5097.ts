/*
 * Describes the build and leaves the result on the page as `_CCSettings`, which has to be there
 * before the start is called.
 */
import { CORVO_BUNDLES } from '../../../../../v2/src/mirror-corvo/art';

/** How the game is built. Its start takes this off the page. */
export interface BuildSettings {
  readonly platform: string;
  readonly groupList: readonly string[];
  readonly collisionMatrix: readonly (readonly boolean[])[];
  /**
   * When true, "resources" is opened together with "internal", before "main".
   */
  readonly hasResourcesBundle: boolean;
  readonly hasStartSceneBundle: boolean;
  readonly remoteBundles: readonly string[];
  readonly subpackages: readonly string[];
  readonly launchScene: string;
  readonly orientation: string;
  /** Plain scripts that the game needs, from "src/". */
  readonly jsList: readonly string[];
  /**
   * Versions by bundle, handed to the asset manager as they are.
   */
  readonly bundleVers: Readonly<Record<string, string>>;
  /**
   * Only true shows the frame rate; left out, it counts as false.
   */
  readonly debug?: boolean;
}

const settings: BuildSettings = {
  platform: 'web-mobile',
  groupList: ['3D', '2D'],
  collisionMatrix: [
    [false, true, true, false, true, true],
    [true, false, false],
  ],
  hasResourcesBundle: true,
  hasStartSceneBundle: false,
  remoteBundles: [],
  subpackages: [],
  launchScene: 'db://assets/scene/Loading.fire',
  orientation: 'landscape',
  jsList: ['assets/script/libs/plugins/gsx.1.0.js'],
  bundleVers: CORVO_BUNDLES,
};

Object.assign(globalThis, { _CCSettings: settings });

/*
 * Serves disguised packages of three games from memory and checks that the client still finds its
 * art in them. The outer beforeAll builds the content, runs each package through disguisePym and
 * replaces the source of the assets. The inner one then loads one game's lobby art, pack, controls
 * and money view. Calls such as activePack and dragonBackground take no game, so the tests rely on
 * their own block's pack being the one loaded last.
 */
import path from 'node:path';
import { beforeAll, describe, expect, test } from 'vitest';
import { makeContent } from '../../content/main';
import { assets, SceneNode } from '../../engine/index';
import { sourcePack } from '../../v2/src/numeric/source-packs';
import { isPymFree, isPymPaid, pymWeaponTypes } from '../../v2/src/pym/weapons';
import type { PymMode } from '../../v2/src/records/pym';
import {
  createDragonFish,
  dragonBackground,
  dragonSourceFigure,
  loadSourcePack,
  packPose,
  tickDragon7001,
  usePackageAccess,
} from '../../v2/client/pym/art';
import { activePack } from '../../v2/client/pym/art/active-pack';
import { dragonImage } from '../../v2/client/pym/art/images';
import { plainPackages } from '../../v2/client/pym/art/plain-packages';
import { blankPictures } from '../../v2/client/pym/art/testing/tiny-packs';
import { pymNativeNets } from '../../v2/client/pym/cannons/nets';
import { PymNativeCannon } from '../../v2/client/pym/cannons/PymNativeCannon';
import { pymNativeProjectile, pymNativeSpecialProjectile } from '../../v2/client/pym/cannons/projectiles';
import { loadPymNativeCannonControls } from '../../v2/client/pym/controls';
import { preparePymTierLobbyAssets } from '../../v2/client/pym/lobby/lobby-art';
import { PymOriginalMenu } from '../../v2/client/pym/menu/PymOriginalMenu';
import { loadPymMoneyView } from '../../v2/client/pym/money';
import { pymNativeSpecialCannon } from '../../v2/client/pym/weapons/PymNativeSpecialCannon';
import { readPackage } from './package-files';
import { disguisePym } from './pym';

const GAMES = [7001, 7003, 7004] as const;
const MODES: readonly PymMode[] = ['normal', 'auto', 'lock'];
const BETS = [1, 2, 3, 4, 5, 6];
/** The help loads its own, and nobody asks for the others by these names. */
const NOT_IN_ROOM = /^(?:Battle_Help_|Onggyr_HV_Rkgentha)/;

beforeAll(async () => {
  await makeContent('packs');
  blankPictures();
  const packages = new Map(
    GAMES.map((game) => {
      const folder = path.resolve(import.meta.dirname, `../../dist/assets/games/${game}`);
      // The key is a string because the source below cuts the game out of a URL and looks it up as
      // text.
      return [String(game), disguisePym(readPackage(folder))];
    }),
  );
  assets.source = {
    async bytes(url) {
      // For "disguised:7001/dragon7001/meta.json" this gives the game "7001" and the file
      // "dragon7001/meta.json". A path that the package lacks throws with its whole URL, so a name
      // that went astray can be read from the error.
      const [, game, file] = /^disguised:(\d+)\/(.*)$/.exec(url)!;
      const bytes = packages.get(game!)!.get(file!);
      if (!bytes) throw new Error(`MISSING ${url}`);
      // Copies the bytes first: a Node buffer may be a view into a larger pool, and its own buffer
      // would then hold more than the file. The copy also keeps the map's bytes out of the
      // caller's hands.
      return new Uint8Array(bytes).buffer;
    },
  };
  // The prefix has to agree with the pattern in the source above, or no request would be
  // understood.
  usePackageAccess(plainPackages('disguised:'));
}, 600_000);

const isSeen = (node: SceneNode): boolean => node.bounds().width > 0;

describe.each(GAMES)('a package of %i with names of its own', (game) => {
  beforeAll(async () => {
    await preparePymTierLobbyAssets(game);
    await loadSourcePack(game);
    await Promise.all([loadPymNativeCannonControls(game), loadPymMoneyView(game)]);
  });

  test('has every picture that a room shows', () => {
    const pictures = activePack().meta.sheets.flatMap(({ keys }) => keys);
    // Compares the names that are left over, not a count, so that a failure lists the pictures
    // without an image.
    expect(pictures.filter((name) => !dragonImage(name) && !NOT_IN_ROOM.test(name))).toEqual([]);
  });

  test('shows its sea and every fish in it', () => {
    expect(dragonBackground(1)).toBeDefined();
    const unseen = sourcePack(game).symbols.filter(({ key }) => {
      const node = new SceneNode(key);
      const fish = createDragonFish(key, node)!;
      const pose = { ...packPose(key, { x: 0, y: 0 }, { x: 1, y: 0 }, 1), animationTimeSeconds: 1 };
      fish.draw(1, pose, undefined, 1000);
      tickDragon7001(0.01);
      // The figure must be drawn and ticked before its bounds are read. A fish that shows nothing
      // is reported at once, and only a visible one is asked to die, which must give an exact
      // result.
      return !isSeen(node) || !fish.die().exact;
    });
    expect(unseen.map(({ name }) => name)).toEqual([]);
  });

  test.each(MODES)('has cannons, shots and nets for all bets in the mode "%s"', (mode) => {
    for (const power of BETS) {
      const state = { power, powers: BETS, mode };
      const cannon = new PymNativeCannon(game, new SceneNode(), state);
      const shown = [
        cannon.root,
        pymNativeProjectile(game, state).node,
        ...pymNativeNets(game, state).map((net) => net.node),
      ];
      tickDragon7001(0.05);
      // Three values are expected for the cannon, the shot and the nets together, so this also
      // demands exactly one net for each bet and mode.
      expect(shown.map(isSeen)).toEqual([true, true, true]);
    }
  });

  test('has its special cannons with their shots', () => {
    for (const type of pymWeaponTypes(game).filter((each) => isPymFree(game, each) || isPymPaid(game, each))) {
      const { body, fort } = pymNativeSpecialCannon(game, type)!;
      const shown = [dragonSourceFigure(body, fort.idleLabelName).node, pymNativeSpecialProjectile(type).node];
      tickDragon7001(0.05);
      // The type stands in both lists just to name the weapon when the comparison fails.
      expect([type, ...shown.map(isSeen)]).toEqual([type, true, true]);
    }
  });

  test('has a menu that leads out', () => {
    const menu = new PymOriginalMenu(new SceneNode(), game, {
      stopFire() {},
      async onExit() {},
      onHelp() {},
      onError: (error) => expect(error).toBeUndefined(),
    });
    expect(menu.leadsOut).toBe(true);
  });
});

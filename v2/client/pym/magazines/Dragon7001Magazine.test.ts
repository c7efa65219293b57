/*
 * Runs the magazine display against small fake packs and checks which board is up after a change
 * of pack, type or count. The setup lets packs share one set of board files. Each case first shows
 * a 7001 magazine, then loads its own pack and updates again, so a leftover board would be
 * noticed.
 */
import { beforeAll, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { loadSourcePack, packageAccess, usePackageAccess } from '../art';
import { FIGURE_ATLAS, figureFile } from '../art/testing/figure';
import { TinyPacks } from '../art/testing/tiny-packs';
import { Dragon7001Magazine } from './Dragon7001Magazine';

const BOARDS = ['BazookaBoard_L1', 'BazookaBoard_L2', 'MegaDrillBullet', 'Free_Board_1', 'Free_Board_2'];
const FONTS = ['Battle_Symbol_200_FreeBullet_FNT_png', 'Battle_BazookaGun_FNT_png', 'Battle_Symbol_201_FNT_png'];

/** Gives every pack the boards of all. */
beforeAll(() => {
  const atlas = { tex_json: FIGURE_ATLAS.regions, tex_png: FIGURE_ATLAS.image };
  const skeleton = { ske_json: figureFile(BOARDS), ...atlas };
  const files = Object.fromEntries([
    ...Object.entries(skeleton).map(([kind, file]) => [`Battle_FishGun_${kind}`, file] as const),
    ...FONTS.map((name) => [name, FIGURE_ATLAS.image] as const),
  ]);
  new TinyPacks({ files }).install();
  const access = packageAccess();
  usePackageAccess({
    ...access,
    // Later spreads win: a pack's own entries override those borrowed from 7003, and the FishGun
    // skeleton is set last, so it points at the shared figure file in each pack.
    async meta(game) {
      const [own, { resources }] = await Promise.all([access.meta(game), access.meta(7003)]);
      const FishGun_ske_json = resources.Battle_FishGun_ske_json!;
      return { ...own, resources: { ...resources, ...own.resources, FishGun_ske_json } };
    },
  });
});

// Fixed weapons stop at their rounds, so 60 shots of type 2 show and 61 hide. Imported ones have
// no upper bound here, hence 999 passes, but zero hides them too.
test.each([
  { pack: 7001, type: 2, remaining: 60, skin: 'BazookaBoard_L2' },
  { pack: 7001, type: 2, remaining: 61, skin: undefined },
  { pack: 7001, type: 4, remaining: 50, skin: 'MegaDrillBullet' },
  { pack: 7001, type: 5, remaining: 1, skin: undefined },
  { pack: 7003, type: 5, remaining: 999, skin: 'Free_Board_1' },
  { pack: 7003, type: 4, remaining: 1, skin: undefined },
  { pack: 7004, type: 8, remaining: 20, skin: 'Free_Board_2' },
  { pack: 7004, type: 11, remaining: 20, skin: undefined },
  { pack: 7004, type: 8, remaining: 0, skin: undefined },
])('in $pack a magazine of type $type with $remaining shots shows $skin', async ({ pack, skin, ...magazine }) => {
  await loadSourcePack(7001);
  const display = new Dragon7001Magazine(new SceneNode());
  // Puts a board up first, so the hidden cases prove that it is taken down.
  display.update({ type: 1, remaining: 3 });
  await loadSourcePack(pack);
  display.update(magazine);
  const visible = skin !== undefined;
  expect(display.evidence()).toMatchObject({ visible, skin, remaining: visible ? magazine.remaining : 0 });
  // Counting children tells a removed board from one that is merely invisible.
  expect(display.root.children).toHaveLength(visible ? 1 : 0);
});

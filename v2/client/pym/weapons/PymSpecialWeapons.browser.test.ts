import { beforeAll, beforeEach, expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import type { Shooter, TableView } from '../../battle-driver/parts/part';
import type { ImpactBody, LaunchBody, TableMember } from '../../battle-driver/records';
import { loadSourcePack } from '../art';
import { FIGURE_ATLAS, figureFile } from '../art/testing/figure';
import { TinyPacks } from '../art/testing/tiny-packs';
import { PymSpecialWeapons } from './PymSpecialWeapons';

/**
 * Cannons are stamped with `Date.now()` when they arrive or leave, so the tick must lie well past
 * the real clock.
 */
const LATER = Date.now() + 60_000;
const MACHINE_CANNON = 5;
const FROST = 11;
const own = { seat: 0 } as TableMember;
const peer = { seat: 1 } as TableMember;
const other = { own: false, now: 0 } as Shooter;

let barrels: SceneNode[];
let field: SceneNode;
let paid: number;
let weapons: PymSpecialWeapons;

/** What stands on the two seats. */
const shown = () => {
  // Lets a replaced cannon finish leaving; until then its node would still be listed beside the
  // new one.
  weapons.tick(LATER);
  return barrels.map(({ children }) => children.flatMap(({ visible, name }) => (visible ? name : [])).join());
};
/**
 * `own` is recognised by identity, so a copy of it in the room would count as another player.
 */
const members = (...room: TableMember[]) => weapons.members({ room: { members: room }, own } as unknown as TableView);
const fires = (type: number) =>
  weapons.launch({ seat: 1, combat: { mechanic: { dragon7001: { type } } } } as LaunchBody, other);

beforeAll(async () => {
  const atlas = { tex_json: FIGURE_ATLAS.regions, tex_png: FIGURE_ATLAS.image };
  const skeletons = { Battle_FishGun: ['Free_Gun_1', 'Free_Gun_1_Hit'], 'Fish_GunSpecial@base': ['FRZ_Tiger'] };
  const files = Object.entries(skeletons).flatMap(([name, figures]) =>
    Object.entries({ ske_json: figureFile(figures), ...atlas }).map(([kind, file]) => [`${name}_${kind}`, file]),
  );
  new TinyPacks({ files: Object.fromEntries(files) }).install();
  await loadSourcePack(7003);
});

beforeEach(() => {
  paid = 0;
  field = new SceneNode();
  barrels = [new SceneNode(), new SceneNode()];
  const stations = new Map(
    barrels.map((barrel, seat) => [seat, { barrel, native: { root: barrel.add(new SceneNode('ordinary')) } }]),
  );
  weapons = new PymSpecialWeapons({ pymPack: 7003, pymMode: 'normal', field, stations }, () => paid);
});

test('a seat shows its free weapon while it has shots, then the paid cannon in use or the ordinary one', () => {
  const magazine = { type: MACHINE_CANNON, remaining: 1, power: 1, cannonId: '1' };
  members({ ...peer, magazine });
  expect(shown()).toEqual(['ordinary', 'Free_Gun_1']);
  paid = FROST;
  // The peer has no magazine now. Its seat still remembers type 5, but that is a free weapon, so
  // the ordinary cannon returns.
  members(own, peer);
  expect(shown()).toEqual(['FRZ_Tiger', 'ordinary']);
  weapons.clear();
  expect(shown()).toEqual(['ordinary', 'ordinary']);
});

test("another's paid cannon stays until he fires with the ordinary one", () => {
  fires(FROST);
  // This room state names no weapon for the peer; the 11 remembered from the launch keeps the
  // cannon up.
  members(own, peer);
  expect(shown()).toEqual(['ordinary', 'FRZ_Tiger']);
  fires(0);
  expect(shown()).toEqual(['ordinary', 'ordinary']);
});

test('a special shot bursts once where it ends', () => {
  // One shot touching two fish: the first impact plays the ending, the second is skipped.
  const impacts = ['a', 'a'].map((projectileId) => ({ x: 30, y: 40, projectileId }));
  const mechanic = { dragon7001: { type: MACHINE_CANNON }, endedProjectileIds: ['a'] };
  weapons.impact({ combat: { mechanic, impacts } } as unknown as ImpactBody, other);
  expect(field.children.map(({ name, x, y }) => ({ name, x, y }))).toEqual([{ name: 'Free_Gun_1_Hit', x: 30, y: 40 }]);
  weapons.tick(LATER);
  expect(field.children).toHaveLength(0);
});

/*
 * Checks the constant tables of looks, panels and clips against themselves and one another, so
 * that a name leading nowhere fails here and not on a screen. Three lists pair each table with a
 * label; `test.each` runs a shared check over a list, and the picture test at the end joins all
 * three. Most checks collect the offenders and compare them with an empty list, so a failure
 * prints the broken ids themselves. Tables are only read, so the tests can run in any order.
 */
import { expect, test } from 'vitest';
import { everyNode } from './build/nodes';
import { FISHING_CANNON_BODY_ART } from './effects/fishingCannonBodyArt';
import { FISHING_CAPTURE_ART } from './effects/fishingCaptureArt';
import { FISHING_J20_ART } from './effects/fishingJ20Art';
import { FISHING_MODE_ACTORS } from './effects/fishingModeActors';
import { FISHING_SCENE_FISH_ART } from './effects/fishingSceneFishArt';
import { FISHING_STANDARD_BULLET_ART } from './effects/fishingStandardBulletArt';
import { FISHING_WEAPON_EFFECT_ART_V2 } from './effects/fishingWeaponEffectArtV2';
import { FISHING_WEAPON_MOTION } from './effects/fishingWeaponMotion';
import { FISHING_HOST_ART } from './panels/fishingHostArt';
import { FISHING_ORIGINAL_HALL } from './hall/fishingOriginalHall';
import { FISHING_ORIGINAL_WEAPONS } from './weapons/fishingOriginalWeapons';
import { FISHING_PLAYER_UI } from './panels/fishingPlayerUi';
import { FISHING_PRESENTATION_POLISH_ART } from './effects/fishingPresentationPolishArt';
import { FISHING_WORLD_ANNOUNCEMENT_ART } from './effects/fishingWorldAnnouncementArt';
import type { OriginalLookTable, OriginalNodeSpec } from './records/look';
import type { RecoveredEffectClip, RecoveredMotionLibrary } from './records/motion';
import type { OriginalPanelTable } from './records/panel';
import type { RecoveredSpriteFrame, SpriteMap } from './records/sprite';

const looks: [string, OriginalLookTable][] = [
  ['hall', FISHING_ORIGINAL_HALL],
  ['weapon dialog', FISHING_ORIGINAL_WEAPONS],
];
const panelTables: [string, OriginalPanelTable][] = [
  ['player', FISHING_PLAYER_UI],
  ['host', FISHING_HOST_ART],
];
/**
 * Panel tables stand here too, because they carry `sprites` and `effects` like any motion library.
 * `cannonPoses` can be called above its declaration since function declarations are hoisted.
 */
const libraries: [string, RecoveredMotionLibrary][] = [
  ['weapon motion', FISHING_WEAPON_MOTION],
  ['standard bullet', FISHING_STANDARD_BULLET_ART],
  ['weapon effect', FISHING_WEAPON_EFFECT_ART_V2],
  ['rocket', FISHING_J20_ART],
  ['mode actor', FISHING_MODE_ACTORS],
  ['scene fish', FISHING_SCENE_FISH_ART],
  ['cannon body', cannonPoses()],
  ['capture', FISHING_CAPTURE_ART],
  ['world announcement', FISHING_WORLD_ANNOUNCEMENT_ART],
  ['presentation', FISHING_PRESENTATION_POLISH_ART],
  ['player panel', FISHING_PLAYER_UI],
  ['host panel', FISHING_HOST_ART],
];

/** The layers of a cannon's body as if each were a clip by itself. */
function cannonPoses(): RecoveredMotionLibrary {
  const { sprites, effects } = FISHING_CANNON_BODY_ART;
  const clips = Object.values(effects).flatMap(({ name, nodes, main, nested }) =>
    [main, ...nested].map(({ duration, speed, sample, tracks }, layer): [string, RecoveredEffectClip] => {
      // A track names its node by index, and its fields are laid over the rest pose. A node
      // without a track in this layer spreads `undefined`, which adds nothing, and so keeps its
      // pose.
      const moved = nodes.map((node, index) => ({ ...node, ...tracks.find((track) => track.node === index) }));
      // Layer 0 is the main clip and nested ones count from 1: a body `a` with two nested clips
      // gives `a:0`, `a:1` and `a:2`. Body names must differ, since `Object.fromEntries` keeps
      // only the last of equal keys.
      return [`${name}:${layer}`, { name, duration, speed, sample, nodes: moved }];
    }),
  );
  return { sprites, effects: Object.fromEntries(clips) };
}

const missing = (sprites: SpriteMap, ids: readonly string[]) => ids.filter((id) => !sprites[id]);

test.each(looks)('the %s look holds every picture, clip and node that it names', (_, look) => {
  for (const tree of Object.values(look.trees)) {
    const nodes = everyNode(tree);
    // Bindings and the player bar test find nodes by id, so a repeated id within one tree would
    // make them ambiguous. Different trees may use the same ids.
    expect(new Set(nodes.map(({ id }) => id)).size).toBe(nodes.length);
    expect(
      missing(
        look.sprites,
        nodes.flatMap(({ draw }) => draw.map(({ frame }) => frame)),
      ),
    ).toEqual([]);
    const clips = nodes.flatMap((node) => node.clips.map(({ id }) => id));
    expect(clips.filter((id) => !look.animations[id])).toEqual([]);
  }
  for (const [tree, records] of Object.entries(look.bindings)) {
    const ids = new Set(everyNode(look.trees[tree]!).map(({ id }) => id));
    // A bound value may be one reference or a list of them; the last `flat` brings both to one
    // level.
    const refs = records.flatMap((record) => Object.values(record)).flat();
    expect(refs.filter(({ __id__ }) => !ids.has(__id__))).toEqual([]);
  }
});

/** Where a node's anchor point lands, in its parent's space, when it is aligned to the parent's edges. */
function alignedPlace(node: OriginalNodeSpec, parent: OriginalNodeSpec): { x: number; y: number } {
  // Works with y upwards, from the parent's anchor point. The close button of the weapon dialog,
  // 65 wide in a parent of 1280 with both anchors in the middle, has a right edge distance of
  // 27.5: 640 - 27.5 - 32.5 = 580.
  const { _alignFlags: flags, ...edge } = node.widget!;
  // The node's own scale counts, as its parent sees the scaled box: 50 high at scale 0.6 takes 30.
  // The parent's scale does not, because the result is in the parent's space.
  const [width, height] = [node.w * node.sx, node.h * node.sy];
  const [left, bottom] = [-parent.w * parent.ax, -parent.h * parent.ay];
  const [right, top] = [left + parent.w, bottom + parent.h];
  let { x, y } = node;
  // Bits 8, 32 and 16 stand for left, right and horizontal centre; 1, 4 and 2 for top, bottom and
  // vertical centre. With both opposite edges set, left and top decide. An axis without a bit
  // keeps the node's own coordinate.
  if (flags & 8) x = left + edge._left + width * node.ax;
  else if (flags & 32) x = right - edge._right - width * (1 - node.ax);
  else if (flags & 16) x = (left + right) / 2 + edge._horizontalCenter + width * (node.ax - 0.5);
  if (flags & 1) y = top - edge._top - height * (1 - node.ay);
  else if (flags & 4) y = bottom + edge._bottom + height * node.ay;
  else if (flags & 2) y = (top + bottom) / 2 + edge._verticalCenter + height * (node.ay - 0.5);
  return { x, y };
}

test.each(looks)('aligned nodes of the %s look already stand at their edges', (_, look) => {
  for (const parent of Object.values(look.trees).flatMap(everyNode)) {
    // Only children are checked, so edges on the root of a tree are not compared with anything.
    for (const node of parent.children.filter(({ widget }) => widget)) {
      const { x, y } = alignedPlace(node, parent);
      // One digit of `closeTo` allows a difference below 0.05. The name is in both lists just so
      // that a failure tells which node has moved.
      expect([node.name, x, y]).toEqual([node.name, expect.closeTo(node.x, 1), expect.closeTo(node.y, 1)]);
    }
  }
});

test('the player bar keeps the name, the coins and the way to the profile when the rest is hidden', () => {
  const hidden = new Set([3, 6, 11, 17, 53, 59]);
  // Hiding a node drops its whole subtree. Node 63 is not in the set, yet its label 65 is gone
  // from the shown labels, because a node above it is hidden.
  const shown = (node: OriginalNodeSpec): OriginalNodeSpec[] =>
    hidden.has(node.id) ? [] : [node, ...node.children.flatMap(shown)];
  const bar = FISHING_ORIGINAL_HALL.trees.top;
  expect(everyNode(bar).flatMap(({ id, label }) => (label ? [[id, label.id]] : []))).toEqual([
    [11, 12],
    [33, 34],
    [46, 47],
    [63, 65],
  ]);
  // Proves that each hidden id occurs in the tree. An id that had gone would otherwise hide
  // nothing without notice.
  expect(everyNode(bar).filter(({ id }) => hidden.has(id))).toHaveLength(hidden.size);
  expect(shown(bar).flatMap(({ label }) => label?.id ?? [])).toEqual([34, 47]);
  expect(shown(bar).flatMap(({ events }) => events.map(({ handler }) => handler))).toEqual([
    'go2PlayerInfo',
    'go2StoreGold',
  ]);
});

test.each(panelTables)('the %s panels list parents first and hold everything that they name', (_, table) => {
  for (const { root, nodes, clips, bindings = {} } of Object.values(table.panels)) {
    const ids = nodes.map(({ id }) => id);
    // Lists the nodes whose parent has not come before them. Only the root may be left, so a child
    // placed ahead of its parent or a second root fails.
    expect(nodes.filter(({ parent }, index) => !ids.slice(0, index).includes(parent)).map(({ id }) => id)).toEqual([
      root,
    ]);
    expect(
      missing(
        table.sprites,
        nodes.flatMap(({ frame }) => frame ?? []),
      ),
    ).toEqual([]);
    expect(Object.values(bindings).filter((id) => !ids.includes(id))).toEqual([]);
    // A panel clip needs both ends: its key among the table's effects, and its node within the
    // same panel.
    expect(Object.values(clips).filter(({ key, node }) => !table.effects[key] || !ids.includes(node))).toEqual([]);
  }
});

test.each(libraries)('the %s clips can be played', (_, { sprites, effects }) => {
  for (const clip of Object.values(effects)) {
    clip.nodes.forEach((node, index) => {
      // The parent's index must be lower than the node's own, which rules out cycles and lets one
      // forward pass place all nodes. An absent parent counts as -1, so it passes even for index
      // 0.
      expect(node.parent ?? -1).toBeLessThan(index);
      // An absent initial frame becomes an empty list, which `flat` removes, so it is not looked
      // up.
      expect(missing(sprites, [node.initialFrame ?? [], node.frames.map(({ frame }) => frame)].flat())).toEqual([]);
      const tracks = Object.values(node.props).map((keys) => keys.map(({ frame }: { frame: number }) => frame));
      for (const times of [...tracks, node.frames.map(({ at }) => at)]) {
        // `toSorted` sorts a copy and leaves the shared table alone. Equal times pass, so two keys
        // may share a moment.
        expect(times).toEqual(times.toSorted((a: number, b: number) => a - b));
        // The small margin takes up rounding in computed key times. An empty track counts as 0 and
        // passes.
        expect(times.at(-1) ?? 0).toBeLessThanOrEqual(clip.duration + 1e-9);
      }
    });
  }
});

test('an id means one picture in every table, and no two pictures of an image overlap', () => {
  const frames = [...looks, ...panelTables, ...libraries].flatMap(([, { sprites }]) => Object.values(sprites));
  const byId = new Map<string, RecoveredSpriteFrame>();
  for (const frame of frames) {
    // The first record of an id is compared with itself; later ones must agree with the one before
    // in name and size.
    const { name, width, height } = byId.get(frame.uuid) ?? frame;
    expect(frame).toMatchObject({ name, width, height });
    byId.set(frame.uuid, frame);
  }
  const areas = Array.from(byId.values(), ({ name, url, x, y, width, height, rotated }) => {
    // A rotated picture of 100 x 40 covers 40 across and 100 down in the image.
    const [across, down] = rotated ? [height, width] : [width, height];
    return { name, url, x, y, right: x + across, bottom: y + down };
  });
  // `other > index` takes each pair once and no picture with itself. The strict comparisons let
  // neighbours touch: one ending at x 40 and one starting there do not overlap.
  const overlaps = areas.filter((a, index) =>
    areas.some(
      (b, other) =>
        other > index && a.url === b.url && a.x < b.right && b.x < a.right && a.y < b.bottom && b.y < a.bottom,
    ),
  );
  expect(overlaps).toEqual([]);
});

test('the boss arrival and the tides name pictures and clips that exist', () => {
  const { sprites, effects, tides, bosses, boss } = FISHING_WORLD_ANNOUNCEMENT_ART;
  expect(missing(sprites, [...Object.values(bosses), boss.box.frame, boss.coming.frame])).toEqual([]);
  expect(Object.values(tides).filter((key) => !effects[key])).toEqual([]);
});

test('cannons and fish name clips that exist, and every track moves a node', () => {
  const { weapons, effects } = FISHING_CANNON_BODY_ART;
  const bodies = Object.values(weapons).flatMap((binding) => Object.values(binding));
  expect(bodies.filter((key) => !effects[key])).toEqual([]);
  for (const { nodes, main, nested } of Object.values(effects)) {
    // Tracks point to nodes by position in the list, so removing or reordering nodes means
    // renumbering the tracks.
    const moved = [main, ...nested].flatMap(({ tracks }) => tracks.map(({ node }) => node));
    expect(moved.filter((index) => !nodes[index])).toEqual([]);
  }
  for (const library of [FISHING_WEAPON_MOTION, FISHING_STANDARD_BULLET_ART]) {
    const named = Object.values(library.weapons).flatMap(({ stand, attack, bullet, net }) => [
      stand,
      attack,
      bullet,
      net,
    ]);
    // A cannon may leave out any of these clips; only a key that is given has to exist.
    expect(named.filter((key) => key !== undefined && !library.effects[key])).toEqual([]);
  }
  for (const { fish, effects: clips } of [FISHING_MODE_ACTORS, FISHING_SCENE_FISH_ART]) {
    expect(Object.values(fish).filter(({ effect }) => !clips[effect])).toEqual([]);
  }
});

/*
 * Builds a small dragon package in memory, opens it as the real source does, and checks which bone
 * and axis the spray gets. The two cases differ in the nodes that carry the particle systems.
 */
import { expect, test } from 'vitest';
import {
  BundleWriter,
  component,
  modelNode,
  solidParticles,
  type AssetObject,
} from '../../../../../src/packages/write';
import { PELKO_BOSS, PELKO_FISH } from '../../../../../src/vosk/pelko-art/fish';
import { blankPng, useBundles } from '../../../../kit/testing/plain-package';
import { VoskSourceArt } from '../../package/VoskSourceArt';
import { preparePelkoDragonSpray } from './emitters';

/**
 * Nests from the last name outwards: `CoinBorn`, `fx` gives `CoinBorn` holding `fx`, which holds
 * the sprays.
 */
const carried = (names: readonly string[], carries: readonly AssetObject[]): AssetObject[] =>
  names.reduceRight((children, name) => [modelNode(name, { children })], [...carries]);

test.each([
  {
    why: 'its own bone, wherever the coins hang',
    carriers: ['CoinBorn', 'fx'],
    bone: /CATRigTail6\/CoinBorn$/,
    axis: 1,
  },
  { why: 'what carries the coins, in a dragon without it', carriers: ['Tail', 'Tip'], bone: /^Tail\/Tip$/, axis: 0 },
])('the dragon’s gold flies from $why', async ({ carriers, bone, axis }) => {
  const bundle = new BundleWriter('GameResources');
  const picture = bundle.image('coins', blankPng(8, 8));
  const sprays = ['particleCoin', 'particleIngot'].map((name) => {
    const particles = solidParticles({ picture, rate: 26, life: 1, size: 54, speed: 500, gravity: 60, tiles: [3, 2] });
    return modelNode(name, { components: [particles] });
  });
  // The skeleton component marks where the path to the carrier begins. Without it the search would
  // run past the root and fall back to the fixed coin bone, so the second case would fail with
  // axis 1.
  const components = [component('cc.SkeletalAnimation', { clips: [] })];
  const dragon = modelNode('dragon', { components, children: carried(carriers, sprays) });
  bundle.prefab(PELKO_FISH[PELKO_BOSS]!.prefab, dragon);
  useBundles({ 'vosk/38003/remote/GameResources': bundle });
  const spray = await preparePelkoDragonSpray(await VoskSourceArt.open(38003));
  expect(spray).toMatchObject({ bone: expect.stringMatching(bone), axis });
});

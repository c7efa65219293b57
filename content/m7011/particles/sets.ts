/*
 * Turns descriptions of bursts into prefabs, grouped by the bundle that will hold them. `burst`
 * asks for the layers of a look, keeps as many as wanted and hangs each on a numbered node of its
 * own under one root. The paths of paid nets and hammer blows are exported so that the room's
 * description can point to the same prefabs.
 */
import { MIRROR7011_ASSETS, MIRROR7011_EMITTERS } from '../../../v2/src/mirror7011/art';
import { solidParticles, type AssetObject, type SolidParticles } from '../../../v2/src/packages/write';
import type { Find } from '../../hosted/bundle/find';
import type { AssetRow, Row } from '../../hosted/bundle/rows';
import { plain } from '../build/nodes';
import { DEEP } from '../look';
import { layers, type BurstLook } from './bursts';

/**
 * Numbers start at 1, so the first emitter sits on Burst_1. Clips that switch emitters by name
 * depend on this numbering.
 */
const emitterNodes = (emitters: readonly SolidParticles[], name = 'Burst'): AssetObject[] =>
  emitters.map((look, i) => plain(`${name}_${i + 1}`, { components: [solidParticles(look)] }));

/** So many layers of a burst as readers expect. One that hangs on a fish waits until the fish's clips play it. */
export const burst = (path: string, count: number, look: BurstLook, waits = false): AssetRow => ({
  path,
  type: 'cc.Prefab',
  write(writer, find: Find) {
    // The count cuts from the end: with 1, just the first layer stays. If there are fewer layers
    // than asked for, the prefab simply has fewer nodes.
    const emitters = layers(find, look).slice(0, count);
    // `playOnLoad` comes after the spread, so it wins over whatever a layer says.
    const children = emitterNodes(emitters.map((each) => ({ ...each, playOnLoad: !waits })));
    return writer.prefab(path, plain(path.slice(path.lastIndexOf('/') + 1), { children }));
  },
});

const { gold, light, ember, violet } = DEEP;

/**
 * The keys are cannon types: the room's description spreads this map into its table of nets by
 * type.
 */
export const PAID_NETS = {
  11: 'battle/3d/prefab/Net/Net_11',
  12: 'battle/3d/prefab/Net/Net_12',
} as const;
export const HAMMER_BLOWS = {
  plain: 'battle/3d/prefab/FX/CrabHansUp',
  critical: 'battle/3d/prefab/FX/CrabHansUpCrt',
} as const;
/** The shell's own, whose emitters its clips switch by their names. */
export const SHELL_HIT = '3d/prefab/FX/Symbol_101_Hit_FX';

export const BATTLE_SETS: readonly Row[] = [
  burst(PAID_NETS[11], MIRROR7011_EMITTERS.tigerNet, { colour: '#ff9a2a', warm: gold, size: 62 }),
  burst(PAID_NETS[12], MIRROR7011_EMITTERS.dragonNet, { colour: '#ff4a3a', warm: gold, size: 80 }),
  burst(HAMMER_BLOWS.plain, MIRROR7011_EMITTERS.hammer, { colour: light, warm: '#c8f8ff', size: 90 }),
  burst(HAMMER_BLOWS.critical, MIRROR7011_EMITTERS.hammerCritical, { colour: violet, warm: gold, size: 110 }),
  burst(SHELL_HIT, MIRROR7011_EMITTERS.shellHit, { colour: gold, warm: '#fff0b0', size: 70 }, true),
];

export const BONUS1_SETS: readonly Row[] = [
  burst(MIRROR7011_ASSETS.ombrelHit.path, 1, { colour: ember, warm: gold, size: 200 }, true),
  burst(MIRROR7011_ASSETS.launcherWin.path, MIRROR7011_EMITTERS.launcherWin, { colour: light, warm: gold, size: 90 }),
  burst(MIRROR7011_ASSETS.launcherHit.path, MIRROR7011_EMITTERS.launcherHit, { colour: light, warm: light, size: 50 }),
];

export const BONUS2_SETS: readonly Row[] = [
  burst(MIRROR7011_ASSETS.goldDeath.path, MIRROR7011_EMITTERS.goldDeath, { colour: gold, warm: '#fff0b0', size: 150 }),
];

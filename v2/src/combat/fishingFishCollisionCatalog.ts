/*
 * Builds, once while the module loads, a catalogue of circle colliders, animation clips and
 * settings by fish key. Three fish tables are joined into one list, and each of its rows yields an
 * estimated prefab row. Measured rows replace the estimates of the same type, and both kinds go
 * through one builder. The same list yields the aliases, whose `countType` is the key into the
 * prefabs.
 */
import combatFish from '../../config/combat-fish.json';
import fish from '../../config/first-generation-fish.json';
import measured from '../../config/fish-collision.json';
import sceneFish from '../../config/scene-fish.json';
import type { FishClip, FishCollisionAlias, FishCollisionPrefab } from '../records/fish-collision';

interface PrefabRow {
  type: number;
  frame?: string;
  draw: number[];
  /**
   * Fractions of the picture, x then y: the estimates put 0.5, 0.5 for its middle.
   */
  anchor: number[];
  trimmed: boolean;
  /**
   * Place of the click node relative to the fish node; left out, it is 0, 0.
   */
  click?: number[];
  /** x, y and radius. */
  circles: number[][];
  /** Speed of the swimming clip. */
  pace: number;
  /**
   * Must be a key of `DEATHS`. Without it the prefab has its swimming clip alone.
   */
  death?: string;
}

/** A dying fish spins once while it shrinks or bursts. */
const DEATHS: Readonly<Record<string, { to: number; speed: number }>> = {
  dead_01: { to: 0.5, speed: 0.5 },
  dead_02: { to: 3, speed: 0.3 },
};

/**
 * Throws for a name that `DEATHS` lacks, and so stops the module from loading.
 */
function deathClip(name: string): FishClip {
  const { to, speed } = DEATHS[name]!;
  // The second key is at about 0.208, just inside the clip's duration of 0.21.
  const keys = (from: number, value: number) => [
    { frame: 0, value: from },
    { frame: 5 / 24, value },
  ];
  const props = { scaleX: keys(1, to), scaleY: keys(1, to), rotation: keys(0, 359) };
  return { duration: 0.21, speed, tracks: [{ node: 0, props }] };
}

function prefab({ type, frame, draw, anchor, trimmed, click = [0, 0], circles, pace, death }: PrefabRow) {
  // Type 7 gives "007", hence `fish_007` and `007_move`; longer numbers stay whole.
  const number = String(type).padStart(3, '0');
  const swim = `${number}_move`;
  const clips: Record<string, FishClip> = { [swim]: { duration: 0.25, speed: pace, tracks: [] } };
  if (death) clips[death] = deathClip(death);
  return {
    countType: type,
    sourcePrefab: `resources/game/prefab_fishing/fish_${number}.prefab`,
    drawWidth: draw[0]!,
    drawHeight: draw[1]!,
    anchorX: anchor[0]!,
    anchorY: anchor[1]!,
    trimmed,
    ...(frame && { renderFrame: { name: frame } }),
    nodes: [
      { name: `fish_${number}`, parent: -1, x: 519, y: -252, scaleX: 1, scaleY: 1 },
      { name: 'click', parent: 0, x: click[0]!, y: click[1]!, scaleX: 1, scaleY: 1 },
    ],
    colliders: circles.map(([x, y, radius]) => ({
      node: 0,
      enabled: true,
      offset: { x: x!, y: y! },
      kind: 'circle' as const,
      radius: radius!,
    })),
    animations: [{ node: 0, defaultClip: swim, firstClip: swim, clips }],
    excluded: false,
  } satisfies FishCollisionPrefab;
}

/** Where several rows speak of one fish or prefab, the last counts. */
const allFish = [...sceneFish, ...combatFish.map((row) => ({ ...row, scale: 1 })), ...fish];

/** Fish whose prefabs nobody has measured get one circle in the middle of their picture. */
const estimated = ({ sourceFishId, width, height }: (typeof allFish)[number]): PrefabRow => ({
  type: sourceFishId,
  draw: [width, height],
  anchor: [0.5, 0.5],
  trimmed: true,
  circles: [[0, 0, Math.round(Math.min(width, height) * 0.4)]],
  pace: 0.3,
  death: 'dead_01',
});

/**
 * A map keeps the last entry of a key, so the measured rows must come after the estimates. An
 * estimate for a picture of 100 by 60 has a circle of radius 24, from the shorter side.
 */
const prefabs = new Map<number, FishCollisionPrefab>(
  [...allFish.map(estimated), ...measured].map((row) => [row.type, prefab(row)]),
);

/** Small fish on the slots of the big one that carries them. */
const carries = (key: string, count: number, scale: number): Partial<FishCollisionAlias> => ({
  pendantKeys: Array.from({ length: count }, () => key),
  pendantParams: Array.from({ length: count }, () => [0, 0, scale] as const),
});
/**
 * Spread last into an alias. A key that no fish row has changes nothing.
 */
const CARRIERS: Readonly<Record<string, Partial<FishCollisionAlias>>> = {
  shuangshengyu_jj: carries('xiaochouyu_huang', 2, 0.9),
  sanshengyu_jj: carries('xiaochouyu_huang', 3, 0.8),
  suolianyu_jj: carries('jiaodie_huang', 4, 0.8),
  dapanyu_jj: carries('hetun_huang', 5, 0.7),
  feicuiyu_shandian_yc: carries('baoshiyu_lan_yc', 1, 0.7),
  hetun_shandian1_yc: carries('hetun_hong_yc', 1, 1),
  hetun_shandian_yc: carries('hetun_huang_yc', 1, 0.9),
  jinqiangyu_shandian_yc: carries('jinqiangyu_yc', 1, 1),
  yuanpansd_yc: carries('hetun_hong_yc', 1, 0.9),
  yuanpanyu_yc: carries('jiaodie_huang_yc', 1, 0.9),
};

const BOSS = 3;
/**
 * Each `countType` here has its prefab, because every row of `allFish` was also given an estimate.
 */
const aliases = new Map<string, FishCollisionAlias>(
  allFish.map(({ key, sourceFishId, scale, bodyType }) => [
    key,
    { countType: sourceFishId, sharpScale: scale, turn: 1, checkToward: bodyType === BOSS ? 0 : 1, ...CARRIERS[key] },
  ]),
);

export const FISHING_FISH_COLLISION_CATALOG: {
  readonly schema: 1;
  readonly prefabs: ReadonlyMap<number, FishCollisionPrefab>;
  readonly aliases: ReadonlyMap<string, FishCollisionAlias>;
} = { schema: 1, prefabs, aliases };

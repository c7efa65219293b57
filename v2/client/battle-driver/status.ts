/*
 * Gathers what the page's status tells of the battle: the evidence of its parts, the layout, the
 * cannons, the counters and two special kinds of fish. It reads `driver`, `state` and the scene at
 * the moment of the call. Most parts are asked through `evidenceOf`, with two tables that give
 * each its name in the status; `packBonus` has its fields spread in directly.
 */
import { isTorvaneScreenFish, torvaneScreenPose } from '../../src/combat/TorvaneScreenGeometry';
import type { BattlePart } from '../battle-base/part';
import { state } from '../main';
import { diagnostics } from '../main/diagnostics';
import { dragonArtEvidence } from '../pym/art';
import { pymTideActive } from './blocking';
import { driver, serverTime } from './driver';
import type { PartName, Parts } from './parts/roles';

/** The battle's fields of the page's `fishV2Status`. */
export function battleStatus(): Record<string, unknown> {
  const { scene, fish, projectiles, pymOriginalMenu: menu, pymOriginalHelp: help } = driver;
  // Without a scene the caller gets an empty object, which can be spread or read like a full one.
  if (!scene) return {};
  const { view, parts } = scene;
  // Order matters where names collide: a later field or spread replaces an earlier one, so
  // `packBonus` can't override what stands below it.
  return {
    pymPresentation: {
      originalMenu: menu?.evidence(),
      originalHelp: help?.evidence(),
      tideActive: pymTideActive(),
      immortals: immortals(),
      ...evidenceOf(parts, PRESENTATION),
    },
    ...(parts.packBonus?.evidence?.() as object | undefined),
    ...evidenceOf(parts, BESIDE),
    dragonArt: dragonArtEvidence(),
    screenDragons: screenDragons(),
    layout: view.evidence(),
    cannonHeadings: Array.from(view.stations, ([seat, { barrel, lastLaunch }]) => ({
      seat,
      rotation: barrel.rotation,
      launch: lastLaunch,
    })),
    diagnostics: { ...structuredClone(diagnostics), fireTiming: driver.fireCadence.snapshot() },
    scratch: driver.scratchEvidence,
    projectiles: projectiles.size,
    fish: fish.size,
    aim: { ...state.hand.point },
  };
}

/** What each part tells of itself, by its name there: among the presentation's fields, or beside them. */
const PRESENTATION = {
  poolStars: 'poolStars',
  pymBackgroundParticles: 'backgroundParticles',
  pymTransition: 'tide',
  backgroundShakes: 'backgroundShake',
  pymCaptureEffects: 'capture',
  ombrelCritical: 'critical',
  lanternEffects: 'lantern',
  pymWins: 'winEffects',
} as const satisfies Partial<Record<PartName, string>>;
/**
 * These names land at the top level of the status, so none may match a field that `battleStatus`
 * writes itself.
 */
const BESIDE = {
  dragonBonus: 'dragonBonus',
  ombrelChains: 'ombrelChains',
  specials: 'dragonFeatures',
  pymAudio: 'pymAudio',
  announcement: 'announcements',
} as const satisfies Partial<Record<PartName, string>>;

const evidenceOf = (parts: Parts, names: Partial<Record<PartName, string>>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(names).map(([part, name]) => {
      const shown: BattlePart | undefined = parts[part as PartName];
      // A part that is absent or has no evidence still gets its key, with an empty object.
      return [name, shown?.evidence?.() ?? {}];
    }),
  );

const IMMORTAL = 'dragon7003_101';

/**
 * Hidden fish are listed too; `visible` tells them apart.
 */
const immortals = () =>
  [...driver.fish.values()]
    .filter(({ data }) => data.species === IMMORTAL)
    .map(({ data: { id, bornAt, expiresAt }, node: { x, y, visible } }) => ({ id, x, y, visible, bornAt, expiresAt }));

/**
 * Used when a pose names no rate of its own: 1.25 seconds give 37.5, rounded down to frame 37.
 */
const FRAME_RATE = 30;

const screenDragons = () =>
  [...driver.fish.values()]
    .filter(({ data }) => isTorvaneScreenFish(data.species))
    .map(({ data }) => {
      const pose = torvaneScreenPose(data, serverTime());
      const { x, y, rotation, scaleX, scaleY, ended, animationTimeSeconds, frameRate = FRAME_RATE } = pose;
      // `center` is where the pose puts the fish at this server time, while `aim` is the position
      // held in its data; the two can differ.
      return {
        fishId: data.id,
        species: data.species,
        bornAt: data.bornAt,
        animationFrame: Math.floor(animationTimeSeconds * frameRate),
        center: { x, y },
        rotation,
        scale: { x: scaleX, y: scaleY },
        ended,
        aim: data.position,
      };
    });

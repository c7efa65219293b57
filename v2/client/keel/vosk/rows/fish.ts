/*
 * Turns a fish of the authority into the row that presentations draw, for one moment of server
 * time. Age, rotation, boss poses and the waits until birth and visibility are all derived from
 * that time, so the same fish gives another row at another time. Traits come first, and the fields
 * set afterwards replace theirs. Some fields depend on the game and the fish's type.
 */
import { requireValue } from '../../../../src/primitives';
import { isFrozen, swumMs } from '../../../../src/projection/frozen-time';
import type { AuthorityFish, ServerMs } from '../../../../src/records/authority';
import { samplePelkoBombClock } from '../../../../src/vosk/boss/bomb-clock';
import { samplePelkoBossClock } from '../../../../src/vosk/boss/boss-clock';
import { fishGeneration, visualSymbol } from '../../../../src/projection/fish-row';
import { VOSK_CARRIERS } from '../../../../src/vosk/carriers';
import { rotationOnPath } from '../../../../src/vosk/facing';
import { isCompositeFish, keelVoskFishTraits } from '../../../../src/vosk/fish-traits';
import { isFiniteNumber, toDegrees } from '../../../../src/vosk/numbers';
import type { VoskFishBlock, VoskSceneFish } from '../../../../src/vosk/records';
import type { VoskMemory } from '../memory';

const DEFAULT_SET = 13;
const [PELKO_BOSS] = VOSK_CARRIERS[38003].Boss;
const [PELKO_BOMB] = VOSK_CARRIERS[38003].Bomb;
const [WD_BOSS] = VOSK_CARRIERS[38002].Boss;

/** A fish as presentations see it; a capture places it where it was taken. */
export function sceneFish(memory: VoskMemory, fish: AuthorityFish, at: ServerMs, place = fish.position): VoskSceneFish {
  const { sourceId } = memory;
  const { id, pathId, bornAt } = fish;
  const fishType = visualSymbol(fish, memory.gateway.game.presentation.specialVisuals, 'KEEL_VOSK_SYMBOL_UNBOUND');
  // Held at 0 for a fish that isn't born yet, so that paths and poses start from their beginning.
  const elapsedMs = Math.max(0, swumMs(fish, at));
  const frozen = isFrozen(fish, at);
  // The time in the vosk block goes before the fish's own, and birth stands in for both. A fish
  // can't be visible before it is born.
  const visibleAt = fish.vosk?.visibleAt ?? fish.visibleAt ?? bornAt;
  requireValue(isFiniteNumber(visibleAt, bornAt), 'KEEL_VOSK_FISH_VISIBLE_TIME');
  // Assigned one by one: for hundreds of fish, a literal that begins with a spread takes ten times as long.
  const vosk = keelVoskFishTraits(sourceId, fish) as VoskFishBlock;
  vosk.fishType = fishType;
  vosk.pathId = pathId;
  vosk.elapsedMs = elapsedMs;
  vosk.reverse = false;
  vosk.bonusType = 0;
  if (place) vosk.position = place;
  // A rotation that the fish brings wins over the one derived from its path and age.
  vosk.rotation = toDegrees(fish.rotation ?? rotationOnPath(sourceId, pathId, elapsedMs));
  vosk.startsAt = bornAt;
  // For a fish born at 5000, a state at 3000 gives 2000; from birth on it stays 0.
  vosk.startsInMs = Math.max(0, bornAt - at);
  vosk.visibleInMs = Math.max(0, visibleAt - at);
  if (sourceId === 38003 && fishType === PELKO_BOSS) vosk.bossPose = samplePelkoBossClock(elapsedMs, frozen);
  if (sourceId === 38003 && fishType === PELKO_BOMB) vosk.bombPose = samplePelkoBombClock(elapsedMs, frozen);
  if (sourceId === 38002 && fishType === WD_BOSS) vosk.pathIDs = bossPaths(memory);
  // A set that the traits have already given is kept.
  if (isCompositeFish(sourceId, fishType)) vosk.setFishId ??= DEFAULT_SET;
  return { id, generation: fishGeneration(id), vosk };
}

/**
 * Takes the first three allowed paths from 300000 up to 399999, in the order of the settings;
 * there may be fewer.
 */
const bossPaths = ({ settings }: VoskMemory) =>
  settings.allowedPathIds
    .filter((id) => id >= 300_000 && id < 400_000)
    .slice(0, 3)
    .map((id) => ({ id, isReverse: false }));

/*
 * Ties a capture to the feature that its grant opens, so that the root hit carries the feature's
 * source. Stage grants register their fish, award parts and hits with the stages, while other
 * grants only hand their aim to the budgets. In both cases the root hit is amended last, and only
 * if the feature has a source to show.
 */
import { codeOf } from '../../../../src/primitives';
import { weaponLevel, weaponNumber } from '../../../../src/vosk/weapons';
import type { Envelopes } from '../envelopes';
import { isStageGrant, type VoskGrant } from '../room-state';
import { knownHits } from '../rows/hit';
import { amendRoot, type Impact } from './impact';

/** A capture that opens a feature shows it on the fish. */
export function bindGrant(out: Envelopes, impact: Impact): void {
  const { grant } = impact.event;
  if (!grant) return;
  out.rows.playersChanged();
  if (isStageGrant(grant)) bindStages(out, impact, grant);
  else bindBudget(out, impact, grant);
}

function bindBudget({ memory }: Envelopes, impact: Impact, { grantId }: VoskGrant): void {
  memory.budgets.bindAim(grantId, impact.shot.aim);
  const source = memory.budgets.source(grantId);
  if (source) amendRoot(impact, { source, ...featureOf(impact) });
}

/**
 * Gives false when the event names no feature, and spreading false adds no field.
 */
const featureOf = ({ event }: Impact) => event.sourceFeature !== undefined && { feature: event.sourceFeature };

/** Its amount shows when the feature has been played. */
function bindStages({ memory, room }: Envelopes, impact: Impact, grant: VoskGrant): void {
  const { event, shot, hits } = impact;
  const { stages, bombGrants } = memory;
  const { grantId, capturedFish = [], awardParts, lockedWeapon } = grant;
  // knownHits below gets only fish ids and the memory, so the fish have to be remembered before it
  // runs.
  for (const fish of capturedFish) memory.fish.remember(fish);
  bombGrants.set(grantId, grant);
  // Gets the whole grant and the room, whereas the later calls on the stages name the grant by its
  // id alone.
  stages.ensure(grant, room);
  stages.bindAwardParts(grantId, awardParts);
  if (capturedFish.length > 0) {
    const level = weaponLevel(lockedWeapon ?? weaponNumber(shot.weaponLevel));
    const parts = capturedFish.map(({ id }) => ({ fishId: id }));
    try {
      stages.bind(grantId, knownHits(memory, parts, { at: event.at, captured: true }, level));
    } catch (error) {
      // A rejected snapshot is logged and goes no further: the impact's own hits are still bound
      // below.
      console.error('[voskBombStage] capture snapshot rejected', grantId, codeOf(error));
    }
  }
  stages.bind(grantId, hits);
  const source = stages.source(grantId);
  const display = stages.display(grantId);
  if (source && display) amendRoot(impact, { ...display, source, deferredReward: true, ...featureOf(impact) });
}

/*
 * Words a capture for the game, choosing by the grant that the event carries. A weapon or a wheel
 * has its own way; anything else is an ordinary capture, and a beam is one that also stores its
 * grant. Memory ties captures to what follows: a beam put into `grants` is found there by later
 * beam events and marks the player as blocked when he wins a weapon, and a wheel leaves its
 * bulletid in `wheelTokens`. The order of events therefore matters.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { WHEEL_FISH } from '../../../../src/mirror-marl/specials';
import { readUnits } from '../../../../src/mirror-marl/values';
import { isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityFeatureGrant, AuthorityRewardPart } from '../../../../src/records/authority';
import { grantState, isBeamWeapon, newBeam } from '../beams/state';
import { originalMarlFishFlags } from '../features/fish-flags';
import { marlWheelGrants } from '../features/wheel';
import type { MarlShotRecord } from '../memory';
import { message } from '../../../../src/mirror-marl/messages';
import { visual } from '../projection';
import { wireId } from '../rows';
import { peerHeartBody } from '../tanabata/marker';
import { killedFish } from '../weapons/events';
import { balanceOf, type News } from './news';

/** A capture: an ordinary one, or one that wins a weapon or a wheel. */
export function captureMessages(news: News, shot: MarlShotRecord): MirrorMarlMessage[] {
  const { projection, event, player } = news;
  const { grant } = event;
  const common = resultOf(news, shot);
  if (grant?.type === 'marl-weapon') return weaponCapture(news, shot, grant, common);
  if (grant?.type === 'marl-wheel') return [wheelCapture(news, shot, grant, common)];
  const killed = partsOf(news).map((part) => killedRow(news, part));
  const { marlTanabataReservedUnits: reserved = '0', sessionId } = event;
  // A fish is passed on as credited when the reserved units are above 0; a missing reserve counts
  // as '0' and credits none.
  const credited = Number(reserved) > 0 ? wireId(event.fishId) : undefined;
  const isBeam = grant?.type === 'beam';
  // False unless a beam was won where beams are weapons. Spreading false adds no fields, so the
  // body needs no branch.
  const terms = isBeam && isBeamWeapon(projection) && beamTerms(grant, shot);
  const body = peerHeartBody(projection, { ...common, ...terms, fish_killed: killed }, killed, sessionId, credited);
  // A fish that survives its hit gets another message name around the same body.
  const capture = message(event.survives ? 'hitReward' : 'capture', body);
  if (!isBeam) return [capture];
  // A grant without an expiry starts at 0, which a later turn replaces if its event brings a time.
  const beam = newBeam(grant.grantId, shot, grant.expiresAt ?? 0);
  // Replaces a beam that the session still had; events of the old one no longer match by id and
  // are then ignored.
  projection.memory.grants.set(player.sessionId, beam);
  return [capture, grantState(projection, player.displayId, beam)];
}

/** What every result of a shot says. */
export const resultOf = (news: News, shot: MarlShotRecord): Fields => ({
  uid: news.player.displayId,
  bulletid: shot.bulletid,
  jettonshow: balanceOf(news),
  delay_chips: '0',
});

const beamTerms = ({ expiresAt }: AuthorityFeatureGrant, { multi }: MarlShotRecord): Fields => ({
  grant_multi: multi,
  grant_end_time: String(expiresAt),
});

/** Everybody who was caught; without a list the event's own fish. */
function partsOf({ event }: News): readonly AuthorityRewardPart[] {
  const { parts = [], fishId = '', symbolId, reward = '0' } = event;
  // An unknown symbolId is left out of the part and not set to undefined.
  return parts.length > 0 ? parts : [{ fishId, reward, ...(symbolId !== undefined && { symbolId }) }];
}

/** A caught fish, drawn as it was known. */
export function killedRow({ projection, event }: News, { fishId, symbolId, reward }: AuthorityRewardPart): Fields {
  const { memory, sourceId } = projection;
  const kind = event.mechanic === undefined ? {} : { kind: event.mechanic };
  // What memory knows of the fish wins over the event. Only a fish unknown there is put together
  // from the part's symbol and the event's mechanic, as far as these are given.
  const fish = memory.knownFish.get(fishId) ?? { ...(symbolId !== undefined && { symbolId }), ...kind };
  return killedFish(sourceId, wireId(fishId), visual(projection, fish), readUnits(reward));
}

function weaponCapture(
  { projection, event, player }: News,
  shot: MarlShotRecord,
  row: AuthorityFeatureGrant,
  common: Fields,
): MirrorMarlMessage[] {
  // A beam still held is reported to the weapons as a block, so this has to be read before the
  // capture is made.
  const blocked = projection.memory.grants.has(player.sessionId);
  const { grant, duplicate, metadata } = projection.weapons.capture(row, shot.bulletid, event, blocked);
  // A repeated capture says nothing, so the game isn't told of the same weapon twice.
  if (duplicate) return [];
  // The fish is listed with a reward of '0', as the weapon is what was won.
  return [
    message('capture', {
      ...common,
      grant_multi: grant.power,
      grant_end_time: String(grant.useDeadlineAt),
      _marlWeapon: metadata,
      fish_killed: [killedFish(projection.sourceId, wireId(event.fishId), grant.symbolId, '0')],
    }),
  ];
}

function wheelCapture(news: News, shot: MarlShotRecord, row: AuthorityFeatureGrant, common: Fields): MirrorMarlMessage {
  const { projection, room, event, player } = news;
  const { sourceId, memory, stage2 } = projection;
  // An empty result leaves `wheel` undefined; the optional chaining below tolerates that until
  // requireValue refuses it.
  const [wheel] = marlWheelGrants(sourceId, { features: [row] });
  const parts = partsOf(news);
  const [part] = parts;
  // The wheel must belong to this player and to the very shot of the event.
  const isOwn = wheel?.sessionId === player.sessionId && wheel.shotSeq === event.shotSeq;
  // A wheel is won by one fish alone: two parts, another fish or another symbol are refused.
  const isPart = parts.length === 1 && part?.fishId === wheel?.fishId && part?.symbolId === WHEEL_FISH;
  // The event and its part must both pay 0, because the prize is in the wheel's totalAwardUnits. A
  // part with a reward of '50' is refused.
  const isUnpaid = Number(event.reward ?? 0) === 0 && Number(part?.reward) === 0;
  requireValue(wheel && isOwn && isPart && isUnpaid, 'MARL_WHEEL_CAPTURE');
  requireSameWheel(news, wheel);

  // Stored after both checks, so a refused wheel leaves no token behind.
  memory.wheelTokens.set(wheel.grantId, shot.bulletid);
  const { contract, ruleVersion, circleMultiplier } = wheel;
  const fishId = wireId(wheel.fishId);
  // With stage 2 off this is false, captureOld isn't called, and the spread below adds no circle.
  const circle = stage2.enabled && stage2.captureOld(room, wheel, shot.bulletid);
  return message('capture', {
    ...common,
    ...(circle && { _marlStage2Circle: circle }),
    _marlWheel: { contract, ruleVersion, fishId, circleMultiplier },
    fish_killed: [killedFish(sourceId, fishId, WHEEL_FISH, wheel.totalAwardUnits)],
  });
}

/** A wheel fish that showed its multiplier must have won that one. */
function requireSameWheel(
  { projection }: News,
  wheel: { fishId: string; circleMultiplier: number; ruleVersion: string },
): void {
  const fish = projection.memory.knownFish.get(wheel.fishId);
  // A fish that isn't remembered gives nothing to compare, so the wheel is accepted.
  if (!fish) return;
  requireValue(visual(projection, fish) === WHEEL_FISH, 'MARL_WHEEL_CAPTURE');
  const { marl } = fish;
  // A remembered wheel fish that showed no multiplier is accepted as well.
  if (!isRecord(marl) || marl.circleMultiplier === undefined) return;
  originalMarlFishFlags(projection.sourceId, WHEEL_FISH, fish);
  // The multiplier alone is not enough: the same number under another ruleVersion is refused.
  const isSame = marl.circleMultiplier === wheel.circleMultiplier && marl.ruleVersion === wheel.ruleVersion;
  requireValue(isSame, 'MARL_WHEEL_CAPTURE');
}

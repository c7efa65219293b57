/*
 * Follows shots from launch to outcome. launched records another player's shot in memory.shots and
 * shows it; shotResult finds the record again by session and shot number, tells of health,
 * capture, second-stage impact or return, and then deletes it. That record supplies the bullet id
 * and power which the outcome needs, and its absence marks a shot as settled.
 */
import { directionAngle } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { GROWTH_MULTIPLES } from '../../../../src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { readUnits } from '../../../../src/mirror-marl/values';
import type { Point } from '../../../../src/records/geometry';
import { shotKey } from '../../../../src/projection/shot-key';
import { readGrowthLevel } from '../features/fish-flags';
import type { MarlShotRecord } from '../memory';
import { message } from '../../../../src/mirror-marl/messages';
import { wireId } from '../rows';
import { captureMessages, resultOf } from './captures';
import { balanceOf, type News, type Teller } from './news';

/** Another player's shot. The own one was answered when it was fired. */
export const launched: Teller = (news) => {
  const { projection, event, player, room } = news;
  const { memory, stage2, gateway } = projection;
  const { shotSeq = 0, sessionId, power = 0, direction = { x: 0, y: 1 } } = event;
  // Leaves before anything is stored, so this teller never overwrites the record of an own shot.
  if (player.userId === gateway.identity.userId) return [];
  const shot: MarlShotRecord = {
    uid: player.displayId,
    bulletid: String(shotSeq),
    multi: power,
    angel: directionAngle(player.seat, direction as Point),
    fishid: shownTarget(news),
    seq: shotSeq,
  };
  // Stored under the same key that shotResult builds, or the outcome would find no shot and stay
  // untold.
  memory.shots.set(shotKey(sessionId, shotSeq), shot);
  const { uid, multi, angel, fishid, bulletid } = shot;
  return [
    message('shot', {
      uid,
      multi,
      angel,
      time: event.at,
      fishid,
      bulletid,
      jettonshow: readUnits(player.balanceUnits),
      bulletleft: 0,
      delay_chips: '0',
      ...stage2.shotFields(room, sessionId, shotSeq),
    }),
  ];
};

/** Some games show what others aim at, and only a fish that they know. */
function shownTarget({ projection, event }: News): string {
  const { targetFishId } = event;
  const { sharedAims } = MARL_TRAITS[projection.sourceId];
  // A target that isn't among the announced fish becomes '0', as does one in a game without shared
  // aims.
  const isKnown = sharedAims && targetFishId && projection.memory.announced.has(targetFishId);
  return isKnown ? wireId(targetFishId) : '0';
}

function growth({ projection, event }: News): MirrorMarlMessage {
  const level = readGrowthLevel(projection.sourceId, event.symbolId, Number(event.marlGrowthLevel));
  // Levels count from 1 and the list from 0: level 3 reads index 2.
  const rate = GROWTH_MULTIPLES[level - 1];
  return message('growth', { type: event.symbolId, id: wireId(event.fishId), level, fish_rate: rate });
}

/** What became of a shot: a hit, a capture, or its return. */
export const shotResult: Teller = (news) => {
  const { projection, event, room, player } = news;
  const { memory, stage2 } = projection;
  const { kind, sessionId = '', shotSeq = 0, hp, captured, refundCost } = event;
  const isImpact = kind === 'impact';
  const messages: (MirrorMarlMessage | undefined)[] = [];
  // Stands before the search for the shot, so growth is told even when no record of the shot is
  // left.
  if (isImpact && event.marlGrowthLevel !== undefined) messages.push(growth(news));

  const key = shotKey(sessionId, shotSeq);
  const shot = memory.shots.get(key);
  // A repeated impact or return ends here, because the first one deleted the record. This keeps a
  // capture from being shown twice.
  if (!shot) return messages;
  if (isImpact && hp !== undefined) messages.push(message('health', { fish_id: wireId(event.fishId), hp }));
  // In this branch stage2 gets the bullet id of the shot before it is asked for the impact, and
  // neither captureMessages nor shotReturned is used.
  if (isImpact && event.mechanic === 'marl-stage2' && stage2.enabled) {
    stage2.tokenForShot(sessionId, shotSeq, shot.bulletid);
    const hit = { uid: player.displayId, bullet: shot.bulletid };
    messages.push(stage2.impact(event, hit, balanceOf(news), room));
  } else {
    if (isImpact && captured) messages.push(...captureMessages(news, shot));
    // Compared with undefined, so that a refund of zero is still told.
    if (refundCost !== undefined) {
      messages.push(message('shotReturned', { ...resultOf(news, shot), multi: shot.multi }));
    }
  }
  // Done last, since the messages above read the record. An event that is neither impact nor
  // removal and refunds nothing keeps the shot in flight.
  if (isImpact || kind === 'remove' || refundCost !== undefined) memory.shots.delete(key);
  return messages;
};

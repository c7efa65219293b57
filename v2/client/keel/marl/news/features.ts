/*
 * Turns authority events of the wheel, weapon, addition, laser and second-stage features into
 * messages for the game. Its tables map the kind of an event to a Teller; newsOf asks the laser
 * and second-stage tables only where those features are on, and the common table after them.
 * Tellers take bodies that they don't build themselves from the projection's parts, and they keep
 * the shared memory in step by dropping wheel tokens and weapon requests once these are settled.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { readUnits } from '../../../../src/mirror-marl/values';
import type { Fields } from '../../../../src/primitives';
import { marlAdditionMessage } from '../features/addition';
import { validateMarlWheelPaid } from '../features/wheel';
import { message } from '../../../../src/mirror-marl/messages';
import { ownSession } from '../projection';
import { withMarker } from '../tanabata/marker';
import { balanceOf, type News, type Teller } from './news';

/**
 * Keeps a kind silent. Were the kind missing from its table instead, newsOf would go on to the
 * later tables and end at shotResult.
 */
const NOTHING: Teller = () => [];

/** An amount that comes with no fish. */
const bonus = (news: News, bulletid: string): MirrorMarlMessage =>
  message('bonus', {
    uid: news.player.displayId,
    bulletid,
    chips: readUnits(news.event.reward),
    jettonshow: balanceOf(news),
    delay_chips: '0',
  });

const laserAward: Teller = ({ projection, room, event, player }) =>
  projection.laser5004
    .event(room, { ...event, balanceUnits: event.balanceUnits ?? player.balanceUnits })
    .map((award) => {
      // An award without kills goes out as it came. With kills, their ids are gathered as strings
      // and handed to withMarker along with the body.
      const killed = (award.body.fish_killed as Fields[] | undefined) ?? [];
      if (killed.length === 0) return award;
      const suppressHeartFishIds = killed.map((row) => String(row.fish_id));
      return { ...award, body: withMarker(projection, award.body, { suppressHeartFishIds }) };
    });

const wheelPaid: Teller = (news) => {
  const { projection, event, player } = news;
  const { memory, stage2, sourceId } = projection;
  // Reward and balance come from what the validator returns, not straight from the event, and the
  // memory isn't touched before it has returned.
  const { reward, balanceUnits } = validateMarlWheelPaid(sourceId, event);
  const grantId = event.grantId!;
  // Has to be read before the token is deleted below. Without a token the number of the shot is
  // used, and '0' without that too: a wheel won by bullet 55 as shot 1 is paid under '55', not
  // '1'.
  const bulletid = memory.wheelTokens.get(grantId) ?? String(event.shotSeq ?? 0);
  const body = { uid: player.displayId, chips: reward, jettonshow: balanceUnits, bulletid, delay_chips: '0' };
  const paid = message('circlePaid', body);
  memory.wheelTokens.delete(grantId);
  memory.wheelAcknowledged.set(grantId, true);
  return [stage2.enabled ? stage2.paid(event, paid) : paid];
};

const weaponAward: Teller = ({ projection, event, player }) => {
  const award = projection.weapons.awardEvent(event, player.displayId);
  // An award that isn't final leaves the request in place, so that later awards of the same grant
  // still find it.
  if (event.final === true && event.grantId !== undefined) projection.memory.weaponRequests.delete(event.grantId);
  return [award];
};

/** The family's features, by the kind of their events. */
export const FEATURE_NEWS: Readonly<Record<string, Teller>> = {
  'marl-weapon-use': ({ projection, event, player }) => [projection.weapons.useEvent(event, player.displayId)],
  'marl-weapon-award': weaponAward,
  'marl-addition': ({ projection, room, event, player }) => [
    marlAdditionMessage(projection.sourceId, event, player.displayId, room),
  ],
  'marl-wheel-paid': wheelPaid,
  'marl-budget-paid': (news) => [bonus(news, '0')],
};

/** Lasers are shown by their rows: only their awards are news. */
export const LASER_NEWS: Readonly<Record<string, Teller>> = {
  'marl-laser5004-award': laserAward,
  'marl-laser5004-state': NOTHING,
};

/** Those of the second stage, where it is on. */
export const STAGE2_NEWS: Readonly<Record<string, Teller>> = {
  'marl-variant-grant': ({ projection, room, event }) => {
    // The grant is only handed to stage2 and has no message of its own here.
    projection.stage2.acceptGrant(room, event);
    return [];
  },
  'marl-variant-start': ({ projection, event }) => [projection.stage2.started(event)],
  'marl-variant-paid': (news) => [news.projection.stage2.paid({ ...news.event, balanceUnits: balanceOf(news) })],
  'marl-5009-free-grant': ({ projection, room, event }) => [projection.stage2.freeGrant(room, event)],
  'marl-5009-free-paid': (news) => [bonus(news, String(news.event.shotSeq ?? 0))],
  'marl-5009-free-refund': ({ projection, room, event }) => [
    projection.stage2.freeRefund(room, event, ownSession(projection)),
  ],
  'marl-5009-mode': NOTHING,
  'marl-5009-shot': NOTHING,
};

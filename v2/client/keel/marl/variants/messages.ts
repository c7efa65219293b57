/*
 * Builds the messages that show, start and pay a second-stage feature. Presentation and payment
 * validate the row again on each call and take their values from the result, and player ids pass
 * readUid before they enter a message. Nothing is remembered between calls, so a payment is tied
 * to its grant by comparing the event's fields, and a repeated call simply builds the message
 * again.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { CIRCLE_FISH } from '../../../../src/mirror-marl/specials';
import { readUnits, readWireId } from '../../../../src/mirror-marl/values';
import { requireValue } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { validateMarlVariantGrant, type MarlVariantGrant } from './grant';
import type { CircleLayout, PearlLayout } from './layout';

const readUid = (value: unknown) => readWireId(value, 'MARL_VARIANT_UID');

/** 21/51 shows a circle, 21/54 pearls. */
export function marlVariantPresentation(sourceId: MarlSourceId, row: MarlVariantGrant, uid: string): MirrorMarlMessage {
  const { symbolId, layout } = validateMarlVariantGrant(sourceId, row);
  const owner = readUid(uid);
  // The casts hold because validation has checked the layout against this same symbol.
  return symbolId === CIRCLE_FISH ? circle(layout as CircleLayout, owner) : pearls(layout as PearlLayout, owner);
}

/**
 * Rings and inner records are copied, so a change to the message cannot reach the grant's layout.
 */
function circle(layout: CircleLayout, uid: string): MirrorMarlMessage {
  const { type } = layout;
  if (type === 1) {
    const { cfg, multi, amount } = layout.single_info;
    // The games read this amount as a number, and that of two rings as text.
    return message('circle', { type, role_id: uid, single_info: { cfg: [...cfg], multi, amount: Number(amount) } });
  }
  const { cfg, info_1: inner, info_2: outer, multi, amount } = layout.double_info;
  return message('circle', {
    type,
    role_id: uid,
    double_info: {
      cfg: { cfg_1: [...cfg.cfg_1], cfg_2: [...cfg.cfg_2] },
      info_1: { times: inner.times, multi: inner.multi },
      info_2: [...outer],
      multi,
      amount,
    },
  });
}

/**
 * The layout does not say whose pearls they are, so each box gets the owner's id. An absent id or
 * drop_multi is left out instead of being sent as undefined.
 */
function pearls({ type, id, box }: PearlLayout, uid: string): MirrorMarlMessage {
  const boxes = box.map(({ id: boxId, chips, drop_multi }) => ({
    id: boxId,
    role_id: uid,
    chips,
    type: 1,
    multi: [],
    ...(drop_multi !== undefined && { drop_multi }),
  }));
  return message('pearls', { type, ...(id !== undefined && { id }), box: boxes });
}

export const marlVariantStarted = (uid: string): MirrorMarlMessage =>
  message('circleStarted', { role_id: readUid(uid) });

/** 21/46 or 21/58: the whole award at once. */
export function marlVariantPaid(
  sourceId: MarlSourceId,
  row: MarlVariantGrant,
  event: MarlRoomEvent,
  uid: string,
  bullet?: string,
): MirrorMarlMessage {
  const grant = validateMarlVariantGrant(sourceId, row);
  // The grant id alone is not enough: contract, rule version and session must agree too.
  const isOwn =
    event.kind === 'marl-variant-paid' &&
    event.contract === grant.contract &&
    event.ruleVersion === grant.ruleVersion &&
    event.grantId === grant.grantId &&
    event.sessionId === grant.sessionId;
  requireValue(isOwn, 'MARL_VARIANT_EVENT');
  const reward = readUnits(event.reward);
  // Compared as text and in full: with "600" pending, a reward of "300" is refused. With "0"
  // pending nothing can be paid, as the reward must be above zero.
  requireValue(Number(reward) > 0 && reward === grant.pendingUnits, 'MARL_VARIANT_RELEASE');
  // Without a bullet the grant's shot number stands in, so shot 42 gives bulletid "42". An empty
  // text is not replaced and goes to readUid as it is.
  return message(grant.symbolId === CIRCLE_FISH ? 'circlePaid' : 'pearlsPaid', {
    uid: readUid(uid),
    chips: reward,
    jettonshow: readUnits(event.balanceUnits),
    bulletid: readUid(bullet ?? String(grant.shotSeq)),
    delay_chips: '0',
  });
}

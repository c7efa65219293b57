/*
 * Answers two events of a player's beam, its turning and its payment, with messages for the game.
 * Both find the beam in the projection's memory, and give no messages if the event belongs to
 * another grant. They change that memory as they go: a turn updates angle and expiry, a weapon
 * payment counts a stage, and the finish removes the grant. Events must therefore be told once and
 * in order. The projection's source decides whether a payment is worded for a laser or a weapon.
 */
import { directionAngle } from '../../../../src/mirror-marl/aim';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { readUnits } from '../../../../src/mirror-marl/values';
import type { Fields } from '../../../../src/primitives';
import type { Point } from '../../../../src/records/geometry';
import { grantState, isBeamWeapon } from '../beams/state';
import type { MarlBeamGrant } from '../memory';
import { message } from '../../../../src/mirror-marl/messages';
import { peerHeartBody } from '../tanabata/marker';
import { killedRow } from './captures';
import { balanceOf, type News, type Teller } from './news';

/** The games read a laser's rewards as 32-bit numbers; what is more is paid beside them. */
const MAX_UINT = 2 ** 32 - 1;
const BEAM_WEAPON = 18;

/**
 * Grants are kept by session, one for each; comparing the id drops late events of a beam that has
 * been replaced or has ended.
 */
function beamOf({ projection, event, player }: News): MarlBeamGrant | undefined {
  const beam = projection.memory.grants.get(player.sessionId);
  return beam?.id === event.grantId ? beam : undefined;
}

/** A player turns his beam. */
export const beamTurned: Teller = (news) => {
  const { projection, event, player } = news;
  const beam = beamOf(news);
  if (!beam) return [];
  beam.active = true;
  // An event without a time keeps the expiry known so far.
  beam.expiresAt = event.expiresAt ?? beam.expiresAt;
  beam.angle = directionAngle(player.seat, (event.direction ?? { x: 0, y: 1 }) as Point);
  const state = grantState(projection, player.displayId, beam);
  // Where beams are not weapons the state says enough; elsewhere the turn is also sent as a use of
  // the weapon, under the bulletid of the beam's shot.
  if (!isBeamWeapon(projection)) return [state];
  const { bulletid } = beam.shot;
  const weapon = { lifeTime: '3', bulletid, angel: beam.angle, bomb: [], fish_id: '0', related_fish: [] };
  return [state, message('weaponUse', { uid: player.displayId, weapon_type: BEAM_WEAPON, weapon })];
};

/** The beam has caught something, or ends. */
export const beamPaid: Teller = (news) => {
  const { projection, event, player } = news;
  const beam = beamOf(news);
  if (!beam) return [];
  // Without parts this list is empty, and both ways of paying then fall back on the event's own
  // reward.
  const killed = (event.parts ?? []).map((part) => killedRow(news, part));
  const final = event.reason === 'finish';
  // `beam` still refers to the removed grant, so the last payment can be worded from it.
  if (final) projection.memory.grants.delete(player.sessionId);
  const { laser } = MARL_TRAITS[projection.sourceId];
  return laser ? laserPaid(news, beam, killed, final) : [weaponPaid(news, beam, killed, final)];
};

function laserPaid(news: News, beam: MarlBeamGrant, killed: readonly Fields[], final: boolean): MirrorMarlMessage[] {
  const { projection, event, player } = news;
  const uid = player.displayId;
  const jettonshow = balanceOf(news);
  const messages: MirrorMarlMessage[] = [];
  // 4294967295 still fits and 4294967296 doesn't. Number may round very large amounts, but those
  // are far over the limit anyway.
  const fits = (row: Fields) => Number(row.bonus) <= MAX_UINT;
  if (killed.length > 0) {
    // A fish whose bonus is too large stays in the list with 0, so the game still learns that it
    // was caught.
    const rows = killed.map((row) => ({ fish_id: row.fish_id, bonus: fits(row) ? Number(row.bonus) : 0, reward: 0 }));
    const body = { uid, fish_killed: rows, fish_leave: [], fish_alive: [], jettonshow };
    messages.push(message('laserHit', peerHeartBody(projection, body, killed, player.sessionId)));
  }
  // With bonuses of 100 and 5000000000, the hit shows 100 and 0, and 5000000000 is left for
  // laserRest. Without a catch the whole reward goes there. An amount is thus told in one of the
  // two messages, not in both.
  const rest = killed.length > 0 ? killed.filter((row) => !fits(row)).map((row) => row.bonus) : [event.reward ?? '0'];
  // BigInt keeps the sum exact beyond what Number can hold; an empty list gives 0n, and no
  // laserRest is sent.
  const chip = rest.reduce<bigint>((sum, units) => sum + BigInt(units as string), 0n);
  if (chip > 0n) messages.push(message('laserRest', { uid, chip: readUnits(String(chip)), jettonshow }));
  if (final) messages.push(message('laser', { uid, state: 3, power: '0', critical: String(beam.shot.multi) }));
  return messages;
}

function weaponPaid(news: News, beam: MarlBeamGrant, killed: readonly Fields[], final: boolean): MirrorMarlMessage {
  // Raised before the message is built, so successive payments of one beam carry different stages.
  beam.stage += 1;
  // Used when nothing was caught, to carry the reward without a fish; otherwise the killed rows
  // carry the amounts.
  const unmatched = { fish_id: '0', bonus: readUnits(news.event.reward ?? '0'), reward: '0', type: 0 };
  return message('weaponAward', {
    uid: news.player.displayId,
    bulletid: beam.shot.bulletid,
    jettonshow: balanceOf(news),
    delay_chips: '0',
    weapon_type: BEAM_WEAPON,
    grant_stage: beam.stage,
    grant_final: final,
    dead_fish: killed,
    dead_no_fish: killed.length > 0 ? [] : [unmatched],
  });
}

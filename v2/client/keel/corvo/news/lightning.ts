/*
 * Turns a lightning grant or launch into at most one message for the game. The event is matched
 * with the live grant in the room's state, then checked, then marked in `seen` so that it isn't
 * told twice. A grant becomes a sync row that arms the cannon, a launch becomes a fire row. Events
 * that don't fit the present stay or grant are dropped quietly, whereas a malformed record throws.
 */
import { extraBetCode, isExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { LIGHTNING_BULLET, LIGHTNING_FISH, type SyncExtension } from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import {
  LIGHTNING_CONTRACT,
  type CorvoLightningNews,
  type CorvoLightningState,
} from '../../../../src/mirror-corvo/room-state';
import { isInteger, requireValue } from '../../../../src/primitives';
import { lightning, lightningKey, liveLightningGrant } from '../../../../src/mirror-corvo/lightning';
import { publicMessage } from '../projection';
import { isOwn, owner, type News } from './news';
import { fireExtension } from './shots';

const CONTRACTS: readonly unknown[] = [LIGHTNING_CONTRACT, 'corvo-lightning-budget-test-v1'];
const MOST_ID = 256;

/** A lightning cannon is won, or its beam goes on. Only what the state itself lists as live is shown. */
export function lightningLifecycle(news: News): MirrorCorvoMessage[] {
  const { projection, room, event, player } = news;
  const { admission, seen } = projection.memory;
  const record = event.lightning;
  // The memory belongs to one admitted session. When the gateway is in another, or in none,
  // nothing is told and no key is used up.
  if (admission === undefined || admission !== projection.gateway.scope?.sessionId || player.closing) return [];
  const state = lightning(player.sessionId, room);
  const grant = liveLightningGrant(state.grant, room.at);
  if (!grant || grant.grantId !== record?.grantId) return [];

  const phase = event.kind === 'corvo-lightning-grant' ? 'grant' : 'launch';
  requireLifecycle(record.phase === phase && isFunded(record));
  // The phase is part of the key, so a grant and its launch are each told once.
  const key = lightningKey(player.sessionId, grant.grantId, phase);
  if (phase === 'grant') return seen.take(key) ? [granted(news, record, state)] : [];

  const { bulletId, angle, firedAt } = record;
  // Once the state knows of a launch, the event must agree with it in time and bullet. Until then
  // the event's own values are taken.
  const isOther = grant.firedAt !== undefined && (grant.firedAt !== firedAt || grant.bulletID !== bulletId);
  if (isOther) return [];
  const isNamed = typeof bulletId === 'string' && bulletId !== '' && bulletId.length <= MOST_ID;
  // NaN stands for a missing angle because it fails the comparison; 0 would pass as a real
  // direction. Both -360 and 360 are allowed.
  requireLifecycle(isNamed && Math.abs(angle ?? Number.NaN) <= 360 && Number.isFinite(firedAt));
  // The own player has had his answer, but a later stay in this room must not see it as news.
  if (!seen.take(key) || isOwn(news)) return [];
  const row = {
    location: player.seat,
    bulletID: bulletId!,
    bulletType: LIGHTNING_BULLET,
    totalBet: 0,
    fortAngle: angle!,
    lockFishID: '',
    extension: fireExtension(record.extraBetMode, 0),
  };
  return [publicMessage('EV_SG_FIRE', { entity: [row] })];
}

const requireLifecycle = (holds: boolean) => requireValue(holds, 'MIRROR_CORVO_LIGHTNING_PRESENTATION');

/**
 * The power must be exactly the basis times the extra bet: a basis of 10 at mode 2 needs 20, and
 * 21 is refused.
 */
const isFunded = ({ contract, power, basisPower, extraBetMode }: CorvoLightningNews): boolean =>
  CONTRACTS.includes(contract) &&
  isInteger(power) &&
  isInteger(basisPower, 1) &&
  isExtraBetMode(extraBetMode) &&
  power === basisPower * extraBetMode;

/** Shows everybody that the player holds a lightning cannon. */
function granted(news: News, record: CorvoLightningNews, state: CorvoLightningState): MirrorCorvoMessage {
  // The state is spread first, so the fixed values after it win over fields of the same name.
  const extension: SyncExtension = {
    ...state,
    fishListInfos: [],
    extraOdds: 0,
    evoOdds: 0,
    addExtraBullet: [0, 0],
    enableLightningBullet: true,
    rate: 0,
    freeBulletBet: record.power,
    extraBetBulletType: extraBetCode(record.extraBetMode),
    reportOdds: 0,
    disableGaussFish: true,
    v2Lightning: record,
  };
  const row = { ...owner(news), bulletType: LIGHTNING_BULLET, fishID: LIGHTNING_FISH, winPoint: 0, extension };
  return publicMessage('EV_SG_SYNC', { entity: [row] });
}

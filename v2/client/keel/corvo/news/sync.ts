/*
 * Builds the rows that show a hit from a room event and the record of its shot. The fields of the
 * hit, the player's lightning state, the weapon and the prize are worked out apart and merged into
 * one extension. Without gauss news that makes a single row; with it the award is split into what
 * the fish brought and what was left of the budget, and either part can get a row of its own.
 * Amounts stay strings until sourceCredits turns them into points.
 */
import { CORVO_GAUSS_REFILLS } from '../../../../src/mirror-corvo/cannon';
import { extraBetCode } from '../../../../src/mirror-corvo/extra-bets';
import {
  GAUSS_BULLET,
  LIGHTNING_BULLET,
  NO_FISH,
  type FishWin,
  type GaussNews,
  type ScopeNews,
  type SyncExtension,
  type SyncHit,
  type SyncPrize,
  type SyncRow,
  type SyncWeapon,
} from '../../../../src/mirror-corvo/messages';
import {
  GAUSS_CONTRACT,
  type CorvoBossNews,
  type CorvoGaussNews,
  type CorvoLightningNews,
  type CorvoLightningState,
  type CorvoRoomEvent,
  type CorvoScopeNews,
} from '../../../../src/mirror-corvo/room-state';
import { MIRROR_CORVO_GAUSS_SYMBOL } from '../../../../src/mirror-corvo/source/symbols';
import { pick } from '../../../../src/projection/pick';
import { sourceCredits } from '../../../../src/numeric/money';
import { gaussAwardParts } from '../gauss';
import { lightning } from '../../../../src/mirror-corvo/lightning';
import type { CorvoShotRecord } from '../memory';
import { owner, type News } from './news';

/** One hit as the game shows it: who, with what, which fish, how much. A gauss award may take two rows. */
export function syncRows(news: News, shot: CorvoShotRecord | undefined): SyncRow[] {
  const { event, room, player } = news;
  const { gauss, reward = '0', fishId } = event;
  const state = lightning(player.sessionId, room);
  // Every hit of the room passes here, and assigning costs a fraction of what spreading does.
  const extension: SyncExtension = Object.assign(hitFields(event), state, weaponFields(event), prizeFields(event));
  const hit = { bulletType: bulletTypeOf(event, shot), winPoint: sourceCredits(reward), extension };
  const row: SyncRow = Object.assign(owner(news), hit, fishId !== undefined && { fishID: fishId });
  return gauss ? gaussRows(news, gauss, row, state) : [row];
}

/**
 * Lightning comes before gauss. A gauss grant keeps the type of the shot that caught the fish, and
 * where the shot isn't known, '1' is used.
 */
function bulletTypeOf({ lightning: beam, gauss }: CorvoRoomEvent, shot: CorvoShotRecord | undefined): string {
  if (beam) return LIGHTNING_BULLET;
  return gauss && gauss.phase !== 'grant' ? GAUSS_BULLET : (shot?.bulletType ?? '1');
}

/**
 * The odds come from the first of boss, special, gauss and event that has them, and a zero there
 * counts, since ?? passes on null and undefined alone. A grant of 30 more shots to a magazine that
 * now has 40 gives [30, 0]; without an added count the whole freeCount is used.
 */
function hitFields(event: CorvoRoomEvent): SyncHit {
  const { gauss, lightning: beam, special, boss } = event;
  const isGaussGrant = gauss?.phase === 'grant';
  return {
    fishListInfos: isGaussGrant ? [gaussFish(event)] : (special?.parts ?? []).map(scopeFish),
    extraOdds: boss?.extraOdds ?? special?.extraOdds ?? gauss?.extraOdds ?? event.extraOdds ?? 0,
    evoOdds: boss?.evoOdds ?? 0,
    addExtraBullet: isGaussGrant ? [gauss.addedFreeCount ?? gauss.freeCount, 0] : [],
    enableLightningBullet: beam?.phase === 'grant' || beam?.phase === 'hit',
    rate: 0,
  };
}

/** A grant always comes with its fish. */
const gaussFish = ({ fishId, reward = '0' }: CorvoRoomEvent): FishWin => ({
  fishID: fishId!,
  fishType: MIRROR_CORVO_GAUSS_SYMBOL.id,
  winPoint: sourceCredits(reward),
});

const scopeFish = ({ fishId, symbolId, reward, stage }: CorvoScopeNews['parts'][number]): FishWin => ({
  fishID: fishId,
  fishType: symbolId,
  winPoint: sourceCredits(reward),
  ...(stage !== undefined && { stage }),
});

/** The weapon that hit. Where both speak, the lightning's word holds. */
const weaponFields = (event: CorvoRoomEvent): SyncWeapon | undefined => {
  const { gauss, lightning: beam } = event;
  const fields = gauss && gaussFields(event, gauss);
  // The spread order lets lightning overwrite the shared fields, while v2Gauss from the gauss side
  // stays in the result.
  return beam ? { ...fields, ...lightningFields(beam) } : fields;
};

function gaussFields({ captured, boss }: CorvoRoomEvent, gauss: CorvoGaussNews): SyncWeapon {
  const { power, extraBetMode, triggerCount, maxRetriggers = CORVO_GAUSS_REFILLS } = gauss;
  const isCaught = captured === true;
  // The contract follows the spread, so it replaces whatever the news carries or lacks. A caught
  // fish is removed unless the boss says false outright; a missing boss or flag means removal.
  return {
    freeBulletBet: power,
    extraBetBulletType: extraBetCode(extraBetMode),
    reportOdds: 0,
    disableGaussFish: triggerCount >= maxRetriggers,
    v2Gauss: {
      ...gauss,
      contract: GAUSS_CONTRACT,
      captured: isCaught,
      removeFish: isCaught && boss?.removeFish !== false,
    },
  };
}

const lightningFields = (beam: CorvoLightningNews): SyncWeapon => ({
  freeBulletBet: beam.power,
  extraBetBulletType: extraBetCode(beam.extraBetMode),
  reportOdds: 0,
  disableGaussFish: true,
  v2Lightning: beam,
});

/**
 * A new field of the boss news isn't sent until its name is added here.
 */
const BOSS_FIELDS: readonly (keyof CorvoBossNews)[] = [
  'contract',
  'numericProvenance',
  'symbolId',
  'baseMultiple',
  'extraOdds',
  'evoOdds',
  'totalMultiple',
  'rewardUnits',
  'captured',
  'phase',
  'removeFish',
];

const prizeFields = ({ special, boss }: CorvoRoomEvent): SyncPrize | undefined => {
  // With undefined, Object.assign in syncRows adds nothing to the extension.
  if (!special && !boss) return undefined;
  return {
    ...(special && { v2ScopeSpecial: scopeFields(special) }),
    ...(boss && { v2Boss: pick(boss, BOSS_FIELDS) }),
  };
};

const scopeFields = (special: CorvoScopeNews): ScopeNews => ({
  ...pick(special, ['contract', 'effectId', 'symbolId', 'totalMultiple']),
  ...(Array.isArray(special.stages) && {
    ...pick(special, ['stageCount']),
    stages: special.stages.map((stage) => pick(stage, ['index', 'center', 'fishIds'])),
  }),
});

/** What the fish brought, and the rest of the budget that is paid with the last of it. */
function gaussRows(news: News, gauss: CorvoGaussNews, row: SyncRow, state: CorvoLightningState): SyncRow[] {
  const { event } = news;
  const { hit, unmatched } = gaussAwardParts(event);
  const hasHit = BigInt(hit) > 0n;
  const hasRest = BigInt(unmatched) > 0n;
  const rows: SyncRow[] = [];
  // The hit row is also made when both parts are zero, so an event gives at least one row. A split
  // of 300 and 200 gives two rows, 0 and 500 the rest alone, and 0 and 0 one row without winnings.
  if (hasHit || !hasRest) {
    const { extension } = row;
    // A captured flag that is missing isn't the same as false here: the row then keeps its fish.
    const isNoFish = event.captured === false && !event.boss && !event.special;
    const v2Gauss: GaussNews = {
      ...extension.v2Gauss!,
      hitRewardUnits: hit,
      unmatchedRewardUnits: '0',
      ...(hasRest && { effectId: `${gauss.effectId}:hit`, presentationPart: 'hit' }),
    };
    rows.push({
      ...row,
      winPoint: sourceCredits(hit),
      ...(isNoFish && { fishID: NO_FISH }),
      extension: { ...extension, v2Gauss },
    });
  }
  if (hasRest) rows.push(restRow(news, gauss, unmatched, hasHit, state));
  return rows;
}

function restRow(
  news: News,
  gauss: CorvoGaussNews,
  unmatched: string,
  hasHit: boolean,
  state: CorvoLightningState,
): SyncRow {
  // The suffix keeps the two rows of one award apart by effectId. A rest that stands alone keeps
  // the plain id.
  const v2Gauss: GaussNews = {
    ...gauss,
    contract: GAUSS_CONTRACT,
    ...(hasHit && { effectId: `${gauss.effectId}:unmatched` }),
    captured: false,
    removeFish: false,
    hitRewardUnits: '0',
    unmatchedRewardUnits: unmatched,
    presentationPart: 'unmatched',
  };
  // The odds and added shots are fixed at nothing, so they don't count twice beside a hit row.
  const extension: SyncExtension = {
    ...state,
    fishListInfos: [],
    extraOdds: 0,
    evoOdds: 0,
    addExtraBullet: [],
    enableLightningBullet: false,
    rate: 0,
    freeBulletBet: gauss.power,
    extraBetBulletType: extraBetCode(gauss.extraBetMode),
    reportOdds: 0,
    disableGaussFish: true,
    v2Gauss,
  };
  return { ...owner(news), bulletType: GAUSS_BULLET, fishID: NO_FISH, winPoint: sourceCredits(unmatched), extension };
}

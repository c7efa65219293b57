import { CORVO_GAUSS_REFILLS } from '../../../../src/mirror-corvo/cannon';
import { extraBetCode } from '../../../../src/mirror-corvo/extra-bets';
import type {
  CorvoBossNews,
  CorvoGaussNews,
  CorvoLightningNews,
  CorvoRoomEvent,
  CorvoScopeNews,
} from '../../../../src/mirror-corvo/room-state';
import { MIRROR_CORVO_GAUSS_SYMBOL } from '../../../../src/mirror-corvo/source/symbols';
import { pick } from '../../../../src/projection/pick';
import { sourceCredits } from '../../../../src/numeric/money';
import type { Fields } from '../../../../src/primitives';
import { gaussAwardParts } from '../gauss';
import { lightning } from '../../../../src/mirror-corvo/lightning';
import type { CorvoShotRecord } from '../memory';
import { owner, type News } from './news';

/** Stands for the fish where a gauss award came without one. */
const NO_FISH = 'gauss-unused';

/** One hit as the game shows it: who, with what, which fish, how much. A gauss award may take two rows. */
export function syncRows(news: News, shot: CorvoShotRecord | undefined): Fields[] {
  const { event, room, player } = news;
  const { gauss, reward = '0', fishId } = event;
  const state = lightning(player.sessionId, room);
  // Every hit of the room passes here, and assigning costs a fraction of what spreading does.
  const extension: Fields = Object.assign(hitFields(event), state, weaponFields(event), prizeFields(event));
  const hit = { bulletType: bulletTypeOf(event, shot), winPoint: sourceCredits(reward), extension };
  const row = Object.assign(owner(news), hit, fishId !== undefined && { fishID: fishId });
  return gauss ? gaussRows(news, gauss, row, state) : [row];
}

function bulletTypeOf({ lightning: beam, gauss }: CorvoRoomEvent, shot: CorvoShotRecord | undefined): string {
  if (beam) return '4';
  return gauss && gauss.phase !== 'grant' ? '3' : (shot?.bulletType ?? '1');
}

function hitFields(event: CorvoRoomEvent): Fields {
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

const gaussFish = ({ fishId, reward = '0' }: CorvoRoomEvent): Fields => ({
  ...(fishId !== undefined && { fishID: fishId }),
  fishType: MIRROR_CORVO_GAUSS_SYMBOL.id,
  winPoint: sourceCredits(reward),
});

const scopeFish = ({ fishId, symbolId, reward, stage }: CorvoScopeNews['parts'][number]): Fields => ({
  fishID: fishId,
  fishType: symbolId,
  winPoint: sourceCredits(reward),
  ...(stage !== undefined && { stage }),
});

/** The weapon that hit. Where both speak, the lightning's word holds. */
const weaponFields = (event: CorvoRoomEvent): Fields | undefined => {
  const { gauss, lightning: beam } = event;
  if (!gauss && !beam) return undefined;
  return { ...(gauss && gaussFields(event, gauss)), ...(beam && lightningFields(beam)) };
};

function gaussFields({ captured, boss }: CorvoRoomEvent, gauss: CorvoGaussNews): Fields {
  const { power, extraBetMode, triggerCount, maxRetriggers = CORVO_GAUSS_REFILLS } = gauss;
  const isCaught = captured === true;
  return {
    freeBulletBet: power,
    extraBetBulletType: extraBetCode(extraBetMode),
    reportOdds: 0,
    disableGaussFish: triggerCount >= maxRetriggers,
    v2Gauss: { ...gauss, captured: isCaught, removeFish: isCaught && boss?.removeFish !== false },
  };
}

const lightningFields = (beam: CorvoLightningNews): Fields => ({
  freeBulletBet: beam.power,
  extraBetBulletType: extraBetCode(beam.extraBetMode),
  reportOdds: 0,
  disableGaussFish: true,
  v2Lightning: beam,
});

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

const prizeFields = ({ special, boss }: CorvoRoomEvent): Fields | undefined => {
  if (!special && !boss) return undefined;
  return {
    ...(special && { v2ScopeSpecial: scopeFields(special) }),
    ...(boss && { v2Boss: pick(boss, BOSS_FIELDS) }),
  };
};

const scopeFields = (special: CorvoScopeNews): Fields => ({
  ...pick(special, ['contract', 'effectId', 'symbolId', 'totalMultiple']),
  ...(Array.isArray(special.stages) && {
    ...pick(special, ['stageCount']),
    stages: special.stages.map((stage) => pick(stage, ['index', 'center', 'fishIds'])),
  }),
});

interface SyncRow extends Fields {
  readonly extension: Fields;
}

/** What the fish brought, and the rest of the budget that is paid with the last of it. */
function gaussRows(news: News, gauss: CorvoGaussNews, row: SyncRow, state: object): Fields[] {
  const { event } = news;
  const { hit, unmatched } = gaussAwardParts(event);
  const hasHit = BigInt(hit) > 0n;
  const hasRest = BigInt(unmatched) > 0n;
  const rows: Fields[] = [];
  if (hasHit || !hasRest) {
    const { extension } = row;
    const isNoFish = event.captured === false && !event.boss && !event.special;
    const v2Gauss = {
      ...(extension.v2Gauss as Fields),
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

function restRow(news: News, gauss: CorvoGaussNews, unmatched: string, hasHit: boolean, state: object): Fields {
  const v2Gauss = {
    ...gauss,
    ...(hasHit && { effectId: `${gauss.effectId}:unmatched` }),
    captured: false,
    removeFish: false,
    hitRewardUnits: '0',
    unmatchedRewardUnits: unmatched,
    presentationPart: 'unmatched',
  };
  const extension = {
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
  return { ...owner(news), bulletType: '3', fishID: NO_FISH, winPoint: sourceCredits(unmatched), extension };
}

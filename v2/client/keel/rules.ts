/*
 * Turns a published catalogue into the rules that a player reads. keelRules checks the catalogue's
 * outer shape and makes one row for each pair of game and tier; keelRuleLines takes one such row
 * and writes it out as labelled texts. Amounts in units go through coins, while rates in basis
 * points are divided here. Each pool policy has a helper that also words the case of a pool that
 * is absent or off.
 */
import { coins } from '../../src/numeric/money';
import { isRecord, requireValue } from '../../src/primitives';
import type { Catalog, CatalogGame, CatalogTier } from '../../src/records/hall';
import { shotCosts } from '../../src/vosk/weapons';
import { pagePlatform } from './platform';

export interface RulesRow {
  productId: string;
  productName: string;
  roomTypeId: string;
  name: string;
  releaseId: string;
  available: boolean;
  controlEngine: 'keel-authority-v1';
  game: RuledGame;
  tier: CatalogTier;
}

export interface Rules {
  schema: 1;
  revision: 'Keel API 3';
  /** When this was built, in milliseconds of the calendar. */
  at: number;
  rooms: RulesRow[];
}

export type RuleLine = [label: string, text: string];

/** The rule fields of a published game. Rates that end in `Bps` are basis points. */
interface RuledGame extends CatalogGame {
  rulesVersion: string;
  mathVersion: string;
  playerPolicy?: {
    enabled: boolean;
    /**
     * Printed as it stands, already in coins; a missing one reads as 0.
     */
    initialBasisCoins?: number | string;
    lossTriggerBps: number;
    /**
     * A factor in basis points: 11000 is shown as ×1.1.
     */
    assistBps: number;
    winTriggerBps: number;
    coolBps: number;
    exitBps: number;
  };
  poolPolicy?: {
    enabled: boolean;
    seedReserve: number | string;
    targetReserve: number | string;
    riskMode: string;
    /**
     * Shown in percentage points: 150 reads as 1.5.
     */
    maxTargetAdjustmentBps: number;
  };
}

/**
 * A word that isn't listed here is shown unchanged, and a game without one gets an empty text.
 */
const VOLATILITY: Readonly<Record<string, string>> = { low: '低波动', standard: '标准波动', high: '高波动' };

/** The published rules of every game and tier, as the server offers them to new rooms. */
export function keelRules(catalog: unknown, at = pagePlatform.wallNow()): Rules {
  requireValue(isPublished(catalog), 'RULES_INVALID');
  // Rows keep the order of the games and, within a game, of its tiers.
  const rooms = catalog.games.flatMap((game) => game.tiers.map((tier) => rulesRow(game as RuledGame, tier)));
  return { schema: 1, revision: 'Keel API 3', at, rooms };
}

/**
 * Looks at the outer record only, not into the games. The scale must be 10000 because the texts
 * name 0.0001 coin as the smallest unit.
 */
function isPublished(catalog: unknown): catalog is Catalog {
  return isRecord(catalog) && catalog.schema === 3 && catalog.amountScale === 10000 && Array.isArray(catalog.games);
}

function rulesRow(game: RuledGame, tier: CatalogTier): RulesRow {
  // A closed tier keeps its row, and only `available` tells it apart.
  return {
    productId: game.gameId,
    productName: game.name,
    roomTypeId: tier.id,
    name: tier.name,
    releaseId: `${game.rulesVersion} / ${game.mathVersion}`,
    available: tier.enabled,
    controlEngine: 'keel-authority-v1',
    game,
    tier,
  };
}

/** What a player reads about one game and tier. */
export function keelRuleLines({ game, tier }: RulesRow): RuleLine[] {
  // The cost of a shot depends on the product as well as on the bet. For fishing_01, bets of 2500,
  // 5000 and 10000 units read as 0.25 / 0.5 / 1 coins.
  const costs = shotCosts(game.gameId, tier.betUnits.map(Number));
  const bets = costs.map((cost) => coins(String(cost))).join(' / ');
  const volatility = game.volatility ?? '';
  return [
    ['入场与每炮金币', `入场至少 ${coins(tier.minimumUnits)} 金币；每炮 ${bets} 金币；${game.maxPlayers} 人桌。`],
    [
      '长期理论返还率',
      `${(game.targetRtpBps / 100).toFixed(2)}%。针对付费弹首次有效命中的实际消耗统计，短期和个人结果可能明显偏离目标，不保证回本。`,
    ],
    [
      '命中、扣费和退还',
      '开炮先在内存中保留本炮金币，首次有效命中才记作实际消耗；命中不等于捕获。未命中到期或正常离桌退还保留本金，重复请求不重复扣奖。',
    ],
    [
      '奖励与免费技能',
      '结果由 Keel 服务端判定。免费技能采用获得时已确定的预算；演出、选择和命中通知不额外抽奖。正常退出、断线和管理踢出均按已接受的实际结果结算。',
    ],
    ['波动', VOLATILITY[volatility] ?? volatility],
    [
      '返水',
      '实际有效付费消耗另外累计 1% 返水，离桌入库后可领取到账户金币。它与游戏标称 RTP 分开统计，免费弹和未命中退还不累计。',
    ],
    ...playerPoolLines(game.playerPolicy),
    ['共享池', sharedPoolText(game.poolPolicy)],
    [
      '版本与精度',
      `${game.rulesVersion} / ${game.mathVersion}；金币最小单位为 0.0001。活动房间使用入场时规则；本页显示当前对新房间发布的配置。`,
    ],
  ];
}

/**
 * Returns a list because the number of rows differs: one when the policy is off, two when it is
 * on.
 */
function playerPoolLines(policy: RuledGame['playerPolicy']): RuleLine[] {
  if (!policy?.enabled) return [['个人池', '未启用个人判定调整。']];
  const { initialBasisCoins = 0, lossTriggerBps, assistBps, winTriggerBps, coolBps, exitBps } = policy;
  return [
    [
      '个人池',
      `初始统计基数 ${initialBasisCoins} 金币，加上账户资金操作形成的基数；不是额外余额。游戏奖励减实际消耗累计为个人净输赢，跨场次延续。` +
        `净亏达到基数 ${lossTriggerBps / 100}% 时修正 ×${assistBps / 10000}，净赢达到 ${winTriggerBps / 100}% 时修正 ×${coolBps / 10000}；` +
        `回到 ${exitBps / 100}% 以内退出该状态。`,
    ],
    [
      '资金基数',
      '普通上分或下分后，资金基数按 max(原资金基数 + 本次净变动, 0) × 95% 向下取整到万分之一金币。赠送、修正和返水不改变它。仅影响新的判定，不撤回已获奖励，不承诺个人保本。',
    ],
  ];
}

function sharedPoolText(policy: RuledGame['poolPolicy']): string {
  if (!policy?.enabled) return '未启用共享判定调整。';
  const { seedReserve, targetReserve, riskMode, maxTargetAdjustmentBps } = policy;
  // Only this mode may move the target both ways; every other word reads as downwards only.
  const direction = riskMode === 'unreserved-soft' ? '最多上下调整' : '最多下调';
  return (
    `同玩法、同场次共享统计。初始水位 ${seedReserve} 金币，目标统计水位 ${targetReserve} 金币；` +
    `统计水位不等于钱包或可领取奖池。${direction} ${maxTargetAdjustmentBps / 100} 个百分点；已有奖励不重算。`
  );
}

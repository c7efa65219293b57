import type { Fields } from '../../../../v2/src/primitives';
import type { BoardCode } from '../../assets/main/boards/records';
import { draw, goldDraw, goldWheel, scratch, wheel } from './boards';
import { inShares, type Bowls, type Hit, type Make, type Result, type Wanted } from './hit';

const killed: Make = ({ bet }, odds) => ({ isDead: true, win: odds * bet });

const withFeature =
  (code: string, fields: (hit: Hit, odds: number, wants: Wanted) => Fields): Make =>
  (hit, odds, wants) => {
    const feature: Fields = {
      specialFeatureType: code,
      flag: true,
      totalWin: odds * hit.bet,
      ...fields(hit, odds, wants),
    };
    return { isDead: true, win: Number(feature.totalWin), features: [feature] };
  };

/** One win for each jump of the firecracker, or for each target that the lightning strikes. */
const inSteps = ({ bet }: Hit, odds: number, steps: number, isCritical: boolean) => {
  const multiplier = isCritical ? 3 : 1;
  const fishWin = inShares(odds * bet, steps);
  return {
    fishWin,
    fishOdds: fishWin.map((win) => win / bet),
    multiplierFlag: isCritical,
    multiplier,
    totalWin: odds * bet * multiplier,
  };
};

/** Whom the lightning strikes where the hit names nobody else. */
const CROWD = [3, 7, 12, 5, 9, 1];

const lightning = withFeature('SF_52', (hit, odds, wants) => {
  const struck = [hit.targetId, ...(hit.others.length ? hit.others : CROWD)];
  return { showType: 2, fishID: struck, ...inSteps(hit, odds, struck.length, wants('critical')) };
});
const hurt: Make = () => ({
  isDead: false,
  win: 0,
  features: [{ specialFeatureType: 'SF_52', flag: true, showType: 1, totalWin: 0 }],
});

const opened =
  (opens: Bowls, games: readonly Make[]): Make =>
  (hit, odds, wants) => {
    const results = games.map((game) => game(hit, odds, wants));
    // Of two games the player chooses one, and either pays the same.
    return { ...results[0]!, features: results.flatMap(({ features = [] }) => features), bowls: { opens } };
  };

const grows =
  (bowls: Bowls): Make =>
  (hit, odds, wants) => ({ ...killed(hit, odds, wants), bowls: { grows: bowls } });

/** By the code that a result is told by, or by what it is where it has none. */
const RESULTS = {
  miss: () => ({ isDead: false, win: 0 }),
  kill: killed,
  bullets: (hit, odds, wants) => ({ ...killed(hit, odds, wants), magazine: { bulletType: 5, count: 20 } }),
  'jackpot-bullets': (hit, odds, wants) => ({ ...killed(hit, odds, wants), magazine: { bulletType: 6, count: 10 } }),
  SF_15: withFeature('SF_15', ({ bet }, odds) => ({ multiplier: 3, totalWin: 3 * odds * bet })),
  SF_44: withFeature('SF_44', ({ bet }, odds) => ({ awardOdds: odds, awardWin: odds * bet, isAwardShow: true })),
  SF_48: (hit, odds, wants) => (wants('wheel') ? wheel : draw)(hit, odds, wants),
  SF_49: goldDraw,
  SF_50: goldWheel,
  SF_51: withFeature('SF_51', (hit, odds, wants) => inSteps(hit, odds, 5, wants('critical'))),
  SF_52: (hit, odds, wants) => (wants('hurt') ? hurt : lightning)(hit, odds, wants),
  SF_53: scratch,
  blue: grows([true, false]),
  green: grows([false, true]),
  bowls: grows([true, true]),
  'open-blue': opened([true, false], [draw]),
  'open-green': opened([false, true], [wheel]),
  'open-bowls': opened([true, true], [goldDraw, goldWheel]),
} satisfies Record<string, Make> & Record<BoardCode, Make>;

export type ResultName = keyof typeof RESULTS;

const GOURD = 101;
const BOUNTY = 'SF_48';

/** The gourd dies of its bounty alone. Where that code opens a game of chance already, it swims on. */
function withBounty(result: Result): Result {
  const { isDead, features = [] } = result;
  if (!isDead) return result;
  if (features.some(({ specialFeatureType }) => specialFeatureType === BOUNTY)) return { ...result, isDead: false };
  const bounty = { specialFeatureType: BOUNTY, flag: true, awardType: 3, totalWin: 0 };
  return { ...result, features: [...features, bounty] };
}

const HAS_SHOW = /^(?:open|SF_(?!15))/;

/** "SF_48.wheel.grand": a result by its name, and what it shall have besides. */
export function resultOf(wish: string, hit: Hit, odds: number): Result {
  const [name, ...extras] = wish.split('.');
  const make: Make | undefined = RESULTS[name as ResultName];
  if (!make) throw new Error(`No result is called "${name}". There are: ${Object.keys(RESULTS).join(', ')}`);
  // A show is for more than a small fish pays.
  const worth = HAS_SHOW.test(name!) ? Math.max(odds, 30) : odds;
  const result = make(hit, worth, (extra) => extras.includes(extra));
  return hit.targetId === GOURD ? withBounty(result) : result;
}

const ORDINARY = [2, 2, 3, 4, 5, 6, 8, 9, 10, 12, 15, 18, 20, 30, 35, 40, 50, 60, 80];
const SPECIAL: Readonly<Record<number, string>> = {
  100: 'SF_53.god',
  101: 'SF_44',
  102: 'SF_53',
  103: 'SF_51',
  104: 'SF_52',
  200: 'bullets',
};
/** What ordinary fish bring now and then. */
const LUCK = ['SF_15', 'blue', 'green', 'open-blue', 'green', 'blue', 'open-green', 'bowls', 'open-bowls'];
const LUCKY = 0.15;
const RETURNED = 0.96;

export const oddsOf = (targetId: number): number => ORDINARY[targetId] ?? 60;

/** The chances pay back a little less than is played. */
export function chanceResult(targetId: number): string {
  if (Math.random() > RETURNED / oddsOf(targetId)) return targetId === 104 ? 'SF_52.hurt' : 'miss';
  const isLucky = Math.random() < LUCKY;
  return SPECIAL[targetId] ?? (isLucky ? LUCK[Math.floor(Math.random() * LUCK.length)]! : 'kill');
}

import { codeOf, DomainError, type Fields } from '../../../v2/src/primitives';
import { makeLuckyDrawPlan } from '../../../v2/src/pym/bonus/lucky-draw';
import { makeRoulettePlan } from '../../../v2/src/pym/bonus/roulette';
import { makeTorvanePlan } from '../../../v2/src/pym/bonus/torvane';
import { makeTreasureBowlPlan } from '../../../v2/src/pym/bonus/treasure-bowl';
import { SourceBonusSessions, type SourceBonusRequest } from '../../../v2/src/pym/bonus/SourceBonusSessions';
import { allocate } from '../../../v2/src/projection/allocate';
import type { SourceBonusState } from '../../../v2/src/records/pym-bonus';
import { between, oneOf, type Random } from '../../random';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';

type Plan = Pick<SourceBonusState, 'code' | 'roulette' | 'luckyDraw' | 'torvane' | 'treasure'>;
type MakePlan = (hit: Hit, totalWin: number, id: string, random: Random) => Plan;

const roulette: MakePlan = ({ fish, shot }, totalWin, id) => {
  const { power } = shot.weapon;
  // The other sectors show what else the fish could have paid.
  const prizes = fish.species.prizes.map(({ multiple }) => multiple * power);
  return { code: 'SF_34', roulette: makeRoulettePlan(totalWin, power, prizes, id) };
};

/** How a prize falls to three envelopes. */
const SHARES = [
  [1, 2, 3],
  [1, 1, 4],
  [2, 3, 5],
  [1, 3, 6],
  [2, 3, 4],
];

// The parts of a prize are whole bets.
const envelopes: MakePlan = ({ fish, shot }, totalWin, _id, random) => {
  const shares = oneOf(random, SHARES);
  const first = between(random, 0, 2);
  const picks = allocate(fish.multiple, [...shares.slice(first), ...shares.slice(0, first)]);
  const plan = makeLuckyDrawPlan(fish.multiple, 3);
  const pickWins = picks.map((bets) => bets * shot.weapon.power);
  return { code: 'SF_38', luckyDraw: { ...plan, pickWins, totalWin } };
};
const treasure: MakePlan = ({ fish, shot }, totalWin) => {
  const { power } = shot.weapon;
  const plan = makeTreasureBowlPlan(fish.multiple, 'full');
  const inUnits = (bets: readonly number[]) => bets.map((win) => win * power);
  const { wins, ingotWin, summation } = plan;
  const amounts = { wins: inUnits(wins), ingotWin: ingotWin * power, summation: inUnits(summation), totalWin };
  return { code: 'SF_37', treasure: { ...plan, ...amounts } };
};
const stones: MakePlan = ({ fish, shot }, totalWin) => {
  const { cost, power } = shot.weapon;
  const plan = makeTorvanePlan(fish.multiple, cost > power ? 'SF_18' : 'SF_05', 1);
  const dragonWins = plan.dragonWins.map((bets) => bets * power);
  return { code: plan.code, torvane: { ...plan, dragonWins, totalWin } };
};

/** By game, and by the fish whose capture opens them. */
const PLANS = {
  7003: { 102: roulette, 103: envelopes, 104: envelopes, 108: treasure, 300: treasure },
  7004: { 103: stones },
} as const satisfies Record<number, Record<number, MakePlan>>;

/** On the wire every view lists its picks, also a game with a single choice. */
const viewOf = (state: SourceBonusState): SourceBonusState => ({ choices: [], ...state });

/** Games in which the player chooses how his prize is shown. It is paid at the capture; his steps decide nothing. */
export class BonusGames implements Feature {
  private readonly games = new SourceBonusSessions();
  private lastGame = 0;

  constructor(
    private readonly room: Room,
    private readonly pack: keyof typeof PLANS,
  ) {}

  readonly requests = {
    'pym-feature': (seat: Seat, command: Fields, now: number): Fields => {
      const { state, replayed } = this.advance(seat, command as unknown as SourceBonusRequest, now);
      const view = viewOf(state);
      if (!replayed) tell(this.room, { kind: 'pym-view', ...ofSeat(seat), at: now, pymViewState: view });
      return { state: view };
    },
  };

  private advance(seat: Seat, request: SourceBonusRequest, now: number) {
    try {
      return this.games.advance(seat.sessionId, request, now);
    } catch (error) {
      // Clients ask for a step anew only after this refusal.
      throw codeOf(error)?.endsWith('_TOO_EARLY') ? new DomainError('PYM_VIEW_TOO_EARLY') : error;
    }
  }

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const plans: Readonly<Record<number, MakePlan>> = PLANS[this.pack];
    const plan = plans[fish.species.symbolId];
    if (!plan) return undefined;
    const units = fish.multiple * shot.weapon.power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      win: () => ({ pymViewState: this.open(hit, units, plan) }),
    };
  }

  state() {
    return { pymViewStates: this.games.list().map(viewOf) };
  }

  leave({ sessionId }: Seat): void {
    this.games.close(sessionId);
  }

  private open(hit: Hit, reward: number, plan: MakePlan): SourceBonusState {
    const { fish, shot, at } = hit;
    const id = `pym_feature_${++this.lastGame}`;
    const game = this.games.open({
      id,
      packId: this.pack,
      ...plan(hit, reward, id, this.room.random),
      ...ofSeat(shot.seat),
      fishId: fish.id,
      reward,
      multiple: fish.multiple,
      stage: -1,
      revision: 1,
      done: false,
      at,
    });
    return viewOf(game);
  }
}

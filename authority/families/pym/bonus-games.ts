import type { Fields } from '../../../v2/src/primitives';
import { makeLuckyDrawPlan } from '../../../v2/src/pym/bonus/lucky-draw';
import { makeRoulettePlan } from '../../../v2/src/pym/bonus/roulette';
import { SourceBonusSessions, type SourceBonusRequest } from '../../../v2/src/pym/bonus/SourceBonusSessions';
import type { SourceBonusState } from '../../../v2/src/records/pym-bonus';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';

type Plan = Pick<SourceBonusState, 'code' | 'roulette' | 'luckyDraw'>;

/** Three envelopes with whole bets in them. */
const envelopes = ({ fish, shot }: Hit, totalWin: number): Plan => {
  const plan = makeLuckyDrawPlan(fish.multiple, 3);
  const pickWins = plan.pickWins.map((bets) => bets * shot.weapon.power);
  return { code: 'SF_38', luckyDraw: { ...plan, pickWins, totalWin } };
};

/** By the fish whose capture opens them. No multiplier: the prize is what the fish paid. */
const PLANS: Readonly<Record<number, (hit: Hit, reward: number, id: string) => Plan>> = {
  102: ({ fish, shot }, reward, id) => {
    const { power } = shot.weapon;
    // The other sectors show what else the fish could have paid.
    const prizes = fish.species.prizes.map(({ multiple }) => multiple * power);
    return { code: 'SF_34', roulette: makeRoulettePlan(reward, power, prizes, id) };
  },
  103: envelopes,
  104: envelopes,
};

/** The roulette and the lucky draw of 7003. The reward is paid at the capture; the player's steps only show it. */
export class BonusGames implements Feature {
  private readonly games = new SourceBonusSessions();
  private lastGame = 0;

  constructor(private readonly room: Room) {}

  readonly requests = {
    'pym-feature': (seat: Seat, command: Fields, now: number): Fields => {
      const { state, replayed } = this.games.advance(seat.sessionId, command as unknown as SourceBonusRequest, now);
      if (!replayed) tell(this.room, { kind: 'pym-view', ...ofSeat(seat), at: now, pymViewState: state });
      return { state };
    },
  };

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const plan = PLANS[fish.species.symbolId];
    if (!plan) return undefined;
    const units = fish.multiple * shot.weapon.power;
    return {
      parts: [{ fish, units }],
      multiple: fish.multiple,
      win: () => ({ pymViewState: this.open(hit, units, plan) }),
    };
  }

  state() {
    return { pymViewStates: this.games.list() };
  }

  leave({ sessionId }: Seat): void {
    this.games.close(sessionId);
  }

  private open(hit: Hit, reward: number, plan: (typeof PLANS)[number]): SourceBonusState {
    const { fish, shot, at } = hit;
    const id = `pym_feature_${++this.lastGame}`;
    return this.games.open({
      id,
      packId: 7003,
      ...plan(hit, reward, id),
      ...ofSeat(shot.seat),
      fishId: fish.id,
      reward,
      multiple: fish.multiple,
      stage: -1,
      revision: 1,
      done: false,
      at,
      choices: [],
    });
  }
}

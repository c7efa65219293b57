/*
 * Turns an emptied bowl into a bonus game whose outcome is settled beforehand. The game is first
 * made with its full total, which fixes the number of stages; what the bowl held is then split
 * over them, and the jackpot joins the last. Random numbers choose only the wheels' stops and
 * their other sectors, so they don't alter what is paid.
 */
import { BOWL_GAMES } from '../../../v2/src/mirror7011/specials/symbols';
import { HUNDREDTH } from '../../../v2/src/numeric/money';
import { jackpotFields, type Mirror7011JackpotAward } from '../../../v2/src/mirror7011/specials/jackpot';
import { isRoulette } from '../../../v2/src/mirror7011/specials/kinds';
import { makeMirror7011Special, SPECIAL_CHOICE_MS } from '../../../v2/src/mirror7011/specials/make-special';
import { showStages } from '../../../v2/src/mirror7011/specials/stage-result';
import { evenStages } from '../../../v2/src/mirror7011/specials/stages';
import type { Mirror7011Special } from '../../../v2/src/mirror7011/records';
import type { Mirror7011ClaimRoute } from '../../../v2/src/mirror7011/source-state';
import { MIRROR7011_SEATS } from '../../../v2/src/mirror7011/world/sea';
import type { ServerMs } from '../../../v2/src/records/authority';
import { between, oneOf, type Random } from '../../random';
import type { Room, Seat } from '../../rooms/room';
import { STAMP } from './rule-records';

interface EmptiedBowl {
  readonly id: string;
  readonly seat: Seat;
  readonly claimId: string;
  readonly route: Mirror7011ClaimRoute;
  /**
   * Picks the entry of BOWL_GAMES, also on the dual route, where it decides which dual game is
   * played.
   */
  readonly choice: 0 | 1;
  /** What the bowl held. */
  readonly units: number;
  /** The bet that the game counts in. */
  readonly power: number;
  readonly jackpot: Mirror7011JackpotAward | undefined;
  readonly now: ServerMs;
}

/** The bonus game that uncovers what a bowl held. A jackpot comes with its last stage. */
export function bowlSpecial(room: Room, bowl: EmptiedBowl): Mirror7011Special {
  const { id, seat, claimId, route, choice, units, power, jackpot, now: at } = bowl;
  const { symbolId, kind: plain, dualKind } = BOWL_GAMES[choice];
  const kind = route === 'dual' ? dualKind : plain;
  const won = Number(jackpot?.units ?? 0);
  const base = makeMirror7011Special(
    {
      id,
      roomId: room.id,
      epoch: room.epoch,
      seat: seat.number,
      fishId: claimId,
      generation: 0,
      symbolId,
      at,
      power,
      position: MIRROR7011_SEATS[seat.number]!,
      total: BigInt(units + won),
      kind,
      critical: 1,
    },
    { choiceTimeoutMs: SPECIAL_CHOICE_MS },
  );
  const { length } = base.stages;
  // Stages are cut in whole bets only if the amount divides by the bet and gives each stage at
  // least one. At a bet of 100 and 3 stages, 700 qualifies, but 200 is too little and 750 leaves a
  // rest.
  const rewards = evenStages(units, length, units % power === 0 && units >= length * power ? power : HUNDREDTH);
  const stops = rewards.map((_, stage) => (isRoulette(kind) ? between(room.random, 0, 9) : stage));
  // Worked out before the jackpot is added, so that a wheel shows only the bowl's part: 300 at a
  // bet of 100 shows 3.
  const wheelList = rewards.map((reward, stage) => wheelOf(room.random, Number(reward) / power, stops[stage]!));
  // In place of the last multiple the wheel shows the jackpot's name.
  rewards.push(String(Number(rewards.pop()) + won));
  return showStages(
    base,
    { rewards, stops, power },
    {
      ...STAMP,
      ...(isRoulette(kind) && { wheelList }),
      ...(jackpot && jackpotFields(jackpot)),
    },
  );
}

/** Ten multiples, the won one where the pointer stops. */
function wheelOf(random: Random, odds: number, stop: number): number[] {
  // A reward below half a bet would round to 0, so 1 is the least that a sector shows.
  const shown = Math.max(1, Math.round(odds));
  return Array.from({ length: 10 }, (_, sector) =>
    sector === stop ? shown : Math.max(1, Math.round(shown * oneOf(random, [0.2, 0.5, 0.8, 1.5, 2, 4]))),
  );
}

import { EXPLOSIONS } from '../../../v2/src/pym/capture/firecracker';
import { CHAIN_CEILINGS } from '../../../v2/src/pym/capture/live-chain';
import { distance } from '../../rooms/flight';
import { inReach } from '../../rooms/hits';
import type { Feature, Fish, Hit, Prize, Room } from '../../rooms/room';
import { awardRecord, criticalFactor } from './awards';

interface Chain {
  readonly mechanic: 'chain' | 'scope';
  readonly reach: number;
  readonly victims: number;
  readonly highestMultiple: number;
  /** Without victims clients show the total in so many equal parts. */
  readonly parts: number;
}

/** The firecracker, lightning and bubble fish of 7003. */
const CHAINS: Record<number, Chain> = {
  105: { mechanic: 'scope', reach: 320, victims: 10, highestMultiple: 60, parts: EXPLOSIONS },
  106: { mechanic: 'chain', reach: 2000, victims: 8, highestMultiple: CHAIN_CEILINGS[106], parts: 1 },
  107: { mechanic: 'chain', reach: 420, victims: 12, highestMultiple: CHAIN_CEILINGS[107], parts: 1 },
};

/** Clients show the total over the victims alone, by their multiples: so that each share is in whole bets, it is theirs. */
function totalOf({ multiple }: Fish, victims: readonly Fish[], parts: number): number {
  const theirs = victims.reduce((sum, victim) => sum + victim.multiple, 0);
  return theirs === 0 ? parts * Math.ceil(multiple / parts) : theirs * (1 + Math.ceil(multiple / theirs));
}

/** A caught chain fish takes ordinary fish with it. They pay with it as one award. */
export class Chains implements Feature {
  constructor(private readonly room: Room) {}

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const chain = CHAINS[fish.species.symbolId];
    if (!chain) return undefined;
    const victims = [...this.room.fish.values()]
      .filter(({ species, multiple }) => species.kind === 'fish' && multiple <= chain.highestMultiple)
      .filter((other) => inReach(this.room, other) && distance(other.place, fish.place) <= chain.reach)
      .slice(0, chain.victims);
    const plain = totalOf(fish, victims, chain.parts);
    const factor = shot.weapon.type > 0 ? criticalFactor(this.room, shot.weapon, plain) : 1;
    const multiple = plain * factor;
    const units = multiple * shot.weapon.power;
    return {
      parts: [{ fish, units }, ...victims.map((victim) => ({ fish: victim, units: 0 }))],
      multiple,
      win: () => ({ mechanic: chain.mechanic, pymAward: awardRecord(7003, hit, units, factor) }),
    };
  }
}

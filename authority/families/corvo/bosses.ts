import type { ExtraBetMode } from '../../../v2/src/mirror-corvo/extra-bets';
import { BOSS_CONTRACT, type CorvoBossNews } from '../../../v2/src/mirror-corvo/room-state';
import { oneOf } from '../../random';
import type { Feature, Hit, Prize, Room } from '../../rooms/room';
import type { CorvoWeapon } from './gunnery';
import { EVOLVING } from './species';

/** One prize in so many is an evolution. */
const PRIZES_TO_EVOLVE = 3;

/** The game has an evolution's show for these multiples only. */
const evolutionsOf = (mode: ExtraBetMode) => (mode === 1 ? [2, 3, 4, 5] : [3, 5, 8, 10]);

/** Bosses pay for hits and swim on. Two of them may evolve instead: they pay several times as much, and are gone. */
export class Bosses implements Feature {
  constructor(private readonly room: Room) {}

  prize({ fish, shot }: Hit): Prize | undefined {
    const { room } = this;
    const { species, multiple: baseMultiple } = fish;
    if (species.kind !== 'boss') return undefined;
    const { symbolId } = species;
    const { power, extraBetMode } = (shot.weapon as CorvoWeapon).wager;
    const isReady = room.show === 'evolution' || room.random() * PRIZES_TO_EVOLVE < 1;
    const evolves = EVOLVING.includes(symbolId) && isReady;
    const evoOdds = evolves ? oneOf(room.random, evolutionsOf(extraBetMode)) : 0;
    const totalMultiple = baseMultiple * (evoOdds || 1);
    const units = totalMultiple * power;
    return {
      parts: [{ fish, units }],
      multiple: totalMultiple,
      win: () => {
        // The room takes every prize's fish out; this one stays.
        if (!evolves) room.fish.set(fish.id, fish);
        const boss: CorvoBossNews = {
          contract: BOSS_CONTRACT,
          symbolId,
          baseMultiple,
          extraOdds: 0,
          evoOdds,
          totalMultiple,
          rewardUnits: String(units),
          captured: evolves,
          phase: evolves ? 'evolution' : 'hit',
          removeFish: evolves,
        };
        return { captured: evolves, boss };
      },
    };
  }
}

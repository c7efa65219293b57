import { between, oneOf, type Random } from '../../random';

const INNER = [1, 1, 2, 1, 3, 1, 2, 5];

/** Two rings of eight multipliers that stop where their product is what the player wins. */
export function roulettePlan(random: Random, multiple: number) {
  const possible = INNER.map((factor, index) => ({ factor, index })).filter(({ factor }) => multiple % factor === 0);
  const { factor, index: innerIndex } = oneOf(random, possible);
  const won = multiple / factor;
  const outerIndex = between(random, 0, 7);
  const outerMultipliers = Array.from({ length: 8 }, (_, place) =>
    place === outerIndex ? won : Math.max(1, Math.round((won * between(random, 3, 20)) / 10)),
  );
  return { roulette: { innerMultipliers: INNER, innerIndex, outerMultipliers, outerIndex } };
}

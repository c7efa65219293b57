import { attempt } from '../../battle-base/attempt';
import type { BattlePart } from '../../battle-base/part';
import type { Parts, PerformerName } from './roles';

// What is asked of all parts at once. They stand in their record in the order of `list.ts`.

const company = (parts: Parts): BattlePart[] => Object.values(parts);

/** Calls one hook of every part. What fails in one keeps neither the others nor the caller from going on. */
export function eachPart(parts: Parts, call: (part: BattlePart) => void): void {
  for (const part of company(parts)) attempt(() => call(part));
}

const PERFORMERS: Readonly<Record<PerformerName, true>> = { specials: true, torvaneCinematics: true, packBonus: true };
const performers = Object.keys(PERFORMERS) as PerformerName[];

export const isAnyPart = (parts: Parts, state: 'blocking' | 'presenting' | 'obscuring'): boolean =>
  performers.some((name) => parts[name]?.[state]);

/** What the player has won and will yet see, in money units. */
export const unseenPrizes = (parts: Parts): number =>
  performers.reduce((sum, name) => sum + (parts[name]?.unseen ?? 0), 0);

import { creature } from '../../creatures/catalogue';
import type { Creature } from '../../creatures/creature';
import { swimming } from '../../rig/motion';

/** Its origin is the neck. */
export const DRAGON_MIDDLE = [172, -6] as const;

/** A dragon that winds through the water on the spot, where the one of the catalogue flies across the screen. */
export function windingDragon(name: string): Creature {
  const { parts: all, swim } = creature(name, 100);
  const parts = all.filter((part) => part.name !== 'Aura');
  const body = parts.find(({ bend }) => bend)!;
  return { parts, swim: { ...swim, ...swimming(body, { reach: 0.09, head: 0.45, waves: 1.25, tilt: 1 }) } };
}

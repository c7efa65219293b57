import { captures } from './captures';
import type { PackPart } from './part';

/** What a player sees when a fish is caught. */
export const CAPTURES_7003: PackPart = captures(7003);

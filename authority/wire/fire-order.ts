/*
 * Turns a fire request into a shot for the rooms: the bet becomes `power`, the two aim fields one
 * point, and a missing mode "normal".
 */
import { sourceCredits } from '../../v2/src/numeric/money';
import type { Fields } from '../../v2/src/primitives';
import { readAuthorityCommand } from '../../v2/src/records/commands/authority';
import { without, type Only } from '../../v2/src/records/commands/fields';
import type { FireOrder } from '../rooms/room';

/** A "fire" request's body as the rooms speak of a shot. */
export function readFireOrder(body: Fields): FireOrder {
  const shot = readAuthorityCommand('fire', body);
  const { betUnits, aimX: x, aimY: y, pymMode: mode = 'normal' } = shot;
  // The fields taken out here are renamed below, except `operationId`, which is dropped; the rest
  // pass through unchanged.
  const order = without(shot, 'betUnits', 'aimX', 'aimY', 'pymMode', 'operationId');
  return { ...(order satisfies Only<typeof order, FireOrder>), power: sourceCredits(betUnits), aim: { x, y }, mode };
}

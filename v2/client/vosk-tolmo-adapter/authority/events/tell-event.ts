import { fail, type Fields } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import type { VoskMember } from '../../../../src/vosk/records';
import type { AdapterParts } from '../parts';
import { shotKey } from '../shots/Shots';
import { tellFeature } from './feature';
import { happeningOf, type Teller } from './happening';
import { tellImpact } from './impact';
import { tellLaunch } from './launch';
import { tellRefund } from './refund';
import { bossWarning, inventoryChanged, luckyAward, luckyProgress, wave, weaponChange } from './room-news';
import { tellSource } from './source';

const nothing: Teller = () => {};

const TELLERS: ReadonlyMap<unknown, Teller> = new Map([
  ['launch', tellLaunch],
  ['impact', tellImpact],
  ['refund', tellRefund],
  ['feature', tellFeature],
  ['item', tellFeature],
  ['inventory-changed', inventoryChanged],
  ['lucky-progress', luckyProgress],
  ['lucky', luckyAward],
  ['wave', wave],
  ['boss-warning', bossWarning],
  ['weapon', weaponChange],
  // The room's next state shows these.
  ['spawn', nothing],
  ['room-status', nothing],
  ['prop', nothing],
  // Another player's: what it takes comes with the shots' own news.
  ['item-bomb', nothing],
]);

/** Shows one moment of the room, which the authority has settled already. */
export function tellEvent(parts: AdapterParts, event: Fields, updates: readonly VoskMember[]): void {
  const { kind, bossLifecycle, opcode } = event;
  if (bossLifecycle != null) parts.room.renderer.bossLifecycle(bossLifecycle);
  if (kind === 'boss-lifecycle') return;
  // A message of the hosted game's own protocol.
  if (opcode !== undefined) return tellSource(parts, integer(opcode, 1, 100), event.payload);
  const happening = happeningOf(parts, event, updates);
  if (kind === 'launch' || kind === 'impact') parts.shots.note(event, parts.shots.get(shotKey(event)) !== undefined);
  const tell = TELLERS.get(kind) ?? fail('VOSK_UNSUPPORTED_EVENT');
  tell(parts, happening);
}

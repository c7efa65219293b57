/*
 * Gathers what the hosted pages' bridges have counted, last heard and failed at. Every call reads
 * their live records anew, and the error lists are copied, so that a reader who changes one leaves
 * the bridge's own list alone.
 */
import { rendererRoute } from '../keel/renderer-route';
import { state } from '../main';
import { mirror7011 } from './mirror7011/room';
import { native } from './native/stay';
import { vosk } from './vosk/room';

/** The hosted pages' fields of the page's `fishV2Status`. */
export function hostedStatus(): Record<string, unknown> {
  const { stay, reports } = native;
  // `reports` outlives a stay, so events and errors can still be read after it; `pending` belongs
  // to the stay itself.
  const nativePage = (name: keyof typeof reports) => ({
    mounted: stay?.family.name === name,
    events: reports[name].events,
    pending: stay?.family.name === name ? stay.requests.pending : 0,
    errors: [...reports[name].errors],
  });
  return {
    mirrorCorvo: { ...nativePage('mirrorCorvo'), sourceId: 21008 },
    mirrorMarl: {
      ...nativePage('mirrorMarl'),
      sourceId: state.currentType && rendererRoute(state.currentType).sourceId,
    },
    mirror7011: {
      mounted: mirror7011.room !== undefined,
      snapshot: mirror7011.snapshot,
      events: mirror7011.events,
      errors: [...mirror7011.errors],
    },
    vosk: {
      sourceId: vosk.room?.init.gameType,
      lastMessage: vosk.lastMessage,
      errors: [...vosk.errors],
      mounted: vosk.room !== undefined,
    },
  };
}

/*
 * Builds a snapshot of the running client from live state and offers it on the window for reading
 * from outside. One function registers a reader with the diagnostics module, and the other defines
 * a getter that merges what the registered readers return and picks the listed fields. Nothing is
 * stored between reads, so each read shows the state of that moment.
 */
import { rendererRoute } from '../keel/renderer-route';
import { subgameEvidence } from '../SubgameAssets';
import { addStatus, diagnostics, readStatus } from './diagnostics';
import { state } from './state';

/** The order in which the snapshot lists its fields. Most come from the battle and the bridges. */
const FIELDS = [
  'revision',
  'mirrorCorvo',
  'mirrorMarl',
  'mirror7011',
  'pymPresentation',
  'vosk',
  'dragonArt',
  'screenDragons',
  'dragonBonus',
  'treasure',
  'roulette',
  'sequence',
  'bonusQueue',
  'ombrelChains',
  'dragonFeatures',
  'pymAudio',
  'screen',
  'power',
  'weapon',
  'world',
  'announcements',
  'loading',
  'subgames',
  'layout',
  'aim',
  'cannonHeadings',
  'userId',
  'route',
  'room',
  'diagnostics',
  'scratch',
  'projectiles',
  'fish',
  'dpr',
  'viewport',
] as const;

/**
 * The snapshot hands out this very object for one page, and the copies for the others share its
 * errors array, so a reader must not write to either.
 */
const idlePage = { mounted: false, events: 0, pending: 0, errors: [] };

export const bindClientStatus = () =>
  addStatus(() => ({
    revision: 'mirror-five-live-v1',
    mirrorCorvo: { ...idlePage, sourceId: 21008 },
    mirrorMarl: { ...idlePage, sourceId: state.currentType && rendererRoute(state.currentType).sourceId },
    mirror7011: idlePage,
    vosk: { mounted: false, errors: [] },
    screen: state.screen,
    power: state.power,
    weapon: state.weapon,
    world: state.worldState,
    loading: state.entryLoad !== undefined,
    subgames: subgameEvidence(),
    aim: { ...state.hand.point },
    userId: state.me,
    route: state.route,
    room: state.room,
    diagnostics: structuredClone(diagnostics),
    projectiles: 0,
    fish: state.battle?.fish.size ?? 0,
    dpr: devicePixelRatio,
    viewport: { width: innerWidth, height: innerHeight },
  }));

/** Lets tests and helpers read the client's state on the page as `fishV2Status`. */
export function publishClientStatus(): void {
  Object.defineProperty(window, 'fishV2Status', {
    configurable: true,
    get() {
      const status = readStatus();
      // A listed field that no reader supplies stays in the result as undefined, and a supplied
      // one that isn't listed is dropped.
      return Object.fromEntries(FIELDS.map((field) => [field, status[field]]));
    },
  });
}

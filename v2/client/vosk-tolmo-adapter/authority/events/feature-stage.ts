import { requireValue } from '../../../../src/primitives';
import { bombPresentation, displayBalance, freeBulletDisplayId, identity } from '../../../../src/vosk/bridge';
import { carriersOf } from '../../../../src/vosk/carriers';
import type { TolmoGame } from '../../games';
import type { ResumeEvent } from '../../renderer/TolmoRenderer';
import { isOpen } from '../features/FeatureLifecycle';
import type { AdapterParts } from '../parts';
import { laserBeam } from '../shots/laser-beam';
import { showTargets, type FeatureStep } from './feature-step';
import { tellSource } from './source';

/** The bonus games that each game starts from the backpack, and their numbers. */
const ITEMS: Readonly<Record<TolmoGame, Readonly<Record<string, number>>>> = {
  14003: {},
  38001: { Secret: 1, Roulette: 2, Laser: 4, Bomb: 5, Lightning: 6, FreeBullets: 7 },
  38002: { FreeBullets: 2, RedEnvelope: 18 },
};

type Show = (parts: AdapterParts, step: FeatureStep) => void;

interface Stage {
  readonly is: (step: FeatureStep) => boolean;
  readonly show: Show;
}

/** What the hosted game is told when a bonus game reaches a stage. The first row that fits counts. */
const STAGES: readonly Stage[] = [
  { is: ({ event, isPresented }) => event.kind === 'item' && isPresented, show: useItem },
  { is: ({ state, isPresented }) => state.kind === 'FreeBullets' && state.stage === 1 && isPresented, show: grantFree },
  {
    // The hosted game was never told of its capture; or its aim was refused, and the game waits for another one.
    is: ({ event, state, isPresented }) =>
      isPresented && (event.isCaptureUntold === true || (state.phase === 'aim-ready' && state.stage > 1)),
    show: ({ room }, { event, state, seat, weapon }) =>
      room.renderer.resumeFeature({ ...event, state, seat, weaponLevel: weapon } as unknown as ResumeEvent),
  },
  { is: ({ state, isPresented }) => state.phase === 'aimed' && isPresented, show: fireSpecial },
  {
    is: ({ state }) => state.kind === 'Bomb' && state.phase === 'bombing' && state.stage === 2,
    show(parts, { base, presentation }) {
      tellSource(parts, 71, { ...base, ...bombPresentation(presentation) });
    },
  },
  { is: ({ state }) => state.kind === 'Bomb' && state.stage > 2 && isOpen(state), show: explode },
];

export const showStage: Show = (parts, step) => STAGES.find(({ is }) => is(step))?.show(parts, step);

function useItem(parts: AdapterParts, step: FeatureStep): void {
  const { gameType } = parts.room;
  const { state, base, weapon, presentation } = step;
  const { displayId, ...details } = presentation;
  const items = ITEMS[gameType];
  const isItem = Object.hasOwn(items, state.kind) && items[state.kind] === base.b;
  requireValue(isItem, 'VOSK_ITEM_SOURCE_BRANCH');
  const id = state.kind === 'FreeBullets' ? freeDisplayId(parts, step) : identity(displayId);
  tellSource(parts, 75, { ...base, id, d: { ...details, weapon, count: state.remainingShots } });
}

function grantFree(parts: AdapterParts, step: FeatureStep): void {
  const { state, base, weapon } = step;
  const d = { weapon, count: state.remainingShots };
  tellSource(parts, 75, { ...base, id: freeDisplayId(parts, step), d });
}

const freeDisplayId = ({ room }: AdapterParts, { event, weapon }: FeatureStep) =>
  freeBulletDisplayId(room.init, { ...event, weaponLevel: weapon });

/** The laser or the lightning ball that the player has aimed. */
function fireSpecial(parts: AdapterParts, { event, presentation, state, base, seat }: FeatureStep): void {
  const { room, fish } = parts;
  const { targetFishId } = presentation;
  const beam = laserBeam({ ...event, seat }, state, room.receivedAt, room.now());
  tellSource(parts, 71, {
    ...base,
    id: `special-${seat}-${state.eventId}`,
    r: event.rotation ?? presentation.rotation ?? 90,
    l: targetFishId == null ? 0 : fish.find(targetFishId),
    ...(beam && { __voskLaser: beam }),
  });
}

/** One wave of a bomb. The first one pays the fish that brought it, which has died already. */
function explode(parts: AdapterParts, step: FeatureStep): void {
  const { seat, weapon, event } = step;
  const { gameType } = parts.room;
  const [carrier] = carriersOf(gameType, 'Bomb');
  const rows = step.rows.filter(({ fish }) => !fish || fish.vosk.sourceSymbolId !== carrier);
  if (gameType !== 38002) showTargets(parts, { ...step, rows });
  const paid = displayBalance(event.reward ?? '0');
  tellSource(parts, 73, { s: seat, t: weapon, hs: rows, w: paid });
}

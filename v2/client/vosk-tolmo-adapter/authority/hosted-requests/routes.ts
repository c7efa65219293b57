import { requireValue } from '../../../../src/primitives';
import { finite, integer } from '../../../../src/vosk/bridge';
import { POND } from '../../../../src/vosk/lightning-motion';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import { VOSK_WEAPONS } from '../../../../src/vosk/weapons';
import type { Message } from '../../hosted/game';
import { FINISHED_AT_ONCE } from '../events/feature-follow-up';
import type { ActionDetails } from '../features/ActionQueue';
import { hasShots, isToAim, isToChoose } from '../features/FeatureLifecycle';
import type { AdapterParts } from '../parts';

/** The hosted games number some of their requests, and name the others. */
const NUMBERED: Readonly<Record<number, string>> = {
  1: 'Shoot',
  2: 'AutoShoot',
  3: 'Spin',
  4: 'WeaponChange',
  5: 'Start',
  6: 'End',
  7: 'BombSpin',
  8: 'FreeShoot',
  9: 'FreeShoot',
  10: 'LeaveRoom',
};

type Command = (parts: AdapterParts, payload: Message) => unknown;

const leave: Command = ({ room }) => room.emit({ type: 'vosk.intent.leave' });
/** The game counts for itself here; the authority needs no word of it. */
const ignore: Command = () => {};

const COMMANDS: ReadonlyMap<string, Command> = new Map([
  ['Shoot', shoot],
  ['AutoShoot', shoot],
  ['FreeShoot', shootFree],
  ['Spin2', strike],
  ['WeaponChange', changeWeapon],
  ['Start', start],
  ['BombSpin', ({ actions }) => actions.add('resolve', 'Bomb')],
  ['End', end],
  ['Spin', ignore],
  ['BackPoint', ignore],
  ['activeProp', ({ inventory }, { pi }) => inventory.use(String(pi))],
  ['InventoryList', ({ inventory }) => inventory.list()],
  ['LeaveRoom', leave],
  ['Exit', leave],
  ['ExitGame', leave],
]);

/** Only where the room has an exchange. */
const EXCHANGE_COMMANDS: ReadonlyMap<string, Command> = new Map([
  ['Asset', ({ exchange }) => exchange.open()],
  ['Exchange', ({ exchange }, { p }) => exchange.exchange(p)],
  ['Recompensate', leave],
]);

/** Takes a request as the hosted game would have sent it to its own server. */
export function takeRequest(parts: AdapterParts, route: number | string, payload: Message): unknown {
  const name = typeof route === 'number' ? (NUMBERED[route] ?? 'Unknown') : route.slice(route.lastIndexOf('.') + 1);
  const command = COMMANDS.get(name) ?? (parts.exchange.isOffered ? EXCHANGE_COMMANDS.get(name) : undefined);
  return command ? command(parts, payload) : parts.room.unsupported(name);
}

function shoot({ fire }: AdapterParts, { r, l }: Message): boolean {
  return fire.fire(finite(r, 0, 180), l as number | undefined);
}

/** Whether the next free shot may go out: each waits until the one before has landed. */
const canShootFree = ({ actions }: AdapterParts, feature: VoskSceneFeature) =>
  feature.phase === 'shooting' && !feature.pendingShots && !actions.isWaiting;

/** False when the game is to ask again. */
function shootFree(parts: AdapterParts, { r, l }: Message): boolean {
  const rotation = finite(r, 0, 180);
  const { features } = parts;
  const feature = features.active(features.active()?.kind);
  if (!feature || !canShootFree(parts, feature)) return false;
  const target = l ? parts.locks.take(l as number) : undefined;
  if (l && !target) return false;
  const lock = target && { targetFishId: target.id, targetGeneration: target.generation };
  parts.actions.add('shoot', feature.kind, undefined, { rotation, ...lock });
  return true;
}

const aimOf = ({ x, y }: Message) => ({ x: finite(x, 0, POND.width), y: finite(y, 0, POND.height) });

/** A shot of 38002's upper cannons, free while there are free bullets. */
function strike(parts: AdapterParts, payload: Message): boolean {
  const rotation = finite(payload.r, 0, 180);
  const aim = aimOf(payload);
  const feature = parts.features.active('FreeBullets');
  if (!feature) return parts.fire.fire(rotation, undefined, aim);
  if (!canShootFree(parts, feature)) return false;
  parts.actions.add('shoot', feature.kind, undefined, { rotation, aimX: aim.x, aimY: aim.y });
  return true;
}

function changeWeapon({ room }: AdapterParts, { t }: Message): void {
  const weaponLevel = integer(t, -1, VOSK_WEAPONS[room.gameType].lastLevel);
  room.weapon(weaponLevel);
  room.emit({ type: 'vosk.intent.weapon', weaponLevel });
}

/** Throws the bomb, or aims the laser or the lightning ball: the one that waits for it, whatever else is open. */
function start(parts: AdapterParts, payload: Message): void {
  const { r, l, x } = payload;
  const { features } = parts;
  const feature = (r == null ? undefined : features.active(undefined, isToAim)) ?? features.active();
  requireValue(feature, 'VOSK_FEATURE_STATE');
  const aim = x == null ? undefined : aimOf(payload);
  const target = l ? parts.fish.byLocalId(l)?.fish : undefined;
  const details: ActionDetails = {
    ...(r != null && { rotation: finite(r, 0, 180) }),
    ...(target && { targetFishId: target.id }),
    ...(aim && { aimX: aim.x, aimY: aim.y }),
  };
  parts.actions.add(feature.kind === 'Bomb' ? 'spin' : 'aim', feature.kind, undefined, details);
}

/**
 * The player is done with his bonus game, which the hosted game doesn't name: never with shots that he still has, and hardly with
 * one in which he hasn't chosen yet. What ends by itself needs it least. One that isn't ready ends later.
 */
function end({ features, actions }: AdapterParts): void {
  const isSeen = (state: VoskSceneFeature) => !hasShots(state) && !isToChoose(state);
  const feature =
    features.active(undefined, (state) => isSeen(state) && !FINISHED_AT_ONCE.includes(state.kind)) ??
    features.active(undefined, isSeen) ??
    features.active(undefined, (state) => !hasShots(state)) ??
    features.active();
  if (!feature) return;
  const { kind, phase, eventId } = feature;
  if (kind === 'Laser' || kind === 'Lightning') return actions.add('resolve', kind);
  features.toEnd.add(eventId);
  if (kind === 'Roulette' && phase === 'wheel-spinning') actions.add('reveal', kind);
  else if (phase === 'ready') actions.add('finish', kind);
}

/*
 * Decides whether a value may start the hosted game, and in which of two modes. A preview is
 * rebuilt from constants, so nothing else that was sent with it survives. An authority start has
 * its identity, session, credit scale and bullets checked one after another, and the first failure
 * throws its own code. Code that needs gameplay then narrows the result with `requireAuthority`.
 */
import { isRecord, requireValue } from '../../primitives';
import { assertMirror7011Public } from '../public-data';
import { MIRROR_7011_BULLETS } from './source';
import { INT32, integer, text } from './values';

interface Opening {
  type: 'mirror7011.init';
  protocol: 1;
}

/** Shows the game's art and plays nothing. */
export interface Mirror7011PreviewInit extends Opening {
  mode: 'preview';
}

/** What the hosted game's own client starts from when the authority plays its server. */
export interface Mirror7011BridgeInit extends Opening {
  mode: 'authority';
  authorityContract: 'mirror7011-authority-v1';
  roomId: string;
  epoch: number;
  userId: string;
  playerId: number;
  displayName: string;
  commandSessionId: string;
  creditScale: 1000;
  enabledBullets: number[];
}

export type Mirror7011Init = Mirror7011BridgeInit | Mirror7011PreviewInit;

/**
 * Typed as unknown so that `includes` takes an id that isn't checked yet.
 */
const BULLET_IDS: readonly unknown[] = MIRROR_7011_BULLETS.map(({ id }) => id);

export function validateMirror7011Init(value: unknown): Mirror7011Init {
  assertMirror7011Public(value);
  const init = isRecord(value) ? value : {};
  requireValue(init.type === 'mirror7011.init' && init.protocol === 1, 'MIRROR7011_INIT');
  // Returns before the authority checks, so a preview needs no room, player or session.
  if (init.mode === 'preview') return { type: 'mirror7011.init', protocol: 1, mode: 'preview' };
  const isAuthority = init.mode === 'authority' && init.authorityContract === 'mirror7011-authority-v1';
  requireValue(isAuthority, 'MIRROR7011_AUTHORITY_CONTRACT_REQUIRED');
  text(init.roomId);
  integer(init.epoch, 1);
  text(init.userId);
  integer(init.playerId, 1, INT32);
  text(init.displayName, 64);
  text(init.commandSessionId, 64);
  requireValue(init.creditScale === 1000, 'MIRROR7011_SOURCE_CREDIT_SCALE_1000');
  requireValue(areBullets(init.enabledBullets), 'MIRROR7011_ENABLED_BULLETS');
  // The bullets get an array of their own, so a later change to the sender's list can't enable one
  // that wasn't checked.
  return { ...(init as unknown as Mirror7011BridgeInit), enabledBullets: [...init.enabledBullets] };
}

/**
 * With these bullets [0, 11] passes, while [], [0, 0] and [0, 7] are refused: empty, repeated, and
 * an id that the list lacks.
 */
const areBullets = (value: unknown): value is number[] =>
  Array.isArray(value) &&
  value.length > 0 &&
  new Set(value).size === value.length &&
  value.every((id) => BULLET_IDS.includes(id));

export function requireAuthority(init: Mirror7011Init): asserts init is Mirror7011BridgeInit {
  requireValue(init.mode === 'authority', 'MIRROR7011_PREVIEW_NO_GAMEPLAY');
}

import { DomainError } from '../../../src/primitives';
import { calls, playerApi, state } from '../../main';
import { remember } from '../page-error';
import type { NativeFamily, NativeStay } from './family';

type Name = NativeFamily['name'];

const MOST_ERRORS = 24;
const LONGEST_ERROR = 240;
/** The page draws another world than the room has: it can't go on. */
const WRONG_WORLD = 'MIRROR_MARL_WORLD_';

export const native = {
  stay: undefined as NativeStay | undefined,
  /** For a look behind the scenes: kept until the family's next entry. */
  reports: {
    mirrorCorvo: { events: 0, errors: [] as string[] },
    mirrorMarl: { events: 0, errors: [] as string[] },
  },
};

export function report(name: Name, error: unknown): void {
  const failure = error instanceof Error ? error : new DomainError(String(error));
  const code = failure.message.slice(0, LONGEST_ERROR);
  remember(native.reports[name].errors, code, MOST_ERRORS);
  calls.fail(failure);
  const { stay } = native;
  if (stay && code.startsWith(WRONG_WORLD)) giveUp(stay, failure);
}

/** The game can't go on. The player is told why once he is out: the hall has hidden all earlier texts by then. */
export function giveUp(stay: NativeStay, failure: unknown): void {
  if (!stay.isClosing) closeStay(stay).then(() => calls.fail(failure), calls.fail);
}

/**
 * A refusal in the game's own lobby: the page asks for rooms as they were when it was opened, and trying again doesn't help once
 * others are published. Whatever the authority calls that, the hall has the new ones.
 */
export async function leaveOutdated(stay: NativeStay): Promise<void> {
  await playerApi.loadCatalog();
  const isPublished = playerApi.rooms.some(({ releaseId }) => releaseId === stay.releaseId);
  if (!isPublished && !state.route && stay.isCurrent()) giveUp(stay, new DomainError('KEEL_TEMPLATE_CHANGED'));
}

/**
 * Ends the game on the page and leaves the room. Before he has one, a request that is under way may still enter it, so it is
 * waited for: no seat may be left behind.
 */
export async function closeStay(stay: NativeStay): Promise<void> {
  if (stay.isClosing || !stay.isCurrent()) return;
  stay.isClosing = true;
  stay.host.receive({ type: `${stay.family.name}.stop` });
  if (!state.route) await Promise.allSettled(stay.answers);
  if (!stay.isCurrent()) return;
  if (!state.route) return calls.showHall();
  stay.isClosing = false;
  await calls.leaveRoom();
}

/** `closeStay` for the page's own exits, which nobody waits for. */
export function exit(stay: NativeStay): void {
  closeStay(stay).catch((error: unknown) => report(stay.family.name, error));
}

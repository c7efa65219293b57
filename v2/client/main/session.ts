/*
 * Begins and ends the player's session in the shared state. A login asks the server for a token,
 * connects a socket unless product sockets are enabled, and opens the hall. If a step fails, the
 * same teardown runs that ends a session, and the error goes on to the caller.
 */
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { endStay } from '../../../files/stay';
import { requireValue } from '../../src/primitives';
import type { Credentials } from '../AccountForm';
import { calls } from './calls';
import { setCaptureQaBadge } from './capture-badge';
import { pageElement, showPageFor } from './page';
import { productSockets } from './room/product-sockets';
import { failRequests } from './room/room-requests';
import { closeRoomSocket, connectSocket } from './room/room-socket';
import { roomLifecycle, state } from './state';
import { leaveWord, withdrawOffer } from './status-line';
import { OPENING_HALL } from './texts';

const LOGIN_LIMIT_MS = 15_000;

/** Logs the player in and takes him to the hall. A login that fails half-way leaves nothing behind. */
export async function login(credentials: Credentials): Promise<void> {
  try {
    await openSession(credentials);
  } catch (error) {
    closeRoomSocket();
    loggedOut();
    throw error;
  }
}

async function openSession(credentials: Credentials): Promise<void> {
  const { token, userId, socketRouting } = await calls.api('/api/login', credentials, LOGIN_LIMIT_MS);
  requireValue(typeof token === 'string' && token && typeof userId === 'string' && userId, 'LOGIN_REPLY_INVALID');
  const password = pageElement('password') as HTMLInputElement | undefined;
  // Emptied only once the reply has passed the check, so a login that fails before this keeps what
  // was typed.
  if (password) password.value = '';
  state.token = token;
  state.me = userId;
  fishingAudio.unlock();
  productSockets().configure(socketRouting);
  // The token has to be in `state` by now: the socket is opened with it, and the `auth` frame
  // carries it.
  if (!productSockets().enabled) await connectSocket('/ws');
  showForm(false);
  calls.log(OPENING_HALL);
  await calls.showHall();
}

/** Ends the session, whatever state it is in, and shows the login form. */
export function loggedOut(message = ''): void {
  productSockets().reset();
  setCaptureQaBadge(undefined);
  roomLifecycle.reset();
  endStay();
  state.hall?.dispose();
  state.hall = undefined;
  state.cashbackFlow = undefined;
  // After a restart the books may hold an older record than the one that was shown.
  state.hallData = undefined;
  calls.clearBattle();
  state.screen = 'login';
  state.token = '';
  if (state.loginArt) state.loginArt.root.visible = true;
  showForm(true);
  // Without a socket given, this fails what waits on any of them. The callers resume only after
  // this function has run through, so they find the login screen and an empty token.
  failRequests();
  // Withdrawing an offer empties the line, so it has to come before the message is left there.
  withdrawOffer();
  leaveWord(message);
  if (state.semantic) state.semantic.textContent = '';
  AccessibleButton.syncAll();
}

function showForm(shown: boolean): void {
  const form = pageElement('login');
  if (!form) return;
  form.hidden = !shown;
  if (shown) showPageFor('login');
}

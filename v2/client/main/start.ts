/*
 * Starts the client from the page: binds the page and the shared calls, shows the account form,
 * and loads the stage behind it. A failure on the way ends in the status line with a button that
 * reloads the page.
 */
import { codeOf } from '../../src/primitives';
import { AccountForm } from '../AccountForm';
import { keelRules } from '../keel/rules';
import { adoptBuildId } from '../SubgameAssets';
import { installRulesDisclosure } from '../RulesDisclosure';
import { bindCalls, calls } from './calls';
import { usePage } from './page';
import { api, playerApi } from './player-api';
import { isSentence, NOT_LOADED, playerText, textOfCode } from './player-texts';
import { keepTyping, takeWordAfterReload } from './reload';
import { fail, leaveWord, log, offerWayOn } from './status-line';
import { LOADING, RELOAD_PAGE } from './texts';
import { watchVersion } from './version-watch';

const REGISTER_LIMIT_MS = 15_000;

/** Called by the page. The app starts nothing of this. */
export function startClient(): void {
  usePage(document);
  adoptBuildId(document);
  bindCalls({ log, fail, api });
  installRulesDisclosure(async (signal) => keelRules(await playerApi.loadCatalog(signal)));
  watchVersion();
  main().catch((error: unknown) => {
    fail(error);
    // An error counts as known if it is a sentence itself or its code has a text. For others the
    // player reads `NOT_LOADED`, while `fail` has already kept the error.
    const isKnown = isSentence(error) || textOfCode(codeOf(error, '')) !== undefined;
    const text = isKnown ? playerText(error) : NOT_LOADED;
    offerWayOn(text, RELOAD_PAGE, () => location.reload());
  });
}

/** Shows the form at once; it can be sent when the screens behind it have come. */
export async function main(): Promise<void> {
  reportErrors();
  const form = new AccountForm(document, {
    // `calls.login` is looked up when the form is sent, so it may be bound after the form is made.
    login: (credentials) => calls.login(credentials),
    register: (request) => calls.api('/api/register', request, REGISTER_LIMIT_MS),
  });
  keepTyping(form);
  log(LOADING);
  const { openStage } = await import('./stage');
  await openStage();
  // Reached only when the stage is open. If that fails, the form is never set ready and
  // `startClient` offers the reload.
  form.setReady();
  // This also takes the place of the loading text, even when there is no word to show.
  leaveWord(takeWordAfterReload());
}

function reportErrors(): void {
  window.addEventListener('error', ({ message, filename, lineno, colno, error }) => {
    const stack = error instanceof Error ? error.stack : undefined;
    console.error('[globalError]', message, [filename, lineno, colno].join(':'), stack);
  });
  window.addEventListener('unhandledrejection', ({ reason }: PromiseRejectionEvent) => {
    console.error('[unhandledRejection]', String(reason), reason instanceof Error ? reason.stack : undefined);
  });
}

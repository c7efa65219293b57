/*
 * Runs the game in the current window, with no port in between. Answers, host functions and a
 * scripted server class are put on the window before the game starts, since it looks for them
 * there. What depends on the running game, such as the targets in sight, is connected afterwards.
 */
import { answersFor, placeAnswers } from '../bridge/host-functions';
import { startGame } from '../bridge/start-game';
import { MvcUtil } from '../assets/main/framework/mvc';
import type { Fields } from '../../../v2/src/primitives';
import { clearErrors, showError } from './errors';
import { ScriptedGameServer } from './server/ScriptedGameServer';
import type { TableOptions, TableServer } from './server/TableServer';

/**
 * Looked up at each call, because the proxy isn't there until the game has registered it.
 */
const session = () => MvcUtil.retrieveProxy('GameServerProxy') as { readonly isNotConnect?: boolean } | undefined;

interface HostCallbacks {
  updatedTicket?(ticket: unknown): void;
}

/** Runs the game on this very page, which answers what the game asks its page. Every answer takes the fields that it has. */
export async function openGame(options: TableOptions, fields: Fields): Promise<void> {
  const player = { playerId: options.playerId, displayName: options.name };
  // The given fields go into every record and win over its own: a "lang" among them replaces the
  // one in "userInfo", but is added to the others, too.
  const answers = Object.fromEntries(
    Object.entries(answersFor(player, window)).map(([question, record]) => [question, { ...record, ...fields }]),
  );

  /** Nothing until the game runs. */
  const sea: { targets?: TableOptions['sea'] } = {};
  // Unset until the game itself constructs its server, hence the optional call in "onHit".
  let table: TableServer | undefined;

  /** `gameServer` on the page: `gameServer.next('SF_48')` says what the next hit brings. */
  class GameServer extends ScriptedGameServer {
    constructor() {
      // Passed as a function, so that each call sees the current targets. Before the game has
      // started the list is empty.
      super({ ...options, sea: () => sea.targets?.() ?? [] });
      table = this.table;
      Object.assign(window, { gameServer: table });
    }
  }

  placeAnswers(window, answers);
  const told = (name: string) => [name, (...what: unknown[]) => console.info(`The game calls ${name}`, ...what)];
  Object.assign(window, {
    GSX: { GameServer },
    writeLog: (record: string) => console.debug(record),
    // Hands the game the same ticket as at the start, through the callback that it has registered.
    updateTicket: () => (window as unknown as { fnDict: HostCallbacks }).fnDict.updatedTicket?.(answers.initTicket),
    gotoGameHall: () => location.reload(),
    showErrorMsgByCode: (code: number) => showError(code, !session()?.isNotConnect),
    resetWebErrors: clearErrors,
    ...Object.fromEntries(['gotoReport', 'gotoAchievement', 'openFrame'].map(told)),
  });

  const { DeveloperSettings } = await import('../assets/main/devtools/settings');
  // Only an explicit false leaves the tools out; without the field they are loaded.
  if (fields.tools !== false) {
    const { MOCK_ROWS } = await import('./mock/rows');
    Object.assign(DeveloperSettings, { hosts: [location.hostname], rows: MOCK_ROWS });
  }
  await startGame(window);
  sea.targets = (await import('./sea')).targetsInSight;
  const { bulletTypeOf, getAddMagazineEntityArray } = await import('../assets/main/protocol/sync');
  DeveloperSettings.onHit = (sync) => {
    // Magazines that a hit brings are credited to the table as well, each with its bullet type,
    // count and credit.
    for (const { bulletInfo, count } of getAddMagazineEntityArray(sync))
      table?.give(bulletTypeOf(bulletInfo.bulletType)!, count, bulletInfo.credit);
  };

  // For a look behind the scenes, and for scripts that drive the page.
  Object.assign(window, {
    game7011: { notify: MvcUtil.notify, proxy: MvcUtil.retrieveProxy, mediator: MvcUtil.retrieveMediator },
  });
}

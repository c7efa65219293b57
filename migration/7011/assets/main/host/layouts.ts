import type { WebProxy } from './WebProxy';

/** How the page of a layout exchanges calls with the game. */
export interface WebAPI {
  init(): void;
  getWebObj(name: string): unknown;
}

/** What the page calls, by its names. */
const callbacksOf = (agent: WebProxy) => ({
  updatedTicket: agent.onUpdateTicket.bind(agent),
  initTicket: agent.onInitTicket.bind(agent),
  userInfo: agent.onUserInfo.bind(agent),
  servInfo: agent.onServerInfo.bind(agent),
  gameData: agent.onGameData.bind(agent),
  getUIVersion: agent.onGetUIVersion.bind(agent),
  setTransferAmount: agent.onSetTransferAmount.bind(agent),
  transferAmountCompleted: agent.onTransferAmountCompleted.bind(agent),
  fullScreenChange: agent.onFullScreenChange.bind(agent),
  closeSound: agent.onCloseSound.bind(agent),
  isSoundOff: agent.isSoundOff.bind(agent),
  sendDrawerData: agent.onSendDrawerData.bind(agent),
});

/** The page offers functions, and answers through a dictionary of the game's. This game's pages are such. */
export class Layout10 implements WebAPI {
  constructor(private readonly agent: WebProxy) {}

  init(): void {
    const page = globalThis as { fnDict?: object };
    page.fnDict = Object.assign(page.fnDict ?? {}, callbacksOf(this.agent));
    for (const name of ['initTicket', 'userInfo', 'servInfo', 'gameData']) this.agent.getWebFun(name);
    this.agent.getWebFun('getUIVersion', true);
  }

  getWebObj(name: string): unknown {
    return this.agent.getWebObj(name);
  }
}

/** The page has its answers lying there, and calls the game's functions on the window. */
export class Layout4 implements WebAPI {
  constructor(private readonly agent: WebProxy) {
    this.init();
  }

  init(): void {
    const { agent } = this;
    // Read before the callbacks take the same names.
    const answers = ['initTicket', 'userInfo', 'servInfo', 'gameData'].map((name) => agent.getWebObj(name));
    const version = agent.getWebObj('getUIVersion');
    const callbacks = callbacksOf(agent);
    Object.assign(globalThis, callbacks);
    const [ticket, user, server, game] = answers as never[];
    callbacks.initTicket(ticket!);
    callbacks.userInfo(user!);
    callbacks.servInfo(server!);
    callbacks.gameData(game!);
    if (typeof version === 'function') callbacks.getUIVersion(version.call(globalThis, true) as never);
  }

  getWebObj(name: string): unknown {
    return this.agent.getWebObj(name);
  }
}

import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { AMOUNT_SCALE } from '../v2/src/numeric/money';
import { fail } from '../v2/src/primitives';
import { AccountBook } from './accounts/account-book';
import { LoginBrake } from './accounts/login-brake';
import { Sessions } from './accounts/sessions';
import { Arcade } from './arcade';
import { systemClock, type Clock } from './clock';
import { adoptPublishedWorlds } from './published-worlds';
import { allGames, catalogOf } from './games';
import { readJson, sendFailure, sendJson } from './http/json';
import { playerActions } from './http/player-api';
import { StaticFiles } from './http/static-files';
import { secureRandom, type Random } from './random';
import { openSockets, type Patience } from './wire/sockets';
import { Tickets } from './wire/tickets';

export interface AuthorityOptions {
  /** 0 takes a free one. */
  port: number;
  host?: string;
  /** Without a file the accounts end with the process. */
  dataFile?: string;
  /** The built client. */
  staticFolder?: string;
  buildId?: string;
  clock?: Clock;
  random?: Random;
  /** What a new player starts with. */
  welcomeCoins?: number;
  /** For development: a feature that comes up at once in every room, such as "wheel". */
  show?: string;
  patience?: Patience;
  /** Has web clients open a socket for each product, as in front of a server with several workers. */
  productSockets?: boolean;
}

export interface Authority {
  readonly url: string;
  /** Takes a player out of his room and settles him. */
  kick(userId: string): void;
  /** Stops new entries and shots and tells every player why; without a message play goes on. */
  maintenance(message?: string): void;
  /** Settles every seat and writes the books. */
  close(): Promise<void>;
}

const CHECKPOINT_MS = 1000;

export async function startAuthority(options: AuthorityOptions): Promise<Authority> {
  const { clock = systemClock, random = secureRandom, welcomeCoins = 20_000, buildId = 'development' } = options;
  if (options.staticFolder !== undefined) adoptPublishedWorlds(options.staticFolder);
  const games = allGames();
  const catalog = catalogOf(games);
  const book = await AccountBook.open({
    ...(options.dataFile !== undefined && { file: options.dataFile }),
    clock,
    welcomeUnits: welcomeCoins * AMOUNT_SCALE,
  });
  const sessions = new Sessions(clock);
  const arcade = new Arcade({ games, book, clock, random, show: options.show });
  const products = games.map(({ published }) => published.gameId);
  const tickets = options.productSockets ? new Tickets(products, clock) : undefined;
  const actions = playerActions({ book, sessions, brake: new LoginBrake(clock), tickets, show: options.show });
  const files = options.staticFolder === undefined ? undefined : new StaticFiles(options.staticFolder);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const pathname = (request.url ?? '/').split('?')[0]!;
    const action = /^\/api\/v3\/(\w+)$/.exec(pathname)?.[1];
    if (pathname === '/api/catalog') return sendJson(response, 200, catalog);
    if (pathname === '/api/version') return sendJson(response, 200, { client: { id: buildId } });
    if (action !== undefined && Object.hasOwn(actions, action)) {
      if (request.method !== 'POST') return fail('METHOD_NOT_ALLOWED');
      const token = /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1] ?? '';
      const caller = { token, address: request.socket.remoteAddress ?? '' };
      return sendJson(response, 200, await actions[action]!(await readJson(request), caller));
    }
    if (!files || pathname.startsWith('/api/')) return fail('NOT_FOUND');
    return files.serve(request, response, pathname);
  }

  const server = createServer((request, response) => {
    answer(request, response).catch((error: unknown) => {
      // Whoever has gone away meanwhile needs no answer.
      if (response.headersSent || response.destroyed) response.destroy();
      else sendFailure(response, error);
    });
  });
  const sockets = openSockets(server, { arcade, book, sessions, clock }, tickets, options.patience);
  server.listen(options.port, options.host);
  await once(server, 'listening').catch((error: unknown) => book.close().then(() => Promise.reject(error)));

  const checkpoint = setInterval(() => {
    book.checkpoint();
    book.saved().catch((error: unknown) => console.error('The books could not be written.', error));
  }, CHECKPOINT_MS);

  return {
    url: `http://${options.host ?? 'localhost'}:${(server.address() as AddressInfo).port}`,
    kick: (userId) => arcade.remove(userId),
    maintenance(message) {
      arcade.pause(message !== undefined);
      if (message !== undefined) sockets.tellAll('maintenance', { message });
    },
    async close() {
      clearInterval(checkpoint);
      arcade.close();
      await sockets.close();
      server.close();
      server.closeAllConnections();
      await book.close();
    },
  };
}

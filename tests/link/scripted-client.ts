import { hallRooms } from '../../v2/client/keel/KeelCatalog';
import { KeelConnection } from '../../v2/client/keel/KeelConnection';
import { KeelGameGateway } from '../../v2/client/keel/KeelGameGateway';
import { KeelPlayerApi } from '../../v2/client/keel/KeelPlayerApi';
import type { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { ScriptedAuthority } from '../../v2/client/keel/testing/ScriptedAuthority';
import type { Fields } from '../../v2/src/primitives';
import type { CrowdedRoom } from './crowded-room';

/** A client in a crowded room. Its messages come from the test, and are delivered at once. */
export class ScriptedClient {
  readonly api = new KeelPlayerApi(() => '');
  readonly authority = new ScriptedAuthority();
  readonly connection: KeelConnection;
  readonly gateway: KeelGameGateway;
  /** The body of the last packet that the presentation got. */
  delivered: unknown;
  closed: string | undefined;
  private deliver = () => {};

  constructor({ gateway: { game, identity, scope, room } }: CrowdedRoom, fetchRoom?: typeof fetchProjection) {
    const { api, authority } = this;
    api.games = [game];
    api.rooms = hallRooms({ schema: 3, amountScale: 10000, games: [game] });
    Object.assign(authority.answers, {
      auth: { ...(authority.answers.auth as Fields), ...identity },
      enter: { ...scope },
      // What came before the entry isn't told.
      snapshot: { ...room, events: [] },
    });
    this.connection = new KeelConnection({
      ...authority.platform,
      url: '',
      token: '',
      games: api.games,
      deferEvents: true,
      soon: (work) => {
        this.deliver = work;
        return () => {};
      },
      onEvent: (event, body) => this.gateway.receive(event, body),
      onClosed: (reason) => (this.closed = reason),
    });
    this.gateway = new KeelGameGateway(this.connection, api, ({ body }) => (this.delivered = body), fetchRoom);
  }

  /** Takes one message of the authority, and shows what it brings. */
  take(bytes: Uint8Array): void {
    this.connection.receive(bytes);
    this.deliver();
  }
}

import { GameProxy, notify, proxyOf } from '../../../../shared/mvc';
import type { GameServerLine, GSXObject } from '../../../../shared/game-server';
import type { Fields } from '../../../../../v2/src/primitives';
import { page } from '../page';

/** The game's line to its server. Each message becomes a notification of its own name. */
export class GameServerProxy extends GameProxy {
  static override readonly NAME = 'GameServerProxy';
  /** The line is gone for good. */
  static readonly LOST = 'GameServerProxy.lost';

  private line: GameServerLine | undefined;

  connect(): void {
    const { GameServer, LoginRequest, GSXEvent } = page.GSX;
    const line = new GameServer({});
    this.line = line;
    const take = (name: unknown, body: unknown) => notify(String(name), fieldsOf(body as GSXObject));
    line.addEventListener(GSXEvent.CONNECTION, () => line.send(new LoginRequest()));
    line.addEventListener(GSXEvent.EXTENSION_RESPONSE, ({ cmd, params }) => take(cmd, params));
    line.addEventListener(GSXEvent.PUBLIC_MESSAGE, ({ message, data }) => take(message, data));
    for (const end of [GSXEvent.LOGIN_ERROR, GSXEvent.CONNECTION_LOST])
      line.addEventListener(end, () => notify(GameServerProxy.LOST));
    line.connect();
  }

  request(command: string, fields: Fields = {}): void {
    const { ExtensionRequest, GSXObject: Values } = page.GSX;
    const values = new Values();
    for (const [name, value] of Object.entries(fields)) {
      if (typeof value === 'number') values.putDouble(name, value);
      else if (typeof value === 'boolean') values.putBool(name, value);
      else values.putUtfString(name, String(value));
    }
    this.line?.send(new ExtensionRequest(command, values));
  }
}

export const request = (command: string, fields?: Fields): void => proxyOf(GameServerProxy).request(command, fields);

/** These hold lists and records, which come as JSON. All other texts are what they are: a player may be called "[]". */
const AS_JSON: readonly string[] = ['roomInfo', 'seatInfo', 'entity'];

const fieldsOf = (values: GSXObject): Fields =>
  Object.fromEntries(
    values.getKeysArray().map((key) => {
      const value = values.get(key);
      return [key, AS_JSON.includes(key) ? (JSON.parse(String(value)) as unknown) : value];
    }),
  );

/*
 * Carries requests and replies through files named by an id. The app writes the `.req` file, calls
 * 'start', asks for 'status' until it is no longer 'pending', reads the `.res` file and calls
 * 'release', which removes both. The map of states also tells whether an id is still wanted.
 */
import { decodeUtf8, encodeUtf8, parseRecord } from '../../files/bytes';
import type { ShellClass } from '../native-shell';
import type { PageFiles } from './PageFiles';

const DIRECTORY = '/page/http';

/** Sends the requests that the app leaves in files, and writes the replies beside them. */
export class PageHttp implements ShellClass {
  private readonly states = new Map<string, string>();

  constructor(
    private readonly files: PageFiles,
    private readonly server: string,
  ) {}

  call(method: string, id = ''): unknown {
    switch (method) {
      case 'directory':
        return DIRECTORY;
      case 'start':
        this.states.set(id, 'pending');
        // A release may come while the request is under way. Its id is then gone from the map, and
        // the reply written since has to be removed as well, or it would stay in memory.
        void this.exchange(id).then((state) => {
          if (this.states.has(id)) this.states.set(id, state);
          else this.forget(id);
        });
        return true;
      case 'status':
        return this.states.get(id);
      case 'release':
        return this.forget(id);
      default:
        return undefined;
    }
  }

  private async exchange(id: string): Promise<string> {
    const request = parseRecord(decodeUtf8(await this.files.read(`${DIRECTORY}/${id}.req`)));
    const { path, body, authorization } = request as { path: string; body: string; authorization?: string };
    try {
      const reply = await fetch(this.server + path, {
        method: 'POST',
        body,
        headers: { 'Content-Type': 'application/json', ...(authorization && { Authorization: authorization }) },
      });
      // A reply with status 500 is 'ready' too: the app reads the status from the file. The file
      // is written before the state changes, so 'ready' means that it is there.
      const answer = { status: reply.status, body: await reply.text() };
      this.files.write(`${DIRECTORY}/${id}.res`, encodeUtf8(JSON.stringify(answer)));
      return 'ready';
    } catch {
      return 'NETWORK_ERROR';
    }
  }

  private forget(id: string): void {
    this.states.delete(id);
    for (const kind of ['req', 'res']) this.files.remove(`${DIRECTORY}/${id}.${kind}`);
  }
}

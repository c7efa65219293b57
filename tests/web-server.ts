import { once } from 'node:events';
import { createServer, request, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';

/** What many servers let a page do: nothing that doesn't come from them as a file. */
const STRICT = "default-src 'self'";
const LONG_AGO = 'Tue, 01 Jan 2019 00:00:00 GMT';
/** What a player opens himself, and would open again. */
const DOCUMENTS = ['/', '/app/'];

/**
 * Lies before the authority, as web servers do. It says nothing of how long browsers may keep a file, so that they go by its
 * age, and has a strict policy for pages.
 */
export class WebServer {
  /** What nobody had. */
  readonly missing: string[] = [];
  /** Requests wait for it that it has been given for. */
  private held: { readonly files: RegExp; readonly until: Promise<void> } | undefined;
  /** Whether each file that has broken off was asked for again. */
  private broken: Map<string, boolean> | undefined;

  private constructor(
    private readonly server: Server,
    private readonly authority: string,
    /** What "/api/version" tells. */
    public buildId: string,
  ) {
    server.on('request', async (message, response) => {
      const { url = '', method } = message;
      if (url === '/api/version') return response.end(JSON.stringify({ client: { id: this.buildId } }));
      if (this.held?.files.test(url)) await this.held.until;
      const passed = request(this.authority + url, { method, headers: message.headers }, (reply) => {
        if (reply.statusCode === 404) this.missing.push(url);
        const { headers } = reply;
        if (!url.startsWith('/api/')) {
          delete headers['cache-control'];
          delete headers.etag;
          Object.assign(headers, { 'last-modified': LONG_AGO, 'content-security-policy': STRICT });
        }
        response.writeHead(reply.statusCode!, headers);
        if (reply.statusCode === 200 && this.breaks(message)) void breakOff(reply, response);
        else reply.pipe(response);
      });
      passed.on('error', () => response.destroy());
      message.pipe(passed);
    });
    server.on('upgrade', (message: IncomingMessage, socket) => {
      const passed = request(this.authority + message.url, { headers: message.headers });
      passed.on('upgrade', (reply, line) => {
        const head = reply.rawHeaders.flatMap((text, at) => (at % 2 ? [] : `${text}: ${reply.rawHeaders[at + 1]}`));
        socket.write(`${['HTTP/1.1 101 Switching Protocols', ...head].join('\r\n')}\r\n\r\n`);
        line.pipe(socket).pipe(line);
        for (const end of [line, socket]) end.on('error', () => [line, socket].forEach((each) => each.destroy()));
      });
      passed.on('error', () => socket.destroy());
      passed.end();
    });
  }

  static async open(authority: string, buildId: string): Promise<WebServer> {
    const server = createServer().listen(0, 'localhost');
    await once(server, 'listening');
    return new WebServer(server, authority, buildId);
  }

  get url(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  /** Lets files wait. Gives back what ends that. */
  hold(files: RegExp): () => void {
    let release = () => {};
    this.held = { files, until: new Promise((resolve) => (release = resolve)) };
    return release;
  }

  /** From now on each file breaks off at its first request, and comes whole at the second. */
  breakEachFileOnce(): void {
    this.broken = new Map();
  }

  /** What has broken off, and nobody has asked for again. */
  get lost(): string[] {
    return [...(this.broken ?? [])].flatMap(([url, isAskedAgain]) => (isAskedAgain ? [] : [url]));
  }

  private breaks({ url = '', headers }: IncomingMessage): boolean {
    if (!this.broken || url.startsWith('/api/') || DOCUMENTS.includes(url)) return false;
    // What was fetched is never found by a frame.
    const file = headers['sec-fetch-dest'] === 'iframe' ? `${url} in a frame` : url;
    const isKnown = this.broken.has(file);
    this.broken.set(file, isKnown);
    return !isKnown;
  }

  close(): void {
    this.server.closeAllConnections();
    this.server.close();
  }
}

async function breakOff(reply: IncomingMessage, response: ServerResponse): Promise<void> {
  const bytes = await buffer(reply);
  response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy());
}

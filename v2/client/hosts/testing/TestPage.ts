import { vi } from 'vitest';
import type { PageMessage } from '../dialects';

interface Game {
  readonly told: unknown[];
  say(message: unknown): void;
}

const address = Object.getOwnPropertyDescriptor(HTMLIFrameElement.prototype, 'src')!;

/** The page's side of every bridge, in a real frame. */
export class TestPage {
  /** The addresses that hosts have asked for; each got the tests' page instead. */
  static readonly asked: string[] = [];

  private constructor(private readonly game: Game) {}

  static serve(): void {
    TestPage.asked.length = 0;
    vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLIFrameElement, url) {
      TestPage.asked.push(url);
      address.set!.call(this, '/v2/client/hosts/testing/page.html');
    });
  }

  /** Once the page has its port. */
  static async in({ iframe }: { iframe: HTMLIFrameElement }): Promise<TestPage> {
    const game = await vi.waitUntil(() => (iframe.contentWindow as { game?: Game } | null)?.game, { timeout: 10_000 });
    return new TestPage(game);
  }

  say(message: PageMessage): void {
    this.game.say(message);
  }

  /** What the page has been told since the last look. */
  async told(count = 1): Promise<unknown[]> {
    await vi.waitUntil(() => this.game.told.length >= count, { timeout: 10_000 });
    return structuredClone(this.game.told.splice(0));
  }
}

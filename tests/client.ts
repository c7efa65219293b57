import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { startAuthority, type Authority, type AuthorityOptions } from '../authority/server';
import { chromiumOptions } from '../tools/chromium';
import { buildOf } from '../tools/site';
import { AMOUNT_SCALE } from '../v2/src/numeric/money';
import { SMALL_SCREEN } from './first-shot';
import { TEST_SITE } from './site';

/** Small, so that a machine without a graphics card keeps up. */
export const SCREEN: BrowserContextOptions = { viewport: SMALL_SCREEN };
export const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 780 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
};

export interface Player {
  account: string;
  nickname: string;
  password: string;
}

let players = 0;

/** A player that no other test has. */
export function newPlayer(): Player {
  players += 1;
  return { account: `player_${process.pid}_${players}`, nickname: `渔夫${players}`, password: 'deep-blue-7' };
}

/** The built client before a player's eyes: a browser and an authority of its own, with empty books. */
export class TestClient {
  /** Of the logins that look into the books. */
  private readonly tokens = new Map<string, string>();

  private constructor(
    readonly authority: Authority,
    private readonly browser: Browser,
  ) {}

  static async start(options: Partial<AuthorityOptions> = {}): Promise<TestClient> {
    const authority = await startAuthority({
      port: 0,
      staticFolder: TEST_SITE,
      buildId: buildOf(TEST_SITE),
      ...options,
    });
    const browser = await chromium.launch(await chromiumOptions());
    return new TestClient(authority, browser);
  }

  /** A page that shows the login form, in a browser profile of its own. */
  async open(options: BrowserContextOptions = SCREEN, url = this.authority.url): Promise<Page> {
    const context = await this.browser.newContext({ locale: 'zh-CN', ...options });
    const page = await context.newPage();
    await page.goto(url);
    return page;
  }

  /** Registers the player without the form. */
  async enrol({ account, nickname, password }: Player): Promise<void> {
    const operationId = `register_${crypto.randomUUID().replaceAll('-', '')}`;
    await this.ask('register', { operationId, account, nickname, password });
  }

  /** What the authority's books say the player owns. One login does for all looks: many would end the one on the page. */
  async books({ account, password }: Player): Promise<number> {
    const token = this.tokens.get(account) ?? (await this.ask<{ token: string }>('login', { account, password })).token;
    this.tokens.set(account, token);
    const { balanceUnits } = await this.ask<{ balanceUnits: string }>('me', {}, token);
    return Number(balanceUnits) / AMOUNT_SCALE;
  }

  private async ask<Reply>(action: string, body: object, token = ''): Promise<Reply> {
    const response = await fetch(`${this.authority.url}/api/v3/${action}`, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}` },
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`The authority refused "${action}": ${await response.text()}`);
    return (await response.json()) as Reply;
  }

  /** An open page draws on, and would slow down the next test. Answers that a test rewrites may still be on their way. */
  async closePages(): Promise<void> {
    const contexts = this.browser.contexts();
    const routed = contexts.flatMap((context) => [context, ...context.pages()]);
    await Promise.all(routed.map((each) => each.unrouteAll({ behavior: 'ignoreErrors' })));
    await Promise.all(contexts.map((context) => context.close()));
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.authority.close();
  }
}

/** For rooms where nobody catches anything: a bonus game would keep the player from the menu for a while. */
export const unlucky = (): number => 0.5 + Math.random() / 2;

/** One client for all tests of a file. */
export function useClient(options?: Partial<AuthorityOptions>): { readonly client: TestClient } {
  const started: { client?: TestClient } = {};
  beforeAll(async () => {
    started.client = await TestClient.start(options);
  });
  afterEach(() => started.client?.closePages());
  afterAll(() => started.client?.close());
  return started as { readonly client: TestClient };
}

/** Every control has a button of the page, also those that the canvas draws. */
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Waits until a first-family page shows its game: it has nothing more to say then. `title` ends its frame's title. */
export async function hostedGame(page: Page, title: '原版选场' | '画面'): Promise<void> {
  const isShown = (end: string) =>
    document.querySelector<HTMLIFrameElement>(`iframe[title$="${end}"]`)?.contentDocument?.getElementById('vosk-status')
      ?.textContent === '';
  await page.waitForFunction(isShown, title, { timeout: 40_000 });
}

type Login = Pick<Player, 'account' | 'password'>;

/** The form is the same on the page and in the app. */
export async function fillLogin(page: Page, { account, password }: Login): Promise<void> {
  await page.getByLabel('账号', { exact: true }).fill(account);
  await page.getByLabel('密码', { exact: true }).fill(password);
}

export async function logIn(page: Page, login: Login): Promise<void> {
  await fillLogin(page, login);
  await button(page, '登录').click();
}

/** What the page tells a screen reader: the player's coins in the room, or in the hall. */
export async function coins(page: Page): Promise<number> {
  const text = await page.locator('#tidewyn-accessible-status').textContent();
  return Number(/金币 ([\d.]+)/.exec(text ?? '')?.[1]);
}

interface Status {
  readonly diagnostics: {
    readonly errors: readonly string[];
    readonly launches: number;
    readonly impacts: number;
    readonly captures: number;
  };
  readonly projectiles: number;
  readonly power: number;
  readonly aim: { readonly x: number; readonly y: number };
  readonly room: { readonly members: readonly { readonly balance: string }[] };
}

export const status = (page: Page) => page.evaluate(() => (window as unknown as { fishV2Status: Status }).fishV2Status);

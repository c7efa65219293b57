import path from 'node:path';
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll } from 'vitest';
import { startAuthority, type Authority, type AuthorityOptions } from '../authority/server';
import { makeContent } from '../content/main';
import { buildSite } from '../tools/build';
import { CHROMIUM_FLAGS, findChromium } from '../tools/chromium';
import { root } from '../tools/stamp';

export const DESKTOP: BrowserContextOptions = { viewport: { width: 1280, height: 720 } };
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
  private constructor(
    readonly authority: Authority,
    private readonly browser: Browser,
  ) {}

  static async start(options: Partial<AuthorityOptions> = {}): Promise<TestClient> {
    await makeContent();
    const staticFolder = path.join(root, 'dist/test-web');
    const buildId = await buildSite(staticFolder);
    const authority = await startAuthority({ port: 0, staticFolder, buildId, ...options });
    const browser = await chromium.launch({ executablePath: await findChromium(), args: CHROMIUM_FLAGS });
    return new TestClient(authority, browser);
  }

  /** A page that shows the login form, in a browser profile of its own. */
  async open(options: BrowserContextOptions = DESKTOP): Promise<Page> {
    const context = await this.browser.newContext({ locale: 'zh-CN', ...options });
    const page = await context.newPage();
    await page.goto(this.authority.url);
    return page;
  }

  /** Registers the player without the form. */
  async enrol({ account, nickname, password }: Player): Promise<void> {
    const operationId = `register_${crypto.randomUUID().replaceAll('-', '')}`;
    const response = await fetch(`${this.authority.url}/api/v3/register`, {
      method: 'POST',
      body: JSON.stringify({ operationId, account, nickname, password }),
    });
    if (!response.ok) throw new Error(`The player could not be registered: ${await response.text()}`);
  }

  /** An open page draws on, and would slow down the next test. */
  async closePages(): Promise<void> {
    await Promise.all(this.browser.contexts().map((context) => context.close()));
  }

  async close(): Promise<void> {
    await this.browser.close();
    await this.authority.close();
  }
}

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

export async function logIn(page: Page, { account, password }: Pick<Player, 'account' | 'password'>): Promise<void> {
  await page.getByLabel('账号', { exact: true }).fill(account);
  await page.getByLabel('密码', { exact: true }).fill(password);
  await button(page, '登录').click();
}

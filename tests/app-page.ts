import type { Page } from 'playwright-core';
import type { AppScreen } from '../v2/native-client/page/app-screen';

/** What the app says of itself. */
declare const appScreen: () => AppScreen;

/** What the app's player sees. */
export const screen = (page: Page): Promise<AppScreen> => page.evaluate(() => appScreen());

/** Presses a button where the app has drawn it, as soon as it has. */
export async function press(page: Page, name: string | RegExp, patience = 60_000): Promise<void> {
  const button = await waitForButton(page, name, patience);
  await page.mouse.click(button.x, button.y);
}

export async function waitForButton(page: Page, name: string | RegExp, patience = 60_000) {
  const pattern = typeof name === 'string' ? `^${name}$` : name.source;
  const find = (source: string) =>
    // Until its script has come, the app says nothing.
    typeof appScreen === 'function'
      ? appScreen().buttons.find(({ caption }) => new RegExp(source).test(caption))
      : undefined;
  const found = await page.waitForFunction(find, pattern, { timeout: patience, polling: 200 });
  return (await found.jsonValue())!;
}

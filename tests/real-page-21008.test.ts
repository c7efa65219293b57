/*
 * Plays game 21008 twice on a foreign engine: once with all members that its page can use, and
 * once with members missing, names changed and parts wrapped in modules. These changes are laid on
 * the browser context before login, since routes and init scripts reach only what loads after
 * them. From then on the test looks into the game through __mirrorCorvo, the page's report on
 * itself, and goes from lobby to room and back by clicks at fixed places.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type * as Ours from '../hosted/engine';
import { SCRIPT_LIST } from '../migration/corvo/21008/client/scripts';
import { button, coins, logIn, newPlayer, unlucky, useClient } from './client';
import { membersOf } from './foreign-engine/members-of';
import { useForeignEngine } from './foreign-engine/on-page';

const started = useClient({ random: unlucky });

const PATIENT = { timeout: 60_000 };
const SCREEN = { viewport: { width: 1200, height: 540 } };
const SCRIPT = 'mirror-corvo-room.js';

/** Classes of which the page only gets objects. */
const OTHERS = {
  Node: 'EngineNode',
  Component: 'EngineComponent',
  FlatLens: 'Lens',
  NodeTouch: 'Touch',
  Vec2: 'Place',
  Vec3: 'Place',
  Size: 'Size',
};

/**
 * The members are named as in cc.Mask or Node.components. The first run passes an empty list, the
 * second UNKNOWN and ON_NODES together.
 */
const engineWithout = (members: readonly string[]) =>
  membersOf('migration/corvo/21008/client/engine.ts', 'CorvoEngine', OTHERS, members);

/** What an engine may call otherwise, or keep elsewhere. */
const UNKNOWN =
  'view FlatCamera ResolutionPolicy Rect UITransform Mask Sprite Widget sp PointerShield AudioSource game pageFont'
    .split(' ')
    .map((name) => `cc.${name}`);
const ON_NODES = ['components', 'setContentSize', 'anchorPoint', 'setAnchorPoint'].map((name) => `Node.${name}`);

/** Nodes have their sizes themselves. Runs in the page. */
function sizeNodes(engine: typeof Ours): void {
  for (const side of ['width', 'height'] as const)
    Object.defineProperty(engine.Node.prototype, side, {
      configurable: true,
      // The size stays in the UITransform and is only passed through, so there are never two that
      // differ. A node without that component reads as undefined, but setting its size throws.
      get(this: Ours.Node) {
        return this.getComponent(engine.UITransform)?.[side];
      },
      set(this: Ours.Node, size: number) {
        this.getComponent(engine.UITransform)![side] = size;
      },
    });
}

/** The game's parts come within their modules, and what isn't there as an error. Runs in the page. */
function wrapModules(): void {
  let wrapped: ((name: string) => object) | undefined;
  // The setter catches the game's own __require when it is assigned, and the getter hands out the
  // wrapped one. Before that, a reader gets undefined.
  Object.defineProperty(globalThis, '__require', {
    get: () => wrapped,
    set(own: (name: string) => unknown) {
      wrapped = (name) => {
        // RouteData counts as missing even where the game has it, so the page has to get along
        // without it.
        const part = name === 'RouteData' ? undefined : own(name);
        if (part === undefined) throw new Error(`Cannot find module '${name}'`);
        return { default: part };
      };
    },
  });
  // The page says nothing of its scripts but their kind.
  Object.defineProperty(globalThis, '__mirrorCorvoScripts', { get: () => ({ areModules: true }), set: () => {} });
}

/** The build's scripts have names of their own. Gives those that are asked for. */
async function renameScripts(context: BrowserContext): Promise<Set<string>> {
  // Filled while the page loads, so the caller must look at it only after the game has started.
  const asked = new Set<string>();
  const list = [
    ['lib/zip.9.js', 70],
    ['runtime-js.1f.js', 900],
    ['physics-min.2a.js', 300],
    [SCRIPT, 1000],
  ] as const;
  await context.route(`**/${SCRIPT_LIST}`, (route) => route.fulfill({ json: list }));
  // The last entry, SCRIPT, keeps its name, so it gets no route here and isn't counted.
  for (const [name] of list.slice(0, 3))
    await context.route(`**/${name}`, async (route) => {
      asked.add(name);
      const isEngine = name.startsWith('runtime');
      // The request for runtime-js.1f.js is answered with the content of engine.js from the same
      // folder. The other two names get an empty script, as it only matters that they are asked
      // for.
      const engine = isEngine && (await route.fetch({ url: route.request().url().replace(name, 'engine.js') }));
      await route.fulfill({ contentType: 'text/javascript', body: engine ? await engine.text() : '' });
    });
  return asked;
}

/** What a build for another server calls that one's library, and its parts. */
const HARBOUR = new Map(
  Object.entries({
    GSX: 'HarbourLibrary',
    GSXObject: 'HBLObject',
    GSXEvent: 'HBLEvent',
    GameServer: 'Harbour',
  }),
);

/** In all that belongs to the game, but not in what the client adds to its page. */
const renameServer = (context: BrowserContext) =>
  context.route(/\/__games\/21008\/.*\/(?!mirror-)[^/]*\.js$/, async (route) => {
    const response = await route.fetch();
    const text = await response.text();
    // Whole words are looked up, so GSXEvent becomes HBLEvent and isn't cut up by the shorter GSX.
    // A word that isn't in the map, such as GSXTimer, stays as it is.
    await route.fulfill({ response, body: text.replace(/\w+/g, (word) => HARBOUR.get(word) ?? word) });
  });

/**
 * The part of __mirrorCorvo that the test reads. A fault is a text, and an empty one means that
 * there is none.
 */
interface Report {
  readonly scene: string;
  readonly errors: readonly string[];
  readonly world: { readonly spawned: number; readonly ended: number; readonly fault: string };
  readonly viewport: {
    readonly fault: string;
    readonly visible: object;
    readonly innerUi: { readonly fault: string; readonly hudOwners: number; readonly masks: number };
  };
}

const report = async (page: Page): Promise<Partial<Report>> => {
  // The game runs in a frame, found by its address. While there is no such frame, or it can't be
  // read yet, the result is an empty object, so a poll simply asks again.
  const frame = page.frames().find((each) => each.url().includes('/corvo/21008/'));
  return ((await frame?.evaluate('globalThis.__mirrorCorvo').catch(() => undefined)) ?? {}) as Partial<Report>;
};

test.each([
  { build: 'has all that the page can use', isOther: false, visible: { width: 1200, height: 540 } },
  { build: 'has other names and forms', isOther: true, visible: { width: 960, height: 540 } },
])(
  'where a package $build, fish swim, shots fly, and the room can be left',
  async ({ isOther, visible }) => {
    const { client } = started;
    const player = newPlayer();
    await client.enrol(player);
    const page = await client.open(SCREEN);
    const context = page.context();
    const missed = new Set<string>();
    // Playwright tries the route added last first, so the routes of renameScripts go before this
    // broad one where both fit.
    if (isOther) await renameServer(context);
    const members = engineWithout(isOther ? [...UNKNOWN, ...ON_NODES] : []);
    await useForeignEngine(context, SCRIPT, members, (name) => missed.add(name), isOther ? sizeNodes : undefined);
    if (isOther) await context.addInitScript(wrapModules);
    const asked = isOther ? await renameScripts(context) : undefined;
    await page.evaluate("localStorage.setItem('corvo-21008-guide', 'seen')");
    await logIn(page, player);
    const before = await client.books(player);
    await button(page, '铁锚远征').click();
    const scene = async () => (await report(page)).scene;
    await expect.poll(scene, PATIENT).toBe('Lobby');
    // Each round clicks and then reads the scene, so a click that came too early is made up for by
    // the next.
    const enter = async () => {
      await page.mouse.click(600, 484);
      return scene();
    };
    await expect.poll(enter, PATIENT).toBe('Fishing');

    await page.mouse.move(600, 200);
    // The button stays down for as long as the poll below waits.
    await page.mouse.down();
    await expect.poll(async () => (await report(page)).world?.ended, PATIENT).toBeGreaterThan(5);
    await page.mouse.up();
    // Read once, so the checks that follow all look at the same moment.
    const { world, viewport, errors } = (await report(page)) as Report;
    expect(world.spawned).toBeGreaterThan(5);
    // Compared as one list, so a failure shows the missed names, the errors and the place of a
    // fault together.
    expect([[...missed], errors, world.fault, viewport.fault, viewport.innerUi.fault]).toEqual([[], [], '', '', '']);
    expect(viewport).toMatchObject({ visible, innerUi: { hudOwners: 7, masks: 2 } });
    // The first run renames nothing and has no set, so the 3 stands in for it. In the second, all
    // three renamed scripts must have been asked for.
    expect(asked?.size ?? 3).toBe(3);

    // The visible part lies in the middle of a window 1200 wide. With 960 visible it begins at 600
    // - 480 = 120, so the first click below falls on 167; with 1200 it begins at 0, and the click
    // falls on 47.
    const left = 600 - visible.width / 2;
    // One try is two clicks with a pause between them. The poll repeats both until the lobby's
    // button can be seen.
    const leave = async () => {
      await page.mouse.click(left + 47, 270);
      await page.waitForTimeout(700);
      await page.mouse.click(left + 300, 270);
      return button(page, '切换账号').isVisible();
    };
    await expect.poll(leave, { ...PATIENT, interval: 700 }).toBe(true);
    const after = await client.books(player);
    // The play must have changed the books, and the page must show the new amount.
    expect([await coins(page), after === before]).toEqual([after, false]);
  },
  240_000,
);

/*
 * Drives the whole hall in a real browser, mostly through its accessible buttons, as a player
 * would by mouse, keyboard or swipe. One stage serves all the tests; each makes its own hall on
 * it, which is cleared afterwards. Since the hall ignores presses for a moment after it opens or
 * closes, tests let time go by with ground.pass before they expect its buttons back.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { frames } from '../../../engine/index';
import { registry } from '../SubgameAssets';
import { CashbackClaimFlow } from './cashback/CashbackClaimFlow';
import { HALL_PRODUCTS, type HallProduct } from './hall-catalogue';
import { SWITCH_ACCOUNT } from './texts';
import { hallRoom, hallStage, hallWallet, reachable, type HallStage } from './testHall';

let ground: HallStage;
beforeAll(async () => void (ground = await hallStage()));
afterAll(() => ground.end());
afterEach(() => ground.clear());

const captions = () => reachable().map(({ textContent }) => textContent);
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * These two stand on different pages, so whichever is reachable tells which page is open.
 */
const [first, last] = [HALL_PRODUCTS[0]!.name, HALL_PRODUCTS.at(-1)!.name];

test.each([
  { why: 'a desktop', size: [1280, 720] },
  { why: 'a wide phone', size: [1170, 540] },
  { why: 'a tablet', size: [1024, 768] },
  { why: 'a phone held upright', size: [390, 844] },
])('on $why every button stands in the window, clear of the others', async ({ size: [width, height] }) => {
  ground.makeHall();
  await ground.resize(width!, height!);
  const boxes = reachable().map((twin) => twin.getBoundingClientRect());
  // Twelve cards, one button to the next page, as the first page has none before it, and three
  // others.
  expect(boxes.length).toBe(12 + 1 + 3);
  for (const box of boxes) {
    expect(box.left >= 0 && box.top >= 0 && box.right <= width! && box.bottom <= height!).toBe(true);
    const covers = (other: DOMRect) =>
      box.left < other.right && other.left < box.right && box.top < other.bottom && other.top < box.bottom;
    // A box overlaps itself, so a list of just that box means that it is clear of the rest.
    expect(boxes.filter(covers)).toEqual([box]);
  }
  // The stage outlives this test, so the next one needs the usual size back.
  await ground.resize(1280, 720);
});

test('the products are leafed through by button, by key and by swipe', async () => {
  const { hall } = ground.makeHall();
  const shows = (name: string) => captions().includes(name);
  await button('下一页').click();
  expect([shows(first), shows(last), captions().includes('下一页')]).toEqual([false, true, false]);
  // The second press asks for page -1, which Hall.products raises to 0.
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}');
  expect(shows(first)).toBe(true);

  const swipe = (from: number, to: number) => {
    const send = (type: string, clientX: number) =>
      reachable()
        .find(({ textContent }) => textContent === (shows(first) ? first : last))!
        .dispatchEvent(new PointerEvent(type, { clientX, clientY: 300, pointerId: 1, isPrimary: true, bubbles: true }));
    send('pointerdown', from);
    send('pointerup', to);
  };
  // A move of 80 to the left turns forwards, the same to the right turns back.
  swipe(200, 120);
  expect(shows(last)).toBe(true);
  swipe(120, 200);
  expect(shows(first)).toBe(true);

  // The page turner asks whether an overlay is open. The key pressed over the profile must be
  // dropped, not kept until the profile closes.
  hall.profile();
  await userEvent.keyboard('{ArrowRight}');
  hall.close();
  ground.pass();
  expect(shows(first)).toBe(true);
});

test('a card tells why its game is closed here', async () => {
  // One product for each case: published with a room, published for the app alone, not published
  // at all, and published without a room.
  const [open, inApp, missing, empty] = HALL_PRODUCTS as [HallProduct, HallProduct, HallProduct, HallProduct];
  const games = new Map([
    [open.sourceId, 'here'],
    [inApp.sourceId, 'in-app'],
    [empty.sourceId, 'here'],
  ] as const);
  // Must come before makeHall, because the hall asks for the published games while it is being
  // constructed.
  const published = vi.spyOn(registry, 'published').mockResolvedValue(games);
  ground.makeHall({ data: hallWallet({ rooms: [hallRoom(open.id, 'beginner')] }) });
  const told = [open.name, `${inApp.name} · 仅限手机应用`, ...[missing, empty].map(({ name }) => `${name} · 暂未开放`)];
  // Until the answer is there all cards look open; then the grid is built anew with the reasons.
  await vi.waitFor(() => expect(captions()).toEqual(expect.arrayContaining(told)));
  published.mockRestore();
});

test('after the keyboard has turned the page, the next tab stop is the first product there', async () => {
  ground.makeHall();
  reachable()
    .find(({ textContent }) => textContent === '下一页')!
    .focus();
  await userEvent.keyboard('{Enter}{Tab}');
  // The last product stands for the first one of the second page, which holds only while that page
  // has a single product.
  expect(document.activeElement?.textContent).toBe(last);
});

test('the profile shows the player, and its balance follows the wallet', async () => {
  const { hall } = ground.makeHall();
  await button('个人信息').click();
  expect(captions()).toEqual(['返回大厅']);
  // These texts are drawn in the scene, so they are read from its nodes and not from the buttons.
  const texts = () => [...hall.root.walk()].flatMap((node) => ('text' in node ? [node.text] : []));
  expect(texts()).toEqual(expect.arrayContaining(['老船长', '玩家 ID：123456', '捕鱼金币：12.5']));
  // Must be refused in spite of its high version, as it belongs to another player. Had it been
  // taken, version 2 in the next line would count as older and 13 would never show.
  hall.update(hallWallet({ userId: 'u2', balance: '99', walletVersion: 9 }));
  hall.update(hallWallet({ balance: '13', walletVersion: 2 }));
  // Once in the player bar and once in the open profile.
  expect(texts().filter((text) => text === '13' || text === '捕鱼金币：13')).toHaveLength(2);
  // While the hall is busy, the way back does nothing and the dialog stays. Escape runs the same
  // callback, so it works again once busy is false.
  hall.busy = true;
  await button('返回大厅').click();
  expect(captions()).toEqual(['返回大厅']);
  hall.busy = false;
  await userEvent.keyboard('{Escape}');
  ground.pass();
  expect(captions()).toContain(first);
});

test('whoever presses the way back twice stays logged in', async () => {
  // Hall.close puts the ground and the switch button to rest before it removes the dialog, so the
  // second click finds nothing that answers.
  const { logout } = ground.makeHall();
  await button('个人信息').click();
  // The upper part of the cross lies over "switch account".
  await button('返回大厅').dblClick({ position: { x: 20, y: 5 } });
  ground.pass();
  expect(captions()).toContain(first);
  expect(logout).not.toHaveBeenCalled();
});

test('a press that was meant for what the hall has taken the place of opens no game', () => {
  // The hall is 250 old here and its buttons still rest, but a dialog opened over it can be used
  // at once.
  const { hall } = ground.makeHall({}, 250);
  expect(captions()).toEqual([]);
  // Opened by the client itself.
  hall.profile();
  expect(captions()).toEqual(['返回大厅']);
  hall.close();
  // Closing starts the rest anew: 250 after it the cards are still out of reach, though the hall
  // itself is older, and at 350 they are back.
  ground.pass(250);
  expect(captions()).toEqual([]);
  ground.pass(100);
  expect(captions()).toContain(first);

  const card = reachable().find(({ textContent }) => textContent === first)!;
  card.focus();
  hall.profile();
  hall.close();
  ground.pass();
  // The card lost the focus to the dialog and gets it back once the hall can be used again.
  expect(document.activeElement).toBe(card);
});

test('a slow second press on the way out of a room logs nobody out', () => {
  // Switching the account rests longer than the cards do: at 400 they answer and it doesn't, at
  // 550 both do.
  ground.makeHall({}, 400);
  expect([captions().includes(first), captions().includes(SWITCH_ACCOUNT)]).toEqual([true, false]);
  ground.pass(150);
  expect(captions()).toContain(SWITCH_ACCOUNT);
});

test('the cashback is claimed in the profile', async () => {
  const stored = new Map<string, string>();
  // Shared by read and claim below: the claim sets it to 0, so the next read leaves nothing to
  // claim and the button is disabled.
  let pendingCoins = '15000';
  const cashback = new CashbackClaimFlow({
    userId: 'u1',
    storage: {
      getItem: (key) => stored.get(key),
      setItem: (key, value) => void stored.set(key, value),
      removeItem: (key) => void stored.delete(key),
    },
    read: async () => ({
      policy: 'keel-units-claim-v3',
      unitScale: 10000,
      rateBps: 100,
      pendingCoins,
      totalAccruedCoins: '15000',
      totalClaimedCoins: '0',
      remainderUnits: 0,
      version: 1,
      history: [],
    }),
    claim: async ({ operationId }) => {
      pendingCoins = '0';
      return { operationId, claimedCoins: '15000', replayed: false };
    },
    refreshWallet: async () => {},
    inHall: () => true,
  });
  const { hall } = ground.makeHall({ cashback });
  hall.profile();
  ground.stage.step();
  await button('提取到金币').click();
  await expect.element(button('暂无可领取')).toBeDisabled();
  // 15000 units at a scale of 10000 are 1.5 coins.
  expect(cashback.message).toBe('已提取 1.5 金币，已存入账户金币。');
});

test('coming and going a hundred times leaves nothing behind', async () => {
  const { stage } = ground;
  // Few pixels: a processor that draws them all would fall behind.
  await ground.resize(160, 90);
  const listening = new Set<object>();
  // Bound before the spy replaces it; the wrapper would otherwise call itself without end.
  const on = stage.on.bind(stage);
  vi.spyOn(stage, 'on').mockImplementation((type, listener) => {
    const off = on(type, listener);
    // The remover stands for its listener and leaves the set when it is called, so what remains is
    // what nobody took off.
    listening.add(off);
    return () => {
      listening.delete(off);
      off();
    };
  });
  // The hall is cleared with its profile still open, so its disposal has to close that as well.
  const visit = () => {
    const { hall } = ground.makeHall();
    hall.products(1);
    hall.profile();
    stage.step();
    ground.clear();
    stage.step();
  };
  // Tasks and textures are read from internal fields by name; renaming those fields breaks this
  // count.
  const left = () => ({
    elements: document.querySelectorAll('*').length,
    nodes: [...stage.root.walk()].length,
    listeners: listening.size,
    tasks: (Reflect.get(frames, 'tasks') as Set<unknown>).size,
    textures: Reflect.get(stage, 'renderer').texture.managedTextures.length as number,
  });
  // The first visit may fill caches that stay for good. The measure is therefore taken after it,
  // and 99 more visits must add nothing.
  visit();
  const once = left();
  for (let times = 1; times < 100; times++) visit();
  expect(left()).toEqual(once);
});

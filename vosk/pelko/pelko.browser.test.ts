import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { director } from '../../hosted/engine';
import { installVoskPelkoAdapter } from '../../v2/client/vosk-pelko-adapter/entry/install';
import { pelkoTable } from '../../v2/client/vosk-pelko-adapter/authority/testing/PelkoAtTable';
import { barePackage, canvas, HostedPage } from '../game/testing/HostedPage';
import { Fish1GameMain } from './main/GameMain';
import { registerPelko } from './modules';

let page: HostedPage;
let main: Fish1GameMain;

beforeAll(async () => {
  document.body.innerHTML = ['GameDiv', 'Tolmo3dGameContainer', 'GameCanvas']
    .map((id) => `<div id="${id}"></div>`)
    .join('');
  const files = barePackage({
    main: (bundle) => bundle.scene('scene/Launch', [canvas('Fish1GameMain')]),
    GameResources: () => {},
    Language_cn: () => {},
  });
  page = new HostedPage(38003, { files, register: registerPelko, install: installVoskPelkoAdapter }, pelkoTable());
  page.enter();
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
  main = director.getScene()!.getComponentInChildren(Fish1GameMain)!;
});
afterAll(() => page.dispose());

const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });
const sea = () => main._fishSystem._aryFishData.map(({ fishType }) => fishType);

const bullets = () => main._bulletSystem._aryBullets.length;

test('a player locks a fish, fires at it, and is paid for what the lightning takes along', async () => {
  const { table } = page;
  const path = { position: { x: 900, y: 500 } };
  const [lightning, other] = [table.addFish(22, path), table.addFish(3, path)];
  page.play();
  await until(() => expect(sea()).toEqual([22, 3]));

  const mouse = main._gameLogic._mouseBehavior;
  main._gameLogic.lock(lightning.id);
  Object.assign(main._fishSystem.getFishById(lightning.id)!.fishFlockUnit.position, path.position);
  vi.spyOn(main._fishSystem, 'placeOf').mockReturnValue({ x: -60, y: -40 });
  mouse._strMouse2dAction = 'down';
  await until(() => expect(page.says('vosk.intent.fire')).toMatchObject([{ target: { id: lightning.id } }]));
  mouse.resetClickStatus();

  const parts = [lightning, other].map(({ id }) => ({ fishId: id, reward: '30000' }));
  table.capture(1, lightning, { parts });
  page.play();
  await until(() => expect(sea()).toEqual([]));
  expect(bullets()).toBe(0);
  expect(page.says('vosk.bridge.error')).toEqual([]);
});

test('fish swim on while the page is hidden, and ice holds those that were there', async () => {
  const { table } = page;
  table.addFish(3);
  page.play();
  await until(() => expect(sea()).toEqual([3]));
  const view = main._fishSystem;
  const { position } = view._aryFishData[0]!.fishFlockUnit;
  const clock = vi.spyOn(performance, 'now');
  const begin = performance.now();
  const goes = (seconds: number) => void clock.mockReturnValue(begin + seconds * 1000);
  goes(0);
  view.renderFish(0);
  const { x } = position;
  goes(1);
  // No frame has come since.
  main.setStatus('frozen', Infinity);
  const held = position.x;
  expect(held).not.toBe(x);
  goes(2);
  view.renderFish(0);
  expect(position.x).toBe(held);
  main.setStatus('calm', 0);
  goes(3);
  view.renderFish(0);
  expect(position.x).not.toBe(held);
  clock.mockRestore();
});

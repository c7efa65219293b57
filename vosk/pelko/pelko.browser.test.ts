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

test('ice holds the fish that were there, and no others', async () => {
  const { table } = page;
  table.addFish(3);
  page.play();
  await until(() => expect(sea()).toEqual([3]));
  const [fish] = main._fishSystem._aryFishData;
  main.setStatus('frozen', Infinity);
  const { x } = fish!.fishFlockUnit.position;
  main._fishSystem.renderFish(1);
  expect(fish!.fishFlockUnit.position.x).toBe(x);
  main.setStatus('calm', 0);
  main._fishSystem.renderFish(1);
  expect(fish!.fishFlockUnit.position.x).not.toBe(x);
});

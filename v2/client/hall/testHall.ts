/*
 * Builds test fixtures for the hall: a 1280 by 720 stage, halls with spied callbacks, and sample
 * rooms and wallets. Await hallStage first, then create halls with makeHall. Call clear to dispose
 * of them before end, which takes down only the layout and the stage.
 */
import { vi } from 'vitest';
import { SemanticStatus } from '../../../client/src/platform/BrowserSemantics';
import { stageIn } from '../../../client/src/ui/testStage';
import { ViewportLayout } from '../../../client/src/ui/ViewportLayout';
import { assets, frames, SceneNode } from '../../../engine/index';
import type { HallRoom, HallWallet, TierId } from '../../src/records/hall';
import { HALL_TIERS } from './hall-catalogue';
import { Hall, type HallOptions } from './hall';
import { HALL_ASSETS } from './hall-assets';

export type HallStage = Awaited<ReturnType<typeof hallStage>>;

/** A stage for halls, with plain pictures in place of their art. */
export async function hallStage() {
  const stage = await stageIn(1280, 720);
  const status = new SemanticStatus();
  status.id = 'tidewyn-accessible-status';
  status.dataset.uiReady = 'ready';
  const design = stage.root.add(new SceneNode()).size(1280, 720);
  const layout = new ViewportLayout(design);
  for (const url of HALL_ASSETS) {
    // Each asset address gets a 64 by 64 canvas before a hall is made, so drawing needs no real
    // files.
    const picture = document.createElement('canvas');
    picture.width = picture.height = 64;
    assets.adopt(url, picture);
  }
  const halls: Hall[] = [];
  /** Lets time go by, without a picture. After so long a look at it the hall takes presses. */
  const pass = (ms = 550) => {
    // Two frame runs, ms apart, let timers see that much time go by without waiting for it. The
    // default 550 exceeds the 500 for which the switch-account button rests.
    const now = Date.now();
    frames.run(now - ms);
    frames.run(now);
  };
  return {
    stage,
    pass,
    makeHall(options: Partial<HallOptions> = {}, seenMs?: number) {
      const calls = {
        enter: vi.fn(async () => {}),
        fail: vi.fn(),
        logout: vi.fn(),
        refresh: vi.fn(async () => hallWallet({ rooms: options.data?.rooms ?? [] })),
      };
      // Options come last and win over the spies. The returned spies stay the default ones, so a
      // test that passes its own enter must watch that function instead.
      const hall = new Hall({ parent: design, data: hallWallet(), ...calls, ...options });
      halls.push(hall);
      pass(seenMs);
      stage.step();
      return { hall, ...calls };
    },
    async resize(width: number, height: number) {
      Object.assign(stage.host.parentElement!.style, { width: `${width}px`, height: `${height}px` });
      // waitFor tries again only on a throw or a rejection; a plain false would count as success,
      // hence the rejected promise.
      await vi.waitFor(() => stage.canvas.clientWidth === width || Promise.reject(new Error('not resized yet')));
      stage.step();
    },
    // splice(0) empties the list as it hands the halls over, so a second clear disposes of none
    // twice.
    clear: () => halls.splice(0).forEach((hall) => hall.dispose()),
    end() {
      layout.dispose();
      stage.destroy();
    },
  };
}

/**
 * With these defaults betCoins gives 1 and 5, as 10,000 and 50,000 are divided by 10,000 units per
 * coin.
 */
export const hallRoom = (productId: string, tier: TierId, fields: Partial<HallRoom> = {}): HallRoom =>
  ({
    productId,
    roomTypeId: tier,
    name: HALL_TIERS.find(({ id }) => id === tier)!.name,
    minimumCoins: '10',
    powers: [10_000, 50_000],
    cannonIds: ['1'],
    maxPlayers: 4,
    releaseId: 'r1',
    currency: { kind: 'pym-credit', goldUnitsPerCoin: 10_000 },
    keel: {},
    ...fields,
  }) as HallRoom;

/**
 * The defaults agree with each other: 125000 units at scale 10,000 are 12.5 coins, enough for
 * hallRoom's minimum of 10. A test that overrides balance must set balanceUnits too.
 */
export const hallWallet = (fields: Partial<HallWallet> = {}): HallWallet => ({
  userId: 'u1',
  displayId: '123456',
  nickname: '老船长',
  balance: '12.5',
  balanceUnits: '125000',
  amountScale: 10_000,
  walletVersion: 1,
  equipped: '1',
  cannons: [{ id: '1', stars: 0 }],
  rooms: [],
  ...fields,
});

/** What the player can press now. */
export const reachable = (): HTMLButtonElement[] =>
  [...document.querySelectorAll<HTMLButtonElement>('.tidewyn-accessible-button')].filter(
    (twin) => twin.checkVisibility() && !twin.disabled,
  );

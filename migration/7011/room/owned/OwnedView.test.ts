import { expect, test, vi } from 'vitest';
import { Node } from '../../../../hosted/engine';
import { MIRROR7011_OWNED_RULES, type Mirror7011SourceState } from '../../../../v2/src/mirror7011';
import type { RoomParts } from '../parts';
import { Mirror7011OwnedView } from './OwnedView';

const played = vi.hoisted(() => [] as string[]);

vi.mock(import('../../page/engine/assets'), async (read) => ({
  ...(await read()),
  loadAsset: async () => ({}) as never,
}));
vi.mock(import('../art/pieces'), async (read) => {
  const make = () => {
    const node = new Node();
    for (const name of ['Bonus_GoldenGame_Fa', 'Bonus_GoldenGame_Cai']) node.addChild(new Node(name));
    return node as never;
  };
  return {
    ...(await read()),
    makeArt: make,
    placeArt: make,
    marksOf: () => ({ bowls: {} }) as never,
    mirror7011PlayAnimation: (_, label) => played.push(label),
  };
});

test('the gold in the bowls moves on while states come, and changes as they fill', async () => {
  const root = new Node();
  const specialAssets = { JuBaoPenBlue: {}, JuBaoPenGreen: {}, DuelMain: {} };
  const parts = {
    selfSeat: 0,
    stage: { root },
    screen: { bonus: new Node(), controls: new Node() },
    art: { table: { specialAssets } },
    format: String,
  } as unknown as RoomParts;
  const view = new Mirror7011OwnedView(parts, { allowChoice: () => true, stopFire() {}, observe() {} });
  const tell = (faProgress: number) => {
    const state = { ownerSeat: 0, ruleVersion: MIRROR7011_OWNED_RULES, revision: 1, threshold: 7, caiProgress: 0 };
    view.receive([{ ...state, faProgress } as Mirror7011SourceState]);
  };
  tell(0);
  await view.load();
  for (const progress of [0, 0, 3, 3]) tell(progress);
  view.receive([]);
  tell(3);
  expect(played).toEqual(['IDLE_LV1', 'IDLE_LV1', 'IDLE_LV4', 'IDLE_LV4', 'IDLE_LV1']);
});

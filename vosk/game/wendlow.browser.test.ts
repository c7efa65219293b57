import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { RedEnvelopeUI } from './bonus/RedEnvelopeUI';
import { FishManager } from './sea/FishManager';
import { HostedPage } from './testing/HostedPage';

let page: HostedPage;

beforeAll(async () => {
  page = new HostedPage(38002);
  page.enter();
  await vi.waitFor(() => expect(page.says('vosk.bridge.ready')).toHaveLength(1), 20_000);
});
afterAll(() => page.dispose());

const until = (check: () => void) => vi.waitFor(check, { timeout: 10_000, interval: 20 });

test('a set of fish is read with its member, and three red envelopes hold the prize', async () => {
  const { table } = page;
  const vosk = { schema: 1, sourceSymbolId: 19, ruleVersion: 'rule-1', setFishId: 7 };
  const [, , envelope] = [table.addFish(19, { vosk }), table.addFish(3), table.addFish(18)];
  page.play();
  const sea = () => FishManager.getInstance().all.map(({ type, option }) => [type, option.setFishID]);
  await until(() =>
    expect(sea()).toEqual([
      [19, 7],
      [3, undefined],
      [18, undefined],
    ]),
  );

  table.capture(1, envelope, { sourceFeature: 'RedEnvelope' });
  page.play();
  const ui = RedEnvelopeUI.getInstance();
  await until(() => expect(ui.scoreArray).toHaveLength(3));
  expect(sea()).toHaveLength(2);
  for (const card of [4, 0, 2]) ui._onRedEnvelopeClick({ target: ui.redEnvelopeOne[card]!.node });
  await until(() => expect(page.says('vosk.intent.special')).toMatchObject([{ op: 'choose', choice: 4 }]));
  const opened = ui.redEnvelopeOne.filter(({ isOpen }) => isOpen).map(({ scoreLabel }) => Number(scoreLabel.string));
  expect(opened.reduce((sum, amount) => sum + amount, 0)).toBeCloseTo(10, 4);
  expect(page.says('vosk.bridge.error')).toEqual([]);
});

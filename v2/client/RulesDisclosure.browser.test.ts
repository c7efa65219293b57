/*
 * Runs the rules dialog in a real browser with loads that the tests answer by hand, in whatever
 * order they need. Both tests share one installed dialog, and the first leaves it open.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import type { Rules, RulesRow } from './keel/rules';
import { installRulesDisclosure } from './RulesDisclosure';

/**
 * One resolver for each call of `loadRules`, in the order of the calls.
 */
const loads: ((rules: object) => void)[] = [];
const byId = (id: string) => document.getElementById(id)!;

// The markup has to stand before the installation, which looks up its elements at once.
beforeAll(() => {
  document.body.innerHTML = `<button id="open-rules"></button><dialog id="rules-dialog"><button id="close-rules"></button>
    <button id="refresh-rules"></button><p id="rules-status"></p><select id="rules-room"></select>
    <dl id="rules-detail"></dl></dialog>`;
  installRulesDisclosure(() => new Promise<Rules>((resolve) => loads.push(resolve as (rules: object) => void)));
});

const rulesOf = (name: string) => {
  const row: Partial<RulesRow> = { productId: 'fishing_01', productName: name, roomTypeId: 'beginner', name: '初级场' };
  return { schema: 1, revision: '3', at: 0, rooms: [{ ...row, releaseId: '1 / 1', available: false }] };
};

test('only the newest load is shown, and bad data leaves nothing of the one before', async () => {
  byId('open-rules').click();
  byId('close-rules').click();
  byId('open-rules').click();
  // The newer load is answered first. The older answer comes last and would replace it if each
  // load could write.
  loads[1]!(rulesOf('新'));
  loads[0]!(rulesOf('旧'));
  await vi.waitFor(() => expect(byId('rules-room').textContent).toBe('新 / 初级场'));
  // Date, hour and minute stay open in the pattern, because they depend on the browser's time
  // zone.
  expect(byId('rules-status').textContent).toMatch(/查询时间 \d{4}\/\d\d\/\d\d \d\d:\d\d:00。$/);
  expect(Array.from(byId('rules-detail').querySelectorAll('dt'), (term) => term.textContent)).toEqual([
    '规则版本',
    '当前状态',
  ]);

  byId('refresh-rules').click();
  // An unknown schema takes the same path as a failed connection.
  loads[2]!({ schema: 2, rooms: [] });
  await vi.waitFor(() => expect(byId('rules-status').textContent).toContain('当前服务未提供规则数据'));
  expect(byId('rules-room').textContent).toBe('');
});

test('the second tap on "close" meets nothing that lies beneath, also when it comes down beside the button', () => {
  const beneath = document.body.appendChild(document.createElement('button'));
  beneath.style.cssText = 'position:fixed;inset:0;width:100%';
  byId('open-rules').click();
  const { left, right, top } = byId('close-rules').getBoundingClientRect();
  byId('close-rules').click();
  // One point lies inside the button, the other 10 pixels beside it, within the margin that the
  // cover adds.
  const met = [left + 1, right + 10].map((x) => document.elementFromPoint(x, top + 5));
  expect(met).not.toContain(beneath);
  beneath.remove();
});

import { expect, test } from 'vitest';
import { usePage } from './page';
import { log, offerWayOn } from './status-line';

test('the only way on stays until it is taken, whatever else there is to tell', () => {
  const line = document.body.appendChild(document.createElement('p'));
  line.id = 'status';
  usePage(document);
  const taken: string[] = [];
  offerWayOn('大厅加载失败', '重试', () => taken.push('again'));
  log('本次累计返水 3 金币');
  expect(line.textContent).toBe('本次累计返水 3 金币重试');
  log('');
  expect(line.textContent).toBe('大厅加载失败重试');
  line.querySelector('button')!.click();
  expect(taken).toEqual(['again']);
  expect(line.hidden).toBe(true);
});

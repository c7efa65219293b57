/*
 * Tests the developers' panels in a browser, from an edited field, a key or a direct call to the
 * notification or stored message that results. Tables and proxies are registered before the tools
 * start, because the panels read their first texts from the tables. A listener records two kinds
 * of notification in a list that is emptied before each test. Panels and proxies live on between
 * tests, so a field keeps the text that an earlier test left.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Facade, Mediator, type GameNotification } from '../../../../shared/mvc';
import { SeatData } from '../battle/seats/SeatData';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { Coin3DEvent, MedalEvent } from '../effects/events';
import { notify } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import { TableProxy } from '../tables/TableProxy';
import { playTool } from './ControlPanel';
import { startTools } from './tools';

const told: (readonly [name: string, body: unknown])[] = [];
class Listener extends Mediator {
  static override readonly NAME = 'Listener';
  /**
   * Only these two are recorded, so the lengths checked below count nothing else.
   */
  listNotificationInterests = () => [Coin3DEvent.PLAY, ProtocolEvent.ENABLE_CS_HIT_SEND_NOTIFICATION];
  handleNotification = (each: GameNotification) => void told.push([each.getName(), each.getBody()]);
}

/**
 * Keeps the log off the console and records it; the tools' log lines arrive here.
 */
const logged = vi.spyOn(console, 'error').mockImplementation(() => {});

/**
 * Finds a field by its panel's id and its label's title; a wrong label gives null, which fails at
 * the first use.
 */
const fieldOf = (panel: string, label: string) =>
  document.querySelector<HTMLInputElement>(`#${panel} label[title="${label}"] input`)!;

beforeAll(() => {
  const tables = new TableProxy();
  const sRoomView = JSON.stringify({ 1: { id: 2, uid: 'Mira', cb: 5 } });
  tables.obj = {
    MockCoin3D: [{ id: 3, text: '{"tableEntityID":8}' }],
    MockDefault: [{ id: 13, defaultValue: '3' }],
    MockSCRoomLogin: [{ id: 1, text: JSON.stringify({ sRoomView }) }],
  };
  tables.injectData();
  const facade = Facade.getInstance();
  for (const proxy of [tables, new ProtocolProxy(), new SeatProxy()]) facade.registerProxy(proxy);
  facade.registerMediator(new Listener());
  startTools();
  // What lies in a closed details element isn't rendered and couldn't be clicked.
  for (const details of document.querySelectorAll('details')) details.open = true;
});

beforeEach(() => {
  told.length = 0;
  logged.mockClear();
});

test('a tool runs once for each edit, and on its notification', async () => {
  const field = fieldOf('ControlPanelEvent', '播放Coin3D(id)');
  // Comes from the defaultValue in the MockDefault table.
  expect(field.value).toBe('3');
  await userEvent.click(field);
  await userEvent.keyboard('{Enter}');
  expect(told).toEqual([[Coin3DEvent.PLAY, { tableEntityID: 8 }]]);
  expect(logged.mock.calls).toEqual([['PlayCoin3DControlPanel(3)']]);

  await userEvent.fill(field, '4');
  // Leaving the field ends the edit, so the tool runs with 4.
  field.blur();
  // There is no such row.
  expect(told).toHaveLength(1);

  playTool('PlayCoin3DControlPanel', '3, 1');
  // One more notification makes two, and the field takes over the text it was run with.
  expect([told.length, field.value]).toEqual([2, '3, 1']);
  playTool('PlayMultiCoin3DControlPanel', '3_5');
  playTool('PlayMultiCoin3DControlPanel', '3');
  // The two calls add five to the two from before.
  expect(told).toHaveLength(7);
});

test('a key runs its tool with its own text', async () => {
  // Setting the value from code ends no edit, so nothing runs until the key is pressed.
  fieldOf('HotKeyEvent', '(/)播放Coin3D(id)').value = '3';
  await userEvent.keyboard('/');
  expect(told).toHaveLength(1);
  // The first test left '3, 1' here, so this 3 has come from the hot key's field.
  expect(fieldOf('ControlPanelEvent', '播放Coin3D(id)').value).toBe('3');
});

test('the own player keeps his seat in a room that a tool enters', () => {
  const store = ProtocolProxy.getInstance();
  store.selfPlayerID = 7;
  // Player 7 on seat 2, while the table's room has player 2 on seat 1.
  const own = new SeatData(true, 2, 7);
  SeatProxy.getInstance().setSeatData(2, own);
  playTool('SendSCRoomLoginControlPanel', '1');
  const seats = JSON.parse(store.scRoomLogin!.sRoomView) as Record<string, { id: number }>;
  expect(Object.entries(seats).map(([seat, { id }]) => [seat, id])).toEqual([
    ['1', 2],
    ['2', 7],
  ]);
});

test('monitors show what they hear in full', () => {
  const field = fieldOf('MonitorEvent', 'Medal');
  notify(MedalEvent.ON_UPDATE_MAP_DONE, [4]);
  // A single count is too few, so the first text stays.
  expect(field.value).toBe('text');
  notify(MedalEvent.ON_UPDATE_MAP_DONE, [4, 2]);
  expect(field.value).toBe('idle:4, used:2');
});

test('hits of chosen bullets are held back, until none are chosen', () => {
  const hit = (iBulletType: number, iBulletID: number) =>
    notify(ProtocolEvent.ON_SET_CS_HIT_START, { iBulletType, iBulletID });
  const hold = (text: string) => playTool('TestLostLastFreeBulletControlPanel', text);
  hold('9, x, 5, 11');
  hit(5, 5100);
  hit(5, 5101);
  hit(9, 9100);
  hit(11, 11_200);
  hold('x');
  hit(5, 5100);
  // In order: 5100 is held back, 5101 and 9100 are sent, and 11200 is held back. After 'x', which
  // chooses no bullets, 5100 gets through.
  expect(told.map(([, isSent]) => isSent)).toEqual([false, true, true, false, true]);
});

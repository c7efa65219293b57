/*
 * Checks the finished rigs against the names and times that the client relies on. All rigs are
 * gathered once into a map under their own names, which the table of clips and slots and the test
 * of durations then look up.
 */
import { expect, test } from 'vitest';
import { SKINS } from '../kit';
import { slotsOf, type Rig } from '../rig/rig';
import { creditBoard } from './credit-board';
import { bossMedal, criticalMedal } from './medals';
import { wheelField } from './wheel/field';
import { wheelScene } from './wheel/scene';

const rigs = new Map(
  [
    ...wheelScene(creditBoard()),
    wheelField(),
    criticalMedal('Critical_Medal', SKINS.blue),
    bossMedal({ name: 'Symbol_100', star: '龙珠蚌', deep: '#0f8a8a', light: '#b8ffe8' }),
  ].map((rig): [string, Rig] => [rig.name, rig]),
);

// A name that the client looks up in vain ends its whole show.
test.each([
  ['TST', 'Start Loop End', 'TST_LOGO Wheel CreditEnd'],
  [
    'Wheel',
    'Start Idle In Out LevelUP_Add LevelUP_Xer_L1 LevelUP_Xer_L2',
    'Wheel_Board Wheel_BTN_Area Press_BTN Add_FNT Xer_FNT Wheel',
  ],
  ['Press_BTN', 'newAnimation', ''],
  ['Wheel_Board', 'Idle FNT_Change', 'Wheel_Board_01 FNT'],
  ['CreditEnd', 'newAnimation', 'Mask MSG FNT'],
  ['Critical_Medal', 'Start Loop End', 'Times FNT MSG'],
  ['Symbol_100', 'idle', 'MSG'],
])('%s has the clips and slots that the client asks for', (name, clips, slots) => {
  const rig = rigs.get(name)!;
  // Extra clips and slots are allowed and order does not matter; just a lacking name fails.
  expect(Object.keys(rig.clips)).toEqual(expect.arrayContaining(clips.split(' ')));
  const places = slotsOf(rig).map((part) => part.name);
  expect(places).toEqual(expect.arrayContaining(slots ? slots.split(' ') : []));
});

test('upgrades last until the ninth field has changed', () => {
  const { clips, frameRate } = rigs.get('Wheel')!;
  // Turns frames back into milliseconds: 72 frames at 30 a second are 2400, which clears the 2050
  // asked for.
  const length = (clip: string) => (clips[clip]!.frames / frameRate) * 1000;
  expect(length('LevelUP_Add')).toBeGreaterThan(2050);
  expect(length('LevelUP_Xer_L1')).toBeGreaterThan(2800);
  expect(length('LevelUP_Xer_L2')).toBeGreaterThan(2800);
});

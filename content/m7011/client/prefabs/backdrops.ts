/* What lies behind the prize boards, and the coins that rain over them. */
import { curve } from '../../../../v2/src/packages/write';
import { coin } from '../../../creatures/gold';
import { random } from '../../../kit';
import { clip, prefab, type Row, type Size } from '../../../hosted/bundle/rows';
import { motions, node } from '../../../hosted/bundle/tree';
import { drawn, faded, image } from '../../ui/parts';

const HOME = 'ui/backdrop';
/** Wider than any window. */
const WHOLE: Size = [3200, 1400];
const DARK = 200;

/** Each bundle with such boards has them once. */
export const BACKDROP_ART: readonly Row[] = [
  drawn(`${HOME}/black`, [8, 8], (pen) => {
    pen.fillStyle = '#05021a';
    pen.fillRect(0, 0, 8, 8);
  }),
  drawn(`${HOME}/coin`, [60, 60], (pen) => coin(pen, 30, 30, 26, 0.8)),
];

/** Darkens all that is below: "Black_In", "Black_Loop", "Black_Out". */
export const backdrop = (path: string): Row[] => [
  clip(`${path}/Black_In`, { duration: 0.35, curves: { Black: faded({ 0: 0, 0.35: DARK }) } }),
  clip(`${path}/Black_Loop`, { duration: 1, loop: true, curves: { Black: faded({ 0: DARK, 1: DARK }) } }),
  clip(`${path}/Black_Out`, { duration: 0.35, curves: { Black: faded({ 0: DARK, 0.35: 0 }) } }),
  prefab(
    path,
    node('Backdrop', motions(...['In', 'Loop', 'Out'].map((name) => `${path}/Black_${name}`)), [
      image('Black', `${HOME}/black`, WHOLE, { opacity: 0 }),
    ]),
  ),
];

const COINS = 28;
/** From above every window to below it: nobody sees a coin wait or lie. */
const RAIN = { seconds: 2.6, fall: 1.5, top: 620, bottom: -620 };

const RAINS = ['Bonus_CoinRain_In', 'Bonus_CoinRain_TotalWin'];

/** As a board opens, and over its sum. */
export const coinRain = (path: string): Row[] => {
  const { seconds, fall, top, bottom } = RAIN;
  const chance = random('coin rain');
  const drops = Array.from({ length: COINS }, (_, i) => {
    const lasts = fall * chance.between(0.8, 1.15);
    const from = chance.between(0.001, seconds - lasts);
    const x = ((i + chance.next()) / COINS - 0.5) * 1500;
    return { name: `Coin_${i + 1}`, x, from, lasts };
  });
  const curves = Object.fromEntries(
    drops.map(({ name, from, lasts }, i) => [
      name,
      [
        curve('position.y', { 0: top, [from]: top, [from + lasts]: bottom, [seconds]: bottom }),
        curve('angle', { 0: 0, [from]: 0, [from + lasts]: i % 2 ? 300 : -300 }),
      ],
    ]),
  );
  return [
    ...RAINS.map((name) => clip(`${path}/${name}`, { duration: seconds, curves })),
    prefab(
      path,
      node(
        'CoinRain',
        motions(...RAINS.map((name) => `${path}/${name}`)),
        drops.map(({ name, x }, i) =>
          image(name, `${HOME}/coin`, [60, 60], { at: [x, top], scale: 0.7 + (i % 4) * 0.15 }),
        ),
      ),
    ),
  ];
};

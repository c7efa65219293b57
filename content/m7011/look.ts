import { amounts } from '../hosted/art/digits';
import type { ReefMood } from '../hosted/art/reef-scene';
import type { Style } from '../hosted/art/style';
import { apart, fade, picture, SKINS, type Canvas, type Colour } from '../kit';

/** A wheel of fortune at the bottom of the sea: violet deep, cold lights, and old gold. */
export const DEEP = {
  ink: '#0b0730',
  violet: '#5a3ae0',
  light: '#5ff4e4',
  gold: '#ffc85a',
  ember: '#ff5f8f',
} as const satisfies Record<string, Colour>;

export const STYLE: Style = {
  panel: { top: '#6a4af0', bottom: '#1e0f66', frame: '#ffd070' },
  deep: { top: '#2a1a70', bottom: '#0b0530', frame: '#c89a3c' },
  on: SKINS.gold,
  light: DEEP.light,
};

const GLOWING = ['#ff5fb0', '#8a6aff', '#4af0d8', '#ffc85a'] as const;

/** The seas in the order of their numbers: the sunken palace, the trench behind it, and the abyss below. */
export const MOODS: readonly ReefMood[] = [
  {
    seed: 'sunken palace',
    water: ['#5a8af0', '#3a3ab0', '#160c4a'],
    light: '#d8d0ff',
    sand: '#a890d8',
    corals: GLOWING,
    landmark: 'palace',
    shoals: ['霓虹鱼', '蓝灯鱼'],
  },
  {
    seed: 'trench',
    water: ['#2fb0b8', '#1a4a8a', '#0a0c38'],
    light: '#b0fff0',
    sand: '#5a88a8',
    corals: ['#4af0d8', '#3a8aff', '#b0ff7a', '#8a6aff'],
    landmark: 'temple',
    rays: 0.7,
    shoals: ['冰灯鱼'],
  },
  {
    seed: 'abyss',
    water: ['#a03a9a', '#4a1470', '#120326'],
    light: '#ffb0e0',
    sand: '#8a4a90',
    corals: ['#ff5f8f', '#ffb04a', '#c85aff', '#ff8a5a'],
    landmark: 'palace',
    rays: 0.5,
  },
];

export const goldLetters = (size: number) => amounts(size, ['#fffbe0', '#ffe27a', '#f5a623', '#ffd76a'], '#4a1a00');
export const coldLetters = (size: number) => amounts(size, ['#ffffff', '#c8fff4', '#5fd8e0', '#e0fffa'], '#0a2a5a');

/** What lives down here is darker below, and has a light of its own along its back. */
export function deepened(drawn: Canvas, light: Colour, strength = 1): Canvas {
  const { width: w, height: h } = drawn;
  const rim = picture(w, h, (pen) => {
    pen.drawImage(drawn, 0, 0);
    pen.globalCompositeOperation = 'source-in';
    pen.fillStyle = light;
    pen.fillRect(0, 0, w, h);
    pen.globalCompositeOperation = 'destination-out';
    pen.filter = `blur(${h * 0.02}px)`;
    pen.drawImage(drawn, 0, h * 0.035);
  });
  return picture(w, h, (pen) => {
    pen.drawImage(drawn, 0, 0);
    pen.globalCompositeOperation = 'source-atop';
    const shade = pen.createLinearGradient(0, h * 0.3, 0, h);
    shade.addColorStop(0, fade(DEEP.ink, 0));
    shade.addColorStop(1, fade(DEEP.ink, 0.5 * strength));
    pen.fillStyle = shade;
    pen.fillRect(0, 0, w, h);
    apart(pen, () => {
      pen.globalCompositeOperation = 'lighter';
      pen.globalAlpha = 0.7 * strength;
      pen.drawImage(rim, 0, 0);
    });
  });
}

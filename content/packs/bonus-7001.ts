/*
 * Builds the armatures of the bonus skeletons, as functions keyed by skeleton name so that each
 * rig is made only when asked for. `medal` and `board` both put their picture first and the empty
 * slots for captions and numbers after it, and both let the picture pop in with `arrive`.
 */
import { glow, panel, SKINS, type Skin } from '../kit';
import { creature } from '../creatures/catalogue';
import { embedded } from '../interface/lobby';
import { keys, spin } from '../rig/motion';
import { art, type Motion, type Part, type Rig } from '../rig/rig';

// Room entry loads these skeletons already, though only bonus games show them. Those games add their armatures here.

const arrive: Motion = keys(
  [0, { scaleX: 0.2, scaleY: 0.2 }],
  [0.15, { scaleX: 1.15, scaleY: 1.15 }],
  [0.22, {}],
  [1, {}],
);

const rays = (size: number) =>
  art(-size, -size, size * 2, size * 2, (pen) => {
    for (let i = 0; i < 14; i++) {
      pen.beginPath();
      pen.moveTo(0, 0);
      // Each of the 14 wedges fills 0.45 of its share of the circle. A share is about 25.7
      // degrees, so the first runs from 0 to about 11.6 and the rest stays a gap.
      pen.arc(0, 0, size * 0.95, (i / 14) * 2 * Math.PI, ((i + 0.45) / 14) * 2 * Math.PI);
      pen.closePath();
      pen.fillStyle = '#ffe27a38';
      pen.fill();
    }
    glow(pen, 0, 0, size * 0.95, '#ffc83a', 0.6);
  });

/**
 * Slots stack 40 apart: `MSG` and `FNT` from -20 land at -20 and 20.
 */
const places = (slots: readonly string[], y: number): Part[] => slots.map((name, i) => ({ name, at: [0, y + i * 40] }));

/** A caught boss in a wheel of light. */
function medal(name: string, star: string, slots: readonly string[]): Rig {
  const fish = embedded(creature(star, 150), 'Star', [0, -10]);
  // `Star` comes after the creature's own moves, so `arrive` replaces any move of that name. The
  // clip lasts 60 / 30 = 2 seconds.
  return {
    name,
    frameRate: 30,
    parts: [{ name: 'Rays', add: true, art: rays(120) }, ...fish.parts, ...places(slots, 76)],
    clips: { idle: { frames: 60, moves: { Rays: spin(0.5), ...fish.moves, Star: arrive } } },
  };
}

/** A framed board that waits for a caption and a number. */
function board(name: string, skin: Skin, slots: readonly string[], clip = 'idle'): Rig {
  const face = art(-130, -70, 260, 140, (pen) => {
    glow(pen, 0, 0, 128, skin.frame, 0.4);
    panel(pen, { x: -110, y: -54, w: 220, h: 108 }, { skin, radius: 26, rim: 7 });
  });
  return {
    name,
    frameRate: 30,
    parts: [{ name: 'Board', art: face }, ...places(slots, -20)],
    clips: { [clip]: { frames: 60, moves: { Board: arrive } } },
  };
}

export const BONUS_SKELETONS_7001: Readonly<Record<string, () => Rig[]>> = {
  Bonus_Medal: () => [
    medal('Symbol_100', '龙珠蚌', ['MSG']),
    medal('Symbol_101', '幽灵宝船', ['MSG']),
    medal('Symbol_102', '深渊巨兽', ['MSG']),
  ],
  // CreditEnd alone names its clip `newAnimation`; the other boards keep the default `idle`.
  Bonus_Symbol_103: () => [
    medal('Wheel', '幸运转盘', ['MSG']),
    board('CreditEnd', SKINS.red, ['MSG', 'FNT'], 'newAnimation'),
  ],
  Bonus_Symbol_103_Wheel_Board: () => [board('Wheel_Board', SKINS.blue, ['FNT'])],
  Critical_Medal: () => [board('Critical_Medal', SKINS.purple, ['MSG', 'FNT'])],
  WinMedal: () => [board('WinMedal', SKINS.red, ['MSG', 'FNT'])],
  Times_Blast: () => [board('Times_Blast', SKINS.gold, ['MSG', 'FNT'])],
  Symbol_104_Info: () => [board('Symbol_104_Info', SKINS.green, ['MSG', 'FNT'])],
};

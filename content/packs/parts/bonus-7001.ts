import { glow, panel, SKINS, type Skin } from '../../kit';
import { keys } from '../../rig/motion';
import { art, type Motion, type Part, type Rig } from '../../rig/rig';

// Room entry loads these skeletons already, though only bonus games show them. Those games add their armatures here.

const arrive: Motion = keys(
  [0, { scaleX: 0.2, scaleY: 0.2 }],
  [0.15, { scaleX: 1.15, scaleY: 1.15 }],
  [0.22, {}],
  [1, {}],
);

const places = (slots: readonly string[], y: number): Part[] => slots.map((name, i) => ({ name, at: [0, y + i * 40] }));

/** A framed board that waits for a caption and a number. */
function board(name: string, skin: Skin, slots: readonly string[]): Rig {
  const face = art(-130, -70, 260, 140, (pen) => {
    glow(pen, 0, 0, 128, skin.frame, 0.4);
    panel(pen, { x: -110, y: -54, w: 220, h: 108 }, { skin, radius: 26, rim: 7 });
  });
  return {
    name,
    frameRate: 30,
    parts: [{ name: 'Board', art: face }, ...places(slots, -20)],
    clips: { idle: { frames: 60, moves: { Board: arrive } } },
  };
}

export const BONUS_SKELETONS_7001: Readonly<Record<string, () => Rig[]>> = {
  WinMedal: () => [board('WinMedal', SKINS.red, ['MSG', 'FNT'])],
  Times_Blast: () => [board('Times_Blast', SKINS.gold, ['MSG', 'FNT'])],
};

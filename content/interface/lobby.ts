import {
  apart,
  bevel,
  caption,
  CAPTIONS,
  glow,
  inset,
  panel,
  picture,
  radial,
  roundBox,
  type Box,
  type Canvas,
  type Pen,
} from '../kit';
import { creature } from '../creatures/catalogue';
import type { Creature } from '../creatures/creature';
import { coin, gold } from '../creatures/gold';
import { breathe, drift } from '../rig/motion';
import { art, boneOf, type Motion, type Part, type Rig } from '../rig/rig';
import { crystal } from '../scenes/landmarks';
import { scene, type SceneLook } from '../scenes/scene';
import { arched } from './dragon';
import type { Theme } from './theme';

export interface LobbyBoard {
  readonly name: string;
  readonly theme: Theme;
  /** The animal that swims on it, and its width. */
  readonly star: readonly [name: string, width: number];
  readonly treasure?: boolean;
  /** What its window looks out on. */
  readonly sea: SceneLook;
  readonly size: readonly [w: number, h: number];
  /** How far it hangs below the place that the client gives it. */
  readonly drop?: number;
}

/** A tier's board: a window on the sea with a live fish, and places for its name, its bets and a notice. */
export function lobbyBoard({ name, theme, star, treasure, sea, size: [w, h], drop = 0 }: LobbyBoard): Rig {
  const box = { x: -w / 2, y: -h / 2, w, h };
  const view = { x: -w / 2 + 14, y: -h / 2 + 62, w: w - 28, h: h - 140 };
  const board = art(-w / 2 - 16, -h / 2 - 16, w + 32, h + 32, (pen) => {
    glow(pen, 0, 0, w * 0.62, theme.light, 0.35);
    panel(pen, box, { skin: theme.panel, radius: 26, rim: 7 });
    window(pen, view, scene(sea));
    panel(pen, { x: -w / 2 + 22, y: h / 2 - 66, w: w - 44, h: 44 }, { skin: theme.deep, radius: 22, rim: 4 });
    if (treasure) {
      pen.translate(0, view.y + view.h - 4);
      gold(pen, w - 60, 46);
    }
  });
  const fish = embedded(creature(star[0], star[1]), 'Star', [0, view.y + view.h * 0.48]);
  const gleam = art(-70, -70, 140, 140, (pen) => glow(pen, 0, 0, 68, theme.light, 0.5));
  return {
    name,
    frameRate: 30,
    parts: [
      { name: 'Hook', bare: true, at: [0, drop] },
      { name: 'Board', parent: 'Hook', art: board },
      { name: 'Gleam', parent: 'Hook', at: [0, view.y + view.h * 0.48], add: true, art: gleam },
      ...fish.parts.map((part) => (part.parent ? part : { ...part, parent: 'Hook' })),
      { name: 'MSG', parent: 'Hook', at: [0, -h / 2 + 36] },
      { name: 'FNT', parent: 'Hook', at: [0, h / 2 - 44] },
      { name: 'ComingSoon_MSG', parent: 'Hook', at: [0, 6] },
    ],
    clips: { Idle: { frames: 60, moves: { ...fish.moves, Star: drift(5, 4), Gleam: breathe(0.15) } } },
  };
}

/** A view of the sea that the tier plays in, cut to the board's shape. */
function window(pen: Pen, view: Box, sea: Canvas): void {
  apart(pen, () => {
    roundBox(pen, view, 18);
    pen.clip();
    const scale = Math.max(view.w / sea.width, view.h / sea.height);
    const [w, h] = [sea.width * scale, sea.height * scale];
    pen.drawImage(sea, view.x + (view.w - w) / 2, view.y + view.h - h, w, h);
    pen.fillStyle = radial(pen, 0, view.y + view.h * 0.46, view.w * 0.5, ['#e8fcff60', '#e8fcff00']);
    pen.fillRect(view.x, view.y, view.w, view.h);
  });
  roundBox(pen, inset(view, 1), 17);
  pen.lineWidth = 3;
  pen.strokeStyle = '#04204a';
  pen.stroke();
}

/** A creature's parts and swimming motion, to be put into another rig under names of their own. */
export function embedded(
  made: Creature,
  joint: string,
  at: readonly [number, number],
): { parts: Part[]; moves: Record<string, Motion> } {
  const own = (name: string) => `${joint}_${name}`;
  const parts = made.parts.map((part): Part => ({
    ...part,
    name: own(part.name),
    bone: own(boneOf(part)),
    parent: part.parent ? own(part.parent) : joint,
  }));
  const moves = Object.fromEntries(Object.entries(made.swim).map(([name, motion]) => [own(name), motion]));
  return { parts: [{ name: joint, bare: true, at }, ...parts], moves };
}

export const lobbyTitle = (word: string, width = 200) =>
  picture(width, 52, (pen) =>
    caption(pen, word, width / 2, 26, {
      size: 36,
      ...CAPTIONS.gold,
      maxWidth: width - 8,
      shadow: { colour: '#000a1ec0', blur: 6, y: 3 },
    }),
  );

/**
 * A game's name, and below it its dragon breaking out of a medal set in ice. The client centres the picture on the name, and
 * lays it over the player's own name and balance: they get a frame.
 */
export const lobbyEmblem = (word: string, dragon: string) =>
  picture(436, 700, (pen) => {
    bevel(pen, { x: 139, y: 210, w: 294, h: 80 }, 16, 4, '#cfeaff');
    coin(pen, 166, 269, 11);
    pen.translate(100, 0);
    const medal = { x: 26, y: 424, w: 184, h: 184 };
    const [x, y] = [medal.x + medal.w / 2, medal.y + medal.h / 2];
    glow(pen, x, y, 118, '#9ff4ff', 0.5);
    for (let i = 0; i < 14; i++) crystal(pen, x, y, i % 2 ? 106 : 117, 30, (i / 7) * Math.PI, '#8fc4ee');
    roundBox(pen, medal, medal.w / 2);
    pen.fillStyle = radial(pen, x, y - 30, 120, ['#7fe4ff', [0.45, '#2a86d8'], '#10296e']);
    pen.fill();
    bevel(pen, medal, medal.w / 2, 9, '#cfeaff');
    apart(pen, () => {
      pen.translate(x + 4, y + 4);
      pen.rotate(-0.12);
      pen.scale(0.43, 0.43);
      arched(pen, dragon);
    });
    pen.drawImage(lobbyTitle(word, 236), 0, 324);
  });

export const comingSoon = () =>
  picture(190, 60, (pen) => {
    panel(
      pen,
      { x: 2, y: 4, w: 186, h: 52 },
      { skin: { top: '#4a5868', bottom: '#1c2530', frame: '#aebccb' }, radius: 26, rim: 4 },
    );
    caption(pen, '即将开放', 95, 30, { size: 28, ...CAPTIONS.white });
  });

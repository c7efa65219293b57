/*
 * Builds pieces that game packages can share: the connection signal, the backgrounds with their
 * table rows, the smoke, the season's score and the tier lobby. The functions mostly set up names
 * and hand over drawing callbacks, which a piece runs when it is drawn. Theme, looks and wording
 * come in as arguments, so nothing is kept between calls. The names carry weight, since late.ts
 * sorts pieces by name and a background's frame has to agree with its table row.
 */
import { apart, glow, panel, picture, radial } from '../kit';
import * as hud from '../interface/battle-hud';
import { comingSoon, lobbyBoard, lobbyEmblem, lobbyTitle, type LobbyBoard } from '../interface/lobby';
import type { Theme } from '../interface/theme';
import { breathe, keys } from '../rig/motion';
import { art, type Rig } from '../rig/rig';
import { scene, type SceneLook } from '../scenes/scene';
import { DIGITS } from './fonts';
import { font, movie, particles, sheet, skeleton, type Piece } from './piece';
import { backgroundRows } from './tables';

/** Four frames: the connection's strength from none to full. */
const signal = (): Rig => {
  const bars = [0, 1, 2, 3].map((level) => [
    `${level}`,
    art(0, 0, 22, 18, (pen) => pen.drawImage(hud.signalBars(level), 0, 0)),
  ]);
  // The moves must show one of the keys in bars, "0" to "3". The share of the clip times four
  // gives the level: 0.25 shows "1" and 0.75 shows "3".
  return {
    name: 'Signal',
    frameRate: 30,
    parts: [{ name: 'Bars', art: Object.fromEntries(bars) }],
    clips: { level: { frames: 4, moves: { Bars: (share) => ({ show: `${Math.round(share * 4)}` }) } } },
  };
};

export const signalMovie = (): Piece =>
  movie('PreloadMC_mc', () => [
    { name: 'Signal', rig: signal(), labels: ['level'], frameRate: 30, room: 60, shift: [0, 0] },
  ]);

/** Backgrounds in the order of a room's background numbers, each in a sheet of its own, with their table rows. */
export function backgrounds(looks: readonly SceneLook[]): { pieces: Piece[]; rows: ReturnType<typeof backgroundRows> } {
  // Numbered from 1: the first look becomes frame Battle_BG_01@base_png in the sheet scene_1,
  // while its table row is made from the name without "_png". late.ts tests the number after
  // "scene_", so the order of the looks decides which one counts as the first sea.
  const names = looks.map((_, i) => `Battle_BG_0${i + 1}@base`);
  return {
    pieces: looks.map((look, i) =>
      sheet(`scene_${i + 1}`, { [`${names[i]}_png`]: () => scene(look) }, { whole: true }),
    ),
    rows: backgroundRows(names),
  };
}

export const smoke = (): Piece =>
  particles(
    'Partical_Smoke_03',
    {
      maxParticles: 40,
      lifespan: 900,
      speed: 130,
      radialAcceleration: -40,
      startSize: 14,
      startSizeVariance: 8,
      endSize: 74,
      endSizeVariance: 20,
      emitAngle: 180,
      emitAngleVariance: 26,
    },
    () =>
      picture(64, 64, (pen) => {
        // The gradient reaches zero alpha at radius 31, just inside the 64-pixel square, so
        // filling the whole square leaves no hard edge around a puff.
        pen.fillStyle = radial(pen, 32, 32, 31, ['#ffffffd0', [0.4, '#d8f8ff90'], '#a8e8ff00']);
        pen.fillRect(0, 0, 64, 64);
      }),
  );

/** A score for a season's guest: a banner that springs open around the number. */
export const seasonScore = (theme: Theme): Piece =>
  skeleton('Season_Score', () => {
    // Drawn around the origin, so that scaling opens the banner from its middle. The glow's radius
    // of 118 is halved to 59 in height and so fits the picture of 240 by 120.
    const banner = art(-120, -60, 240, 120, (pen) => {
      apart(pen, () => {
        pen.scale(1, 0.5);
        glow(pen, 0, 0, 118, theme.light, 0.6);
      });
      panel(pen, { x: -96, y: -34, w: 192, h: 68 }, { skin: theme.panel, radius: 34, rim: 6 });
    });
    // Times are shares of the clip. Over the 54 frames of newAnimation the banner overshoots to
    // 1.2 near frame 6, stays at its plain size from about frame 11 to frame 46, then shrinks back
    // to 0.1.
    const spring = keys(
      [0, { scaleX: 0.1, scaleY: 0.1 }],
      [0.12, { scaleX: 1.2, scaleY: 1.2 }],
      [0.2, {}],
      [0.85, {}],
      [1, { scaleX: 0.1, scaleY: 0.1 }],
    );
    // FNT has no art of its own and hangs from Banner, so what is put there grows and shrinks with
    // the banner.
    return [
      {
        name: 'Season_Score',
        frameRate: 30,
        parts: [
          { name: 'Banner', art: banner },
          { name: 'FNT', parent: 'Banner' },
        ],
        clips: {
          newAnimation: { frames: 54, moves: { Banner: spring } },
          idle: { frames: 30, moves: { Banner: breathe(0.03) } },
        },
      },
    ];
  });

export interface Lobby {
  readonly theme: Theme;
  readonly boards: readonly Pick<LobbyBoard, 'name' | 'star' | 'treasure' | 'sea'>[];
  readonly size: LobbyBoard['size'];
  readonly drop?: number;
  /** Names of the tiers in the boards' order. */
  readonly tiers: readonly [string, string, string];
  readonly scene: SceneLook;
  /** Sheet and frame of the background. */
  readonly background: readonly [sheet: string, frame: string];
  readonly emblem?: readonly [title: string, animal: string];
}

/** The tier lobby's files, at the places where the client opens them without the manifest. */
export function lobby({ theme, boards, size, drop, tiers, scene: look, background, emblem }: Lobby): Piece[] {
  // Words and file names are paired by position: the first of the tiers is drawn for Newbie, the
  // third for Royal. A new order of tiers therefore changes the text in a file, not the file's
  // name.
  const words = Object.fromEntries(
    (['Newbie', 'Expert', 'Royal'] as const).map((tier, i) => [
      `Lobby_${tier}_Board_FNT_cn_png`,
      () => lobbyTitle(tiers[i]!, size[0] - 60),
    ]),
  );
  // Without an emblem the spread adds nothing, and lobby_cn has no Lobby_Ranking_cn_png. The bet
  // font takes the price digits but overrides their size and gap and adds a slash to the
  // characters.
  return [
    skeleton('Lobby', () => boards.map((board) => lobbyBoard({ ...board, theme, size, drop })), 'assets/lobby'),
    font('Lobby_Bet_Board_FNT', { ...DIGITS.price, size: 36, gap: 0, characters: '0123456789.+-/' }, 'assets/lobby'),
    sheet('campaign', { UI_PromoteBoard_Close_BTN_png: hud.closeButton }, { folder: 'assets/lobby' }),
    sheet(
      'lobby_cn',
      {
        ...words,
        Lobby_Coming_cn_png: comingSoon,
        ...(emblem && { Lobby_Ranking_cn_png: () => lobbyEmblem(...emblem) }),
      },
      { folder: 'assets/lobby_cn' },
    ),
    sheet(background[0], { [background[1]]: () => scene(look) }, { folder: `assets/${background[0]}`, whole: true }),
  ];
}

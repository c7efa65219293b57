import { byGame } from '../../../src/pym/by-game';

/** How a game lays out its lobby, on the packs' 960x540 plane. */
export interface LobbyLook {
  /** For each tier: its board's armature, the board's middle, and what the player hears it called. */
  readonly boards: readonly (readonly [armature: string, x: number, name: string])[];
  readonly boardY: number;
  /** What of a board can be pressed. */
  readonly entry: { readonly width: number; readonly height: number };
  /** Room for the bet range on a board. */
  readonly range: { readonly width: number; readonly height: number; readonly gap: number };
  /** The sheet with the background, and its frame. */
  readonly background: readonly [sheet: string, frame: string];
  /** The back button's corner in the design frame. */
  readonly back: { readonly side: 'left' | 'right'; readonly x: number; readonly y: number };
  /** Who plays, and with how much, stands in the lobby. */
  readonly showsPlayer: boolean;
}

const LEFT = { side: 'left', x: 22, y: 18 } as const;

export const LOBBY_LOOKS = byGame<LobbyLook>({
  7001: {
    boards: [
      ['Lobby_Symbol_01', 158, '欢乐区'],
      ['Lobby_Symbol_02', 478, '富豪区'],
      ['Lobby_Symbol_03', 798, '龙宫区'],
    ],
    boardY: 204,
    entry: { width: 320, height: 400 },
    range: { width: 130, height: 50, gap: 0 },
    background: ['lobby@base', 'Lobby_BG@base_png'],
    back: LEFT,
    showsPlayer: false,
  },
  7003: {
    boards: [
      ['Newbie', 180, '欢乐厅'],
      // The packs spell it so.
      ['Exper', 480, '富豪厅'],
      ['Royal', 780, '仙宫厅'],
    ],
    boardY: 220,
    entry: { width: 300, height: 350 },
    range: { width: 230, height: 50, gap: 1 },
    background: ['preload@base', 'Loading_BG@base_png'],
    back: LEFT,
    showsPlayer: false,
  },
  7004: {
    boards: [
      ['Newbie', 352, '欢乐厅'],
      ['Exper', 594, '富豪厅'],
      ['Royal', 836, '龙神厅'],
    ],
    boardY: 350,
    entry: { width: 242, height: 400 },
    range: { width: 190, height: 30, gap: 0 },
    background: ['lobby@base', 'Lobby_BG@base_png'],
    back: { side: 'right', x: 1192, y: 18 },
    showsPlayer: true,
  },
});

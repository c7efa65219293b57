import type { TierOf } from '../../../src/primitives/tiers';
import type { TierId } from '../../../src/records/hall';
import type { SourcePackId } from '../../../src/records/source-pack';
import { byGame } from '../../../src/pym/by-game';

/** How a game lays out its lobby, on the packs' 960x540 plane. */
export interface LobbyLook {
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

/** A tier's board and its middle. */
interface TierBoard {
  readonly armature: string;
  readonly x: number;
}

const BOARDS: {
  readonly [Game in SourcePackId]: Readonly<Record<TierOf<Game>, TierBoard>>;
} = {
  7001: {
    beginner: { armature: 'Lobby_Symbol_01', x: 158 },
    intermediate: { armature: 'Lobby_Symbol_02', x: 478 },
    advanced: { armature: 'Lobby_Symbol_03', x: 798 },
  },
  7003: {
    beginner: { armature: 'Newbie', x: 180 },
    // The packs spell it so.
    intermediate: { armature: 'Exper', x: 480 },
    advanced: { armature: 'Royal', x: 780 },
  },
  7004: {
    beginner: { armature: 'Newbie', x: 352 },
    intermediate: { armature: 'Exper', x: 594 },
    advanced: { armature: 'Royal', x: 836 },
  },
};

export const boardOf = (game: number, tier: TierId): TierBoard =>
  (BOARDS as Readonly<Record<number, { readonly [Tier in TierId]?: TierBoard }>>)[game]![tier]!;

export const LOBBY_LOOKS = byGame<LobbyLook>({
  7001: {
    boardY: 204,
    entry: { width: 320, height: 400 },
    range: { width: 130, height: 50, gap: 0 },
    background: ['lobby@base', 'Lobby_BG@base_png'],
    back: LEFT,
    showsPlayer: false,
  },
  7003: {
    boardY: 220,
    entry: { width: 300, height: 350 },
    range: { width: 230, height: 50, gap: 1 },
    background: ['preload@base', 'Loading_BG@base_png'],
    back: LEFT,
    showsPlayer: false,
  },
  7004: {
    boardY: 350,
    entry: { width: 242, height: 400 },
    range: { width: 190, height: 30, gap: 0 },
    background: ['lobby@base', 'Lobby_BG@base_png'],
    back: { side: 'right', x: 1192, y: 18 },
    showsPlayer: true,
  },
});

/** Where the lobby's files lie below a package's "assets": no list names them. A picture stands behind its index. */
export function lobbyPlaces(pack: number) {
  const [sheet] = LOBBY_LOOKS.get(pack)!.background;
  return {
    skeleton: ['lobby/Lobby_ske.json', 'lobby/Lobby_tex.json', 'lobby/Lobby_tex.png'],
    digits: ['lobby/Lobby_Bet_Board_FNT.fnt', 'lobby/Lobby_Bet_Board_FNT.png'],
    icons: ['lobby/campaign.json', 'lobby/campaign.png'],
    captions: ['lobby_cn/lobby_cn.json', 'lobby_cn/lobby_cn.png'],
    background: [`${sheet}/${sheet}.json`, `${sheet}/${sheet}.png`],
  } as const;
}

/*
 * Reads the pictures that some lobbies need beside their own document, by a table of readers for
 * each game. readLobbyExtras runs a game's readers side by side and catches each failure by
 * itself, so that a missing picture costs only its own entry. Games without readers get an empty
 * object.
 */
import type { VoskSourceId } from '../../../src/vosk/products';
import { type VoskSourceArt } from '../art';
import type { DigitFrames } from '../../kit/controls/FrameDigits';
import { inFolder, readFrame, readFrames } from '../../kit/package/frame-places';
import { loadPrefabVisual } from '../../kit/prefab/prefab-visual';
import type { FrameArt } from '../../kit/picture/frame-art';

/** What some lobbies have beside their document. Each of it may be missing. */
export interface LobbyExtras {
  readonly background?: FrameArt;
  readonly close?: FrameArt;
  /** Names of the first halls. */
  readonly titles?: readonly FrameArt[];
  /** The button of a hall that the game hadn't opened yet. */
  readonly button?: FrameArt;
  readonly digits?: DigitFrames;
}

type Readers = { readonly [Key in keyof LobbyExtras]: (source: VoskSourceArt) => Promise<LobbyExtras[Key]> };

/**
 * Maps each character to the end of its picture's name: '7' to num_lobby_7 and '.' to
 * num_lobby_point.
 */
const DIGITS = inFolder('prefab/textures/fishPelkoLobby/num_lobby_', {
  ...Object.fromEntries([...'0123456789'].map((digit) => [digit, digit])),
  '.': 'point',
});

const EXTRAS: Readonly<Partial<Record<VoskSourceId, Readers>>> = {
  14003: {
    background: (source) => source.frame('texture/bg/bg_lobby_land/spriteFrame'),
    async close(source) {
      const exit = await loadPrefabVisual(source, 'scene/Quillvane', {
        scene: true,
        root: 'Exit',
        centerRoot: true,
      });
      // Takes the first frame of the first track below the scene's `Exit` node; if there is none,
      // the entry is undefined.
      return exit.tracks[0]?.frames[0]?.art ?? undefined;
    },
  },
  38003: {
    close: (source) => source.frame('prefab/textures/fishPelkoPopup/btn_close_up'),
    // Both names are read as one entry, so if one fails the lobby gets neither.
    titles: (source) =>
      Promise.all(['tx_shark', 'tx_dragon'].map((name) => readFrame(source, ['Language_cn', `fishPelko_cn/${name}`]))),
    button: (source) => source.frame('prefab/textures/fishPelkoLobby/lobby_btn_room_up'),
    digits: (source) => readFrames(source, DIGITS),
  },
};

export async function readLobbyExtras(source: VoskSourceArt, sourceId: VoskSourceId): Promise<LobbyExtras> {
  const rows = Object.entries(EXTRAS[sourceId] ?? {}).map(async ([key, read]) => {
    try {
      return [key, await read(source)];
    } catch (error) {
      console.warn('[tidewyn] optional lobby art skipped:', error);
      return [key, undefined];
    }
  });
  // A failed entry stays as a key with undefined, which LobbyView treats like a missing one.
  return Object.fromEntries(await Promise.all(rows)) as LobbyExtras;
}

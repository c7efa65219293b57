/*
 * Builds the frozen table of what each game brings for its own lobby screen: root asset,
 * component, cards and clips. The helpers derive what follows from the source id or the folder
 * layout, so an entry writes only what is its own. Ratios and titles stand in separate lists by
 * card, and each list of titles is as long as that game's visualSlots.
 */
import { VOSK_PRODUCTS, VOSK_SLOTS, type VoskSourceId } from '../../../src/vosk/products';

/** A thing in a game's own package. */
export interface VoskAsset {
  readonly bundle: string;
  readonly path: string;
  readonly type: string;
}

/** A game's own screen of rooms. */
export interface VoskLobbySource {
  readonly sourceId: VoskSourceId;
  readonly productId: string;
  /** Folder of the game's hosted pages. */
  readonly pack: string;
  /** Version of the component engine that the package was made with. */
  readonly engine: string;
  /**
   * A scene for 14003, a prefab for the other three; `type` tells which.
   */
  readonly root: VoskAsset;
  readonly lobbyComponent: string;
  /** Cards on the screen, and how many of them can hold a room. */
  readonly visualSlots: number;
  /**
   * Looked up in VOSK_SLOTS, while visualSlots is written in each entry, so a change to one does
   * not move the other.
   */
  readonly sourcePlayableSlots: number;
  /**
   * Empty for 38003, whose entry names no clips.
   */
  readonly animations: readonly VoskAsset[];
}

/** What a card says about the worth of the room's credit. */
export interface VoskSourceRatio {
  readonly text: string;
  readonly meaning: 'balance:credit';
  readonly usage: 'display-only';
  readonly provenance: string;
}

/**
 * The names become paths in the bundle: 'coin' gives 'animation/lobby/coin'.
 */
const clips = (bundle: string, ...names: string[]): readonly VoskAsset[] =>
  Object.freeze(
    names.map((name) => Object.freeze({ bundle, path: `animation/lobby/${name}`, type: 'cc.AnimationClip' })),
  );

const source = (
  sourceId: VoskSourceId,
  pack: string,
  engine: string,
  root: VoskAsset,
  fields: Pick<VoskLobbySource, 'lobbyComponent' | 'visualSlots' | 'animations'>,
): VoskLobbySource =>
  Object.freeze({
    sourceId,
    productId: VOSK_PRODUCTS[sourceId],
    pack,
    engine,
    root: Object.freeze(root),
    sourcePlayableSlots: VOSK_SLOTS[sourceId],
    ...fields,
  });

/**
 * The key is repeated as the first argument, and the types do not compare the two: an entry copied
 * with its old number would carry another game's productId and slots. 38001 and 38002 share the
 * pack 'brann' and differ by bundle.
 */
export const VOSK_LOBBY_SOURCES: Readonly<Record<VoskSourceId, VoskLobbySource>> = Object.freeze({
  14003: source(
    14003,
    '14003',
    '3.8.1',
    { bundle: 'Quillvane', path: 'scene/Quillvane', type: 'cc.SceneAsset' },
    {
      lobbyComponent: 'FishGameLobby',
      visualSlots: 4,
      animations: clips('Quillvane', 'room', 'coin', 'fish'),
    },
  ),
  38001: source(
    38001,
    'brann',
    '3.8.4',
    { bundle: 'Brannock', path: 'prefab/Brannock', type: 'cc.Prefab' },
    {
      lobbyComponent: 'BNLobbyUI',
      visualSlots: 5,
      animations: clips('Brannock', 'room', 'coin', 'fish'),
    },
  ),
  38002: source(
    38002,
    'brann',
    '3.8.4',
    { bundle: 'Wendlow', path: 'prefab/Wendlow', type: 'cc.Prefab' },
    {
      lobbyComponent: 'WDLobbyUI',
      visualSlots: 3,
      animations: clips('Wendlow', 'room', 'coin'),
    },
  ),
  38003: source(
    38003,
    '38003',
    '3.8.4',
    { bundle: 'GameResources', path: 'prefab/gui/lobby', type: 'cc.Prefab' },
    { lobbyComponent: 'Fish1LobbyGuiView', visualSlots: 3, animations: clips('GameResources') },
  ),
});

const ratios = (provenance: string, ...texts: string[]): readonly VoskSourceRatio[] =>
  Object.freeze(
    texts.map((text) => Object.freeze({ text, meaning: 'balance:credit', usage: 'display-only', provenance })),
  );

/** By card. */
export const VOSK_WD_SOURCE_RATIOS = ratios('recorded-20261104', '1:5', '2:1', '4:1');
/**
 * The check in room.ts holds the same two for fishing_03, vosk_1 and vosk_2; a ratio changed in
 * one place only would leave the two at odds.
 */
export const VOSK_PELKO_SOURCE_RATIOS = ratios('recorded-20261105', '1:5', '1:1');

/** Titles of cards without a room. */
export const VOSK_ORIGINAL_SLOT_NAMES: Readonly<Record<VoskSourceId, readonly string[]>> = Object.freeze({
  14003: ['一倍场', '五倍场', '十倍场', '二十倍场'],
  38001: ['1倍场', '5倍场', '10倍场', '20倍场', '敬请期待'],
  38002: ['珊瑚厅', '深海厅', '龙宫厅'],
  38003: ['金鲨厅', '金龙厅', '敬请期待'],
});

import type { SceneNode } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import type { HallRoom, TierId } from '../../../src/records/hall';

/** A lobby page's cards, of which the hall only has to know whether one can be entered. */
export interface VoskLobbyModel {
  readonly source: { readonly pack: string };
  readonly cards: readonly { readonly status: 'available' | 'unpublished' | 'reserved' }[];
}

export interface VoskLobbyPieces {
  publishedVoskLobbyModel(sourceId: number, rooms: readonly HallRoom[]): VoskLobbyModel;
  VoskLobbySelection: new (
    model: VoskLobbyModel,
    hooks: {
      refresh(): Promise<readonly HallRoom[]>;
      animateSelection(visualSlot: number): Promise<unknown>;
      enter(room: Pick<HallRoom, 'roomTypeId'>): Promise<void>;
    },
  ) => { select(visualSlot: number): Promise<boolean>; cancel(): boolean };
  VoskLobbyHost: new (options: {
    container: HTMLElement;
    model: VoskLobbyModel;
    basePath: string;
    onSelect(visualSlot: number): void;
    onBack(): void;
    onError(error: unknown): void;
  }) => {
    readonly ready: Promise<unknown>;
    animateSelection(visualSlot: number): Promise<unknown>;
    reset(): void;
    dispose(): void;
  };
}

export interface HallCard {
  roomTypeId: string;
  name: string;
  betCredits: number[];
  amountScale: number;
}

export interface HallSelectorPieces {
  Mirror7011SelectorHost: new (
    container: HTMLElement,
    options: {
      cards: HallCard[];
      onSelect(roomTypeId: string): void;
      onBack(): void;
      onError(code: string): void;
    },
    base: string,
  ) => { readonly ready: Promise<unknown>; unlock(): void; dispose(): void };
}

export interface TierCard {
  tierId: TierId;
  /** In coins. */
  powers: number[];
  available: boolean;
}

export interface TierLobbyPieces {
  preparePymTierLobbyAssets(sourceId: number): Promise<unknown>;
  PymTierLobby: new (options: {
    parent: SceneNode;
    sourceId: number;
    nickname: string;
    balanceText: string;
    cards: TierCard[];
    onSelect(tierId: TierId): Promise<void>;
    onBack(): void;
    onError(error: unknown): void;
  }) => { dispose(): void };
  resolvePymTier(productId: string, tierId: TierId, shown: HallRoom, rooms: readonly HallRoom[]): HallRoom;
}

const FILES = import.meta.glob<object>(
  '../../**/{VoskLobbyHost,VoskLobbySelection,Mirror7011SelectorHost,PymTierLobby,pym-tier-route}.ts',
);

/** Fetches a family's lobby when a product asks for it; nothing where the client is built without. */
async function fetchPieces<Pieces>(files: readonly string[], exports: readonly (keyof Pieces)[]) {
  const paths = Object.keys(FILES).filter((path) => files.some((file) => path.endsWith(`/${file}.ts`)));
  const modules = await Promise.all(paths.map((path) => FILES[path]!())).catch(() => fail('CLIENT_PART_UNREACHABLE'));
  const pieces = Object.assign({}, ...modules) as Pieces & object;
  return exports.every((name) => name in pieces) ? pieces : undefined;
}

export const lobbyPieces = {
  vosk: () =>
    fetchPieces<VoskLobbyPieces>(
      ['VoskLobbyHost', 'VoskLobbySelection'],
      ['publishedVoskLobbyModel', 'VoskLobbySelection', 'VoskLobbyHost'],
    ),
  hallSelector: () => fetchPieces<HallSelectorPieces>(['Mirror7011SelectorHost'], ['Mirror7011SelectorHost']),
  tierLobby: () =>
    fetchPieces<TierLobbyPieces>(
      ['PymTierLobby', 'pym-tier-route'],
      ['PymTierLobby', 'preparePymTierLobbyAssets', 'resolvePymTier'],
    ),
};

/** Whether a game's release holds the page that a hosted lobby shows. */
export async function isPublished(page: string): Promise<boolean> {
  const reply = await fetch(page, { method: 'HEAD' }).catch(() => fail('SERVER_UNREACHABLE'));
  return reply.ok;
}

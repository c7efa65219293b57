import { fail } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';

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

const FILES = import.meta.glob<object>('../../**/{VoskLobbyHost,VoskLobbySelection,Mirror7011SelectorHost}.ts');

/** Nothing where the client is built without them. */
async function fetchPieces<Pieces>(files: readonly string[], exports: readonly (keyof Pieces)[]) {
  const paths = Object.keys(FILES).filter((path) => files.some((file) => path.endsWith(`/${file}.ts`)));
  const modules = await Promise.all(paths.map((path) => FILES[path]!())).catch(() => fail('CLIENT_PART_UNREACHABLE'));
  const pieces = Object.assign({}, ...modules) as Pieces & object;
  return exports.every((name) => name in pieces) ? pieces : undefined;
}

/** The families' own lobbies, fetched when a product asks for one. */
export const lobbyPieces = {
  vosk: () =>
    fetchPieces<VoskLobbyPieces>(
      ['VoskLobbyHost', 'VoskLobbySelection'],
      ['publishedVoskLobbyModel', 'VoskLobbySelection', 'VoskLobbyHost'],
    ),
  hallSelector: () => fetchPieces<HallSelectorPieces>(['Mirror7011SelectorHost'], ['Mirror7011SelectorHost']),
  tierLobby: () => import('../../pym/lobby/PymTierLobby').catch(() => fail('CLIENT_PART_UNREACHABLE')),
};

/** Whether a game's release holds the page that a hosted lobby shows. */
export async function isPublished(page: string): Promise<boolean> {
  const reply = await fetch(page, { method: 'HEAD' }).catch(() => fail('SERVER_UNREACHABLE'));
  return reply.ok;
}

import { createCanvas } from '@napi-rs/canvas';
import { assets, SceneNode } from '../../engine/index';
import { loadPymPack } from '../../v2/client/battle-driver/load-pym-pack';
import type { PlayerWallet } from '../../v2/client/keel/KeelCatalog';
import { usePackageAccess } from '../../v2/client/pym/art';
import { plainPackages } from '../../v2/client/pym/art/plain-packages';
import { preparePymTierLobbyAssets } from '../../v2/client/pym/lobby/lobby-art';
import { useGamePackages } from '../../v2/native-client/kit/package/packages';
import { preparerOf, type NativeRoomOptions } from '../../v2/native-client/room/native-room';
import { prepareArtwork } from '../../v2/native-client/tiers/tier-scenes';
import { codeOf } from '../../v2/src/primitives';

/** A game's package as clients find it. */
export interface OfferedPackage {
  readonly game: number;
  readonly files: readonly string[];
  /** Fails for a file that isn't among them. */
  read(file: string): Uint8Array;
}

/** Nobody sees them. They are larger than any, so that whatever is cut out of one lies inside. */
class UnseenPicture {
  readonly width = 16_384;
  readonly height = 16_384;
  close(): void {}
}

/** What the app finds in a shell that offers it nothing, and without a screen. */
const SHELL = {
  HarnelNative: {},
  HarnelNativeStorage: { getItem: () => null, setItem() {}, removeItem() {} },
  document: { createElement: () => createCanvas(1, 1) },
  ImageBitmap: UnseenPicture,
  createImageBitmap: async () => new UnseenPicture(),
  reportError() {},
};

const SEAT = 'SEAT_ASKED_FOR';
/** What a room wants once it has its art: only a player has that. */
const PLAYERS_OWN: readonly string[] = [SEAT, 'STAGE_NOT_STARTED'];
const TEMPLATE = { productId: '', roomTypeId: '', releaseId: 'unpublished', powers: [1000], shotIntervalMs: 250 };

let offers = 0;

/** Has the client find the package. Whoever calls this gives the process to it. */
export function offerPackage({ game, files, read }: OfferedPackage): void {
  Object.assign(globalThis, SHELL);
  // What is loaded is known by its address, also when the package has changed.
  const places = plainPackages(`${++offers}/`);
  const home = places.url(game, '');
  assets.source = { bytes: async (address) => new Uint8Array(read(address.slice(home.length))).buffer };
  const text = async (_: number, file: string) => new TextDecoder().decode(read(file));
  useGamePackages({ ...places, files: async () => files, text });
  usePackageAccess(places);
}

/** Reads what the game's own choice of a room shows. */
export async function openLobby(game: number): Promise<void> {
  await prepareArtwork({ sourceId: game, rooms: [], player: {} as PlayerWallet });
}

/**
 * Opens a room as a client does, with the client's own code, up to where the player would take his seat: by then it has read
 * all that it can't do without. Fails with what the client says.
 */
export async function openRoom(game: number): Promise<void> {
  const prepare = await preparerOf(game)?.();
  if (!prepare) {
    await preparePymTierLobbyAssets(game);
    return loadPymPack(game);
  }
  const room = { ...TEMPLATE, keel: { sourceId: game, tierId: 'beginner' } };
  const gateway = { connection: { ready: true }, request: () => Promise.reject(new Error(SEAT)) };
  const options = { root: new SceneNode('root'), gateway, room, closed() {}, status() {}, openRules() {} };
  const create = await prepare(options.room as never);
  try {
    await create(options as unknown as NativeRoomOptions).enter();
  } catch (error) {
    if (!PLAYERS_OWN.includes(codeOf(error, ''))) throw error;
  }
}

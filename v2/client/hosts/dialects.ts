import { assertMirrorCorvoPublic } from '../../src/mirror-corvo/bridge';
import { assertMirrorMarlPublic } from '../../src/mirror-marl/bridge';
import { assertMirror7011Public } from '../../src/mirror7011';
import { requireValue, type Fields } from '../../src/primitives';

/** What the two sides say to each other is known by its type. */
export type PageMessage = Fields & { readonly type: string };

/** What differs between hosted pages that all meet their parent in the same way. */
export interface PageDialect {
  /** How long the page may take to start. */
  readonly bootMs: number;
  readonly hidesReferrer: boolean;
  readonly allow: string;
  /** Goes to the page's window and brings it its port. */
  readonly connect: PageMessage;
  readonly dispose: PageMessage;
  /** Begins the types of the page's own messages: that it is connected, ready, or has failed. */
  readonly page: string;
  /** A page that says again that it is connected is told its init again. */
  readonly repeatsInit: boolean;
  readonly codes: {
    readonly address: string;
    readonly timeout: string;
    readonly disposed: string;
    /** For a page that names no code of its own. */
    readonly failed: string;
  };
}

/** A room's page is told what happens in the room, and nothing that is private. */
export interface RoomDialect extends PageDialect {
  readonly codes: PageDialect['codes'] & { readonly closed: string; readonly queue: string };
  assertPublic(message: PageMessage): void;
}

/** The pages know players by public session ids: those may pass. */
const VOSK_SECRET = /"(?:token|accessToken|refreshToken|authorization|password|cookie|sid|secret|privateKey)"\s*:/i;

const HALL_MS = 90_000;
const ROOM_MS = 120_000;

export const VOSK_ROOM: RoomDialect = {
  bootMs: HALL_MS,
  hidesReferrer: true,
  allow: 'autoplay',
  connect: { type: 'vosk.bridge.connect', protocol: 1 },
  dispose: { type: 'vosk.bridge.dispose', protocol: 1 },
  page: 'vosk.bridge',
  repeatsInit: true,
  codes: {
    address: 'VOSK_HOST_SAME_ORIGIN_REQUIRED',
    timeout: 'VOSK_BOOT_TIMEOUT',
    disposed: 'VOSK_HOST_DISPOSED',
    failed: 'VOSK_BOOT_FAILED',
    closed: 'VOSK_HOST_CLOSED',
    queue: 'VOSK_HOST_QUEUE_LIMIT',
  },
  assertPublic(message) {
    requireValue(!VOSK_SECRET.test(JSON.stringify(message)), 'VOSK_SECRET_IN_BRIDGE');
  },
};

export const VOSK_LOBBY: PageDialect = {
  bootMs: HALL_MS,
  hidesReferrer: true,
  allow: '',
  connect: { type: 'vosk.lobby.connect', protocol: 1 },
  dispose: { type: 'vosk.lobby.dispose' },
  page: 'vosk.lobby',
  repeatsInit: false,
  codes: {
    address: 'VOSK_LOBBY_SAME_ORIGIN',
    timeout: 'VOSK_LOBBY_BOOT_TIMEOUT',
    disposed: 'VOSK_LOBBY_DISPOSED',
    failed: 'VOSK_LOBBY_RENDER_ERROR',
  },
};

export const MIRROR_CORVO: RoomDialect = {
  bootMs: ROOM_MS,
  hidesReferrer: true,
  allow: 'autoplay',
  connect: { type: 'mirrorCorvo.connect', protocol: 1 },
  dispose: { type: 'mirrorCorvo.dispose' },
  page: 'mirrorCorvo',
  repeatsInit: false,
  codes: {
    address: 'MIRROR_CORVO_SAME_ORIGIN_REQUIRED',
    timeout: 'MIRROR_CORVO_BOOT_TIMEOUT',
    disposed: 'MIRROR_CORVO_DISPOSED',
    failed: 'MIRROR_CORVO_ERROR',
    closed: 'MIRROR_CORVO_HOST_CLOSED',
    queue: 'MIRROR_CORVO_QUEUE_LIMIT',
  },
  assertPublic: assertMirrorCorvoPublic,
};

export const MIRROR_MARL: RoomDialect = {
  bootMs: ROOM_MS,
  hidesReferrer: true,
  allow: 'autoplay; fullscreen',
  connect: { type: 'mirrorMarl.connect', protocol: 1 },
  dispose: { type: 'mirrorMarl.dispose' },
  page: 'mirrorMarl',
  repeatsInit: false,
  codes: {
    address: 'MIRROR_MARL_SAME_ORIGIN_REQUIRED',
    timeout: 'MIRROR_MARL_BOOT_TIMEOUT',
    disposed: 'MIRROR_MARL_HOST_DISPOSED',
    failed: 'MIRROR_MARL_ERROR',
    closed: 'MIRROR_MARL_HOST_CLOSED',
    queue: 'MIRROR_MARL_HOST_QUEUE_LIMIT',
  },
  assertPublic: assertMirrorMarlPublic,
};

export const MIRROR_7011_ROOM: RoomDialect = {
  bootMs: ROOM_MS,
  hidesReferrer: false,
  allow: 'autoplay',
  connect: { type: 'mirror7011.room.connect' },
  dispose: { type: 'mirror7011.dispose' },
  page: 'mirror7011.room',
  repeatsInit: false,
  codes: {
    address: 'MIRROR7011_SAME_ORIGIN_REQUIRED',
    timeout: 'MIRROR7011_ROOM_TIMEOUT',
    disposed: 'MIRROR7011_ROOM_DISPOSED',
    failed: 'MIRROR7011_ROOM_ERROR',
    closed: 'MIRROR7011_HOST_CLOSED',
    queue: 'MIRROR7011_HOST_QUEUE_LIMIT',
  },
  assertPublic: assertMirror7011Public,
};

export const MIRROR_7011_HALL: PageDialect = {
  bootMs: HALL_MS,
  hidesReferrer: false,
  allow: 'autoplay',
  connect: { type: 'mirror7011.selector.connect' },
  dispose: { type: 'mirror7011.dispose' },
  page: 'mirror7011.hall',
  repeatsInit: true,
  codes: {
    address: 'MIRROR7011_SAME_ORIGIN_REQUIRED',
    timeout: 'MIRROR7011_HALL_TIMEOUT',
    disposed: 'MIRROR7011_HALL_DISPOSED',
    failed: 'MIRROR7011_HALL_ERROR',
  },
};

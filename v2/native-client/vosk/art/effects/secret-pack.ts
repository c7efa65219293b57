import { fail } from '../../../../src/primitives';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { readPictureFont, type PictureFont } from '../../../kit/picture/picture-font';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import type { VisualOptions } from '../../../kit/prefab/visual-options';
import { plainSecretPack } from './plain-secret-pack';

/** Five purses, of which the player picks one. */
export interface VoskSecretPackArt {
  /** The panel, with the curves of the clip that opens it. */
  readonly clip: ClipArt;
  readonly font?: PictureFont;
  /** Stands at another player's cannon: it comes, stays and goes. */
  readonly peer?: { readonly start: ClipArt; readonly keep: ClipArt; readonly end: ClipArt };
  /** The panel is the package's own, not put together from loose pictures. */
  readonly authored: boolean;
  /** How long the panel takes to open. */
  readonly holdMs: number;
  /** The room has to write what is to be done. */
  readonly textHint: boolean;
}

interface PackSource {
  readonly prefab: string;
  readonly root?: string;
  readonly font: string;
  readonly peer: string;
  readonly holdMs: number;
  readonly textHint: boolean;
  /** Background and bar of a panel that stands in for a missing one. */
  readonly plain?: readonly [string, string];
}

const SOURCES: Readonly<Record<number, PackSource>> = {
  14003: {
    prefab: 'prefab/bonus/Secret/SecretPack',
    font: 'ab3QBxp+1DibapRdh4KRpj',
    peer: 'prefab/bonus/Secret/SecretPackUnCustom',
    holdMs: 4200,
    textHint: true,
    plain: ['texture/QuillvaneMainUI/pic_bg', 'texture/QuillvaneCrab/pic_info_bg'],
  },
  38001: {
    prefab: 'prefab/Brannock',
    root: 'SecretPack',
    font: '3a5efl29xCg5JJaNVXNBR/',
    peer: 'prefab/bonus/SecretPackUnCustom',
    holdMs: 4800,
    textHint: false,
  },
};

const OPENS = 'SecretPackStart';
/** The light on a purse is switched off until it is picked. */
const HIGHLIGHTS = [0, 1, 2, 3, 4].map((purse) => `NODE_2/CRAB_GRP_${purse}/Hover_0`);

export async function prepareVoskSecretPack(source: VoskSourceArt): Promise<VoskSecretPackArt> {
  const game = SOURCES[source.sourceId] ?? fail('VOSK_NATIVE_SOURCE');
  const read = (prefab: string, motion: string, options?: VisualOptions) =>
    loadPrefabVisual(source, prefab, { motion, loop: false, centerRoot: true, ...options });
  const readPeer = async () => {
    const [start, keep, end] = await Promise.all([
      read(game.peer, 'UnCustomSecretPack'),
      read(game.peer, 'UnCustomSecretPackKeep'),
      read(game.peer, 'UnCustomSecretPackFadeOut'),
    ]);
    return { start, keep, end };
  };
  const panel = read(game.prefab, OPENS, { root: game.root, activate: HIGHLIGHTS });
  const { plain, holdMs, textHint } = game;
  const [motion, font, peer, authored] = await Promise.all([
    source.clip(`animation/bonus/Secret/${OPENS}`),
    source.optional('secret font', readPictureFont(source, game.font)),
    source.optional('peer secret', readPeer()),
    plain ? source.optional('secret root', panel) : panel,
  ]);
  const clip = authored ? { ...authored, channels: motion.channels } : await plainSecretPack(source, motion, plain!);
  return { clip, font, peer, authored: !!authored, holdMs, textHint };
}

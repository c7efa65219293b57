import { assets, SceneNode, type Texture } from '../../../../engine/index';
import { createDragonDisplayFactory, packageAccess, type DisplayFactory, type PymFrame } from '../art';
import { crop } from '../art/crops';
import { PackageCache, type LoadFiles } from '../art/PackageCache';
import { failArt } from '../art/pack-files';
import { LOBBY_LOOKS, lobbyPlaces } from './lobby-looks';

type Frames = Readonly<Record<string, PymFrame | undefined>>;

/** Single pictures in one image. */
export interface LobbySheet {
  readonly frames: Frames;
  readonly image: Texture;
}

/** What a game's lobby is drawn with. */
export interface LobbyArt {
  /** Holds the boards under the name "Lobby", and moves them. */
  readonly factory: DisplayFactory;
  readonly captions: LobbySheet;
  readonly digits: LobbySheet;
  readonly background: Texture;
  readonly icons: LobbySheet;
}

export const LOBBY_SKELETON = 'Lobby';

const INCOMPLETE = '原版选场图集不完整';

const cache = new PackageCache(readArt);

/** Loads what a game's lobby shows, so that it opens without a wait. */
export const preparePymTierLobbyAssets = (pack: number): Promise<LobbyArt> => cache.load(pack);

/** The addresses of the lobby's files. The manifest may name others in their stead. */
async function filesOf(pack: number) {
  const { resources } = await packageAccess().meta(pack);
  const file = (path: string) =>
    resources[`assets/${path}`] ?? packageAccess().url(pack, `dragon${pack}/assets/${path}`);
  const { skeleton, digits, icons, captions, background } = lobbyPlaces(pack);
  const pair = ([json, png]: readonly [json: string, png: string]) => [file(json), file(png)] as const;
  const [bones, ...skin] = skeleton;
  return {
    bones: file(bones),
    skin: pair(skin),
    digits: pair(digits),
    icons: pair(icons),
    captions: pair(captions),
    background: pair(background),
  };
}

export const pymLobbyFiles = async (pack: number): Promise<string[]> => Object.values(await filesOf(pack)).flat();

async function readArt(pack: number, load: LoadFiles): Promise<LobbyArt> {
  const [, frame] = LOBBY_LOOKS.get(pack)!.background;
  const files = await filesOf(pack);
  const { bones, skin, digits, ...sheets } = files;
  // Fonts are JSON, whatever their extension says.
  const font = { url: digits[0], kind: 'json' } as const;
  const failed = await load([bones, ...skin, font, digits[1], ...Object.values(sheets).flat()]);
  // What is kept has to be whole.
  const isFontLost = failed.some(({ url }) => url === font.url);
  if (failed.length > 0) failArt(isFontLost ? '原版选场数字未加载' : INCOMPLETE, failed);

  const open = ([json, png]: readonly [json: string, png: string]): LobbySheet => ({
    frames: assets.json<{ frames: Frames }>(json)!.frames,
    image: assets.texture(png)!,
  });
  const factory = createDragonDisplayFactory();
  factory.parseDragonBonesData(assets.json(bones), LOBBY_SKELETON);
  factory.parseTextureAtlasData(assets.json(skin[0]), assets.texture(skin[1]), LOBBY_SKELETON);
  return {
    factory,
    captions: open(sheets.captions),
    icons: open(sheets.icons),
    digits: open(digits),
    background: cut(open(sheets.background), frame).texture,
  };
}

function cut({ frames, image }: LobbySheet, name: string): { frame: PymFrame; texture: Texture } {
  const frame = frames[name];
  if (!frame) throw new Error(INCOMPLETE);
  return { frame, texture: crop(image, frame.x, frame.y, frame.w, frame.h) };
}

/** A picture of a sheet, its middle on the node's origin. */
export function sheetSprite(sheet: LobbySheet, name: string): SceneNode {
  const { frame, texture } = cut(sheet, name);
  const { w, h, offX = 0, offY = 0, sourceW = w, sourceH = h } = frame;
  const node = new SceneNode(name);
  node.draw.image(texture, offX - sourceW / 2, offY - sourceH / 2);
  return node;
}

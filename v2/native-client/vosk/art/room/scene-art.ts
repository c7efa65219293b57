/*
 * Reads a room's backgrounds and button faces, with one reader for the twin games, one for 38002
 * and one for 38003. The first background is required and its failure rejects the read; other
 * seas, boss backgrounds and buttons are optional.
 */
import type { Texture } from '../../../../../engine/index';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { FrameArt } from '../../../kit/picture/frame-art';

export interface SceneArt {
  readonly background: Texture;
  /** Behind a boss, in games 38002 and 38003. */
  readonly bossBackground?: Texture;
  /** Those that follow each other wave by wave, in games 14003 and 38001. */
  readonly originalBackgrounds?: readonly Texture[];
  /** By what they are for; only those that the package has. */
  readonly buttons: ReadonlyMap<string, FrameArt>;
}

/**
 * Required, and also the first entry of originalBackgrounds.
 */
const FIRST_SEA = 'texture/bg/bg_mg_01';
const FURTHER_SEAS = [2, 3, 4].map((nth) => `texture/bg/bg_mg_0${nth}`);

/**
 * The keys are the same as in WEND_BUTTONS, so a room can ask for 'exit' or 'auto' without knowing
 * the game's file names.
 */
const TWIN_BUTTONS = {
  minus: 'btn_minus_up',
  plus: 'btn_plus_up',
  exit: '30102_phone_btn_exit02_up',
  auto: '30102_btn_auto_up',
  lock: '30102_btn_lock_up',
  settings: '30102_btn_setting_up',
};

const WEND_BUTTONS = {
  minus: 'btn_minus_up',
  plus: 'btn_plus_up',
  exit: 'btn_Exit_up',
  auto: 'btn_Auto_up',
  lock: 'btn_Lock_up',
  settings: 'btn_setting_up',
};

export async function readTwinScene(source: VoskSourceArt): Promise<SceneArt> {
  const [background, further, buttons] = await Promise.all([
    source.image(FIRST_SEA),
    Promise.all(FURTHER_SEAS.map((path) => optionalImage(source, path))),
    readButtons(source, TWIN_BUTTONS),
  ]);
  // Missing seas are dropped and the order is kept, so the list has one to four entries. Without
  // bg_mg_03 it holds 01, 02 and 04; an index therefore doesn't tell the file's number.
  const originalBackgrounds = [background, ...further.filter((sea) => sea !== undefined)];
  return { background, originalBackgrounds, buttons };
}

export async function readWendScene(source: VoskSourceArt): Promise<SceneArt> {
  const [background, bossBackground, buttons] = await Promise.all([
    source.image('texture/bg/Wendlow_bg_mainRoom_1'),
    optionalImage(source, 'texture/bg/Wendlow_bg_bossRoom_1'),
    readButtons(source, WEND_BUTTONS),
  ]);
  return { background, bossBackground, buttons };
}

export async function readPelkoScene(source: VoskSourceArt): Promise<SceneArt> {
  const [background, bossBackground] = await Promise.all([source.image('bg/bg_1'), optionalImage(source, 'bg/bg_2')]);
  // The map is empty because SceneArt requires one; no button pictures are read here.
  return { background, bossBackground, buttons: new Map() };
}

const optionalImage = (source: VoskSourceArt, path: string) => source.optional(path, source.image(path));

async function readButtons(source: VoskSourceArt, names: Readonly<Record<string, string>>) {
  const found = Object.entries(names).map(async ([key, name]) => {
    // The slash and the end anchor make the name match a whole last path segment, in exact case.
    // Of several matches the first is taken; with none, path is undefined and the button is left
    // out.
    const [path] = source.matching('cc.SpriteFrame', new RegExp(`/${name}$`));
    const face = path && (await source.optional(path, source.frame(path)));
    return face ? [[key, face] as const] : [];
  });
  return new Map((await Promise.all(found)).flat());
}

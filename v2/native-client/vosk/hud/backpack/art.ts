import type { VoskSourceArt } from '../../art';
import { readFrame } from '../../../kit/package/frame-places';
import type { FrameArt } from '../../../kit/picture/frame-art';

const UI = 'texture/AchievementUI/';
const ITEMS = 'texture/AchievementItem/';
const BUTTONS = 'texture/AchievementBtn/';
const WORDS = 'texture/language/Achievement_cn/';

const FRAMES = {
  board: `${UI}bg_backpack`,
  details: `${UI}bg_info`,
  close: `${UI}btn_close_up`,
  selected: `${ITEMS}pic_selected`,
  empty: `${ITEMS}pic_empty`,
  use: `${BUTTONS}btn_use_up`,
  useNothing: `${BUTTONS}btn_use_no`,
  confirm: `${BUTTONS}btn_comfirm_up`,
  cancel: `${BUTTONS}btn_cancel_up`,
  title: `${WORDS}tx_backpackUI`,
  prompt: `${WORDS}tx_prompt`,
} as const;

/** The pictures of the backpack. Every one may be missing: plain shapes and texts stand in. */
export interface VoskBackpackArt extends Readonly<Partial<Record<keyof typeof FRAMES, FrameArt>>> {
  /** A thing's picture, or the frame around it, read when it is first wanted. */
  item(name: string): Promise<FrameArt | undefined>;
}

export async function prepareVoskBackpack(source: VoskSourceArt): Promise<VoskBackpackArt> {
  const read = (path: string) => source.optional(path, readFrame(source, ['achievement', path]));
  const rows = Object.entries(FRAMES).map(async ([key, path]) => [key, await read(path)]);
  // What got lost is asked for again when the thing is shown next.
  const item = (name: string) => read(ITEMS + name).catch(() => undefined);
  return { ...Object.fromEntries(await Promise.all(rows)), item };
}

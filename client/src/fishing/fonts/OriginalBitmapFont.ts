import { assets, type Label } from '../../../../engine';
import { ORIGINAL_FONTS, ORIGINAL_LABEL_FONTS, type OriginalFontKey } from './OriginalTypographyData';

interface NumberRequest {
  readonly key: OriginalFontKey;
  readonly value: string;
}

/** What each label was last asked to show. */
const requests = new WeakMap<Label, NumberRequest>();

/** Blanks need no glyph. */
export function originalFontSupports(key: OriginalFontKey, value: string): boolean {
  const { glyphs } = ORIGINAL_FONTS[key];
  return Array.from(value).every((character) => character === ' ' || glyphs.includes(character.codePointAt(0)!));
}

/**
 * Shows a number in one of the drawn fonts, and in plain letters until that has loaded or where it lacks a character. May be
 * called every frame.
 */
export function setOriginalNumber(target: Label, value: string, key: OriginalFontKey): void {
  const before = requests.get(target);
  if (before?.key === key && before.value === value && target.text === value) return;
  const request = { key, value };
  requests.set(target, request);
  target.text = value;
  target.bitmapFont = undefined;
  target.restyle({ font: 'Arial', wrap: false, overflow: 'shrink', leading: 0 });
  if (value && originalFontSupports(key, value)) void showWhenLoaded(target, request);
}

async function showWhenLoaded(target: Label, request: NumberRequest): Promise<void> {
  const { url } = ORIGINAL_FONTS[request.key];
  await assets.load([url]);
  if (target.destroyed || requests.get(target) !== request || target.text !== request.value) return;
  const font = assets.font(url);
  if (font) target.bitmapFont = font;
  // The next call asks for it again.
  else requests.delete(target);
}

/** Gives a label of a recorded panel the font that the panel names, for the text that it shows now. */
export function applyOriginalLabelFont(target: Label, panel: string, nodeId: number): void {
  const font = ORIGINAL_LABEL_FONTS[panel]?.[nodeId]?.font ?? 'Arial';
  if (font !== 'Arial') return setOriginalNumber(target, target.text, font);
  requests.delete(target);
  target.bitmapFont = undefined;
  target.restyle({ font: 'Arial', overflow: 'shrink' });
}

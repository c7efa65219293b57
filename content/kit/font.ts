import { createRequire } from 'node:module';
import path from 'node:path';
import { GlobalFonts } from '@napi-rs/canvas';

/** The one family of all art text: Latin and Chinese in the weights 500, 700 and 900. */
export const FONT = 'Tide Sans';

const folder = path.dirname(createRequire(import.meta.url).resolve('@fontsource/noto-sans-sc/package.json'));

if (!GlobalFonts.has(FONT)) {
  for (const weight of [500, 700, 900]) {
    for (const script of ['latin', 'chinese-simplified']) {
      const file = path.join(folder, 'files', `noto-sans-sc-${script}-${weight}-normal.woff2`);
      if (!GlobalFonts.registerFromPath(file, FONT, { weight })) throw new Error(`FONT_UNREADABLE ${file}`);
    }
  }
}

import { MIRROR7011_PREVIEW_ASSETS } from '../../../../v2/src/mirror7011/art';
import { headline } from '../../../hosted/art/big-win';
import { modeWords } from '../../ui/hud';
import { CARD, cardOf, hallPlates } from '../../ui/lobby';
import { COARSE, drawn } from '../../ui/parts';
import type { ClientArt } from './client-art';

/** What the live room has in Chinese alone, for all other languages. */
export const words: ClientArt = {
  batch0_en: [
    drawn(MIRROR7011_PREVIEW_ASSETS.logo.path.replace('_cn', '_en'), [500, 140], headline('ABYSS WHEEL', '#8a5aff'), {
      sheet: 'logo',
    }),
  ],
  batch1_en: [
    ...['SHALLOWS', 'OPEN SEA', 'THE ABYSS'].map((name, i) =>
      drawn(`lobby/2d/words/card_${i + 1}_en`, CARD, cardOf(i, name), { detail: COARSE * 1.2 }),
    ),
    ...hallPlates('en', ['The first shots', 'Great shoals', 'Face its lord']),
  ],
  batch2_en: [...modeWords('Lock', 'LOCK', 'en').rows, ...modeWords('Auto', 'AUTO', 'en').rows],
};

/*
 * Joins the hall's node trees, pictures and clips into one look table. The bindings point at nodes
 * by number, so they must follow the trees: 24 is `bottom_layout` in the main page, and 160 is
 * `switch` in the scene page.
 */
import { spriteMap } from '../build/sprites';
import { HALL_CLIPS } from './clips';
import { HOME } from './home';
import { MAIN } from './main';
import { DIALOG, HALL, TOP } from './pictures';
import { SELECT } from './select';
import { TOP_BAR } from './top';
import type { OriginalLookTable } from '../records/look';

const ref = (__id__: number) => ({ __id__ });

/** The hall's screens. Both clients show the player bar and draw their dialogs with its pictures. */
export const FISHING_ORIGINAL_HALL: OriginalLookTable<'home' | 'main' | 'select' | 'top'> = {
  trees: { home: HOME, main: MAIN, select: SELECT, top: TOP_BAR },
  sprites: spriteMap(DIALOG, TOP, HALL),
  bindings: {
    main: [{ infoLayout: ref(200), bottomLayout: ref(24), modeLayout: ref(81), rightopLayout: ref(245) }],
    select: [{ switchNode: [ref(160), ref(163), ref(166), ref(169)] }],
  },
  animations: HALL_CLIPS,
};

/*
 * Builds the critical medal of 7004 with a portrait for each fish that can bring one, plus its
 * words, font and sounds. The fish aren't listed by hand: stars keeps a symbol if the codes of at
 * least one bullet include SF_15, and a bullet without codes counts as no match. Each portrait is
 * keyed by its symbol's id.
 */
import { sourcePack } from '../../../v2/src/numeric/source-packs';
import { ICE } from '../../interface/theme';
import { criticalMedal, criticalWords, portraitArt } from '../../specials/medals';
import { CRITICAL_SOUNDS } from '../../specials/sounds';
import { DIGITS } from '../fonts';
import type { PackPart } from '../part';
import { font, sheet, skeleton } from '../piece';
import { soundSet } from '../sounds';

/**
 * Supplies both the sound pieces and the only table this part has.
 */
const sounds = soundSet(CRITICAL_SOUNDS);

/** The fish that a critical can be won with. */
const stars = () =>
  sourcePack(7004).symbols.filter(({ dispatch }) =>
    Object.values(dispatch.allowedByBullet).some((codes) => codes?.includes('SF_15')),
  );

/** Criticals that have no score of their own. */
export const SPECIALS_7004: PackPart = {
  pieces: [
    skeleton('Medal', () => [
      criticalMedal('Critical_Medal', ICE.panel, [
        {
          name: 'Fish',
          at: [-128, 22],
          scale: 1.2,
          art: Object.fromEntries(stars().map(({ id, name }) => [`Symbol_${id}`, portraitArt(name)])),
        },
      ]),
    ]),
    sheet('specials', criticalWords()),
    font('Battle_WinBoard_FNT', { ...DIGITS.banner, size: 60, outlineWidth: 5 }),
    ...sounds.pieces,
  ],
  tables: { Sound: sounds.rows },
};

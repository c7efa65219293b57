/*
 * Holds the colours of three looks in one shape, so that boards and buttons can be drawn with any
 * of them. All three share the kit's gold skin for what is switched on.
 */
import { SKINS, type Colour, type Skin } from '../../kit';

/** The look of one game's boards and buttons. */
export interface Style {
  readonly panel: Skin;
  /**
   * Darker than `panel` in each look, frame included.
   */
  readonly deep: Skin;
  /** What is switched on. */
  readonly on: Skin;
  readonly light: Colour;
}

export const LAGOON: Style = {
  panel: { top: '#23b8c4', bottom: '#0a4b78', frame: '#ffd98a' },
  deep: { top: '#0f4a72', bottom: '#041c3a', frame: '#d8b46a' },
  on: SKINS.gold,
  light: '#7af4ff',
};

export const CORAL: Style = {
  panel: { top: '#f0607a', bottom: '#7a1450', frame: '#ffe0a0' },
  deep: { top: '#5a1450', bottom: '#220424', frame: '#e0a870' },
  on: SKINS.gold,
  light: '#ffb0e0',
};

export const EMPIRE: Style = {
  panel: { top: '#d84030', bottom: '#6a0c18', frame: '#ffcc5a' },
  deep: { top: '#6a1418', bottom: '#260408', frame: '#e0a83a' },
  on: SKINS.gold,
  light: '#ffd24a',
};

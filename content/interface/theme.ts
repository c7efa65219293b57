/*
 * Gathers the colours that the interface's builders take as one argument, so that a game changes
 * its look by passing another set, with no change to the drawing.
 */
import { SKINS, type Colour, type Skin } from '../kit';

/** The look of one game's panels and buttons. */
export interface Theme {
  readonly panel: Skin;
  readonly deep: Skin;
  readonly on: Skin;
  readonly off: Skin;
  /** Light around what is chosen. */
  readonly light: Colour;
}

/**
 * Here `off` and `panel` are the same blue, so a button that is off matches the panels and gold
 * marks the one that is on.
 */
export const SEA: Theme = { panel: SKINS.blue, deep: SKINS.deep, on: SKINS.gold, off: SKINS.blue, light: '#5fe0ff' };

export const FESTIVE: Theme = {
  panel: { top: '#d83a2a', bottom: '#6e0b16', frame: '#ffc94a' },
  deep: { top: '#7a1420', bottom: '#33040c', frame: '#e0a030' },
  on: SKINS.gold,
  off: { top: '#e0503a', bottom: '#7e0f1c', frame: '#ffc94a' },
  light: '#ffd24a',
};

export const ICE: Theme = {
  panel: { top: '#4f9be8', bottom: '#1b2f7e', frame: '#cfeaff' },
  deep: { top: '#27408f', bottom: '#0b1440', frame: '#9fc8ea' },
  on: { top: '#8ff0ff', bottom: '#1f7fd0', frame: '#ffffff' },
  off: { top: '#6a7fd8', bottom: '#26307e', frame: '#cfeaff' },
  light: '#9ff4ff',
};

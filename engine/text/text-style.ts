import type { Color } from '../color';
import type { TextOverflow } from './text-layout';

export interface TextStyle {
  font?: string;
  size?: number;
  bold?: boolean;
  color?: Color;
  /** Half of the width lies outside of the letters. */
  outline?: { color: Color; width: number };
  /** How far it lies to the right and below, and over how many pixels its edge fades. */
  shadow?: { color: Color; x: number; y: number; blur?: number };
  /** Extra pixels between letters. */
  spacing?: number;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  /** Extra pixels between lines, which are as high as the font size. */
  leading?: number;
  wrap?: boolean;
  /** What happens to text that is larger than the label's box. 'visible' is the default. */
  overflow?: TextOverflow;
}

type Optional = 'outline' | 'shadow';
export type FullTextStyle = Required<Omit<TextStyle, Optional>> & Pick<TextStyle, Optional>;

const PLAIN: FullTextStyle = {
  font: 'Arial',
  size: 20,
  bold: false,
  color: '#ffffff',
  align: 'left',
  valign: 'top',
  spacing: 0,
  leading: 0,
  wrap: false,
  overflow: 'visible',
};

/** The style with the named changes. What is given as undefined keeps its value, and an outline of width 0 is none. */
export function styled(changes: TextStyle, style = PLAIN): FullTextStyle {
  const named = Object.entries(changes).filter(([, value]) => value !== undefined);
  return { ...style, ...Object.fromEntries(named) };
}

import type { Color } from '../color';
import type { TextOverflow } from './text-layout';

export interface TextStyle {
  font?: string;
  size?: number;
  bold?: boolean;
  color?: Color;
  /** Half of the width lies outside of the letters. */
  outline?: { color: Color; width: number };
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'middle' | 'bottom';
  /** Extra pixels between lines, which are as high as the font size. */
  leading?: number;
  wrap?: boolean;
  /** What happens to text that is larger than the label's box. 'visible' is the default. */
  overflow?: TextOverflow;
}

export type FullTextStyle = Required<Omit<TextStyle, 'outline'>> & Pick<TextStyle, 'outline'>;

const PLAIN: FullTextStyle = {
  font: 'Arial',
  size: 20,
  bold: false,
  color: '#ffffff',
  align: 'left',
  valign: 'top',
  leading: 0,
  wrap: false,
  overflow: 'visible',
};

/** The style with the named changes. What is given as undefined keeps its value, and an outline of width 0 is none. */
export function styled(changes: TextStyle, style = PLAIN): FullTextStyle {
  const named = Object.entries(changes).filter(([, value]) => value !== undefined);
  return { ...style, ...Object.fromEntries(named) };
}

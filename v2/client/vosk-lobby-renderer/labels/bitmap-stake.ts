import type { LobbyEngine, LobbyNode, TextComponent } from '../engine';
import { flatNode } from '../stage';
import { inLine, lengthOf, stakeMark, useSystemFont } from './glyphs';

/** What shows a label's text in its place. */
const groups = new WeakMap<LobbyNode, LobbyNode>();

/** Widths of characters that the font lacks, in shares of the text's size. */
const POINT_WIDTH = 0.32;
const OTHER_WIDTH = 0.7;

/** Writes a text in the label's own font, which may lack the point or the hyphen: those come from the system's. */
export function originalBitmapStake(
  engine: LobbyEngine,
  node: LobbyNode,
  label: TextComponent,
  text: string,
  maxWidth: number,
): void {
  const { font, color } = label;
  const glyphs = font?.fntConfig?.fontDefDictionary;
  if (!glyphs) {
    useSystemFont(label);
    label.string = text;
    return;
  }
  groups.get(node)?.destroy();
  label.string = text;
  label.enabled = false;
  const group = flatNode(engine, 'OriginalStakeRange');
  node.addChild(group);
  groups.set(node, group);

  const height = label.lineHeight || 45;
  const size = label.fontSize || 30;
  const scale = size / (font.fontSize || font.fntConfig?.fontSize || 32);
  const characters = Array.from(text, (character) => {
    const glyph = glyphs[character.charCodeAt(0)];
    const width = glyph ? glyph.xAdvance * scale : size * (character === '.' ? POINT_WIDTH : OTHER_WIDTH);
    return { character, width, font: glyph && font };
  });
  for (const [{ character, width, font: own }, x] of inLine(characters, label.spacingX)) {
    stakeMark(engine, group, character, { width, height, color, font: own, size }).setPosition(x, 0);
  }
  const fit = Math.min(1, maxWidth / lengthOf(characters, label.spacingX));
  group.scale = { x: fit, y: fit, z: 1 };
}

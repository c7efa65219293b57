import type { LobbyEngine, LobbyNode, TextComponent, TextFont } from '../engine';
import { flatNode } from '../stage';

/** The line of a text whose middle is its node's. Each character comes with its place from there. */
export function* inLine<Character extends { readonly width: number }>(
  characters: readonly Character[],
  spacing = 0,
): Generator<readonly [character: Character, x: number]> {
  let x = -lengthOf(characters, spacing) / 2;
  for (const character of characters) {
    yield [character, x + character.width / 2];
    x += character.width + spacing;
  }
}

export const lengthOf = (characters: readonly { readonly width: number }[], spacing = 0): number =>
  characters.reduce((sum, { width }) => sum + width, spacing * (characters.length - 1));

export interface StakeLook {
  readonly width: number;
  readonly height: number;
  readonly color: TextComponent['color'];
  /** The system's own where there is none. */
  readonly font?: TextFont | null | undefined;
  /** The height where none is given. */
  readonly size?: number;
}

/** A character, or a few words. */
export function stakeMark(
  engine: LobbyEngine,
  parent: LobbyNode,
  text: string,
  { width, height, color, font = null, size = height }: StakeLook,
): LobbyNode {
  const node = flatNode(engine, 'OriginalStakeGlyph');
  node.addComponent(engine.UITransform).setContentSize(width, height);
  const label = node.addComponent(engine.Label);
  if (font) label.font = font;
  else useSystemFont(label);
  label.string = text;
  label.fontSize = size;
  label.lineHeight = height;
  label.color = color;
  label.horizontalAlign = engine.HorizontalTextAlignment.CENTER;
  label.verticalAlign = engine.VerticalTextAlignment.CENTER;
  label.enableWrapText = false;
  parent.addChild(node);
  return node;
}

export function useSystemFont(label: TextComponent): void {
  label.useSystemFont = true;
  label.fontFamily = 'Arial';
}

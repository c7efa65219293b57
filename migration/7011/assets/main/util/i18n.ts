import { Component, HorizontalTextAlignment, Label, RichText, Sprite, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { DataProxy } from '../host/DataProxy';
import { WebProxy } from '../host/WebProxy';
import { tables } from '../tables/TableProxy';
import { BitmapLabelUtil, frameOf, RichTextUtil } from './table-art';

const language = () => DataProxy.getInstance().language.toLowerCase();

export const I18nUtil = {
  /** A text of the game in the player's language; empty where there is none. */
  getTextByID(id: number): string {
    const row = tables().getI18nTableData(id) as Readonly<Record<string, string | undefined>> | null;
    const text = row?.[`language_${language()}`];
    return text === undefined || text === 'null' ? '' : text;
  },
};

/** Without a picture that the player can read the first stays. */
export function showWords(node: Node, name = node.name): void {
  const frame = frameOf(`${name}_{0}`);
  const sprite = node.getComponent(Sprite);
  if (sprite && frame) sprite.spriteFrame = frame;
}

/** All words below a node: those nodes are called after them. */
export function translate(root: Node): void {
  for (const { node } of root.getComponentsInChildren(Sprite)) if (node.name.includes('_MSG')) showWords(node);
}

/** Arabic is read from the right. */
function align(text: Label | RichText): void {
  const { LEFT, RIGHT } = HorizontalTextAlignment;
  if (language() === 'ara' && text.horizontalAlign === LEFT) text.horizontalAlign = RIGHT;
}

/** Writes a text in letters that a table describes. */
export class AttachLabelComponent extends Component {
  key = 0;
  i18nLabelTableEnum = 0;

  override onLoad(): void {
    const label = BitmapLabelUtil.getBitmapLabelByID(this.key, this.node);
    label.string = I18nUtil.getTextByID(this.i18nLabelTableEnum);
    align(label);
  }
}

export class AttachRichTextComponent extends Component {
  richTextTableEnum = 0;
  i18nLabelTableEnum = 0;

  override onLoad(): void {
    const text = RichTextUtil.attachRichTextByID(this.richTextTableEnum, this.node);
    text.string = I18nUtil.getTextByID(this.i18nLabelTableEnum);
    align(text);
  }
}

/** Tells what share of the bets returns to the players, where the page around the game lets it. */
export class AttachI18nLabelComponentByRTP extends Component {
  key = 0;

  override onEnable(): void {
    const { showRValueInHelp, showHelpOnRValueSection } = WebProxy.getInstance().gameDataWebData ?? {};
    const string = showRValueInHelp || showHelpOnRValueSection ? I18nUtil.getTextByID(this.key) : '';
    const label = this.getComponent(Label);
    const text = this.getComponent(RichText);
    if (label) label.string = string;
    if (!text) return;
    text.string = string;
    align(text);
  }
}

script('I18nComponents', { AttachLabelComponent, AttachRichTextComponent, AttachI18nLabelComponentByRTP });

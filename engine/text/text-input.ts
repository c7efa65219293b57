import type { Color } from '../color';
import { fallbackFont } from './fallback-font';
import { compose, type Matrix } from '../geometry';
import { Label } from './label';
import { SceneNode } from '../node/node';
import { Listeners } from '../node/events';
import { hitTest } from '../hit-test';
import { styled, type FullTextStyle, type TextStyle } from './text-style';

export interface TypingLimits {
  /** Most characters that can be typed. */
  maxLength?: number;
  /** What a phone's keyboard offers. */
  keyboard?: 'text' | 'number';
  /** Off while nothing can be typed. */
  editable?: boolean;
}

export interface TextInputOptions extends TextStyle, TypingLimits {
  /** Shown while there is no text. */
  prompt?: string;
  promptColor?: Color;
  password?: boolean;
  width?: number;
  height?: number;
  name?: string;
}

interface InputEvents {
  change: string;
  enter: void;
  focus: boolean;
}

/** Phones enlarge the whole page when an input with smaller letters is used. */
const LEAST_PAGE_SIZE = 16;

const displayed = new Set<TextInput>();

/** Lays every page input over its node. The stage calls it before it draws a frame. */
export function placeTextInputs(root: SceneNode, host: HTMLElement, toHost: Matrix): void {
  for (const input of displayed) input.place(root, host, toHost);
}

/**
 * One line of input. A page input lies over the node and takes the typing. It is seen only while it is used: else a label
 * shows the text, so that whatever covers the node on the stage covers its text too.
 */
export class TextInput extends SceneNode {
  private readonly label: Label;
  private readonly look: FullTextStyle;
  private readonly options: TextInputOptions;
  private readonly typing = new Listeners<InputEvents>();
  private field: HTMLInputElement | undefined;
  private css = '';
  private content = '';
  private focused = false;

  constructor({ width = 0, height = 0, name, ...options }: TextInputOptions = {}) {
    super(name);
    this.options = options;
    this.look = styled({ ...options, valign: 'middle', wrap: false, overflow: 'hidden' });
    this.label = this.add(new Label('', this.look));
    this.input = 'box';
    this.size(width, height);
    this.on('click', () => this.focus());
    this.on('displayed', () => displayed.add(this));
    this.on('undisplayed', () => this.removeField());
    this.showText();
  }

  get text(): string {
    return this.content;
  }
  set text(text: string) {
    this.content = text;
    if (this.field) this.field.value = text;
    this.showText();
  }

  get prompt(): string {
    return this.options.prompt ?? '';
  }
  set prompt(prompt: string) {
    this.options.prompt = prompt;
    this.field?.setAttribute('aria-label', prompt);
    this.showText();
  }

  /** Changes what can be typed; what isn't named stays. */
  restrict(limits: TypingLimits): this {
    Object.assign(this.options, limits);
    this.applyLimits();
    return this;
  }

  focus(): void {
    this.field?.focus();
  }
  blur(): void {
    this.field?.blur();
  }

  /** Tells of typed changes, not of those by code. */
  onChange(listener: (text: string) => void): () => void {
    return this.typing.on('change', listener);
  }
  onEnter(listener: () => void): () => void {
    return this.typing.on('enter', listener);
  }
  onFocus(listener: (focused: boolean) => void): () => void {
    return this.typing.on('focus', listener);
  }

  place(root: SceneNode, host: HTMLElement, toHost: Matrix): void {
    const field = (this.field ??= this.makeField(host));
    const { width, height } = this;
    this.label.size(width, height);
    const { size, color, font, bold, align } = this.look;
    const enlarged = Math.max(1, LEAST_PAGE_SIZE / size);
    const { a, b, c, d, tx, ty } = compose(toHost, this.stageMatrix);
    const matrix = [...[a, b, c, d].map((each) => each / enlarged), tx, ty];
    // What covers the node on the stage takes the pointer too.
    const hit = hitTest(root, this.toStage({ x: width / 2, y: height / 2 }));
    const css = `all: unset; position: absolute; left: 0; top: 0; transform-origin: 0 0; transform: matrix(${matrix.join()});
      box-sizing: border-box; width: ${width * enlarged}px; height: ${height * enlarged}px;
      font: ${bold ? 'bold' : 'normal'} ${size * enlarged}px ${fallbackFont.css(font)}; color: ${color}; text-align: ${align};
      opacity: ${this.focused ? 1 : 0}; pointer-events: ${hit && this.contains(hit) ? 'auto' : 'none'};
      ${isShown(this) ? '' : 'display: none;'}`;
    // Each write makes the page lay itself out anew.
    if (css !== this.css) field.style.cssText = this.css = css;
  }

  private makeField(host: HTMLElement): HTMLInputElement {
    const { options } = this;
    const field = document.createElement('input');
    field.type = options.password ? 'password' : 'text';
    field.value = this.content;
    field.spellcheck = false;
    field.setAttribute('aria-label', this.prompt);
    this.applyLimits(field);
    field.addEventListener('input', () => {
      this.content = field.value;
      this.showText();
      this.typing.emit('change', this.content);
    });
    field.addEventListener('keydown', (event) => {
      // What is typed is no command to the stage, and Enter may only pick a Chinese word.
      event.stopPropagation();
      if (event.key === 'Enter' && !event.isComposing) this.typing.emit('enter', undefined);
    });
    for (const type of ['focus', 'blur'] as const)
      field.addEventListener(type, () => this.setFocused(type === 'focus'));
    host.append(field);
    return field;
  }

  private applyLimits(field = this.field): void {
    const { maxLength, keyboard, editable = true } = this.options;
    if (!field) return;
    if (maxLength !== undefined) field.maxLength = maxLength;
    field.inputMode = keyboard === 'number' ? 'numeric' : '';
    field.disabled = !editable;
  }

  private removeField(): void {
    displayed.delete(this);
    this.field?.remove();
    this.field = undefined;
    this.css = '';
    this.setFocused(false);
  }

  private setFocused(focused: boolean): void {
    if (focused === this.focused) return;
    this.focused = focused;
    this.showText();
    this.typing.emit('focus', focused);
  }

  /** The prompt stays on the stage while the empty input is used; the text then is the page's. */
  private showText(): void {
    const { content, options, look } = this;
    this.label.visible = !content || !this.focused;
    this.label.text = content ? (options.password ? '•'.repeat(content.length) : content) : this.prompt;
    this.label.restyle({ color: content ? look.color : (options.promptColor ?? look.color) });
  }
}

function isShown(node: SceneNode): boolean {
  return node.visible && (!node.parent || isShown(node.parent));
}

/*
 * Builds the frame that a form lives in: a panel node with a title, a message line, and the fields
 * and buttons that its owner places. Fields and buttons are kept in lists as they are made, so
 * that setBusy and releaseFocus can reach them later. What an owner adds straight to the node
 * stays outside both.
 */
import { ActionButton, input, panel, text, Theme } from '../../../client/src/ui/Theme';
import type { Label, SceneNode, TextInput, TypingLimits } from '../../../engine/index';

export const MARGIN = 32;
/**
 * The panel is 560 wide, and a margin of 32 on either side leaves 496.
 */
const INNER_WIDTH = 496;

interface PanelLook {
  readonly title: string;
  readonly y: number;
  readonly height: number;
  readonly messageY: number;
}

/** A form on the canvas: inputs, buttons, and a line that tells the player how it goes. */
export class AccountPanel {
  readonly node: SceneNode;
  private readonly inputs: TextInput[] = [];
  private readonly buttons: ActionButton[] = [];
  private readonly message: Label;

  constructor(parent: SceneNode, { title, y, height, messageY }: PanelLook) {
    this.node = panel(parent, 360, y, 560, height);
    this.node.input = 'box';
    text(this.node, title, MARGIN, 26, 34, undefined, INNER_WIDTH).restyle({ bold: true });
    this.message = text(this.node, '', MARGIN, messageY, 19, Theme.gold, INNER_WIDTH).restyle({ wrap: true });
    this.message.height = 50;
  }

  input(prompt: string, y: number, submit: () => void, limits: TypingLimits & { password?: boolean } = {}): TextInput {
    // The password flag goes to the input as it is made; the other limits go to restrict.
    const { password = false, ...typing } = limits;
    const field = input(this.node, '', prompt, MARGIN, y, INNER_WIDTH, password).restrict(typing);
    field.onEnter(submit);
    this.inputs.push(field);
    return field;
  }

  button(caption: string, x: number, y: number, width: number, press: () => void, primary = false, height = 52) {
    const button = new ActionButton(this.node, caption, x, y, width, press, primary, height);
    this.buttons.push(button);
    return button;
  }

  /** The button that sends the form. */
  submitButton(caption: string, y: number, submit: () => void): ActionButton {
    return this.button(caption, MARGIN, y, INNER_WIDTH, submit, true);
  }

  tell(message: string): void {
    this.message.text = message;
  }

  /** Nothing can be typed or pressed while a request runs. */
  setBusy(busy: boolean): void {
    for (const field of this.inputs) field.restrict({ editable: !busy });
    // Overwrites whatever state a button had: one that was disabled by other means is enabled
    // again when the request ends.
    for (const button of this.buttons) button.setEnabled(!busy);
  }

  releaseFocus(): void {
    for (const field of this.inputs) field.blur();
  }
}

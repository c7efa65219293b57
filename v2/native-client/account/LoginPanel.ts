/*
 * Logs a player in with a typed password, or with one that the device's store keeps. savedAccount
 * and remembers are the panel's own picture of that store: submit chooses the source of the
 * password by them, and showRemembered draws the prompt and the box from them. Whatever changes
 * them has to call showRemembered afterwards. Submitting and toggling go through the host's
 * whileBusy; the first read of the store and switchAccount don't.
 */
import { text, Theme, type ActionButton } from '../../../client/src/ui/Theme';
import { SceneNode, type TextInput } from '../../../engine/index';
import { INPUT_MISSING, LOGGING_IN, LOGIN } from '../../client/account-texts';
import { codeOf } from '../../src/primitives';
import { RULES } from '../dialogs/texts';
import { friendlyError } from '../texts';
import { AccountPanel, MARGIN } from './AccountPanel';
import type { RememberedLogin } from './remembered-login';
import * as texts from './texts';

export interface LoginActions {
  /** Ends once the hall shows. */
  login(account: string, password: string, remember: boolean): Promise<void>;
  rules(): void;
}

interface LoginHost extends LoginActions {
  openRegistration(): void;
  /** Runs one request of the screen, during which nothing else can be pressed. */
  whileBusy(work: () => Promise<void>): Promise<void>;
}

/** The account as the server knows it. Only Latin letters have a case there. */
const accountName = (typed: string) => typed.trim().replace(/[A-Z]/g, (letter) => letter.toLowerCase());

/** Login by account and password. The device can remember both: then the button alone is enough. */
export class LoginPanel {
  readonly panel: AccountPanel;
  private readonly account: TextInput;
  private readonly password: TextInput;
  private readonly toggle: ActionButton;
  private readonly box = new SceneNode('remember-box');
  private savedAccount = '';
  private remembers = false;

  constructor(
    parent: SceneNode,
    private readonly host: LoginHost,
    private readonly remembered: RememberedLogin,
  ) {
    const panel = new AccountPanel(parent, { title: LOGIN, y: 113, height: 494, messageY: 439 });
    // Enter in either field and the login button share this one path, and whileBusy decides
    // whether it runs.
    const submit = () => void host.whileBusy(() => this.submit());
    const remember = () => void host.whileBusy(() => this.switch());
    this.panel = panel;
    this.account = panel.input(texts.ACCOUNT, 98, submit);
    this.account.onChange(() => this.showRemembered());
    this.password = panel.input(texts.PASSWORD, 170, submit, { password: true });
    this.toggle = panel.button(texts.REMEMBER, MARGIN, 234, 156, remember, false, 38);
    this.toggle.label.at(34, 0).restyle({ size: 19, align: 'left' }).width = 116;
    this.toggle.node.add(this.box).at(10, 10);
    panel.submitButton(texts.LOGIN_TO_PLAY, 284, submit);
    panel.button(texts.NO_ACCOUNT, MARGIN, 347, 242, () => host.openRegistration());
    // The two buttons fill the inner width with a gap of 12 between them: 32 + 242 + 12 = 286, and
    // 286 + 242 = 528 = 32 + 496.
    panel.button(RULES, 286, 347, 242, () => {
      panel.releaseFocus();
      host.rules();
    });
    text(panel.node, texts.NOTICE, MARGIN, 409, 17, Theme.muted, 496);
    this.showRemembered();
    void this.readRemembered();
  }

  get accountText(): string {
    return this.account.text;
  }

  /** A new player goes on with his password. */
  welcome(account: string, message: string): void {
    this.account.text = account;
    this.showRemembered();
    this.panel.tell(message);
  }

  forgetPassword(): void {
    this.password.text = '';
    this.panel.tell('');
  }

  /** Another player takes the device over: nothing of the last one may stay. */
  async switchAccount(): Promise<void> {
    // If the store can't be cleared, savedAccount stays and the box stays ticked with it, so the
    // panel still shows that something is kept. The typed fields are emptied either way.
    const cleared = await this.remembered.clear();
    if (cleared) this.savedAccount = '';
    this.remembers = this.savedAccount !== '';
    this.account.text = this.password.text = '';
    this.panel.tell(cleared ? '' : texts.NOT_CLEARED);
    this.showRemembered();
  }

  private async readRemembered(): Promise<void> {
    this.savedAccount = await this.remembered.account();
    this.remembers = this.savedAccount !== '';
    // The store answers later, and what the player has typed by then is left alone.
    if (!this.account.text) this.account.text = this.savedAccount;
    this.showRemembered();
  }

  /** Whether the remembered password belongs to the typed account. */
  private get isRemembered(): boolean {
    // Compares in the server's spelling: with 'ann' saved, a typed ' Ann ' matches and 'bob'
    // doesn't. Without the check for an empty savedAccount, an empty field would match it.
    return this.remembers && this.savedAccount !== '' && accountName(this.account.text) === this.savedAccount;
  }

  private showRemembered(): void {
    this.password.prompt = this.isRemembered ? texts.REMEMBERED_PASSWORD : texts.PASSWORD;
    this.toggle.setPressed(this.remembers);
    const { draw } = this.box;
    draw.clear().roundRect(0, 0, 18, 18, 4, { fill: this.remembers ? Theme.jade : undefined, line: Theme.jade });
    if (this.remembers) {
      draw.line(4, 9, 8, 13, Theme.background, 3);
      draw.line(8, 13, 14, 5, Theme.background, 3);
    }
  }

  /** What is to be remembered is stored after the next login. */
  private async switch(): Promise<void> {
    // Unticking clears the store first, and a failure leaves the box ticked. Ticking only sets the
    // flag that the next login hands to the host.
    if (this.remembers && !(await this.remembered.clear())) return this.panel.tell(texts.NOT_CLEARED);
    this.remembers = !this.remembers;
    if (!this.remembers) this.savedAccount = '';
    this.panel.tell('');
    this.showRemembered();
  }

  private async submit(): Promise<void> {
    const account = accountName(this.account.text);
    // A typed password goes before the kept one, even for the remembered account.
    const usesRemembered = !this.password.text && this.isRemembered;
    const password = usesRemembered ? await this.remembered.password(account) : this.password.text;
    // The store gave no password. Without savedAccount the next attempt needs a typed one;
    // remembers stays on, so that this next login can be remembered again.
    if (usesRemembered && !password) {
      this.savedAccount = '';
      this.showRemembered();
      return this.panel.tell(texts.PASSWORD_UNREADABLE);
    }
    if (!account || !password) return this.panel.tell(INPUT_MISSING);
    this.panel.releaseFocus();
    // The local constant still holds the password for the request. After a failure the field is
    // empty, and a typed password has to be typed again.
    this.password.text = '';
    this.panel.tell(LOGGING_IN);
    try {
      await this.host.login(account, password, this.remembers);
      // Asks the store what it holds now instead of assuming that the login was saved.
      this.savedAccount = await this.remembered.account();
      this.panel.tell('');
    } catch (error) {
      // Only a kept password that the server refuses is dropped. After any other error, or when a
      // typed password was wrong, the store stays as it is.
      const isStale = usesRemembered && codeOf(error) === 'LOGIN_FAILED';
      this.panel.tell(isStale ? await this.forgetStale() : friendlyError(error));
    }
    this.showRemembered();
  }

  private async forgetStale(): Promise<string> {
    // As long as the store isn't cleared, savedAccount stays too, and the player is asked to
    // untick the box, which tries to clear it again.
    if (!(await this.remembered.clear())) return texts.PASSWORD_STUCK;
    this.savedAccount = '';
    return texts.PASSWORD_STALE;
  }
}

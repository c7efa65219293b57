import { text, Theme, type ActionButton } from '../../../client/src/ui/Theme';
import { SceneNode, type TextInput } from '../../../engine/index';
import { codeOf } from '../../src/primitives';
import { friendlyError } from '../texts';
import { AccountPanel, MARGIN } from './AccountPanel';
import type { RememberedLogin } from './remembered-login';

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

const NOTICE = '结果具有随机性，长期返还目标不等于个人收益保证。';
const NOT_CLEARED = '未能清除已记住的账号，请重试。';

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
    const panel = new AccountPanel(parent, { title: '账号登录', y: 113, height: 494, messageY: 439 });
    const submit = () => void host.whileBusy(() => this.submit());
    this.panel = panel;
    this.account = panel.input('账号', 98, submit);
    this.account.onChange(() => this.showRemembered());
    this.password = panel.input('密码', 170, submit, { password: true });
    this.toggle = panel.button('记住账号', MARGIN, 234, 156, () => void host.whileBusy(() => this.switch()), false, 38);
    this.toggle.label.at(34, 0).restyle({ size: 19, align: 'left' }).width = 116;
    this.toggle.node.add(this.box).at(10, 10);
    panel.submitButton('登录捕鱼', 284, submit);
    panel.button('没有账号？注册', MARGIN, 347, 242, () => host.openRegistration());
    panel.button('游戏规则与概率说明', 286, 347, 242, () => {
      panel.releaseFocus();
      host.rules();
    });
    text(panel.node, NOTICE, MARGIN, 409, 17, Theme.muted, 496);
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
    const cleared = await this.remembered.clear();
    if (cleared) this.savedAccount = '';
    this.remembers = this.savedAccount !== '';
    this.account.text = this.password.text = '';
    this.panel.tell(cleared ? '' : NOT_CLEARED);
    this.showRemembered();
  }

  private async readRemembered(): Promise<void> {
    this.savedAccount = await this.remembered.account();
    this.remembers = this.savedAccount !== '';
    if (!this.account.text) this.account.text = this.savedAccount;
    this.showRemembered();
  }

  /** Whether the remembered password belongs to the typed account. */
  private get isRemembered(): boolean {
    return this.remembers && this.savedAccount !== '' && accountName(this.account.text) === this.savedAccount;
  }

  private showRemembered(): void {
    this.password.prompt = this.isRemembered ? '已记住密码，点击登录' : '密码';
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
    if (this.remembers && !(await this.remembered.clear())) return this.panel.tell(NOT_CLEARED);
    this.remembers = !this.remembers;
    if (!this.remembers) this.savedAccount = '';
    this.panel.tell('');
    this.showRemembered();
  }

  private async submit(): Promise<void> {
    const account = accountName(this.account.text);
    const usesRemembered = !this.password.text && this.isRemembered;
    const password = usesRemembered ? await this.remembered.password(account) : this.password.text;
    if (usesRemembered && !password) {
      this.savedAccount = '';
      this.showRemembered();
      return this.panel.tell('未能读取已保存的密码，请重新输入。');
    }
    if (!account || !password) return this.panel.tell('请输入账号和密码。');
    this.panel.releaseFocus();
    this.password.text = '';
    this.panel.tell('正在登录…');
    try {
      await this.host.login(account, password, this.remembers);
      this.savedAccount = await this.remembered.account();
      this.panel.tell('');
    } catch (error) {
      const isStale = usesRemembered && codeOf(error) === 'LOGIN_FAILED';
      this.panel.tell(isStale ? await this.forgetStale() : friendlyError(error));
    }
    this.showRemembered();
  }

  private async forgetStale(): Promise<string> {
    if (!(await this.remembered.clear())) return '已保存的密码已失效，请取消记住账号后重试。';
    this.savedAccount = '';
    return '已保存的密码已失效，请重新输入密码。';
  }
}

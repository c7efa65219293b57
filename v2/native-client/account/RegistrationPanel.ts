import type { SceneNode, TextInput } from '../../../engine/index';
import {
  registrationFields,
  registrationOperationId,
  verifyRegistrationReply,
  type RegistrationReply,
  type RegistrationRequest,
} from '../../client/AccountFormRules';
import { friendlyError } from '../texts';
import { AccountPanel, MARGIN } from './AccountPanel';

interface RegistrationHost {
  register(request: RegistrationRequest): Promise<unknown>;
  welcome(reply: RegistrationReply): void;
  openLogin(): void;
  whileBusy(work: () => Promise<void>): Promise<void>;
}

const SECRET = { password: true, maxLength: 64 } as const;

/** Registers a new account. The same input repeats the same operation, so that nobody registers twice. */
export class RegistrationPanel {
  readonly panel: AccountPanel;
  private readonly account: TextInput;
  private readonly nickname: TextInput;
  private readonly password: TextInput;
  private readonly confirmation: TextInput;
  private readonly referralCode: TextInput;
  /** Kept while its outcome is open. */
  private pending: RegistrationRequest | undefined;

  constructor(
    parent: SceneNode,
    private readonly host: RegistrationHost,
  ) {
    const panel = new AccountPanel(parent, { title: '注册账号', y: 76, height: 568, messageY: 508 });
    const submit = () => void host.whileBusy(() => this.submit());
    this.panel = panel;
    this.account = panel.input('账号（4～32 位）', 75, submit);
    this.nickname = panel.input('昵称（1～16 字）', 136, submit);
    this.password = panel.input('密码（8～64 个字符）', 197, submit, SECRET);
    this.confirmation = panel.input('确认密码', 258, submit, SECRET);
    this.referralCode = panel.input('6 位推荐码（选填）', 319, submit, { keyboard: 'number', maxLength: 6 });
    panel.submitButton('注册账号', 389, submit);
    panel.button('已有账号？返回登录', MARGIN, 448, 496, () => host.openLogin());
  }

  /** Empties the form. */
  begin(account: string): void {
    this.account.text = account;
    for (const field of [this.nickname, this.password, this.confirmation, this.referralCode]) field.text = '';
    this.panel.tell('');
    this.pending = undefined;
  }

  private async submit(): Promise<void> {
    try {
      const request = this.request();
      this.panel.releaseFocus();
      this.panel.tell('正在注册…');
      const reply = await this.host.register(request);
      verifyRegistrationReply(request, reply);
      this.host.welcome(reply);
    } catch (error) {
      this.panel.tell(friendlyError(error));
    }
  }

  private request(): RegistrationRequest {
    const { account, nickname, password, confirmation, referralCode, pending } = this;
    const fields = registrationFields(
      account.text,
      nickname.text,
      password.text,
      confirmation.text,
      referralCode.text,
      // The server knows best which names it takes.
      'server',
    );
    const isSame =
      pending?.account === fields.account &&
      pending.nickname === fields.nickname &&
      pending.password === fields.password &&
      pending.referralCode === fields.referralCode;
    return isSame ? pending : (this.pending = { operationId: registrationOperationId(), ...fields });
  }
}

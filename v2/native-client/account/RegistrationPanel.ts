/*
 * Collects the fields of a new account, sends them, and hands the verified reply to the host.
 * Input that is refused, a request that fails and a reply that doesn't verify all end in the same
 * catch, and so on the message line. The request stays in pending with its operation id until the
 * form is emptied, so that pressing again after a lost answer repeats the operation.
 */
import type { SceneNode, TextInput } from '../../../engine/index';
import {
  registrationFields,
  registrationOperationId,
  verifyRegistrationReply,
  type RegistrationReply,
  type RegistrationRequest,
} from '../../client/AccountFormRules';
import { BACK_TO_LOGIN, REGISTER, REGISTERING } from '../../client/account-texts';
import { friendlyError } from '../texts';
import { AccountPanel, MARGIN } from './AccountPanel';
import * as texts from './texts';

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
    const panel = new AccountPanel(parent, { title: REGISTER, y: 76, height: 568, messageY: 508 });
    const submit = () => void host.whileBusy(() => this.submit());
    this.panel = panel;
    this.account = panel.input(texts.NEW_ACCOUNT, 75, submit);
    this.nickname = panel.input(texts.NICKNAME, 136, submit);
    this.password = panel.input(texts.NEW_PASSWORD, 197, submit, SECRET);
    this.confirmation = panel.input(texts.PASSWORD_AGAIN, 258, submit, SECRET);
    this.referralCode = panel.input(texts.REFERRAL_CODE, 319, submit, { keyboard: 'number', maxLength: 6 });
    panel.submitButton(REGISTER, 389, submit);
    panel.button(BACK_TO_LOGIN, MARGIN, 448, 496, () => host.openLogin());
  }

  /** Empties the form. */
  begin(account: string): void {
    this.account.text = account;
    for (const field of [this.nickname, this.password, this.confirmation, this.referralCode]) field.text = '';
    this.panel.tell('');
    // Without the old id, even the same input counts as a new registration from here on.
    this.pending = undefined;
  }

  private async submit(): Promise<void> {
    try {
      // Stands inside the try because checking the fields can throw, as when the two passwords
      // differ. Nothing has been sent by then.
      const request = this.request();
      this.panel.releaseFocus();
      this.panel.tell(REGISTERING);
      const reply = await this.host.register(request);
      // If this throws, the host hears of no success, and pending stays for the next press.
      verifyRegistrationReply(request, reply);
      // The host's change to the login form calls begin, which empties this form and drops
      // pending.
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
    // Two presses with the nickname 渔夫 share one operation id; a third with 船长 gets a new one and
    // replaces pending. With nothing pending, the first comparison already fails and a new id is
    // made.
    return isSame ? pending : (this.pending = { operationId: registrationOperationId(), ...fields });
  }
}

/*
 * Turns the page's account inputs into login and registration requests and shows how they end. A
 * press of the submit button, or Enter in an input, leads to `send`, which first checks the input
 * and prepares the work, then locks the form, awaits the work and unlocks it again. `mode`, `busy`
 * and `ready` decide what `paint` shows, so code that changes them has to see to a repaint.
 * Nothing can be sent before `setReady` has been called. The rules of registration come from
 * AccountFormRules, which is exported from here as well.
 */
import { codeOf, DomainError } from '../src/primitives';
import { BACK_TO_LOGIN, INPUT_MISSING, LOGGING_IN, LOGIN, REGISTER, REGISTERING } from './account-texts';
import {
  registrationFields,
  registrationOperationId,
  verifyRegistrationReply,
  type RegistrationReply,
  type RegistrationRequest,
} from './AccountFormRules';
import { playerText } from './main/player-texts';

export * from './AccountFormRules';

export type AuthMode = 'login' | 'register';

export interface Credentials {
  account: string;
  password: string;
}

/**
 * `send` ignores what `login` resolves to, while the answer of `register` has to pass
 * `verifyRegistrationReply`. `operationId` is called without its object, so it can't rely on
 * `this`; where it is absent, `registrationOperationId` makes the id.
 */
export interface AccountActions {
  login(credentials: Credentials): Promise<unknown>;
  register(request: RegistrationRequest): Promise<unknown>;
  operationId?(): string;
}

/** The words for an error raised on the form's paths. */
export const accountError = (error: unknown): string => playerText(error);

const INPUTS = {
  account: 'account',
  nickname: 'nickname',
  password: 'password',
  confirmation: 'confirm-password',
  referralCode: 'referral-code',
} as const;
const REGISTRATION_ONLY = ['nickname-field', 'confirm-field', 'referral-field'] as const;

type FieldName = keyof typeof INPUTS;

const DOUBLE_CLICK_MS = 500;

/** Passwords stay where they were typed. */
const KEPT = ['account', 'nickname', 'referralCode'] as const;

/** What stands in the form, but for passwords. */
export type TypedAccount = Readonly<Record<(typeof KEPT)[number], string>> & {
  readonly mode: AuthMode;
  /** The id of the input that has the keyboard. */
  readonly focus: string | undefined;
};

/** The input that a refusal is about, so that the player is taken to it. */
const FIELD_OF: Readonly<Record<string, FieldName>> = {
  REGISTER_ACCOUNT_INVALID: 'account',
  REGISTER_ACCOUNT_TAKEN: 'account',
  REGISTER_NICKNAME_INVALID: 'nickname',
  REGISTER_PASSWORD_INVALID: 'password',
  REGISTER_PASSWORD_MISMATCH: 'confirmation',
  REFERRAL_CODE_INVALID: 'referralCode',
  LOGIN_FAILED: 'password',
};

/**
 * The lengths named in the registration placeholders repeat the limits in AccountFormRules, so
 * both have to change together.
 */
const WORDS = {
  login: {
    title: LOGIN,
    submit: '登录',
    busy: LOGGING_IN,
    toggle: '没有账号？注册账号',
    account: '请输入账号',
    password: '请输入密码',
    autocomplete: 'current-password',
  },
  register: {
    title: REGISTER,
    submit: '注册',
    busy: REGISTERING,
    toggle: BACK_TO_LOGIN,
    account: '设置账号（4～32位）',
    password: '设置密码（8～64位）',
    autocomplete: 'new-password',
  },
} as const;

/** Drives the login and registration form of the page. */
export class AccountForm {
  private mode: AuthMode = 'login';
  /** Something has been sent and isn't answered yet. */
  busy = false;
  /** When a key was last pressed for what isn't sent yet, by the page's clock. */
  typedAt = -Infinity;
  private ready = false;
  /** When login and registration last changed places, by the page's clock. */
  private changedAt = -Infinity;
  /** Kept while its outcome is open: the same input repeats the same operation, so nobody registers twice. */
  private pending: RegistrationRequest | undefined;

  private readonly inputs: Readonly<Record<FieldName, HTMLInputElement>>;
  private readonly submit: HTMLButtonElement;
  private readonly toggle: HTMLButtonElement;
  private readonly title: HTMLElement;
  private readonly message: HTMLElement;
  private readonly registrationOnly: readonly HTMLElement[];

  constructor(
    private readonly page: Pick<Document, 'getElementById'>,
    private readonly actions: AccountActions,
  ) {
    // Fails at once when the page lacks an element, so the other methods can use the fields
    // unchecked. The type `E` is the caller's claim and isn't verified.
    const element = <E extends HTMLElement>(id: string) => {
      const found = page.getElementById(id);
      if (!found) throw new DomainError('AUTH_UI_MISSING');
      return found as E;
    };
    this.inputs = {
      account: element(INPUTS.account),
      nickname: element(INPUTS.nickname),
      password: element(INPUTS.password),
      confirmation: element(INPUTS.confirmation),
      referralCode: element(INPUTS.referralCode),
    };
    this.submit = element('submit');
    this.toggle = element('auth-toggle');
    this.title = element('auth-title');
    this.message = element('auth-message');
    this.registrationOnly = REGISTRATION_ONLY.map((id) => element(id));

    const send = (event: Event) => {
      event.preventDefault();
      if (!this.isSecondPress(event)) void this.send();
    };
    this.submit.addEventListener('click', send);
    for (const input of Object.values(this.inputs)) {
      input.addEventListener('keydown', (event) => {
        // `send` puts this back to -Infinity once the work starts, while input that is refused
        // before that leaves it standing.
        this.typedAt = event.timeStamp;
        // Enter also ends the choice of a Chinese word; that one belongs to the input.
        if (event.key === 'Enter' && !event.isComposing) send(event);
      });
      input.addEventListener('input', () => {
        // Lifts the double-click block, so that someone can type and press Enter within the 500
        // ms. Setting `value` from code fires no input event, so `resume` and `forgetInput` don't
        // get here.
        this.changedAt = -Infinity;
        input.removeAttribute('aria-invalid');
      });
    }
    this.toggle.addEventListener('click', (event) => {
      if (!this.isSecondPress(event)) this.switchMode(this.mode === 'login' ? 'register' : 'login');
    });
    this.paint();
  }

  /** From here on the form can be sent. */
  setReady(): void {
    this.ready = true;
    this.paint();
  }

  get typed(): TypedAccount {
    const { account, nickname, referralCode } = this.inputs;
    // Searches the inputs alone: with the keyboard on a button, `focus` is undefined.
    const focused = Object.values(this.inputs).find((input) => input === input.ownerDocument.activeElement);
    return {
      mode: this.mode,
      account: account.value,
      nickname: nickname.value,
      referralCode: referralCode.value,
      focus: focused?.id,
    };
  }

  /** Goes on where an earlier page was left. */
  resume({ mode, focus, ...texts }: TypedAccount): void {
    // The mode comes first, because changing it empties every input but the account and would wipe
    // the restored texts.
    this.switchMode(mode);
    for (const name of KEPT) this.inputs[name].value = texts[name];
    Object.values(this.inputs)
      .find(({ id }) => id === focus)
      ?.focus();
  }

  /**
   * An empty message hides the line. `paint` leaves it alone, so a notice outlasts the repaint
   * that follows a request.
   */
  notice(message: string, success = false): void {
    this.message.textContent = message;
    this.message.hidden = !message;
    this.message.dataset.kind = success ? 'success' : 'error';
  }

  switchMode(mode: AuthMode): void {
    // A change would drop the pending registration while its request is still under way.
    if (this.busy) return;
    this.changeTo(mode);
    this.notice('');
    this.paint();
  }

  private changeTo(mode: AuthMode): void {
    this.mode = mode;
    // `performance.now()` and an event's `timeStamp` count from the same start, so `isSecondPress`
    // can subtract one from the other.
    this.changedAt = performance.now();
    this.forgetInput();
  }

  /** Whoever presses twice means what has stood there before, unless he has typed since. */
  private isSecondPress({ timeStamp }: Event): boolean {
    // After a change at 10000, a press at 10300 comes 300 ms later and is ignored; one at 10500
    // passes, since 500 isn't below the limit. While `changedAt` is -Infinity the difference is
    // infinite and no press is held back.
    return timeStamp - this.changedAt < DOUBLE_CLICK_MS;
  }

  paint(): void {
    const { mode, busy, ready, inputs } = this;
    const words = WORDS[mode];
    const registers = mode === 'register';
    this.title.textContent = words.title;
    for (const field of this.registrationOnly) field.hidden = !registers;
    inputs.account.placeholder = words.account;
    inputs.password.placeholder = words.password;
    inputs.password.autocomplete = words.autocomplete;
    inputs.account.disabled = inputs.password.disabled = busy;
    for (const name of ['nickname', 'confirmation', 'referralCode'] as const)
      inputs[name].disabled = busy || !registers;
    this.submit.textContent = busy ? words.busy : words.submit;
    this.submit.disabled = !ready || busy;
    this.toggle.textContent = words.toggle;
    this.toggle.disabled = busy;
    // Unlike the elements that the constructor looks up, this one may be absent.
    const container = this.page.getElementById('login');
    if (container) container.dataset.mode = mode;
  }

  async send(): Promise<void> {
    if (!this.ready || this.busy) return;
    this.notice('');
    let work: () => Promise<void>;
    try {
      // Preparing runs synchronously: refused input throws here, before the form is locked and
      // before anything goes out. The function that comes back works with values already read.
      work = this.mode === 'register' ? this.registration() : this.login();
    } catch (error) {
      this.refuse(error);
      return;
    }
    this.busy = true;
    this.typedAt = -Infinity;
    this.paint();
    let failure: { error: unknown } | undefined;
    try {
      await work();
    } catch (error) {
      // Held until the form is unlocked, because `refuse` may focus an input and a disabled one
      // can't take the keyboard.
      failure = { error };
    }
    this.busy = false;
    this.paint();
    // The locked form has lost the keyboard. A new player goes on with his password; after a login nothing is left here.
    (failure ? this.submit : this.inputs.password).focus();
    // Comes after the focus on the submit button, so that a field named by the error has the
    // keyboard in the end.
    if (failure) this.refuse(failure.error);
  }

  private login(): () => Promise<void> {
    const { account, password } = this.inputs;
    const credentials = { account: account.value.trim(), password: password.value };
    // Blanks alone don't count as an account, but the password is taken exactly as typed.
    if (!credentials.account || !credentials.password) throw new Error(INPUT_MISSING);
    return async () => {
      await this.actions.login(credentials);
      password.value = '';
    };
  }

  private registration(): () => Promise<void> {
    const { account, nickname, password, confirmation, referralCode } = this.inputs;
    const fields = registrationFields(
      account.value,
      nickname.value,
      password.value,
      confirmation.value,
      referralCode.value,
    );
    // Compares the cleaned fields: ` Abcd ` and `abcd` are the same account and repeat the
    // operation, while another password starts a new one. Without a pending request the first
    // comparison is already false, so the unguarded ones after it don't run.
    const isSame =
      this.pending?.account === fields.account &&
      this.pending.nickname === fields.nickname &&
      this.pending.password === fields.password &&
      this.pending.referralCode === fields.referralCode;
    if (!isSame) this.pending = { operationId: (this.actions.operationId ?? registrationOperationId)(), ...fields };
    const request = { ...this.pending! };
    return async () => {
      const reply = await this.actions.register(request);
      // A reply that fails here counts as a failed attempt: `pending` stays, and sending the same
      // input again repeats the operation id.
      verifyRegistrationReply(request, reply);
      this.welcome(reply);
    };
  }

  /**
   * Runs while `busy` is still set, when `switchMode` would return at once, so it calls `changeTo`
   * directly. That empties the passwords and drops the pending request; the repaint follows in
   * `send`.
   */
  private welcome({ account, displayId }: RegistrationReply): void {
    this.inputs.account.value = account;
    this.changeTo('login');
    this.notice(`注册成功，玩家ID ${displayId}。请使用刚设置的密码登录。`, true);
  }

  /** Empties all but the account. */
  private forgetInput(): void {
    const { account, ...others } = this.inputs;
    account.removeAttribute('aria-invalid');
    for (const input of Object.values(others)) {
      input.value = '';
      input.removeAttribute('aria-invalid');
    }
    // From here the next registration gets a new operation id, even for the same input.
    this.pending = undefined;
  }

  /**
   * An error whose code has no entry in `FIELD_OF` shows its message and marks nothing. A mark
   * lasts until the player types in that field or the mode changes.
   */
  private refuse(error: unknown): void {
    this.notice(accountError(error));
    const field = FIELD_OF[codeOf(error, '')];
    if (!field) return;
    this.inputs[field].setAttribute('aria-invalid', 'true');
    this.inputs[field].focus();
  }
}

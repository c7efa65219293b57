/*
 * Puts the login and registration forms under one node and leads the player between them. Both
 * send their requests through the same whileBusy, so one running request locks the whole screen.
 * Every change of form goes through show, which also wipes the passwords and messages of both.
 */
import { ignoreSecondPress } from '../../../client/src/ui/secondPress';
import { SceneNode } from '../../../engine/index';
import type { RegistrationReply, RegistrationRequest } from '../../client/AccountFormRules';
import { LoginPanel, type LoginActions } from './LoginPanel';
import { RegistrationPanel } from './RegistrationPanel';
import type { RememberedLogin } from './remembered-login';
import { registered } from './texts';

export interface AccountActions extends LoginActions {
  register(request: RegistrationRequest): Promise<unknown>;
}

export interface AccountView {
  /** The player has logged out, and another may come. */
  switchAccount(): Promise<void>;
  /** The server has logged the player out. What the device remembers of him stays. */
  tell(message: string): void;
}

/** The app's first screen: login, and beside it registration. One of the two shows. */
export function createNativeAccountView(
  parent: SceneNode,
  actions: AccountActions,
  remembered: RememberedLogin,
): AccountView {
  const ground = parent.add(new SceneNode('forms'));
  let busy = false;
  const whileBusy = async (work: () => Promise<void>): Promise<void> => {
    // A press that comes during a request, or while the screen is hidden, is dropped and not
    // queued.
    if (busy || !parent.visible) return;
    busy = true;
    for (const { panel } of [login, registration]) panel.setBusy(true);
    try {
      await work();
    } finally {
      // Runs after a failure too; otherwise both forms would stay locked.
      busy = false;
      for (const { panel } of [login, registration]) panel.setBusy(false);
    }
  };
  const show = (registers: boolean) => {
    for (const { panel } of [login, registration]) panel.releaseFocus();
    login.forgetPassword();
    // The account typed at login is carried over to registration. On the way back the registration
    // form is emptied, and its pending request goes with it.
    registration.begin(registers ? login.accountText : '');
    login.panel.node.visible = !registers;
    registration.panel.node.visible = registers;
    ignoreSecondPress(ground);
  };
  const welcome = ({ account, displayId }: RegistrationReply) => {
    // The switch comes before the message, because show empties the message line of the login
    // form.
    show(false);
    login.welcome(account, registered(displayId));
  };
  const login = new LoginPanel(ground, { ...actions, whileBusy, openRegistration: () => show(true) }, remembered);
  const registration = new RegistrationPanel(ground, {
    register: actions.register,
    whileBusy,
    welcome,
    openLogin: () => show(false),
  });
  // Has to wait until both panels exist, since show reaches into both.
  show(false);
  return { switchAccount: () => login.switchAccount(), tell: (message) => login.panel.tell(message) };
}

import { pageFont } from '../../../hosted/engine';
import { WebErrorCodeErrorMessageEnum as CODES } from '../assets/main/errors/events';

/** What the game tells its page of a failure: the developer reads it, and enters anew, or goes on where that can be. */
export function showError(code: number, canGoOn: boolean): void {
  clearErrors();
  const name = Object.keys(CODES).find((each) => CODES[each as keyof typeof CODES] === code);
  console.info(`The game calls showErrorMsgByCode ${code} ${name}`);
  const dialog = document.createElement('dialog');
  dialog.style.fontFamily = pageFont();
  const button = (text: string, act: () => void) => {
    const made = document.createElement('button');
    made.textContent = text;
    // Buttons have a font of their own.
    made.style.font = 'inherit';
    made.addEventListener('click', act);
    return made;
  };
  dialog.append(
    `${code} ${name} `,
    ...(canGoOn ? [button('继续', () => dialog.remove())] : []),
    button('重新进入', () => location.reload()),
  );
  document.body.append(dialog);
  dialog.show();
}

/** Of several errors the last one counts. */
export const clearErrors = (): void => document.querySelector('dialog')?.remove();

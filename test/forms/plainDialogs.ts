import { expect, vi } from 'vitest';
import { PlainDialog } from '#core/dialogs/dialog';
import { vq } from '#core/root';
import { replace } from '../replace';

/** Uses plain dialogs for the rest of the test, even if the page already has a binding's own. */
export const usePlainDialogs = (): void => replace(vq, 'Dialog', PlainDialog);

export const dialogTexts = () =>
  [...document.querySelectorAll('dialog')].map((dialog) => dialog.querySelector('p')?.textContent);

/** Waits until there is exactly one dialog, with this text, and presses a button. Returns the dialog's title. */
export async function answerDialog(text: string | RegExp, label = 'OK'): Promise<unknown> {
  await vi.waitFor(() => expect(dialogTexts()).toEqual([expect.stringMatching(text)]));
  const dialog = document.querySelector('dialog') as HTMLDialogElement;
  const buttons = [...dialog.querySelectorAll('button')];
  const button = buttons.find(({ textContent }) => textContent === label);
  if (!button) throw new Error(`The dialog has no button "${label}".`);
  button.click();
  return dialog.ariaLabel;
}

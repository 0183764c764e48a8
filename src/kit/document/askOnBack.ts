import { finishTyping } from '#core/events/finishTyping';
import { askToCancel } from '#forms/containers/cancelQuestion';
import type { FormManager } from '#forms/manager/formManager';
import { hasUnsentInput } from '#forms/submission/unsentInput';

/**
 * Asks the user before a step back in the browser closes a form together with its screen, if that loses what they have
 * entered. An older browser reports the step only when it is done, and the form closes without a question.
 */
export function askOnBack(form: FormManager, close: () => void): void {
  const listening = new AbortController();
  form.own(() => listening.abort());
  globalThis.navigation?.addEventListener(
    'navigate',
    (event) => {
      const { navigationType, cancelable, destination, defaultPrevented } = event;
      if (navigationType !== 'traverse' || !cancelable) return;
      // Whoever has held the step back asks the user, who must not be asked again.
      if (defaultPrevented) {
        listening.abort();
        return;
      }
      finishTyping();
      if (!hasUnsentInput(form)) return;
      event.preventDefault();
      askToCancel(() => {
        close();
        navigation.traverseTo(destination.key);
      });
    },
    { signal: listening.signal },
  );
}

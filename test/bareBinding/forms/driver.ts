/*
 * Tells the shared form tests how to find and use what the bare binding draws, and which behaviour
 * it lacks and why. Importing bareForms registers the components before a form is made. The
 * functions that `field` returns keep the input they have found, while those of a container search
 * its box again at each call.
 */
import './bareForms';
import { userEvent } from 'vitest/browser';
import type { FormDriver } from '../../suites/forms/driver';

export const bare: FormDriver = {
  binding: 'bare',
  exemptions: {
    'a text that a script puts into a control counts with the event of its change':
      'Only the bindings of the app hear of what scripts do with their controls.',
    'a form and its container show the texts of bundles as they are meant':
      'Only the bindings of the app draw labels, titles and tools.',
    'the browser does not fill a secret with the password of the sign-on':
      'Only the bindings of the app have fields for secrets.',
    'business code fills a panel with an element of its own':
      'Only the bindings of the app have such panels.',
    'a form, and one that is added to it, can be loaded again after that has failed':
      'Only the bindings of the app tell of a failed load.',
    'a refused form leads the user to its first wrong field, which says why until it is mended':
      'Only the bindings of the app move the focus.',
    'a handler that checks the form after an entry takes the user away from no field':
      'Only the bindings of the app move the focus.',
    'the tab key leads into a field that the text before it has unlocked, and leaves its mark':
      'Only the bindings of the app move the focus.',
    'the tab key leads past a field that the text before it has locked or hidden':
      'Only the bindings of the app move the focus.',
    'a form whose data has not come cannot be sent until that is loaded again':
      'Only the bindings of the app tell of a failed load.',
    'nobody can fill a row of a form before the stored rows have come':
      'Only the bindings of the app tell of a failed load.',
    'nobody can fill a row of a form that is added to another one before the stored rows have come':
      'Only the bindings of the app tell of a failed load.',
  },

  // The index counts the matching cells in document order, so 1 means the field in the second row
  // of a repeated form.
  field(form, itemId, index = 0) {
    const cell = form.getFormView().querySelectorAll(`[data-item-id="${itemId}"]`)[index];
    const input = cell?.querySelector('input');
    if (!cell || !input) throw new Error(`The form has no field ${itemId}.`);
    return {
      async enter(text) {
        await userEvent.fill(input, text);
        // Field listens for `change`, which the browser fires when the edited input loses the
        // focus. Without this the text would be visible but not stored.
        input.blur();
      },
      async addFiles(...files) {
        // A script can't construct a FileList, but it can take one from a DataTransfer and assign
        // it to the input.
        const chosen = new DataTransfer();
        for (const file of files) chosen.items.add(file);
        input.files = chosen.files;
        // Assigning files by script fires no event, so the one that Uploads waits for is sent by
        // hand.
        input.dispatchEvent(new Event('change'));
      },
      shown: () => input.value,
      message: () => cell.querySelector('output')?.value ?? '',
      // Also false when a group or row around the field is hidden, as the browser judges the whole
      // chain of parents.
      isShown: () => input.checkVisibility(),
      isEnabled: () => !input.disabled,
    };
  },

  containers: () =>
    [...document.querySelectorAll('[data-container]')].map((box) => ({
      title: () => box.querySelector('h2')?.textContent ?? '',
      // The child selectors keep to the container's own action buttons and leave out the tools and
      // whatever the form itself has drawn.
      buttons: () => [...box.querySelectorAll<HTMLButtonElement>(':scope > fieldset > button')],
    })),
};

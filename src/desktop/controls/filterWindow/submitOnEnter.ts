import type { Component } from '../../toolkit/base/component';

/** Raises "submit" when the user presses Enter in a field of the form. */
export function submitOnEnter(form: Component): void {
  form.listen(form.element, 'keydown', (event) => {
    if (event.key !== 'Enter' || !(event.target instanceof HTMLInputElement)) return;
    // Otherwise the key would also press the button that gets the focus after a window has closed.
    event.preventDefault();
    form.fireEvent('submit');
  });
}

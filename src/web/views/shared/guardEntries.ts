import { Lifetime } from '#core/components/lifetime';
import { standWithInput } from '#forms/submission/standingForms';
import { listen } from '#kit/document/listen';
import { marked } from './recordMarks';
import type { WebView } from './webView';

/**
 * Has the user asked before they lose what they have entered into a view. A press on one of its buttons hands that to
 * business code. Where a view has no buttons, business code has taken each change at once.
 */
export function guardEntries(view: WebView, area: HTMLElement, buttons: string): void {
  let latest: Element | undefined;
  listen(view, area, 'change', marked.input, ({ currentTarget }) => {
    latest = currentTarget;
  });
  listen(view, area, 'click', buttons, () => {
    latest = undefined;
  });
  // What was entered is gone when the view has drawn its records again.
  const hasEntries = () => latest?.isConnected === true && area.querySelector(buttons) !== null;
  const lifetime = new Lifetime();
  view.own(() => lifetime.end());
  standWithInput(Object.assign(lifetime, { getFormView: () => area }), hasEntries);
}

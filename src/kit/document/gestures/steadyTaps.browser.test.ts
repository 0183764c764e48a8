/*
 * Sends bare mousedown events into a form whose text field has the focus. dispatchEvent returns
 * false once a listener has prevented the default, so true stands for a touch that may move the
 * focus at once.
 */
import { expect, it } from 'vitest';
import { steadyTaps } from './steadyTaps';

it('a field inside its label takes the first touch, while the label waits for the whole tap', () => {
  document.body.innerHTML = `<form>
    <label><b>Code</b> <input></label>
    <label>Remark <textarea></textarea></label>
    <label>Reason <select></select></label>
  </form>`;
  steadyTaps(document.forms[0] as HTMLFormElement);
  const find = (selector: string) => document.querySelector<HTMLElement>(selector);
  find('input')?.focus();
  const touch = () => new MouseEvent('mousedown', { bubbles: true, cancelable: true });
  const isTaken = (selector: string) => find(selector)?.dispatchEvent(touch());
  expect(['input', 'textarea', 'select', 'b'].map(isTaken)).toEqual([true, true, true, false]);
});

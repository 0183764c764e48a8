/*
 * Checks what leaves a form: the arguments of a failed submission, and the title under which the
 * form is exported.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Item } from '#desktop/toolkit/base/container';
import { Panel } from '#desktop/toolkit/panel/panel';
import { FrameworkWindow } from '#desktop/windows/frameworkWindow';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

const name = item('NAME', 'TEXT');

test('a failed submission hands over the form itself', async () => {
  const { manager, market, component } = await openItems([name], { NAME: 'Asha' });
  const request = { INPUT_ACTION: 'KEEP' };
  // The answer must be in place before the form is submitted. It is matched by the same request
  // fields that the submission sends.
  await market.answer(request, { status: 500, json: { ERR_MESS: 'Closed' } });
  const failure = vi.fn();
  manager.submitForm({ params: request, failure });
  await expect.poll(() => failure.mock.calls).toHaveLength(1);
  const [form, action] = failure.mock.lastCall ?? [];
  // The identity check shows that the callback gets the live form, with the very component on the
  // page, and not a copy.
  expect(form.findField('NAME')).toBe(component('NAME'));
  expect(action.result).toEqual({ ERR_MESS: 'Closed' });
});

test('a document without a title has that of the window around the form', async () => {
  const { manager } = await openItems([name]);
  // The form view is placed in a window after it was opened, so the title has to be looked up at
  // the time of the export.
  const window = new FrameworkWindow({
    rawTitle: 'Book a pickup',
    items: new Panel({ items: manager.getFormView() as unknown as Item }),
  });
  onTestFinished(() => window.destroy());
  window.show();
  manager.exportForForms('PDF');
  expect(manager.screenView.getFormScreenView().windowTitle).toBe('Book a pickup');
  // A title that is given wins over the window's.
  manager.exportForForms('PDF', 'Pickups');
  expect(manager.screenView.getFormScreenView().windowTitle).toBe('Pickups');
});

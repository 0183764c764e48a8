/*
 * Checks the editor for formatted text: its toolbar and shortcuts, what markup it lets through,
 * and when it stores its content. The tests work on the editable area inside a field's cell and
 * compare its markup with the value in the model. What is shown can differ from what is stored
 * until the user really changes something.
 */
import '#kit/document/gestures/webViewGuards';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { item, mandatory } from '#server/builders/forms';
import { openItems } from './openItems';

const areaIn = (cell: HTMLElement) => cell.querySelector('.html-editor') as HTMLElement;

test('the toolbar and the shortcuts act on their own field', async () => {
  const items = [item('ONE', 'HTMLEDITOR'), item('TWO', 'HTMLEDITOR')];
  const { manager, cell } = await openItems(items, { ONE: 'Teak', TWO: 'Oak' });
  const second = page.elementLocator(cell('TWO'));
  // Leaves a selection in the first field, and then uses the toolbar of the second. A command that
  // simply followed the selection would change Teak instead of Oak.
  await userEvent.tripleClick(areaIn(cell('ONE')));
  await second.getByRole('button', { name: 'Number list' }).click();
  await userEvent.keyboard('{Control>}a{/Control}{Control>}b{/Control}');
  await second.getByRole('button', { name: 'Font Size' }).click();
  await second.getByText('Huge').click();
  expect(manager.isFormValid()).toBe(true);
  expect(manager.model.getValue('ONE')).toBe('Teak');
  // Bold and size may be nested either way round, so both orders are accepted.
  expect(areaIn(cell('TWO')).querySelector('ol > li :is(b font, font b)')).toHaveTextContent('Oak');
  expect(manager.model.getValue('TWO')).toBe(areaIn(cell('TWO')).innerHTML);
});

test('markup is cleaned when it is shown, pasted and stored, and a mere visit stores nothing', async () => {
  const stored = '<B id="main" onclick="steal()">Teak</B>';
  const { manager, cell } = await openItems([item('X', 'HTMLEDITOR')], { X: stored });
  const area = areaIn(cell('X'));
  expect(area.innerHTML).toBe('<b>Teak</b>');
  await userEvent.click(area);
  await userEvent.tab();
  expect(area).not.toHaveFocus();
  // The area shows the reduced markup, but focus and blur without an edit must leave the stored
  // text exactly as it was, including its id and onclick.
  expect(manager.model.getValue('X')).toBe(stored);

  await userEvent.click(area);
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/html', '<u onclick="steal()">wood</u>');
  // The browser inserts nothing by itself for a paste event made by a script, so the underlined
  // text must come from the editor's own handler.
  area.dispatchEvent(new ClipboardEvent('paste', { clipboardData }));
  expect(area.querySelector('u')?.hasAttribute('onclick')).toBe(false);
  // Goes around the paste handler by writing into the area directly. The onclick therefore has to
  // be dropped on the way to the model, when the blur stores the text.
  area.insertAdjacentHTML('beforeend', '<i onclick="steal()">!</i>');
  area.blur();
  expect(manager.model.getValue('X')).toMatch(/Teak.*wood.*<i>!<\/i>$/);
});

test('an editor whose text was deleted is empty, though the web view leaves a line break', async () => {
  const { manager, cell } = await openItems([mandatory('X', 'HTMLEDITOR')], { X: '<p>a</p>' });
  await userEvent.click(areaIn(cell('X')));
  await userEvent.keyboard('{Backspace}');
  expect(manager.isFormValid()).toBe(false);
  // A remaining line break must count as empty; otherwise the mandatory check would pass and the
  // model would hold markup without text.
  expect(manager.model.getValue('X')).toBe('');
});

test('in view mode it has no toolbar and cannot be edited', async () => {
  const { manager, cell } = await openItems([item('X', 'HTMLEDITOR')], {}, { mode: 'view' });
  // Enabling the field must not lift the view mode of the form.
  manager.setEnabledFields(['X'], true);
  expect(cell('X').querySelector('button, [contenteditable]')).toBeNull();
});

/*
 * Checks fields whose type changes how text is guarded, stored or shown: addresses, passwords,
 * text areas, rich-text editors and lookups. The tests act as a user would, with the clipboard,
 * the keyboard and moves of the focus, and then read the input, the model and the data given out
 * for printing or the screen view. The recurring rule is that a field gives the model new text
 * after a real edit, not after a mere visit.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VRB } from '#core/texts/resourceBundle';
import type { FormHtmlEditor } from '#desktop/fields/htmlEditor/formHtmlEditor';
import { VFEC } from '#forms/formEvents';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('typed text is checked, guarded and cleared', async () => {
  const { manager, field, inputOf } = await openItems([
    item('MAIL', 'TEXT', { vType: 'EMAIL' }),
    item('CODE', 'TEXT', { copyPasteInd: 'Y' }),
    item('MEMO', 'TEXTAREA', { maxNumLines: '2' }),
  ]);
  // The text is added after the form has opened and still appears below, with {0} filled by the
  // field's own limit of 2.
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_INVALID_NUMBER_OF_LINES: '{0} lines at most' });

  await userEvent.click(inputOf('MAIL'));
  await userEvent.keyboard('a@b');
  expect(field('MAIL').message()).toBe('');
  inputOf('MAIL').blur();
  const message = field('MAIL').message();
  expect(message).not.toBe('');
  expect([manager.isFormValid(), field('MAIL').message()]).toEqual([false, message]);

  inputOf('MAIL').select();
  await userEvent.copy();
  await userEvent.click(inputOf('CODE'));
  // Typing plain v and c first shows that the guard stops the paste shortcut and not the letters
  // themselves.
  await userEvent.keyboard('vc');
  await userEvent.keyboard('{Control>}v{/Control}');
  expect(inputOf('CODE').value).toBe('vc');
  // dispatchEvent returns false when a handler has prevented the default, so true here means the
  // field refused the event.
  const isRefused = (type: string) =>
    !inputOf('CODE').dispatchEvent(new DragEvent(type, { bubbles: true, cancelable: true }));
  expect(['dragstart', 'drop', 'dragover'].map(isRefused)).toEqual([true, true, false]);

  await userEvent.click(inputOf('MEMO'));
  await userEvent.keyboard('{Control>}v{/Control}');
  // The same clipboard text does arrive here, which proves that CODE stayed at "vc" because it
  // refused the paste and not because the clipboard was empty. Two more lines then make three, one
  // over the limit.
  expect(inputOf('MEMO').value).toBe('a@b');
  await userEvent.keyboard('{Enter}b{Enter}c');
  expect(field('MEMO').message()).toBe('2 lines at most');

  await userEvent.click(inputOf('MAIL'));
  await userEvent.keyboard('x');
  manager.clearValues(['MAIL'], false);
  expect(inputOf('MAIL').value).toBe('');
  inputOf('MAIL').blur();
  expect([inputOf('MAIL').value, field('MAIL').message()]).toEqual(['', '']);
});

test('a password is masked, and only the model holds it', async () => {
  const { manager, modelData, component, field, inputOf } = await openItems([
    item('SECRET', 'PASSWORD', { plainLbl: 'Password' }),
  ]);
  await field('SECRET').enter('s3cret');
  expect([inputOf('SECRET').type, modelData.SECRET]).toEqual(['password', 's3cret']);
  expect(component('SECRET').getPrintData()).toEqual({ Password: '' });
  // The screen view describes what is on the form, so the typed password must not turn up anywhere
  // in it.
  expect(JSON.stringify(manager.screenView.getFormScreenView())).not.toContain('s3cret');
});

test('each leaving of a text area, an editor and a lookup tells of their text, and changes none', async () => {
  // The browser accepts each of these values, but would write it differently.
  const modelData = {
    MEMO: 'Gate 2\r\nAsk Ravi',
    TERMS: '<P>See <a href="#">"A"</a>',
    TOWN: 'Pune\nCamp',
  };
  const items = [item('MEMO', 'TEXTAREA'), item('TERMS', 'HTMLEDITOR'), item('TOWN', 'LOOKUP')];
  // The form gets a copy, so the expected texts below stay as written even if the form changes its
  // own data.
  const { manager, component, changes } = await openItems(items, { ...modelData });
  const changed = changes();
  for (const id of Object.keys(modelData)) {
    component(id).focus();
    component(id).input.blur();
  }
  // Reading the text area back would give \n for \r\n, and the editor would turn <P> into <p> and
  // close it. The change event must carry the stored spelling.
  expect(changed.mock.calls).toEqual(Object.entries(modelData));
  expect(component('TERMS').getScreenViewData()).toBe("<p>See <a href='#'>'A'</a></p>");
  component('TERMS').focus();
  await userEvent.keyboard('{Control>}{End}{/Control}!');
  component('TERMS').input.blur();
  // After a real edit the browser's spelling is what gets stored: a lower-case tag, now closed,
  // with the new character inside it.
  expect(manager.model.getValue('TERMS')).toBe('<p>See <a href="#">"A"</a>!</p>');
});

test('only "Y" lets the user write into an editor, which is never wider than its cell', async () => {
  const { component, view } = await openItems([
    item('OPEN', 'HTMLEDITOR'),
    item('SHUT', 'HTMLEDITOR', { editableInd: 'N', requiredInd: 'Y', maxNumLines: '10' }),
  ]);
  const [open, shut] = ['OPEN', 'SHUT'].map((id) => component<FormHtmlEditor>(id));
  expect([open, shut].map((one) => one?.input.isContentEditable)).toEqual([true, false]);
  expect([open?.getWidth(), open?.getHeight(), shut?.getHeight()]).toEqual([500, 300, 180]);
  // SHUT is required and empty but passes, since the user has no way to fill it.
  expect(shut?.validate()).toBe(true);
  view.style.width = '300px';
  // The width is measured anew: 500 pixels before, and less than the 300 of the narrowed view now.
  expect(open?.getWidth()).toBeLessThan(300);
});

test('nobody writes into the editor of a form that only shows its data, since that text would be lost', async () => {
  const items = [item('TERMS', 'HTMLEDITOR')];
  const { component } = await openItems(items, { TERMS: 'Teak' }, { mode: 'view' });
  const { input } = component('TERMS');
  expect([input.textContent, input.isContentEditable]).toEqual(['Teak', false]);
});

test('a refused text is not logged', async () => {
  const { manager, modelData, field } = await openItems([item('TERMS', 'HTMLEDITOR')]);
  manager.registerHandler(VFEC.VALIDATE, 'TERMS', () => false);
  const logged = vi.spyOn(LOGGER, 'debug').mockImplementation(() => {});
  await field('TERMS').enter('s3cret');
  // Comparing the whole list of calls shows that the one debug line names the field and leaves out
  // the refused text.
  expect(logged.mock.calls).toEqual([['Invalid data for TERMS skip updating the model']]);
  logged.mockRestore();
  expect([modelData.TERMS, manager.isFormValid()]).toEqual([undefined, false]);
});

/*
 * Types, pastes and sets texts in the text, password and text area fields of a form in a real
 * browser, and compares what a control shows with what the model of the form stores. Each test
 * opens its own small form through openItems and works on the manager, the controls and the fields
 * that come back, all found by the id of the item. Where a typed value is read from the model, the
 * control is blurred first. The exception is the text set from code, which the check of the form
 * has to collect.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VFVR } from '#core/registries/validationTypes';
import type { ItemOverrides } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { TextArea } from '#kit/fields/textArea/textArea';
import { item, mandatory } from '#server/builders/forms';
import { within } from '../suites/forms/fields/control';
import { openItems } from './openItems';

test('a field lets only such characters in as its item allows, and no more than fit', async () => {
  // The first pattern judges single characters, the second the whole text. Of 'AbcB' the small
  // letters never get in, and the 'AB' that is left fails the whole pattern.
  VFVR.addToRegistry('Pan', /[A-Z\d]/, 'No PAN', /^[A-Z]{5}\d{4}[A-Z]$/);
  // The registry outlives the form of this test, so the type has to be taken out again for later
  // tests.
  onTestFinished(() => void delete VFVR.getVtypes().Pan);
  const overrides = { PAN: { validationType: 'Pan' } as ItemOverrides };
  const { manager, control, field } = await openItems(
    [
      item('CODE', 'TEXT', { vType: 'NUMERIC', maxLength: '5' }),
      item('PAN', 'TEXT'),
      item('PIN', 'PASSWORD', { maxLength: '4' }),
    ],
    {},
    { overrides },
  );
  // Keys are added to what the control already holds, so a second text for the same item has to
  // begin with Control+A.
  const type = async (id: string, keys: string) => {
    await userEvent.click(control(id));
    await userEvent.keyboard(keys);
    control(id).blur();
    return manager.model.getValue(id);
  };
  // The letter and the blank are dropped without using up room, so 1 to 5 fill the five places and
  // the 6 is refused.
  expect(await type('CODE', '1a2 3456')).toBe('12345');
  // The shortcut has to get past the filter although 'a' is no digit, and the selected text has to
  // make room for the 7 in a full field.
  expect(await type('CODE', '{Control>}a{/Control}7')).toBe('7');
  expect(await type('PIN', '12345')).toBe('1234');
  // A text that is filled in at once and is too long changes nothing: the field keeps '1234' and
  // does not take '9876'.
  await userEvent.fill(control('PIN'), '98765');
  expect(control('PIN').value).toBe('1234');

  expect(await type('PAN', 'AbcB')).toBe('AB');
  expect(field('PAN').messages()).toEqual(['No PAN']);
  expect(control('PAN')).toHaveClass('wux-form-bg');
  // Five letters, four digits and a letter fit the whole pattern, so the message and the class of
  // the fault go together.
  await type('PAN', '{Control>}a{/Control}ABCDE1234F');
  expect(field('PAN').messages()).toEqual([]);
  expect(control('PAN')).not.toHaveClass('wux-form-bg');
});

test('a copied number is pasted without the blanks around it, which would take the room of its digits', async () => {
  const { manager, control } = await openItems([
    item('FROM', 'TEXT'),
    item('IFSC', 'TEXT', { vType: 'ALPHANUMERIC', maxLength: '11' }),
  ]);
  // With its blanks the text has 13 characters; without them it has 11, just the length that IFSC
  // allows.
  await userEvent.fill(control('FROM'), ' HDFC0000123 ');
  await userEvent.tripleClick(control('FROM'));
  await userEvent.copy();
  await userEvent.click(control('IFSC'));
  await userEvent.paste();
  // The second paste meets a full field and must neither add to the number nor replace it.
  await userEvent.paste();
  control('IFSC').blur();
  expect(manager.model.getValue('IFSC')).toBe('HDFC0000123');
});

test('a text area has the length of its lines, and says when a text from code has too many', async () => {
  const { manager, control, component, field } = await openItems(
    [
      item('NOTE', 'TEXTAREA', { maxNumLines: '3' }),
      item('MORE', 'TEXTAREA', { maxNumLines: '2', maxCharsPerLine: '10', maxLength: '15' }),
    ],
    {},
    { overrides: { NOTE: { readOnly: true } as ItemOverrides } },
  );
  const attributes = (id: string) =>
    ['cols', 'rows', 'maxlength'].map((name) => control(id).getAttribute(name));
  // NOTE gives no length, so it gets 3 lines of 40 characters, 120 in all. MORE would have room
  // for 2 times 10, but its own maxLength of 15 is what counts.
  expect(attributes('NOTE')).toEqual(['40', '8', '120']);
  expect(attributes('MORE')).toEqual(['10', '8', '15']);
  await userEvent.click(control('NOTE'));
  await userEvent.keyboard('a{Enter}b{Enter}c{Enter}d');
  control('NOTE').blur();
  // The third Enter would begin a fourth line and is refused, so 'd' lands right after 'c'.
  expect(manager.model.getValue('NOTE')).toBe('a\nb\ncd');

  // Lines are counted by their breaks: 120 characters without a break pass, though a line is 40
  // wide. The message names the limit that was passed, 3 lines or 120 characters.
  for (const [text, messages] of [
    ['a\nb\nc', []],
    ['a\nb\nc\nd\ne', [expect.stringContaining('3')]],
    ['a'.repeat(120), []],
    ['a'.repeat(121), [expect.stringContaining('120')]],
  ] as const) {
    // Takes away the message of the text before, so that each text is judged alone.
    manager.clearInvalid('NOTE');
    component<TextArea>('NOTE').validator(text);
    expect(field('NOTE').messages()).toEqual(messages);
  }
});

test('a text from a keyboard on the screen, which raises no event, is stored as the form is sent', async () => {
  const { manager, control } = await openItems([mandatory('ACCOUNT', 'TEXT')], { ACCOUNT: '111' });
  // Setting the value from code raises no input or change event, so the model is not told of '222'
  // here.
  control('ACCOUNT').value = '222';
  // This check has to come before the model is read, as it is what carries the text of the control
  // over.
  expect(manager.isFormValid()).toBe(true);
  expect(manager.model.getValue('ACCOUNT')).toBe('222');
});

test('a stored password never shows, counts as filled, and stays until another is typed', async () => {
  const { manager, control, view } = await openItems([mandatory('PIN', 'PASSWORD')], {
    PIN: 's3cret',
  });
  const stored = () => manager.model.getValue('PIN');
  const enter = async (keys: string) => {
    await userEvent.click(control('PIN'));
    await userEvent.keyboard(keys);
    control('PIN').blur();
  };
  expect([control('PIN').value, view.outerHTML.includes('s3cret')]).toEqual(['', false]);
  expect(manager.isFormValid()).toBe(true);
  // A key that is taken back leaves the control as it was, so neither the password nor the mark of
  // changed data may move.
  await enter('x{Backspace}');
  expect([stored(), manager.model.dataChanged]).toEqual(['s3cret', false]);

  const judge = vi.fn((_form, _event, _id, value) => value !== 'new');
  manager.registerHandler(VFEC.VALIDATE, 'PIN', judge);
  await enter('new');
  // The calls are counted first, before isFormValid runs in the same list. The refused text makes
  // the form invalid but does not replace the stored password.
  expect([judge.mock.calls.length, stored(), manager.isFormValid()]).toEqual([1, 's3cret', false]);
  // Emptying the control takes back the refused text, and the stored password counts as filled
  // again.
  await enter('{Control>}a{/Control}{Backspace}');
  expect([stored(), manager.isFormValid()]).toEqual(['s3cret', true]);
  await enter('newer');
  expect([control('PIN').value, stored()]).toEqual(['newer', 'newer']);
  // Now the control holds a password that was typed and stored, so emptying it does count, and the
  // mandatory item is missing.
  await enter('{Control>}a{/Control}{Backspace}');
  expect([stored(), manager.isFormValid()]).toEqual(['', false]);
});

test('a label has one mark, by how much its item has to be filled', async () => {
  const plain = { plainLbl: 'Name &amp; <i>seat</i>' };
  const { view } = await openItems([
    item('FREE', 'TEXT', plain),
    mandatory('MUST', 'TEXT', plain),
    mandatory('MAY', 'TEXT', { ...plain, conditionalInd: 'Y' }),
  ]);
  for (const [id, markClass, mark] of [
    ['FREE', 'non_mandatory', ''],
    ['MUST', 'wux-conditional-ind', '*'],
    ['MAY', 'conditional-mandatory', '**'],
  ] as const) {
    const label = within(view, `label[for="${id}_field"]`);
    // The label is read as markup: the entity becomes '&', and the tags around 'seat' do not show.
    expect(label.textContent).toBe(`Name & seat${mark}`);
    expect(within(label, `.${markClass}`).textContent).toBe(mark);
  }
});

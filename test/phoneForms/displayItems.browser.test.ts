/*
 * Checks the items of a form that show something or take a tap rather than an entry: buttons,
 * links, labels, titles, information panels, logos and types that have only a notice to show. Each
 * test opens a form with openItems or openFirst, changes it through its manager or by real taps,
 * and reads the result from the page. Two concerns come back: which markup of a text survives, and
 * that a quick second tap does not hit what has moved under it.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import type { Button } from '#phone/fields/button/button';
import { item, mandatory, rows } from '#server/builders/forms';
import { formOf, openFirst } from './fixtures';
import { openItems } from './openItems';

test.each(['BUTTON', 'HYPERLINK'])(
  'a tap on a %s raises CLICK, unless it is disabled',
  async (type) => {
    const row = formOf([item('IN_ROW', type)]);
    // GO is mandatory and disabled at once, and IN_ROW stands in two rows of a sub-form, so one
    // form covers the disabled, the plain and the repeated case.
    const { manager, control, heard } = await openItems(
      [mandatory('GO', type, { editableInd: 'N' }), rows(row, 2)],
      { [row.id]: { IN_ROW: ['a', 'b'] } },
      { forms: [row] },
    );
    const [clicks, rowClicks] = [heard(VFEC.CLICK, 'GO'), heard(VFEC.CLICK, 'IN_ROW')];
    const { href } = location;
    // With force the click goes ahead at once; without it the click would wait for the disabled
    // control to become enabled.
    await userEvent.click(control('GO'), { force: true });
    expect(clicks).toEqual([]);
    // A mandatory button has no value to fill in, so it must not make the form invalid.
    expect(manager.isFormValid()).toBe(true);

    manager.setEnabledFields(['GO'], true);
    await userEvent.click(control('GO'));
    await userEvent.click(control('IN_ROW', 1));
    // GO raises one event with nothing after its id. The event from the second row adds its value,
    // its index 1 and the id of the sub-form.
    expect(clicks).toEqual([[]]);
    expect(rowClicks).toEqual([['b', 1, row.id]]);
    expect(location.href).toBe(href);
  },
);

test.each(['BUTTON', 'HYPERLINK'])('a double tap on a %s deletes one row only', async (type) => {
  const row = formOf([item('DROP', type, { plainLbl: 'Drop' })]);
  const { manager, control } = await openItems(
    [rows(row, 3)],
    { [row.id]: { DROP: ['a', 'b', 'c'] } },
    { forms: [row] },
  );
  // Once row 0 is deleted, the button of row b moves to the place of the tap. If the second click
  // of the double tap counted, b would go too and only c would remain.
  manager.registerHandler(VFEC.CLICK, 'DROP', (_form, _event, _id, _value, index) => {
    manager.removeAt(index as number, row.id);
  });
  await userEvent.dblClick(control('DROP', 0));
  expect(manager.model.getValue(row.id)).toEqual({ DROP: ['b', 'c'] });
});

test('a button shows its text once, and takes a new text and a tooltip', async () => {
  const { manager, cell, control } = await openItems([
    item('GO', 'BUTTON', { plainLbl: 'Go', toolTipMsg: 'Stop &amp; go' }),
  ]);
  expect([cell('GO').textContent, control('GO').dataset.originalTitle]).toEqual([
    'Go',
    'Stop & go',
  ]);
  const button = manager.findField('GO') as Button;
  // The text of a button is taken as markup, and loses its onclick. The tooltip below is taken as
  // plain characters, so its tags stay readable.
  button.setText('<b onclick="steal()">Stop</b>');
  button.setTooltip('<i>Ends it</i>');
  expect(control('GO').querySelector('b')?.outerHTML).toBe('<b>Stop</b>');
  await userEvent.hover(control('GO'));
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('<i>Ends it</i>');
  manager.destroy();
  // The tooltip is still open from the hover, and has to go together with the form.
  expect(page.getByRole('tooltip').query()).toBeNull();
});

test.each(['LABEL', 'HYPERLINK'])(
  'a new label of a %s keeps its icon, and a blank one changes nothing',
  async (type) => {
    const { manager, control } = await openItems([
      item('X', type, { plainLbl: '<i class="flaticon-info"></i><b>Old</b>' }),
    ]);
    // The icon survives the new text but moves behind it. The second call, with a blank label,
    // must leave that result as it is.
    manager.setLabel('X', '<u>New</u>');
    manager.setLabel('X', ' ');
    expect(control('X').firstElementChild?.innerHTML).toBe(
      '<u>New</u><i class="flaticon-info"></i>',
    );
  },
);

test('an export has what the items show, and a reset neither empties them nor stores them', async () => {
  const { manager, field } = await openItems([
    item('HINT', 'LABEL', { plainLbl: 'Mind the gap' }),
    item('HEAD', 'TITLE', { plainLbl: 'Goods' }),
    item('INFO', 'INFOPANEL', { html: '<b>Read</b> this' }),
    item('GO', 'BUTTON'),
    item('NOTE', 'MAND_TEXT'),
  ]);
  manager.reset();
  const shown = ['HINT', 'HEAD', 'INFO', 'NOTE'].map((itemId) => field(itemId).shown());
  expect(shown).toEqual(['Mind the gap', 'Goods', 'Read this', '*must be filled in']);
  // After the reset the items still show their texts, yet none of these texts has entered the
  // model.
  expect(manager.getModelData()).toEqual({});
  // The export reads the screen view. There the information panel keeps its markup, while shown()
  // gave the bare text 'Read this'.
  const { SVC } = manager.screenView.getFormScreenView();
  expect(Object.values(SVC).map((entry) => entry?.screenViewData)).toEqual(
    expect.arrayContaining(['Mind the gap', 'Goods', '<b>Read</b> this']),
  );
});

test('the title of an information panel is plain text', async () => {
  const { manager, field } = await openItems([item('INFO', 'INFOPANEL')]);
  // The entity is decoded to an ampersand, but the tags stay visible characters.
  manager.setPanelTitle('INFO', '<b>R&amp;D</b>');
  expect(field('INFO').label()).toBe('<b>R&D</b>');
});

test('a logo starts with its own picture, and shows only addresses of pictures', async () => {
  const logo = item('LOGO', 'LOGO', { rawValues: ['own.png'] });
  const { manager, field } = await openItems([logo], { LOGO: 'stored.png' });
  expect(field('LOGO').shown()).toBe('own.png');
  // The logo's own picture wins over the stored one at the start. Later values of the model count:
  // new.png is shown, the file address gives no picture, and an empty value brings own.png back.
  const shown = ['new.png', 'file:///secret.png', ''].map((address) => {
    manager.model.setValue('LOGO', address);
    return field('LOGO').shown();
  });
  expect(shown).toEqual(['new.png', '', 'own.png']);
});

// Without a preview or designer mode the type draws no text. The designer row differs from the
// preview: it names the type MULTISELECTCOMBO and suggests a replacement.
test.each([
  ['IMAGE_PICKER', {}, ''],
  [
    'IMAGE_PICKER',
    { previewMode: true },
    "The component 'IMAGE_PICKER' is not supported in JQTBS.",
  ],
  [
    'MUL_SEL_COMBO',
    { previewMode: true, mode: 'view' as const },
    "The component 'MUL_SEL_COMBO' is not supported in JQTBS.",
  ],
  [
    'MUL_SEL_COMBO',
    { designerMode: true },
    "The component 'MULTISELECTCOMBO' is not supported in JQTBS. Item Selector component is recommended for similar use",
  ],
])('a %s in a form with %j reads %j', async (type, config, text) => {
  const { cell } = await openItems([item('X', type)], { X: 'a' }, config);
  expect(cell('X')?.textContent ?? '').toBe(text);
});

test('the second tap on a button whose form is not valid hits nothing that has moved there', async () => {
  const { manager, one } = await openFirst([
    formOf([mandatory('CITY', 'TEXT'), item('SEND', 'BUTTON')]),
  ]);
  // Checking the form marks the empty CITY, and its message can push the button away between the
  // two clicks. The listener on the form's view counts the clicks that arrive there, so a single
  // one means that the second hit nothing.
  manager.registerHandler(VFEC.CLICK, 'SEND', () => manager.isFormValid());
  const tapped = vi.fn();
  manager.getFormView().addEventListener('click', tapped);
  await userEvent.dblClick(one('[name="SEND"]'));
  expect(tapped).toHaveBeenCalledOnce();
});

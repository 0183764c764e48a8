/*
 * Checks form items that mostly show something and take no typed input: labels, links, buttons,
 * hidden fields, logos, notes and layout cells. Each test describes items with the server's
 * builders, opens them through openItems, and reads the element of the component that results.
 * Texts count as characters, so markup in a caption or value appears as written. Clicks and
 * changes are observed through handlers registered with the manager, whose first two arguments,
 * the form and the event, are dropped before comparing.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import type { FormLabel } from '#desktop/fields/caption/formLabel';
import type { Hyperlink } from '#desktop/fields/caption/hyperlink';
import type { Logo } from '#desktop/fields/logo/logo';
import type { Component } from '#desktop/toolkit/base/component';
import { VFEC } from '#forms/formEvents';
import { form, group, item, rows } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

/**
 * Both names equal the property names, so the rows of the table can use the short form.
 */
const [requiredInd, conditionalInd] = ['Y', 'Y'];

// A value takes the place of plainLbl but keeps the marker. Required gives one star and
// conditional two, required wins where both are set, and a blank caption gets none. Character
// references are resolved, tags are not.
test.each([
  [{ plainLbl: 'City', requiredInd }, '<i>Pune</i>', '<i>Pune</i>*'],
  [{ plainLbl: 'City', conditionalInd }, undefined, 'City**'],
  [{ plainLbl: 'City', requiredInd, conditionalInd }, undefined, 'City*'],
  [{ plainLbl: ' ', requiredInd }, undefined, ' '],
  [{ plainLbl: 'Road &amp; <i>rail</i>' }, undefined, 'Road & <i>rail</i>'],
])('a label of %j with the value %j reads %j', async (properties, value, expected) => {
  const { component } = await openItems([item('CITY', 'LABEL', properties)], { CITY: value });
  const label = component<FormLabel>('CITY');
  expect(label.element.textContent).toBe(expected);
  // A text set from code replaces everything, including the star.
  label.setValue('Agra');
  expect([label.element.textContent, label.getValue()]).toEqual(['Agra', 'Agra']);
  // A label adds nothing to the print data, and it is valid even when it is marked as required.
  expect([label.getPrintData(), label.isValid()]).toEqual([{}, true]);
});

test('a click on a link tells its row, and leads nowhere', async () => {
  // No text exists for this key, so the caption shows the key between question marks.
  const row = form(newFormId(), [item('MORE', 'HYPERLINK', { displayNmKey: 'NOT_THERE' })]);
  const { manager, view } = await openItems([rows(row, 2)], {}, { forms: [row] });
  const clicked = vi.fn();
  manager.registerHandler(VFEC.CLICK, 'MORE', (_form, _event, ...given) => clicked(...given));
  // Rows count from zero, so this is the link in the second of the two rows, and its clicks must
  // carry the index 1.
  const link = manager.findField('MORE', 1, row.id) as unknown as Hyperlink;
  expect(link.element.textContent).toBe('?NOT_THERE?');
  await userEvent.click(link.element);
  await userEvent.type(link.element, '{Enter}');
  // The click after this must not be told, which leaves two calls: one from the pointer and one
  // from Enter.
  link.disable();
  link.element.click();
  expect(clicked.mock.calls).toEqual([
    ['MORE', 1, row.id],
    ['MORE', 1, row.id],
  ]);
  link.setValue('<b>Open</b>');
  expect(link.element.textContent).toBe('<b>Open</b>');
  // Setting a value changes the shown text and the screen view data, while getValue still returns
  // the caption from the opening.
  expect([link.getValue(), link.getScreenViewData()]).toEqual(['?NOT_THERE?', '<b>Open</b>']);
  // The first row uses the plain item id. Later rows append their index, which keeps the ids apart
  // on the page.
  expect([...view.querySelectorAll('a')].map(({ id }) => id)).toEqual(['MORE', 'MORE_1']);
});

test('only "Y" enables a button, and a click on it is told', async () => {
  // SEND has the builder's default for editableInd. STOP clears it, and a missing indicator
  // disables just as "N" would.
  const { manager, component } = await openItems([
    item('SEND', 'BUTTON', { plainLbl: '<b>Send</b>' }),
    item('STOP', 'BUTTON', { editableInd: undefined }),
  ]);
  const clicked = vi.fn();
  for (const id of ['SEND', 'STOP']) {
    manager.registerHandler(VFEC.CLICK, id, (_form, _event, ...given) => clicked(...given));
    component(id).element.click();
  }
  // A button outside any row is told with its id alone, without an index or a form id.
  expect(clicked.mock.calls).toEqual([['SEND']]);
  expect(component('SEND').element).toHaveTextContent('<b>Send</b>');
});

test('each value that code gives a hidden field is told, and its handler can give another', async () => {
  const { manager, modelData, component } = await openItems([item('STATE', 'HIDDEN')]);
  // The handler sets the field it listens to. That inner call must not reach the handler again, or
  // it would call itself without end.
  const heard = vi.fn((value: string) => manager.model.setValue('STATE', value.trim()));
  manager.registerHandler(VFEC.CHANGE, 'STATE', (_form, _event, _id, value) => heard(value));
  const changed = vi.fn();
  component('STATE').on('change', (_field: unknown, ...values: unknown[]) => changed(...values));
  manager.model.setValue('STATE', 'A ');
  manager.model.setValue('STATE', 'A');
  component('STATE').setValue('B ');
  // Nobody could correct a hidden field, so marking it as invalid does not make the form fail.
  manager.markInvalid('STATE', 'Wrong');
  // The second "A" equals the stored value and is still told, unlike a value that the handler sets
  // itself.
  expect(heard.mock.calls).toEqual([['A '], ['A'], ['B ']]);
  expect(changed.mock.calls).toContainEqual(['A', 'A']);
  expect([modelData.STATE, component('STATE').getValue()]).toEqual(['B', 'B']);
  expect(manager.isFormValid()).toBe(true);
});

/**
 * The picture is contained in the address, so it loads without a request to a server.
 */
const dot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNkYAAAAAYAAjCB0C8AAAAASUVORK5CYII=';

test('a logo shows while its picture can be had', async () => {
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const { manager, component } = await openItems([
    item('GOOD', 'LOGO', { rawValues: [dot] }),
    item('GONE', 'LOGO', { rawValues: ['/not/there.png'] }),
    item('LOUD', 'LOGO', { rawValues: ['logo.JPG'] }),
    item('NONE', 'LOGO'),
  ]);
  const isShown = (id: string) => component<Logo>(id).isVisible();
  // A missing file is noticed only when the browser reports the failed load, so the test has to
  // wait. The other two are turned down at the opening, which is why GONE comes last in the log.
  await expect.poll(() => isShown('GONE')).toBe(false);
  expect(logged.mock.calls).toEqual([
    ['Invalid extension in the image URL.Item Id:LOUD;URL:logo.JPG'],
    ['Empty URL for the item:', 'NONE'],
    ['Failed to load image URL:', expect.stringContaining('/not/there.png')],
  ]);
  logged.mockRestore();
  // Asking for visibility is not enough: a logo without a usable picture stays hidden. The
  // extension in capitals counts as unusable too.
  manager.setVisibleFields(['GOOD', 'GONE', 'LOUD', 'NONE'], true);
  expect(['GOOD', 'GONE', 'LOUD', 'NONE'].map(isShown)).toEqual([true, false, false, false]);
  // A new path lifts the earlier failure, but the logo shows only once visibility is asked for
  // again.
  component<Logo>('GONE').setPath(dot);
  manager.setVisibleFields(['GONE'], true);
  expect(isShown('GONE')).toBe(true);
});

test('notes explain the markers, and lines and empty cells shape the form', async () => {
  // With two columns the cells fill from left to right. HIDDEN takes no cell, so NEEDED and MAYBE
  // share the first row. GAP takes the left cell of the next row and pushes RULE to the right.
  // GAP, ROW and HEAD take their space even without a visibleInd.
  const { component, view } = await openItems(
    [
      item('NEEDED', 'MAND_TEXT'),
      item('HIDDEN', 'HIDDEN'),
      item('MAYBE', 'COND_MAND_TEXT'),
      item('GAP', 'EMPTY-CELL', { visibleInd: undefined }),
      item('RULE', 'LINE'),
      item('A', 'TEXT'),
      item('ROW', 'EMPTY-ROW', { visibleInd: undefined }),
      item('B', 'TEXT'),
      group('BOX', 'DESIGNER_PANEL', [item('C', 'TEXT')]),
      item('HEAD', 'TITLE', { plainLbl: '', displayNmKey: '', visibleInd: undefined }),
    ],
    {},
    { parts: { totalColumns: '2' } },
  );
  const boxOf = (id: string) => component<Component>(id).element.getBoundingClientRect();
  expect(['NEEDED', 'MAYBE'].map((id) => component(id).element.textContent)).toEqual([
    'Note: (*) must be filled in',
    'Note: (**) must be filled in where it applies',
  ]);
  expect(boxOf('NEEDED').top).toBe(boxOf('MAYBE').top);
  expect(boxOf('RULE').left).toBe(boxOf('MAYBE').left);
  expect(view.querySelector('hr')).toBeVisible();
  expect(boxOf('B').left).toBe(boxOf('A').left);
  // B starts in the same column as A but more than one row height lower, because ROW leaves an
  // empty row between them.
  expect(boxOf('B').top - boxOf('A').top).toBeGreaterThan(50);
  expect(boxOf('C').top).toBe(boxOf('B').top);
  // A title without any text still keeps its height.
  expect(boxOf('HEAD').height).toBeGreaterThan(10);
});

/*
 * Opens forms made of containers in a real browser and checks how the containers fold, lock, take
 * titles, line up and clean up. A test builds its items with the server builders, hands them to
 * openItems, and then acts either by a press on the page or by a call on the form manager. The
 * outcome is read from the fields or from the DOM; the layout tests compare measured rectangles,
 * so they depend on real rendering. Forms that serve as rows, as a tab or as a later addition are
 * handed over in the forms option.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import { choice, form, group, item, mandatory, rows, subForm } from '#server/builders/forms';
import { watchLeftovers } from '../suites/forms/fields/leftovers';
import { newFormId, openForm } from '../suites/forms/stage';
import { openItems } from './openItems';

test('a field set folds its fields away, and opens for one that fails', async () => {
  const inner = group('INNER', 'FIELD-SET', [mandatory('NAME', 'TEXT')], { plainLbl: 'Inner' });
  const { manager, field } = await openItems([
    group('BOX', 'FIELD-SET', [inner], { plainLbl: 'Box', collapsibelInd: 'Y' }),
  ]);
  // One spy hears both events of both groups, so the list below proves the order and also that
  // folding BOX does not report INNER a second time.
  const events = vi.fn();
  for (const id of ['BOX', 'INNER']) {
    for (const event of [VFEC.EXPANDED, VFEC.COLLAPSED]) {
      manager.registerHandler(event, id, (_form, name, itemId) => events(name, itemId));
    }
  }
  expect(field('NAME').isShown()).toBe(false);
  await page.getByText('Box').click();
  expect(field('NAME').isShown()).toBe(true);
  // INNER is folded while BOX is still open. NAME then lies under two folded levels, and the first
  // round below has to open both.
  manager.setAreaExpanded(['INNER'], false);
  manager.setAreaExpanded(['BOX'], false);
  expect(events.mock.calls).toEqual([
    [VFEC.EXPANDED, 'BOX'],
    [VFEC.COLLAPSED, 'INNER'],
    [VFEC.COLLAPSED, 'BOX'],
  ]);

  // The first round relies on the empty mandatory field alone, the second adds a mark that code
  // has set.
  for (const mark of [() => {}, () => manager.markInvalid('NAME', 'Ask again.')]) {
    mark();
    // Folding comes after the mark, so it is the validity check, not the marking, that has to
    // bring the field back into view.
    manager.setAreaExpanded(['BOX'], false);
    expect(manager.isFormValid()).toBe(false);
    expect(field('NAME').isShown()).toBe(true);
  }
});

test('one press folds a field set away, also from a field that is not valid', async () => {
  const { field, control } = await openItems([
    group('BOX', 'FIELD-SET', [mandatory('NAME', 'TEXT')], { plainLbl: 'Box' }),
  ]);
  // The press takes the focus from an empty mandatory field, so its message appears during the
  // same press. The set must fold all the same, without a second press.
  control('NAME').focus();
  await page.getByText('Box').click();
  expect([field('NAME').isShown(), field('NAME').messages()]).toEqual([
    false,
    ['Name is required.'],
  ]);
});

test('code that names a row folds the field set of that row alone', async () => {
  const row = form(newFormId(), [
    group('BOX', 'FIELD-SET', [item('NAME', 'TEXT')], { plainLbl: 'Box' }),
  ]);
  // The row form is used twice, so BOX and NAME each exist twice, and an index tells the copies
  // apart.
  const { manager, field } = await openItems([rows(row, 2)], {}, { forms: [row] });
  const shown = () => [0, 1].map((index) => field('NAME', index).isShown());
  // Index 1 with the id of the row form means the second row. The later call leaves both out and
  // reaches the first row too.
  manager.setAreaExpanded(['BOX'], false, 1, row.id);
  expect(shown()).toEqual([true, false]);
  manager.setAreaExpanded(['BOX'], false);
  expect(shown()).toEqual([false, false]);
});

test('a title and a lock reach all that they should, and no more', async () => {
  const tab = form(newFormId(), [
    group('BOX', 'FIELD-SET', [item('NAME', 'TEXT'), item('SEND', 'BUTTON')], { plainLbl: 'Box' }),
  ]);
  const { manager, view, field } = await openItems(
    [group('TABS', 'TABPANEL', [subForm(tab)])],
    {},
    { forms: [tab] },
  );
  // A tab panel shows no title, so the text must not turn up anywhere else in the form.
  manager.setPanelTitle('TABS', 'Tabs have no title');
  expect(view).not.toHaveTextContent('Tabs have no title');
  // The caption is read before the title changes, to show that the button inside the set keeps its
  // own text.
  const send = view.querySelector('#SEND')?.textContent;
  manager.setPanelTitle('BOX', 'A <b>new</b> title');
  // The tags have to appear as plain characters. If the title were parsed as HTML, the heading
  // would read "A new title".
  expect(view.querySelector('h3')).toHaveTextContent('A <b>new</b> title');
  expect(view.querySelector('#SEND')).toHaveTextContent(send ?? '');

  manager.setReadOnlyFields(['BOX'], true);
  expect(field('NAME').isEnabled()).toBe(false);
  manager.setReadOnlyFields(['BOX'], false);
  expect(field('NAME').isEnabled()).toBe(true);
});

test('fields side by side share the line, and wrap where that leaves too little', async () => {
  const texts = (...ids: string[]) => ids.map((id) => item(id, 'TEXT'));
  const { manager, view, component, control } = await openItems([
    group('TWO', 'FORMCOMPOSIT', texts('A', 'B'), { displayNmKey: 'REMOVE', requiredInd: 'Y' }),
    group('FIVE', 'PANEL', texts('C', 'D', 'E', 'F', 'G'), { displayNmKey: 'NOBODY_KNOWS' }),
  ]);
  const labelOf = (id: string) => view.querySelector(`#${id} > label`)?.textContent;
  // A known key gives its text, and an unknown one gives an empty label instead of the key itself.
  // The required group adds no sign to its text.
  expect([labelOf('TWO'), labelOf('FIVE')]).toEqual(['Remove', '']);
  const boxOf = (id: string) => component(id).getComponentDOM().getBoundingClientRect();
  expect(boxOf('A').top).toBe(boxOf('B').top);
  // With 0 digits the widths may differ by less than half a pixel, which allows for rounding.
  expect(boxOf('A').width).toBeCloseTo(boxOf('B').width, 0);
  // Only A gets the long label. The inputs are compared here, not the boxes, because they must
  // stay level even when one label needs more height.
  manager.setLabel('A', 'A label that is too long for half of a line');
  expect(control('A').getBoundingClientRect().top).toBe(control('B').getBoundingClientRect().top);
  // Five fields do not fit on one line, so G drops below C instead of squeezing C to 100 pixels or
  // less.
  expect(boxOf('G').top).toBeGreaterThan(boxOf('C').top);
  expect(boxOf('C').width).toBeGreaterThan(100);
  expect(document.documentElement.scrollWidth).toBeLessThanOrEqual(360);
});

test('no part of a form sends the page, not even a group that is a form by itself', async () => {
  const { view } = await openItems([choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' })]);
  const events: Event[] = [];
  // Capturing lets the view see the event before the form's own handlers do. The events are kept,
  // and defaultPrevented is read only after dispatch has ended.
  view.addEventListener('submit', (event) => events.push(event), { capture: true });
  // Unlike submit(), requestSubmit() fires a submit event, which is what the handlers need in
  // order to stop it.
  for (const one of view.querySelectorAll('form')) one.requestSubmit();
  expect(events.map((event) => event.defaultPrevented)).toEqual([true, true]);
});

test('code lays out a container or a group of options in columns', async () => {
  const options = choice('KIND', 'CHECKBOX_GROUP', { G: 'Goods', S: 'Service', F: 'Fee' });
  const { manager, view } = await openItems([
    group('BOX', 'FIELD-SET', [item('A', 'TEXT'), item('B', 'TEXT')], { plainLbl: 'Box' }),
    options,
  ]);
  // Inputs on one line share their top edge, so the number of different tops is the number of
  // lines.
  const linesOf = (selector: string) =>
    new Set([...view.querySelectorAll(selector)].map((one) => one.getBoundingClientRect().top))
      .size;
  const lines = () => [linesOf('#BOX input'), linesOf('#KIND input')];
  // Two fields and three options take 1 and 2 lines in two columns, and 2 and 3 lines in one. The
  // second round also shows that a later layout replaces an earlier one.
  for (const [columns, expected] of [
    ['2', [1, 2]],
    ['1', [2, 3]],
  ] as const) {
    for (const id of ['BOX', 'KIND']) manager.addCustomLayout(id, columns);
    expect(lines()).toEqual(expected);
  }
});

test('a form that is added on top stands below the logo', async () => {
  const added = form(newFormId(), [item('CITY', 'TEXT')]);
  const { manager, view, field } = await openItems(
    [item('NAME', 'TEXT')],
    {},
    {
      forms: [added],
      parts: { formLogo: 'logo.png' },
    },
  );
  manager.pushForm({ formId: added.id, direction: 'TOP' });
  await vi.waitFor(() => expect(field('CITY').isShown()).toBe(true));
  // A selector list returns its matches in document order, whatever the order of the selectors.
  // The logo has no name, hence the null in front.
  const parts = view.querySelectorAll('.formlogo, [name="CITY"], [name="NAME"]');
  expect([...parts].map((one) => one.getAttribute('name'))).toEqual([null, 'CITY', 'NAME']);
  // By this class a scroller recognises the touches that it must leave to the form.
  const classes = [...view.querySelectorAll('form *')].map((one) => one.className.split(' '));
  // The marks are counted per element, so the set {1} rules out an element without the class as
  // well as one that has it twice.
  const marks = classes.map((names) => names.filter((name) => name === 'vq-form-component').length);
  expect(new Set(marks)).toEqual(new Set([1]));
});

test('containers leave nothing behind', async () => {
  const items = [
    group('BOX', 'FIELD-SET', [group('ROW', 'FORMCOMPOSIT', [item('A', 'TEXT')])]),
    group('TABS', 'TABPANEL', []),
  ];
  const { manager } = await openItems(items);
  const use = async () => (await openForm({ formId: manager.formId })).destroy();
  // The first use happens before the watch starts, so that what is set up once and then kept does
  // not count as left behind.
  await use();
  const leftovers = watchLeftovers();
  await use();
  await expect.poll(leftovers).toEqual([]);
});

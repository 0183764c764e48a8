/*
 * Checks the containers of a form: field sets, panels, information panels and composites. The
 * tests open a form with openItems, fold, fill or validate a container, and then look at the page,
 * the model and the handlers registered with the manager. A recurring theme is that folding a set
 * only hides it, so its fields still take part in export and validation. Where a container stands
 * in a repeated row, handlers also get the row's index and the id of the row's form.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FormFieldSet } from '#desktop/forms/fieldSet/formFieldSet';
import type { InfoPanel } from '#desktop/forms/infoPanel/infoPanel';
import type { DesktopFormWrapper } from '#desktop/forms/wrapper/formWrapper';
import { VFEC } from '#forms/formEvents';
import { buttonRow, form, group, item, mandatory, rows } from '#server/builders/forms';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

test('a field set shows unless it is told not to, and only a titled one can be folded', async () => {
  // Each set holds one input, whose visibility tells whether the set is open. The properties come
  // last and so can replace the empty title key.
  const set = (id: string, properties: object) =>
    group(id, 'FIELD-SET', [item(`IN_${id}`, 'TEXT')], { displayNmKey: '', ...properties });
  const { view } = await openItems([
    set('A', { visibleInd: undefined, plainLbl: '<i>Bank</i>', toggleInd: 'Y', requiredInd: 'Y' }),
    set('B', { visibleInd: 'N', plainLbl: 'Papers' }),
    set('C', { toggleInd: 'Y', requiredInd: 'Y' }),
    set('D', { plainLbl: 'Company', collapsibelInd: 'Y' }),
  ]);
  const seen = [...view.querySelectorAll('fieldset')].map((element) => [
    element.checkVisibility(),
    element.querySelector('h2')?.textContent,
    element.querySelector('button')?.ariaExpanded,
    element.querySelector('input')?.checkVisibility(),
  ]);
  // A is shown although its visibleInd is undefined, and its tags are plain text. C has no title,
  // so it gets neither a button nor a star despite its flags. D starts closed and cannot be opened
  // by the user, as it has no toggleInd.
  expect(seen).toEqual([
    [true, '<i>Bank</i>*', 'true', true],
    [false, 'Papers', undefined, false],
    [true, '', undefined, true],
    [true, 'Company', undefined, false],
  ]);
});

test("the groups of a form without a bundle have their titles from the framework's", async () => {
  const groups = ['FIELD-SET', 'PANEL'].map((type) =>
    group(type, type, [item(`IN_${type}`, 'TEXT')], { displayNmKey: 'MESSAGE' }),
  );
  const { view } = await openItems(groups, {}, { parts: { bundleKey: '' } });
  const titles = [...view.querySelectorAll('h2')].map((title) => title.textContent);
  // Headings without a text are left out, so only the two titles count.
  expect(titles.filter(Boolean)).toEqual(['Message', 'Message']);
});

test('the form hears of a field set that opens or closes, also in which row', async () => {
  // The set starts closed and can be toggled, so the first event in each row has to be the
  // opening.
  const set = group('SET', 'FIELD-SET', [item('CITY', 'TEXT')], {
    plainLbl: 'Where',
    toggleInd: 'Y',
    collapsibelInd: 'Y',
  });
  const row = form(newFormId(), [set]);
  const modelData = { [row.id]: { CITY: ['Pune', 'Agra'] } };
  const { manager, view } = await openItems([rows(row, 2)], modelData, { forms: [row] });
  const heard = vi.fn();
  for (const event of [VFEC.EXPANDED, VFEC.COLLAPSED]) {
    manager.registerHandler(event, 'SET', (_form, ...given) => heard(...given));
  }
  // A double click must toggle the set once. If each half counted, the set would be closed again
  // and a second event would be heard.
  await userEvent.dblClick(page.getByRole('heading', { name: 'Where' }).nth(1));
  expect(view.querySelectorAll<HTMLInputElement>('[name="CITY"]')[1]?.checkVisibility()).toBe(true);
  view.querySelectorAll('button')[1]?.click();
  expect(heard.mock.calls).toEqual([
    [VFEC.EXPANDED, 'SET', 1, row.id],
    [VFEC.COLLAPSED, 'SET', 1, row.id],
  ]);
});

test('a closed field set is drawn, exported and checked, and asks all that the user could see', async () => {
  const { manager, component, field } = await openItems(
    [
      group(
        'SET',
        'FIELD-SET',
        [
          mandatory('A', 'TEXT'),
          mandatory('B', 'TEXT'),
          mandatory('C', 'TEXT', { visibleInd: 'N' }),
          item('D', 'TEXT'),
        ],
        { collapsibelInd: 'Y' },
      ),
    ],
    { D: 'Asha' },
  );
  // The value is in the record although the set has never been open.
  expect(JSON.stringify(manager.screenView.getFormScreenView())).toContain('"Asha"');
  expect(component<FormFieldSet>('SET').validate()).toBe(false);
  // Validation goes on after the first fault, so A and B both have a message. C is hidden by its
  // own setting and not by the fold, so it is not asked for.
  expect(['A', 'B', 'C'].map((id) => field(id).message() !== '')).toEqual([true, true, false]);
  for (const id of ['A', 'B']) manager.model.setValue(id, 'x');
  expect([component<FormFieldSet>('SET').validate(), manager.isFormValid()]).toEqual([true, true]);
});

test('the check of a form opens each closed field set with a fault', async () => {
  const set = (name: string, field: ReturnType<typeof item>) =>
    group(`${name}_SET`, 'FIELD-SET', [field], { collapsibelInd: 'Y' });
  const { manager, view } = await openItems([
    set('A', mandatory('A', 'TEXT')),
    set('B', item('B', 'TEXT')),
    set('C', mandatory('C', 'TEXT')),
  ]);
  // This check has an effect as well: it opens the sets with a fault, so it must run before the
  // inputs are looked at. B has none and stays closed.
  expect(manager.isFormValid()).toBe(false);
  const inputs = ['A', 'B', 'C'].map((name) => view.querySelector(`[name="${name}"]`));
  expect(inputs.map((input) => input?.checkVisibility())).toEqual([true, false, true]);
});

test('an information panel shows clean markup, and reads and writes its own row', async () => {
  const row = form(newFormId(), [item('INFO', 'INFOPANEL', { plainLbl: 'Read this' })]);
  // The second row holds the number 0, which must be drawn as a value and not as an empty panel.
  const modelData = { [row.id]: [{ INFO: '<b onclick="x()">One</b>' }, { INFO: 0 }] };
  const { manager, view } = await openItems([rows(row, 2)], modelData, { forms: [row] });
  const bodies = () => [...view.querySelectorAll('.infopanel > .vq-panel-body')];
  expect(bodies().map(({ textContent }) => textContent)).toEqual(['One', '0']);
  expect(bodies()[0]?.querySelector('b')).not.toHaveAttribute('onclick');
  expect(view.querySelector('.infopanel-cwrap h2')).toHaveTextContent('Read this');
  // The markup on show differs from the stored one, but that must not count as a change of the
  // data.
  expect(manager.model.dataChanged).toBe(false);

  const changed = vi.fn();
  const second = manager.findField('INFO', 1, row.id) as unknown as InfoPanel;
  // The handler sets the value of the very panel that called it. That inner change must not call
  // the handlers again, or the loop would never end and each round would add another exclamation
  // mark.
  manager.registerHandler(VFEC.CHANGE, 'INFO', (_form, _event, _id, value, ...address) => {
    changed(value, ...address);
    second.setValue(`${value}!`);
  });
  second.setValue('Two');
  // The panel writes into the record of its own row, and the value set by the handler is the one
  // that stays.
  expect(modelData[row.id]?.[1]).toEqual({ INFO: 'Two!' });
  // The handlers run when code sets the value of this panel, but not for a whole load.
  manager.model.setValue('INFO', 'Three', false, 1, row.id);
  expect(changed.mock.calls).toEqual([
    ['Two', 1, row.id],
    ['Three', 1, row.id],
  ]);
  manager.model.applyModelData({ [row.id]: [{ INFO: 'Four' }, { INFO: '' }] });
  expect(bodies().map(({ textContent }) => textContent)).toEqual(['Four', '']);
  expect(changed).toHaveBeenCalledTimes(2);
});

test('a composite shares its row by the anchors, and the form finds its fields and buttons', async () => {
  // The anchors matter by their proportion: 60 to 20 percent makes A about three times as wide as
  // B, although they add up to only 80.
  const line = group(
    'LINE',
    'FORMCOMPOSIT',
    [item('A', 'TEXT', { anchor: '60%' }), item('B', 'TEXT', { anchor: '20%' })],
    { plainLbl: 'Both', requiredInd: 'Y' },
  );
  const even = group('EVEN', 'FORMCOMPOSIT', [item('C', 'TEXT'), item('D', 'TEXT')], {
    hideLabel: 'Y',
  });
  const buttons = buttonRow('BUTTONS', ['FIND']);
  const { manager, view, component } = await openItems([line, even, buttons], { A: 'a' });
  const widthOf = (id: string) => component(id).getWidth();
  expect(widthOf('A') / widthOf('B')).toBeCloseTo(3, 0);
  // Without anchors the fields share the row equally.
  expect(widthOf('C')).toBe(widthOf('D'));
  const labels = [...view.querySelectorAll('label')].filter((label) => label.checkVisibility());
  // The composite's label stands for its fields, whose own labels are not on show. The star comes
  // from requiredInd.
  expect(labels.map(({ textContent }) => textContent)).toEqual(['Both*']);
  // The new label must also become the accessible name of the group, by which it is found here.
  manager.setLabel('LINE', 'Pair');
  await expect.element(page.getByRole('group', { name: 'Pair' })).toBeVisible();

  // A button can have the focus like a field, but has no value.
  manager.focus('FIND');
  expect(document.activeElement).toHaveTextContent('FIND');
  expect((manager.wrapper as unknown as DesktopFormWrapper).getForm()?.getValues()).toEqual({
    A: 'a',
    B: '',
    C: '',
    D: '',
  });
});

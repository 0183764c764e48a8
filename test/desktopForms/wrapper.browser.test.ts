/*
 * Opens forms from server-side builders in the browser and checks what the desktop wrapper makes
 * of them: field order, columns, titles, values and validity. A shared helper gives the market one
 * main form and three spare ones, opens the main one and returns functions that push the spare
 * ones in or hold their definitions back. Most checks read the rendered elements rather than the
 * manager's own records, so they cover the path from definition to page.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/ext_FORM_COMPONENTS';
import { expect, onTestFinished, test } from 'vitest';
import type { DesktopFormWrapper } from '#desktop/forms/wrapper/formWrapper';
import { Panel } from '#desktop/toolkit/panel/panel';
import type { PushedForm } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { FormConfig, FormManager } from '#forms/manager/formManager';
import {
  type FormParts,
  form,
  group,
  type Item,
  item,
  mandatory,
  subForm,
} from '#server/builders/forms';
import { openMarket } from '../market/market';
import { elementOf, newFormId, openForm } from '../suites/forms/stage';

/**
 * The declared type of the wrapper lacks desktop methods such as getFormView, so the cast goes
 * through unknown and the compiler no longer checks it.
 */
const wrapperOf = (manager: FormManager) => manager.wrapper as unknown as DesktopFormWrapper;

/** Opens a form with these items, to which others can be added. */
async function open(items: Item[], parts: FormParts = {}, config: FormConfig = {}) {
  // The market knows the spare forms from the start, but none is shown until it is pushed. Each
  // has a single field, so a field name tells which form stands where: index 0 is FIRST, 1 is
  // SECOND, 2 is LAST.
  const main = form(newFormId(), items, parts);
  const others = ['FIRST', 'SECOND', 'LAST'].map((id) => form(newFormId(), [item(id, 'TEXT')]));
  const market = await openMarket({ forms: [main, ...others] });
  const manager = await openForm({ formId: main.id, ...config });
  // Reads the names in document order, so the result shows where the fields really stand.
  const fieldIds = () =>
    [...elementOf(manager).querySelectorAll('input')].map(({ name }) => name).join(' ');
  // Ends once the manager awaits no form. That state belongs to the manager, so of two pushes
  // under way neither ends before both definitions are in.
  const push = async (at: number, direction?: PushedForm['direction']) => {
    manager.pushForm({ formId: others[at]?.id ?? '', direction });
    await expect.poll(() => manager.awaitsForm).toBe(false);
  };
  /** Holds a form's definition back. The returned function sends it, once it has been requested. */
  const hold = async (at: number) => {
    // Call this before the push, or the definition may already have been sent.
    const request = { FORM_ID: others[at]?.id ?? '' };
    const release = await market.hold(request);
    return () => market.untilRequested(request).then(release);
  };
  return { manager, fieldIds, push, hold };
}

test('added forms keep their order, whichever of them the server sends first', async () => {
  const { fieldIds, push, hold } = await open([item('NAME', 'TEXT')]);
  const [sendFirst, sendSecond] = [await hold(0), await hold(1)];
  // Not awaited yet, because these pushes cannot end while both definitions are held.
  const added = [push(0), push(1)];
  await sendSecond();
  await sendFirst();
  await Promise.all(added);
  expect(fieldIds()).toBe('NAME FIRST SECOND');
});

test('forms that are added come first or last, and can be removed', async () => {
  const { manager, fieldIds, push } = await open([item('NAME', 'TEXT')]);
  await push(0, 'TOP');
  // A later form at the top goes above an earlier one, hence SECOND before FIRST. Without a
  // direction, as for LAST, a form goes to the end.
  await push(1, 'TOP');
  await push(2);
  expect(fieldIds()).toBe('SECOND FIRST NAME LAST');
  // Form ids are generated, so the form is found through its field.
  manager.removeForm(manager.findField('LAST')?.formId ?? '');
  expect(fieldIds()).toBe('SECOND FIRST NAME');
});

test('a form that is added at the top comes below the logo', async () => {
  const { manager, push } = await open([item('NAME', 'TEXT')], { formLogo: 'logo.png' });
  await push(0, 'TOP');
  const shown = [...elementOf(manager).querySelectorAll('img, input')];
  expect(shown.map(({ localName }) => localName)).toEqual(['img', 'input', 'input']);
  expect(shown[1]).toHaveAttribute('name', 'FIRST');
});

test('a form stands in columns, and one inside it has a title and columns of its own', async () => {
  const inner = form(newFormId(), [item('STREET', 'TEXT'), item('CITY', 'TEXT')], {
    formTitle: 'Address',
    totalColumns: '2',
  });
  const outer = form(newFormId(), [item('NAME', 'TEXT'), subForm(inner)]);
  await openMarket({ forms: [outer, inner] });
  const manager = await openForm({ formId: outer.id });
  const view = elementOf(manager);
  const boxOf = (id: string) =>
    view.querySelector(`[data-item-id="${id}"]`)?.getBoundingClientRect() as DOMRect;
  expect(boxOf('CITY').top).toBe(boxOf('STREET').top);
  // NAME has the full width of the outer form, while CITY has one of two inner columns.
  expect(boxOf('NAME').width).toBeGreaterThan(2 * boxOf('CITY').width);
  // Headings without text drop out here, so just the title of the inner form is left.
  expect([...view.querySelectorAll('h2')].flatMap((one) => one.textContent || [])).toEqual([
    'Address',
  ]);
  const name = view.querySelector('[data-item-id="NAME"]');
  expect([wrapperOf(manager).getFieldDom('NAME'), manager.getFieldDom('NAME')]).toEqual([
    name,
    name,
  ]);
  // The id of a form is not that of a field, and the answer is then an empty string rather than
  // null.
  expect(wrapperOf(manager).getFieldDom(inner.id)).toBe('');
});

test('a form without a panel of its own is announced too, and ends with what holds it', async () => {
  const { manager, fieldIds } = await open(
    [item('NAME', 'TEXT')],
    { labelAlignType: 'left', labelCharCount: '40' },
    { ignoreFormPanel: true, modelData: { NAME: 'Asha' } },
  );
  expect([fieldIds(), manager.findField('NAME')?.getScreenViewData?.()]).toEqual(['NAME', 'Asha']);
  expect(elementOf(manager).querySelector('label')?.offsetWidth).toBe(100);
  // The form has no panel, so the test supplies one. That panel then owns the view, and destroying
  // it has to end the manager too.
  const frame = new Panel({ items: wrapperOf(manager).getFormView(), renderTo: document.body });
  expect(fieldIds()).toBe('NAME');
  frame.destroy();
  expect(manager.hasEnded).toBe(true);
});

test('a panel shows its items, and below them what business code adds', async () => {
  const box = group('BOX', 'PANEL', [item('STREET', 'TEXT')], { plainLbl: 'Address' });
  const listeners = {
    // The microtask puts the registration off until the code that raised the event has run to its
    // end, so the handler comes later than the event itself.
    formbeforeinitialize: (form: FormManager) =>
      queueMicrotask(() =>
        form.registerHandler(VFEC.EXTERNAL_PLUGIN, 'BOX', () => ({
          xtype: 'textfield',
          name: 'OWN',
        })),
      ),
  };
  const { manager, fieldIds } = await open([box, item('CITY', 'TEXT')], {}, { listeners });
  // OWN stands between STREET and CITY, so it was added inside the box and not at the end of the
  // form.
  expect(fieldIds()).toBe('STREET OWN CITY');
  expect(elementOf(manager).querySelector('.infopanel h2')).toHaveTextContent('Address');
});

test('a form is checked also while something else stands in its place', async () => {
  const { manager } = await open([mandatory('NAME', 'TEXT'), mandatory('CITY', 'TEXT')]);
  const frame = new Panel({ items: wrapperOf(manager).getFormView(), renderTo: document.body });
  onTestFinished(() => frame.destroy());
  frame.hide();
  // Both mandatory fields are empty. Hiding the panel around them does not excuse them, but hiding
  // the fields themselves does.
  expect(manager.isFormValid()).toBe(false);
  manager.setVisibleFields(['NAME', 'CITY'], false);
  expect(manager.isFormValid()).toBe(true);
});

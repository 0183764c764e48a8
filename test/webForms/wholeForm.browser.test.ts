/*
 * Opens forms that hold tabs, sub-forms and widgets, and checks what has to work across these
 * borders: validation, visibility by id, loading, export and the registry of text types. An item
 * only refers to its inner form or widget, so the same form or widget is also handed to openItems
 * in its third argument. The imports without names are needed for what they do when loaded.
 */
import { expect, test, vi } from 'vitest';
import { vq } from '#core/root';
import { VFEC } from '#forms/formEvents';
import { type Form, form, group, item, mandatory, subForm } from '#server/builders/forms';
import { column, widget } from '#server/builders/widgets';
import '#web/lists/list/listView';
import '#web/views/form/formView';
import '#web/widgets/widgets';
import { exportedText } from '../suites/forms/exportedText';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

const tabs = (id: string, ...forms: Form[]) =>
  group(
    id,
    'TABPANEL',
    forms.map((one) => subForm(one)),
  );

test('the check of a form goes through all tabs, and brings the first fault to the front', async () => {
  const [name, code, city] = [
    form(newFormId(), [mandatory('NAME', 'TEXT')], { formTitle: 'Name' }),
    form(newFormId(), [item('CODE', 'TEXT')], { formTitle: 'Code' }),
    form(newFormId(), [mandatory('CITY', 'TEXT')], { formTitle: 'City' }),
  ];
  // CITY sits in the second tab of INNER, which itself sits in the second tab of OUTER, so two
  // tabs have to turn before it shows.
  const place = form(newFormId(), [tabs('INNER', code, city)], { formTitle: 'Place' });
  const { manager, field } = await openItems(
    [tabs('OUTER', name, place)],
    { NAME: 'Asha' },
    { forms: [name, code, city, place] },
  );
  // Makes sure that CITY starts hidden, as otherwise the check below would not prove that a tab
  // was turned.
  expect(field('CITY').isShown()).toBe(false);
  // NAME is filled and CODE is optional, so CITY is the first fault, and the check itself has to
  // show it and set its message.
  expect(manager.isFormValid()).toBe(false);
  expect([field('CITY').isShown(), field('CITY').message() !== '']).toEqual([true, true]);
  manager.model.setValue('CITY', 'Pune');
  expect(manager.isFormValid()).toBe(true);
});

test('scripts find a plain sub-form by its own id, and show it by the id of its form', async () => {
  const inner = form(newFormId(), [item('CITY', 'TEXT')]);
  const { manager, field } = await openItems([subForm(inner)], {}, { forms: [inner] });
  expect(document.querySelectorAll(`#${inner.id}_lazzypanel.lazzyformpanel`)).toHaveLength(1);
  // The id given here is that of the inner form; CITY, which is never named, hides and shows with
  // it.
  manager.setVisibleFields([inner.id], false);
  expect(field('CITY').isShown()).toBe(false);
  manager.setVisibleFields([inner.id], true);
  expect(field('CITY').isShown()).toBe(true);
});

test('a widget in a form loads once it shows, and asks the form for parameters', async () => {
  const parcels = widget('PARCELS', 'FORM', {
    view: { TEMPLATE_CONFIG: '&lt;div>&lt;p>{{NO}}&lt;/p>&lt;/div>' },
    records: [{ NO: 'N-01' }],
  });
  // The widget starts hidden, so no request for its data may have been made when the form is open.
  const list = item('LIST', 'WIDGET', { widgetId: parcels.id, visibleInd: 'N' });
  const { manager, market, view } = await openItems([list], {}, { widgets: [parcels] });
  const asked = vi.fn(() => ({ BUYER: '7' }));
  // The handler is registered while the widget is still hidden, in time for its first load. What
  // it returns travels as parameters of the request.
  manager.registerHandler(VFEC.BEFORE_LOAD, 'LIST', asked);
  const request = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: parcels.id };
  expect(await market.requests(request)).toEqual([]);

  manager.setVisibleFields(['LIST'], true);
  // Showing a widget that already shows must not load it again: one request and one call of the
  // handler are expected for both calls.
  manager.setVisibleFields(['LIST'], true);
  await expect.poll(() => view.textContent).toContain('N-01');
  expect(await market.requests({ ...request, BUYER: '7' })).toHaveLength(1);
  expect(asked).toHaveBeenCalledOnce();

  manager.reloadData('LIST');
  // The count includes the first load. The reload must carry BUYER too.
  await market.untilRequested({ ...request, BUYER: '7' }, 2);
});

test("the document of a form holds the rows of its panel's list", async () => {
  const stock = widget('STOCK', 'LIST', {
    records: [{ GOODS: 'Chair' }],
    view: { FLD_COLUMN_LIST: [column('GOODS')] },
  });
  const list = item('LIST', 'WIDGET', { widgetId: stock.id });
  const { manager, view } = await openItems([list], {}, { widgets: [stock] });
  // The rows have to be on the page before the document is made from them.
  await expect.poll(() => view.textContent).toContain('Chair');
  expect(await exportedText(manager)).toContain('Chair');
});

test('the types of texts are one registry, which web pages also get as a list', async () => {
  const registry = Reflect.get(vq.form ?? {}, 'vTypeRegistry');
  // Here the pattern of the whole text comes before that of single characters, and the message
  // last; addToRegistry takes them in another order.
  registry.setVtype('PLATE', /^[A-Z]{2}\d+$/, /[A-Z\d]/, 'No plate');
  registry.setVtype('CHASSIS', /^\d+$/, /\d/, '');
  const names = registry.getVtypes().map(({ name }: { name: string }) => name);
  expect(names).toContain('PLATE');
  expect(names).not.toContain('CHASSIS');

  const { field } = await openItems([item('CAR', 'TEXT', { vType: 'PLATE' })]);
  // Both characters of '12' may be typed, but a plate has to begin with two letters, as 'MH12'
  // does.
  await field('CAR').enter('12');
  expect(field('CAR').message()).toBe('No plate');
  await field('CAR').enter('MH12');
  expect(field('CAR').message()).toBe('');
});

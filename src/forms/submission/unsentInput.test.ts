/*
 * Checks when leaving a form would lose what the user has entered, using the real model, rows and
 * field values. Each case in the table gets a fresh form from openForm, acts on it as the user or
 * as code would, and then asks hasUnsentInput. Entries go through FieldValue, or for a second row
 * through the model, while code sets or loads values in the model directly.
 */
import { expect, it } from 'vitest';
import { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';
import { RepeatedRows } from '../rows/repeatedRows';
import { FormScreenView } from '../screenView/formScreenView';
import { FieldValue } from '../values/fieldValue';
import { hasUnsentInput } from './unsentInput';

/** Opens a form with a city and rows, and returns what its user and its code can do. */
function openForm({ preData = {} as ModelData, waitingFiles = false } = {}) {
  const model = new FormModel({ preData });
  const screenView = new FormScreenView('F');
  const rows = new RepeatedRows({ model, screenView, formId: 'ROWS', initialMultiplicity: '1' });
  const openField = (itemId: string, row: { index?: number; multiFormId?: string } = {}) => {
    const field = {
      ...{ model, address: { itemId, ...row }, hasEnded: false, initialValue: undefined },
      updateScreenViewData() {},
    };
    // Goa is the one value that is refused; undefined means that the field accepts the entry.
    const refusalOf = (value: unknown) => (value === 'Goa' ? 'Not served.' : undefined);
    const markRefusal = (message = '') => message;
    const value = new FieldValue(field, { showGiven() {}, refusalOf, markRefusal });
    value.begin(undefined);
    return { field, value };
  };
  const { value: city, field: cityField } = openField('CITY');
  // This field is bound to row 0 of ROWS, so it can't make entries in rows that are added later.
  const { value: place } = openField('PLACE', { index: 0, multiFormId: 'ROWS' });
  const form = { model, hasWrapperEnded: false, hasWaitingFiles: () => waitingFiles };
  return { model, rows, city, cityField, place, isUnsent: () => hasUnsentInput(form) };
}

type Opened = ReturnType<typeof openForm>;

it.each<[string, boolean, (form: Opened) => void]>([
  ['nothing', false, () => {}],
  ['values of code', false, ({ model }) => model.setValue('CITY', 'Agra')],
  ['data that loads', false, ({ model }) => model.applyModelData({ CITY: 'Agra', TAX: 5 })],
  ['an empty row', false, ({ rows }) => rows.add()],
  ['an entry', true, ({ city }) => city.enter('Agra')],
  ['an entry in a row', true, ({ place }) => place.enter('Agra')],
  [
    'an entry in a row that has moved up',
    true,
    ({ rows, model }) => {
      // The new row has index 1. The entry is made there, and removing row 0 moves it to index 0,
      // where it must still count.
      rows.add();
      model.updateValue('PLACE', 'Agra', false, 1, 'ROWS');
      rows.remove(0, 0);
    },
  ],
  ['an entry that the field refuses', true, ({ city }) => city.enter('Goa')],
  [
    'a refused entry whose field has gone',
    false,
    ({ city, cityField }) => {
      city.enter('Goa');
      // The same refused entry counts in the case above, so only the end of its field makes the
      // difference here.
      cityField.hasEnded = true;
    },
  ],
  [
    'an entry that the user has taken back',
    false,
    ({ city, place }) => {
      for (const value of [city, place]) value.enter('Agra');
      // Neither field had a value at first, so emptying both restores the start, in a row as well
      // as outside.
      for (const value of [city, place]) value.enter('');
    },
  ],
  [
    'an entry that a button of the form has cleared',
    false,
    ({ city, model }) => {
      city.enter('Agra');
      model.updateField('CITY', '');
    },
  ],
  [
    'an entry that was sent',
    false,
    ({ city, model }) => {
      city.enter('Agra');
      // submitForm makes this same call once the server has confirmed a save.
      model.setDataChanged(false);
    },
  ],
  [
    'an entry after the last one was sent',
    true,
    ({ city, model }) => {
      city.enter('Agra');
      model.setDataChanged(false);
      city.enter('Pune');
    },
  ],
])('with %s, the user loses input: %s', (_, isLost, act) => {
  const form = openForm();
  act(form);
  expect(form.isUnsent()).toBe(isLost);
});

it('a stored number that comes back as a text is no input, and a chosen file is', () => {
  // The stored value is the number 5 and the entry is the text '5', so a strict comparison would
  // wrongly report input.
  const form = openForm({ preData: { CITY: 5 } });
  form.city.enter('5');
  expect(form.isUnsent()).toBe(false);
  expect(openForm({ waitingFiles: true }).isUnsent()).toBe(true);
});

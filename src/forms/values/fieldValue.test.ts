/*
 * Runs a `FieldValue` on a real `FormModel`, with steps that only note their calls. The steps and
 * the model's CHANGE event write to one list, `seen`, so its order shows whether an entry was
 * displayed before it was stored. Tests empty the list with `splice(0)` between stages, and may
 * alter `field` or `steps` afterwards, since the value holds the same objects.
 */
import { expect, test, vi } from 'vitest';
import { VFEC } from '../formEvents';
import { FormModel } from '../model/formModel';
import type { ModelData } from '../model/modelData';
import { type EntryRules, FieldValue, type ValueSteps } from './fieldValue';
import { followCurrency } from './numbers/linkedCurrency';

const row = { index: 1, multiFormId: 'LINES' };

/** Makes the value of a field CITY, whose form refuses "Goa", and notes what happens to it. */
function openCity(preData: ModelData = {}, rules?: EntryRules, row = {}) {
  const seen: unknown[] = [];
  const note = (step: string) => (value: unknown) => void seen.push(`${step} ${value}`);
  const model = new FormModel({ preData });
  model.on(VFEC.CHANGE, (_event, _itemId, value) => note('change')(value));
  const steps: ValueSteps = {
    showGiven: note('given'),
    // Two refusals are kept apart: more than six characters fails here, before the form is asked,
    // while "Goa" is short enough to reach `acceptsEntry`.
    refusalOf: (value) => (String(value).length > 6 ? 'Too long.' : undefined),
    acceptsEntry: (value) => value !== 'Goa',
    showEntry: (value, isAccepted) => note(isAccepted ? 'entry' : 'wrong')(value),
    markRefusal: (message = 'Not served.') => message,
  };
  const field = {
    model,
    address: { itemId: 'CITY', ...row },
    hasEnded: false,
    initialValue: undefined as unknown,
    updateScreenViewData: () => {},
  };
  return { seen, model, field, steps, value: new FieldValue(field, steps, rules) };
}

test("the item's own value fills a gap without a change, and linked amounts hear of it", () => {
  const { value, model, field, seen } = openCity({ CITY: '' });
  const heard = vi.fn();
  followCurrency(model, 'CITY', heard);
  expect([value.begin('Pune'), field.initialValue, model.md]).toEqual([
    'Pune',
    'Pune',
    { CITY: 'Pune' },
  ]);
  // The model now has "Pune", so the second item value is ignored and the linked amounts are not
  // told again.
  expect([value.begin('Agra'), model.dataChanged, seen]).toEqual(['Pune', false, []]);
  expect(heard.mock.calls).toEqual([[false]]);
});

test('an entry is shown and then stored, unless the field or the form refuses it', () => {
  const { value, model, seen } = openCity({ CITY: 'Pune' });
  value.enter('Agra');
  value.enter('Agra');
  // The repeated entry is shown again, but storing a value that the model already has raises no
  // CHANGE.
  expect(seen.splice(0)).toEqual(['entry Agra', 'change Agra', 'entry Agra']);
  value.enter('Goa');
  expect([value.refusal, model.md.CITY]).toEqual(['Not served.', 'Agra']);
  value.enter('Bengaluru');
  expect([value.refusal, model.md.CITY, seen.splice(0)]).toEqual(['Too long.', 'Agra', []]);
  // With true, CHANGE is raised although the model already has "Agra". The entry also clears the
  // refusal left by "Bengaluru".
  value.enter('Agra', true);
  expect([value.refusal, seen]).toEqual([undefined, ['entry Agra', 'change Agra']]);
});

test('an old value that is told anew does not mark the form as changed', () => {
  const { value, model, seen } = openCity({ CITY: null });
  // Null and the empty text count as the same value, so the event is raised without a write and
  // the null stays.
  value.enter('', true);
  expect([model.md, model.dataChanged, seen]).toEqual([
    { CITY: null },
    false,
    ['entry ', 'change '],
  ]);
});

test('a binding may store what is wrong, and leave a number a number', () => {
  const rules = { storesRefused: true, keepsNumbers: true };
  const { value, model, seen } = openCity({ CITY: 17 }, rules);
  // The text "17" stands for the stored number 17, so it is shown but not written, and the number
  // keeps its type.
  value.enter('17');
  expect([model.md.CITY, model.dataChanged]).toEqual([17, false]);
  value.enter('Goa');
  expect([model.md.CITY, value.refusal]).toEqual(['Goa', undefined]);
  expect(seen).toEqual(['entry 17', 'wrong Goa', 'change Goa']);
});

test.each([
  [{ tellsOnce: true }, ['change  Agra']],
  [{}, ['change  Agra', 'change Agra']],
])('with %j a handler that corrects its own field hears %j', (rules, expected) => {
  const { value, model, seen } = openCity({}, rules);
  // This handler runs inside the first `store`. With `tellsOnce` the trimmed text is written
  // silently; otherwise it raises a second CHANGE, whose own correction changes nothing more.
  model.on(VFEC.CHANGE, (_event, _itemId, entered) => value.store(String(entered).trim()));
  value.store(' Agra');
  expect([model.md.CITY, seen]).toEqual(['Agra', expected]);
});

test('a handler may close the form while it judges an entry', () => {
  const { value, model, field, steps, seen } = openCity();
  // `enter` must look at `hasEnded` after this call, or it would show and store an entry in a
  // closed form.
  steps.acceptsEntry = () => {
    field.hasEnded = true;
    return true;
  };
  value.enter('Agra');
  expect([model.md, seen]).toEqual([{}, []]);
});

test('a reset brings the first value back, in its own row, and ends a refusal', () => {
  // Index 1 addresses "Pune". "Agra" in the other row must survive both the entry and the reset.
  const { value, model, seen } = openCity({ LINES: { CITY: ['Agra', 'Pune'] } }, {}, row);
  value.begin(undefined);
  value.enter('Surat');
  value.enter('Goa');
  value.reset();
  expect([value.refusal, model.md]).toEqual([undefined, { LINES: { CITY: ['Agra', 'Pune'] } }]);
  expect(seen).toEqual(['entry Surat', 'change Surat', 'given Pune', 'change Pune']);

  const unused = openCity();
  unused.value.begin(undefined);
  // Neither the first value nor the stored one holds anything, so the reset writes nothing and
  // CITY stays out of the data.
  unused.value.reset();
  expect(unused.model.md).toEqual({});
});

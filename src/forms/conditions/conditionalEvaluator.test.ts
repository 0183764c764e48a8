import { afterEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VFEC } from '../formEvents';
import { calls, drawnForm, rowsOf, type Setting, spy, takeCalls } from '../manager/fixtures';

afterEach(() => vi.restoreAllMocks());

/** Reads "A equals x and, B notequals y" as two conditions. */
const conditionsIn = (text: string) =>
  text.split(', ').map((condition) => {
    const [id, op, value, rel] = condition.split(' ');
    return { id, op, value, rel };
  });

const when = (text: string, action = 'show') => ({
  conditions: conditionsIn(text),
  activity: [{ id: 'C', action }],
});

const target = (name: string) => spy(name, 'show hide enable disable clearInvalid');

function formWith(sets: object[], setting: Setting = {}) {
  const jsonConf = JSON.stringify({ formconditions: { ...sets } });
  const definition = { jsonConf, ...setting.definition };
  return drawnForm({ components: { C: target('C') }, ...setting, definition });
}

const both = (rel: string) => `A equals x ${rel}, B equals x ${rel}`;
const switching = [when('A equals x'), when('A notequals x', 'hide')];

// A change with "!" makes the set apply.
it.each([
  ['A equals x', 'A=x! A=y A=x! B=x'],
  ['A isSelected x', 'A=w,x! A=w,y'],
  ['A unknown x', 'A=x A=y!'],
  ['A equals x and', 'A=y A=x! A=y'],
  ['A notequals x or', 'A=x A=y!'],
  [both('and'), 'A=x B=y B=x! A=y'],
  [both('and'), 'A=x A=y B=x A=x!'],
  [both('or'), 'A=x B=y! A=y B=x!'],
  ['A equals x, B equals x', 'A=y B=x!'],
  ['A equals x and, B equals x or', 'A=y B=x!'],
  ['A equals x or, A equals y or', 'A=x A=y'],
])('"%s" follows %s', (conditions, changes) => {
  const form = formWith([when(conditions)]);
  const fired = changes.split(' ').map((change) => {
    const [itemId = '', text = ''] = change.replace('!', '').split('=');
    form.model.updateValue(itemId, text.includes(',') ? text.split(',') : text);
    return `${itemId}=${text}${takeCalls().length > 0 ? '!' : ''}`;
  });
  expect(fired.join(' ')).toBe(changes);
});

it('compares without converting, and hears code as well as the user', () => {
  const form = formWith([when('A equals 1')]);
  form.model.setValue('A', 1);
  expect(calls).toEqual([]);
  form.model.setValue('A', '1');
  expect(calls).toEqual(['C.show()']);
});

it('passes over unknown actions and fields, and goes on after a field that throws', () => {
  const log = vi.spyOn(LOGGER, 'log').mockImplementation(() => {});
  const actions = ['C blink', 'MISSING show', 'C disable', 'BROKEN show'];
  const activity = actions.map((one) => one.split(' ')).map(([id, action]) => ({ id, action }));
  const BROKEN = { show: () => JSON.parse('{') };
  const form = formWith([{ ...when('A equals x'), activity }, when('A equals x', 'enable')], {
    components: { C: target('C'), BROKEN },
  });
  form.model.updateValue('A', 'x');
  expect(calls).toEqual(['C.disable()', 'C.clearInvalid()', 'C.enable()']);
  expect(log).toHaveBeenCalledExactlyOnceWith('Caught exception', expect.any(SyntaxError));
});

it.each(['', '{', 'null', '{"formconditions":{"S":null,"T":{"conditions":[null]}}}'])(
  'a form with the conditions %j comes up without any',
  (jsonConf) => {
    const error = vi.spyOn(LOGGER, 'error');
    const form = formWith([], { definition: { jsonConf } });
    form.model.updateValue('A', 'x');
    expect([form.isInitialized, error.mock.calls]).toEqual([true, []]);
  },
);

it('leaves the change handler in place, and follows the value that it has set', () => {
  const form = formWith(switching);
  form.registerHandler(VFEC.CHANGE, 'A', () => form.model.setValue('A', 'x'));
  form.model.updateValue('A', 'X');
  expect([form.model.getValue('A'), calls.at(-1)]).toEqual(['x', 'C.show()']);
});

it('runs on stored values before business code hears of the form, and for a new tab', () => {
  formWith(switching);
  expect(calls).toEqual([]);
  const form = formWith(switching, {
    modelData: { A: 'x' },
    registerHandlers: (form) =>
      form.registerHandler(VFEC.POST_FORM_RENDERER, () => calls.push('rendered')),
  });
  form.applyConditions();
  expect(calls).toEqual(['C.show()', 'rendered', 'C.show()']);
});

it('a whole load starts over, and tests a value that is gone as empty', () => {
  const form = formWith([...switching, when(both('and'), 'disable')], { modelData: { A: 'x' } });
  takeCalls();
  form.model.setModelData({ B: 'x' });
  expect(calls).toEqual(['C.hide()']);
});

it('a value in a row acts on that row', () => {
  const rows = [{ C: target('first') }, { C: target('second') }, {}];
  const ROWS = { itemId: 'ROWS', itemType: 'FORM', initialMultiplicity: 3 };
  const form = formWith(switching, {
    definition: { children: [{ ...ROWS, children: [{ itemId: 'A', itemType: 'TEXT' }] }] },
    components: { ROWS: rowsOf(...rows), C: target('main') },
    modelData: { ROWS: { A: ['', 'x'] } },
  });
  form.model.updateValue('A', 'y', false, 0, 'ROWS');
  form.model.updateValue('A', 'x', false, 2, 'ROWS');
  expect(calls).toEqual(['second.show()', 'first.hide()', 'main.show()']);
});

/** Draws two rows with the fields A and B. The result "added" stands for a new row. */
function rowsWith(set: object, ROWS: object[] = []) {
  const rows = rowsOf({ C: target('first') }, { C: target('second') });
  const addNext = () => rows.items.push({ C: target('added') });
  const removeAt = (index: number) => [rows.items, ROWS].map((list) => list.splice(index, 1));
  const children = ['A', 'B'].map((itemId) => ({ itemId, itemType: 'TEXT' }));
  return formWith([set], {
    definition: { children: [{ itemId: 'ROWS', itemType: 'MULTI_FORM', children }] },
    components: { ROWS: { ...rows, addNext, removeAt } },
    modelData: { ROWS },
  });
}

// "A1" is the field A of the second row, M stands outside the rows, and "-" removes the first row.
it.each([
  [both('and'), 'A0=x B1=x', []],
  [both('and'), 'A0=x A1=y B0=x', ['first.show()']],
  [both('and'), 'A1=x - B0=x', ['second.show()']],
  [both('and'), 'A0=x - B0=x', []],
  [both('or'), 'A0=x A1=y B1=y B0=y', ['first.show()']],
  ['M equals x and, A equals x and', 'M=x A0=y A1=x', ['second.show()']],
  ['M equals x and, A equals x and', 'A1=x A0=y M=x', ['second.show()']],
])('in rows, "%s" and the changes %s do %j', (conditions, changes, expected) => {
  const form = rowsWith(when(conditions));
  for (const change of changes.split(' ')) {
    const [, itemId, index, value] = /(\w)(\d)?=(\w)/.exec(change) ?? [];
    if (!itemId) form.removeAt(0, 'ROWS');
    else if (index) form.model.updateValue(itemId, value, false, Number(index), 'ROWS');
    else form.model.updateValue(itemId, value);
  }
  expect(calls).toEqual(expected);
});

it('a row that code adds for stored values follows them, and the others stay as they are', () => {
  const form = rowsWith(when('A equals x'), [{ A: 'x' }, {}, { A: 'x' }]);
  form.addNext('ROWS');
  expect(calls).toEqual(['first.show()', 'added.show()']);
});

it('reads a designed form that is a record and no text, and leaves that record as it is', () => {
  const jsonConf = { formconditions: { S: when('A equals x') } };
  const formMetaData = { formId: 'F', jsonConf };
  formWith([], { formMetaData, modelData: { A: 'x' } });
  expect([calls, formMetaData]).toEqual([['C.show()'], { formId: 'F', jsonConf }]);
});

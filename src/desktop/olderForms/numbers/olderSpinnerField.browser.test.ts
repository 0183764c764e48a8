/*
 * Checks number and spinner fields inside a real fluid form in the browser. The first test follows
 * one spinner through leaving, stepping and direct calls of its validator, so each expectation
 * builds on the state before it. The second measures where the form places its fields.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { FluidFormPanel } from '../fluidForm/fluidFormPanel';
import { OlderNumberField } from './olderNumberField';
import { OlderSpinnerField } from './olderSpinnerField';

VRB.addBundle('deal', { LBL_COUNT: 'Count', LBL_SIZE: 'Size' });

afterEach(() => document.body.replaceChildren());

test.each([{ required: true }, { conditional: true }])(
  'a spinner with %j asks for a number on leaving, until a step gives one',
  async (demand) => {
    const field = new OlderSpinnerField({ id: 'COUNT', validationType: 'numeric', ...demand });
    new FluidFormPanel({ bundleKey: 'deal', items: [field], renderTo: document.body });
    // A letter is no numeric character and a lone minus is no number, so leaving the field counts
    // as leaving it without a value.
    await userEvent.type(page.getByLabelText('Count'), '-a');
    field.input.blur();
    expect(field.getMessage()).toBe('Count is required.');
    await userEvent.click(page.getByRole('button', { name: 'Increase' }));
    // The step starts from no number and gives "1", takes the message away and leaves the focus in
    // the field.
    expect([field.getValue(), field.getMessage(), field.hasFocus]).toEqual(['1', '', true]);
    field.spinnerMandatoryValidator('');
    expect(field.getMessage()).toBe('Count is required.');
    field.spinnerMandatoryValidator('1');
    expect(field.getMessage()).toBe('');
  },
);

test('fields of a fluid form share a row, with gaps, until the row ends', () => {
  const draw = (id: string) => new OlderNumberField({ id, width: 175 });
  const [first, second, third] = [draw('COUNT'), draw('SIZE'), draw('MORE')];
  const items = [first, '-', second, '|', third] as OlderNumberField[];
  new FluidFormPanel({ bundleKey: 'deal', items, width: 1200, renderTo: document.body });
  const [one, two, three] = [first, second, third].map(({ element }) =>
    element.getBoundingClientRect(),
  );
  const distance = (two?.left ?? 0) - (one?.left ?? 0);
  expect([two?.top, three?.left]).toEqual([one?.top, one?.left]);
  // The bound is 2 * 295 = 590 pixels, far beyond the width of 175 that the first field is given.
  expect(distance).toBeGreaterThan(2 * 295);
  expect(three?.top).toBeGreaterThan(one?.bottom ?? 0);
});

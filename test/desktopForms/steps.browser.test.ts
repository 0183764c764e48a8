/*
 * Checks the fields whose value is stepped, dragged or picked: spinner, slider and colour, and
 * lastly an item that the desktop does not draw. The tests compare three things that may differ:
 * what the input shows, what the model stores and which changes are reported. A value that was
 * stored beforehand keeps its form until something changes it.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { SliderField } from '#desktop/fields/slider/sliderField';
import type { SpinnerField } from '#desktop/fields/spinner/spinnerField';
import { item } from '#server/builders/forms';
import { openItems } from './openItems';

test('a spinner stores each step, and has decimals once code has set them', async () => {
  const { manager, modelData, component, field, inputOf, changes } = await openItems(
    [item('COUNT', 'SPINNER', { maxValue: '1001', requiredInd: 'Y' }), item('SHARE', 'SPINNER')],
    { COUNT: '999', SHARE: '1.5' },
  );
  const changed = changes();
  const up = page.getByRole('button', { name: 'Increase' }).first();
  // From 999 the first two clicks give 1000 and 1001. The third would pass the maximum, so it
  // changes nothing and reports nothing.
  for (let step = 0; step < 3; step++) await userEvent.click(up);
  expect(changed.mock.calls).toEqual([
    ['COUNT', '1000'],
    ['COUNT', '1001'],
  ]);
  inputOf('COUNT').blur();
  // Leaving the field adds the thousands separator to the input, while the model keeps the plain
  // digits.
  expect([inputOf('COUNT').value, modelData.COUNT]).toEqual(['1,001', '1001']);
  await field('COUNT').enter('1002');
  // A value over the maximum is stored all the same. The message marks it as a fault, so validity
  // cannot be judged from the model alone.
  expect([field('COUNT').message(), modelData.COUNT]).toEqual(['Enter 1001 or less.', '1002']);
  inputOf('COUNT').focus();
  // One key press is enough to take the old message away, before the new text is checked.
  await userEvent.keyboard('5');
  expect(field('COUNT').message()).toBe('');
  await field('COUNT').enter('');
  expect(field('COUNT').message()).toContain('required');

  component('COUNT').setValue('2.5', true);
  expect([modelData.COUNT, component('COUNT').validate()]).toEqual(['2.5', true]);

  // A stored fraction stays until the user changes it.
  inputOf('SHARE').focus();
  // Focus and blur without typing must not round or rewrite 1.5.
  inputOf('SHARE').blur();
  expect([inputOf('SHARE').value, modelData.SHARE]).toEqual(['1.5', '1.5']);
  // A precision given as text works, so 1.5 is shown as 1.500. The text "x" is no number and
  // leaves the 3 in place.
  manager.setDecimalPrecision('SHARE', '3');
  manager.setDecimalPrecision('SHARE', 'x');
  expect(inputOf('SHARE').value).toBe('1.500');
  // Once the field refuses decimals, a new precision is ignored, so it stays at 3 and does not
  // become 1.
  component<SpinnerField>('SHARE').takesDecimals = false;
  manager.setDecimalPrecision('SHARE', 1);
  expect(component<SpinnerField>('SHARE').decimalPrecision).toBe(3);
});

test('a slider has a thumb for each value, and stores nothing that nobody has chosen', async () => {
  const { manager, modelData, component } = await openItems(
    [
      item('RANGE', 'SLIDER_FIELD', { maxLength: '50' }),
      item('DAYS', 'SLIDER_FIELD', { maxValue: '90' }),
    ],
    { RANGE: '10,40' },
  );
  const positions = (id: string) => component<SliderField>(id).getValues();
  // DAYS has no stored value, so its thumb stands at 0. That 0 is only a position, and the model
  // below has no entry for DAYS.
  expect([positions('RANGE'), positions('DAYS')]).toEqual([[10, 40], [0]]);
  manager.setMaxValue('DAYS', 120);
  expect([manager.isFormValid(), modelData]).toEqual([true, { RANGE: '10,40' }]);
  // The 150 is cut to the maximum of 120. The thumbs keep the order given and are not sorted, so
  // 20 stays last.
  manager.model.setValue('DAYS', '5,150,20');
  expect(positions('DAYS')).toEqual([5, 120, 20]);
  // New thumbs replace the three old ones and stand at both ends, 0 and 120. Unlike the first
  // thumb, their positions are stored.
  manager.createSliderThumbs('DAYS', 2);
  expect([positions('DAYS'), modelData.DAYS]).toEqual([[0, 120], '0,120']);
  // Lowering the maximum below a chosen value moves that thumb, 40 to 30, and stores the result.
  manager.setMaxValue('RANGE', 30);
  expect(modelData.RANGE).toBe('10,30');
  manager.clearValues(['RANGE']);
  expect(modelData.RANGE).toBe('');
});

test('a colour is typed or picked, and stored without "#"', async () => {
  const { modelData, field, inputOf, component } = await openItems(
    [item('COLOUR', 'COLOR_FIELD'), item('NAME', 'TEXT')],
    { COLOUR: '#14508C' },
  );
  // The input drops the "#" at once, but the stored value keeps it until the colour is changed.
  expect([inputOf('COLOUR').value, modelData.COLOUR]).toEqual(['14508C', '#14508C']);
  await field('COLOUR').enter('abcd');
  expect(component('COLOUR').validate()).toBe(false);
  // Three digits are doubled to six, so 0a8 becomes 00AA88, in capitals and without the "#".
  await field('COLOUR').enter('#0a8');
  expect([inputOf('COLOUR').value, modelData.COLOUR]).toEqual(['00AA88', '00AA88']);

  inputOf('COLOUR').focus();
  const close = page.getByRole('button', { name: 'Close' });
  await expect.element(close).toBeVisible();
  // The arrow key moves the hue slider. The resulting colour is not fixed here, just that it has
  // six digits and differs from 00AA88.
  document.querySelector<HTMLElement>('#clr-hue-slider')?.focus();
  await userEvent.keyboard('{ArrowRight}');
  await userEvent.click(close);
  await expect.element(close).not.toBeInTheDocument();
  expect(modelData.COLOUR).toMatch(/^[\dA-F]{6}$/);
  expect(modelData.COLOUR).not.toBe('00AA88');
  expect(inputOf('COLOUR').value).toBe(modelData.COLOUR);

  // The tab key skips the picker, and an arrow key enters it.
  inputOf('NAME').focus();
  await userEvent.tab({ shift: true });
  await expect.element(close).toBeVisible();
  await userEvent.tab();
  await expect.element(close).not.toBeInTheDocument();
  expect(document.activeElement).toBe(inputOf('NAME'));
  await userEvent.tab({ shift: true });
  await expect.element(close).toBeVisible();
  await userEvent.keyboard('{ArrowDown}');
  // The focus reaches the picker after a delay, so it is polled.
  await expect.poll(() => document.activeElement?.closest('#clr-picker')).not.toBeNull();
  await userEvent.keyboard('{Escape}');
  expect(document.activeElement).toBe(inputOf('COLOUR'));
});

test.each([
  [false, ''],
  [true, '<b>Ready</b>Component is currently not supported'],
])(
  'with a preview %s, an item that only other bindings draw reads %j',
  async (previewMode, text) => {
    const { view, manager } = await openItems(
      [item('READY', 'TOGGLE', { plainLbl: '<b>Ready</b>' })],
      { READY: 'Y' },
      { previewMode },
    );
    // The tags appear in textContent, which shows that the label was put in as text and not as
    // markup.
    expect(view.querySelector('[data-item-id="READY"]')?.textContent).toBe(text);
    expect([manager.isFormValid(), manager.getModelData()]).toEqual([true, { READY: 'Y' }]);
  },
);

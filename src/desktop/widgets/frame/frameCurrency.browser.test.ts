/*
 * Checks which text and which fault the currency selector in a title bar shows, and how a choice
 * reaches the header of the widget. Before each test the shared preferences get a rate card with
 * rupee and dollar, and INR as the usual currency; afterwards they are emptied.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import { createWidget, drawFrame } from './frameFixture';

/**
 * Each fault text becomes its own key, so a test can tell which fault is shown.
 */
const faults = ['CURRENCY_SELECT', 'CURRENCY_INVALID', 'NO_CURR_CONVERSION'];

beforeEach(() => {
  VRB.addBundle(VRB.getFWBundleKey(), {
    ...Object.fromEntries(faults.map((key) => [key, key])),
    Default_CC: 'Usual: ',
  });
  preferences.setRateCard('DAY');
  preferences.setRatecardCurrencies(['INR,Rupee', 'USD,Dollar']);
  preferences.setEquivalentCurrency('INR');
});

afterEach(() => {
  preferences.setRateCard('');
  preferences.setRatecardCurrencies([]);
  preferences.setEquivalentCurrency('');
});

/**
 * Runs the step at once, as if the user had agreed to lose what was entered.
 */
const replaceRecords = (step: () => void) => step();

const inputOf = (element: HTMLElement) => element.querySelector<HTMLInputElement>('header input');

// Each case gives a title, a preparation, the currency, the text shown and the fault, if any. The
// empty currency is known, since the first row has an empty key. The rate card 'null' counts as
// missing, whatever its case.
test.each<[string, () => void, string | undefined, string, string?]>([
  ['a known one', () => {}, 'USD', 'Dollar'],
  ['none of its own', () => {}, '', 'Usual: INR'],
  ['one without a rate', () => {}, 'EUR', '', 'CURRENCY_INVALID'],
  [
    'the usual one, without a rate',
    () => preferences.setEquivalentCurrency('EUR'),
    '',
    'Usual: EUR',
    'NO_CURR_CONVERSION',
  ],
  [
    'any, without a rate card',
    () => preferences.setRateCard('null'),
    undefined,
    '',
    'CURRENCY_SELECT',
  ],
])('a view whose currency is %s', (_, prepare, currency, text, fault) => {
  // Has to come first, because the rows of the selector are read once, when it is made.
  prepare();
  const { frame } = drawFrame();
  frame.setCurrency(currency);
  frame.showCurrencyInd(true);
  const input = inputOf(frame.element);
  expect([input?.value, input?.checkVisibility()]).toEqual([text, true]);
  expect(input?.ariaInvalid).toBe(fault ? 'true' : null);
  if (fault) expect(frame.element.textContent).toContain(fault);
  frame.showCurrencyInd(false);
  expect(input?.checkVisibility()).toBe(false);
});

test('the mark of an unknown currency goes with the next view, or with a choice by key', async () => {
  const onCurrChange = vi.fn();
  const { frame } = drawFrame({}, createWidget({ mvh: { onCurrChange, replaceRecords } as never }));
  frame.showCurrencyInd(true);
  const input = inputOf(frame.element);
  frame.setCurrency('EUR');
  frame.setCurrency('USD');
  expect([input?.value, input?.ariaInvalid]).toEqual(['Dollar', null]);
  frame.setCurrency('EUR');
  input?.focus();
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect([input?.value, input?.ariaInvalid]).toEqual(['Usual: INR', null]);
  // Just the choice by key is reported, with the empty key of the first row. The calls of
  // setCurrency are not.
  expect(onCurrChange.mock.calls).toEqual([['']]);
});

test('the header of the widget applies what the user chooses', () => {
  const onCurrChange = vi.fn();
  const { frame } = drawFrame({}, createWidget({ mvh: { onCurrChange, replaceRecords } as never }));
  const selector = frame.getCcySelectorComp();
  selector.setValue('USD');
  selector.fireEvent('select', selector);
  expect(onCurrChange).toHaveBeenCalledExactlyOnceWith('USD');
  // The selector was fetched directly and not through setCurrency, so the frame doesn't own it and
  // wouldn't destroy it.
  selector.destroy();
  const { frame: plain } = drawFrame({ WGT_HEADER_IND: 'N' });
  plain.setCurrency('USD');
  expect(inputOf(plain.element)).toBeNull();
});

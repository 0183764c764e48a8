import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { VFEC } from '#forms/formEvents';
import { form, item } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import { elementOf, newFormId, openForm } from './stage';

interface CalendarDriver {
  /** Finds the control that opens the calendar of a date field. */
  opener: string;
  nextMonth: string;
}

/** The phone, the touch screens and the web pages have the same calendar. */
export const sharedCalendar: CalendarDriver = {
  opener: '[data-item-id="DAY"] input',
  nextMonth: '.vq-date-picker [data-action="next"]',
};

/** Declares which controls of a form take several taps. The others hear only the first one of a hasty user. */
export function describeTaps(binding: string, { opener, nextMonth }: CalendarDriver): void {
  test(`in forms of the ${binding} binding, steps, months and the form's own buttons take both taps`, async () => {
    const formId = newFormId();
    const items = [
      item('BOXES', 'SPINNER', { minValue: '0', maxValue: '9' }),
      item('COUNT', 'BUTTON', { plainLbl: 'Count' }),
      item('DAY', 'DATE'),
    ];
    await openMarket({ forms: [form(formId, items)] });
    const modelData = { BOXES: '1', DAY: '15/01/2026' };
    const manager = await openForm({ formId, modelData });
    let count = 0;
    manager.registerHandler(VFEC.CLICK, 'COUNT', () => {
      count += 1;
    });
    const button = (name: RegExp) =>
      page.elementLocator(elementOf(manager)).getByRole('button', { name });
    const find = (selector: string) =>
      expect.poll(() => document.querySelector(selector)).not.toBeNull();

    await button(/^(Increase|up)\b/).dblClick();
    await button(/^Count$/).dblClick();
    await expect.poll(() => [modelData.BOXES, count]).toEqual(['3', 2]);

    const at = (selector: string) =>
      page.elementLocator(document.querySelector(selector) as Element);
    await find(opener);
    await at(opener).click();
    await find(nextMonth);
    await at(nextMonth).dblClick();
    const calendar = () => document.querySelector('.vq-date-picker')?.textContent;
    await expect.poll(calendar).toMatch(/Mar/);
  });
}

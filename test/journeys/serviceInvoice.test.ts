/*
 * Checks that a field with the focus stays in sight on the form of an invoice, for a service on a
 * small window and for goods on a wide one. Each test opens the form and has coveredFields run in
 * the page, which gives the focus to one field after another and returns the names of those that
 * are covered. An empty list is the result that both tests expect.
 */
import { expect, it, onTestFinished } from 'vitest';
import { diariesOf } from '#server/features/services/state';
import { cleaning, february } from '#server/features/services/testMarket';
import { openServices } from './serviceStage';

/** Runs in the page. Returns the names of the fields that stay under the head or the line with the total. */
function coveredFields(): string[] {
  const total = document.querySelector(
    '.vq-formlayout-SERVICE_TOTAL_AMOUNT_DUE, .vq-formlayout-TOTAL_PRODUCT_QNTY',
  ) as HTMLElement;
  const head = document.querySelector('#HEADER_DIV') as HTMLElement;
  const fields = document.querySelectorAll<HTMLInputElement>('#CONTENT_DIV :is(input, select)');
  // The field gives up the focus first, since focus() on a field that has it already would not
  // scroll. With a field from 400 to 430 and a total from 420 to 480, 430 > 420 and 400 < 480, so
  // it counts as covered.
  const isCovered = (field: HTMLInputElement, top: number) => {
    field.blur();
    scrollTo(0, top);
    field.focus();
    const [shown, line, bar] = [field, total, head].map((one) => one.getBoundingClientRect());
    if (!shown || !line || !bar) return true;
    return (shown.bottom > line.top && shown.top < line.bottom) || shown.top < bar.bottom;
  };
  return [...fields]
    .filter((field) => field.checkVisibility() && !field.disabled && !total.contains(field))
    .filter((field) => {
      // The place of the field in the whole page, whatever the scroll position. Scrolling there
      // puts the field at the upper edge, where the head could hide it; scrolling to 0 tries the
      // lower edge for fields further down.
      const top = field.getBoundingClientRect().top + scrollY;
      return isCovered(field, 0) || isCovered(field, top);
    })
    .map(({ name }) => name);
}

it('neither the total of a service invoice nor the head of the page covers the field with the focus, also above a keyboard', async () => {
  const stage = await openServices({ browser: { viewport: { width: 360, height: 480 } } });
  onTestFinished(stage.close);
  const { page, server, field, button, atRest } = stage;
  // The weeks are changed on the server before the contract is opened, so that the page finds a
  // month that can be invoiced.
  for (const week of diariesOf(server.marketplace).findMonth(february)?.month.weeks ?? []) {
    week.status = 'CONSIGNEE_APPROVED';
  }
  await stage.showOffering('Services');
  await stage.openContract(cleaning.contract_number);
  await button('Invoice Details').first().tap();
  await button('Generate').tap();
  await field('Invoice_NO').waitFor();
  await atRest();
  expect(await page.evaluate(coveredFields)).toEqual([]);
});

it('in the office, neither the total of an invoice for goods nor the head covers the field with the focus', async () => {
  const browser = { viewport: { width: 1280, height: 720 } };
  const stage = await openServices({ userName: 'office1', browser });
  onTestFinished(stage.close);
  const { page, field, atRest } = stage;
  await stage.showOffering('Goods');
  await stage.openContract('CN-2026-0002');
  await page.getByRole('button', { name: 'Generate' }).first().click();
  await field('INVOICE_NO').waitFor();
  await atRest();
  expect(await page.evaluate(coveredFields)).toEqual([]);
});

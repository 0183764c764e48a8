import { expect, it, onTestFinished } from 'vitest';
import { diariesOf } from '#server/features/services/state';
import { cleaning, february } from '#server/features/services/testMarket';
import { openServices } from './serviceStage';

/** Runs in the page. Returns the names of the fields that stay under the line with the total when they get the focus. */
function coveredFields(): string[] {
  const total = document.querySelector('.vq-formlayout-SERVICE_TOTAL_AMOUNT_DUE') as HTMLElement;
  const fields = document.querySelectorAll<HTMLInputElement>('#CONTENT_DIV :is(input, select)');
  const isCovered = (field: HTMLInputElement) => {
    scrollTo(0, 0);
    field.focus();
    const [shown, line] = [field, total].map((one) => one.getBoundingClientRect());
    return shown && line && shown.bottom > line.top && shown.top < line.bottom;
  };
  return [...fields]
    .filter((field) => field.checkVisibility() && !field.disabled && !total.contains(field))
    .filter(isCovered)
    .map(({ name }) => name);
}

it('the total of a service invoice covers no field with the focus, also above a keyboard', async () => {
  const stage = await openServices({ browser: { viewport: { width: 360, height: 480 } } });
  onTestFinished(stage.close);
  const { page, server, field, button, atRest } = stage;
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

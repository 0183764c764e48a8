import { afterEach, expect, it } from 'vitest';
import { openClient } from '#server/testClient';
import { type App, openApp } from './app';
import { openForms, press as pressIn, tabs, users } from './unsentForms/openForms';

let app: App;
afterEach(() => app.close());

it('the wizard of the sample goes on only from a valid step, which keeps its values', async () => {
  app = await openApp({});
  const { page } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS');
  await page.getByRole('tab', { name: 'Steps' }).click();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const step = () => page.locator('.vq-wizard__steps .active').innerText();
  const name = page.locator('[name="WAREHOUSE_NAME"]');
  await press('Next');
  expect([await step(), await name.getAttribute('aria-invalid')]).toEqual(['Place', 'true']);

  await name.fill('North yard');
  await page.locator('[name="STATE"]').selectOption({ index: 1 });
  await page.locator('[name="POSTCODE"]').fill('411001');
  await press('Next');
  expect(await step()).toBe('Space');
  await press('Previous');
  expect(await name.inputValue()).toBe('North yard');
});

it.each(users)('%s finds the saved terms again, with the tab that they need', async (user) => {
  const { page, server, question, open } = await openForms(user);
  const terms = { CARRIER: 'BUYER', GIVES_WARRANTY: 'Y', PAYMENT_DAYS: '33', WARRANTY_MONTHS: '2' };
  await openClient(server, user).send('SAVE_TERMS / FORM_EXAMPLES', {
    JSON_DATA: JSON.stringify(terms),
  });
  await open('Steps');
  await pressIn(tabs, 'Payment')(page);
  expect(await page.locator('[name="PAYMENT_DAYS"]').inputValue()).toBe('33');
  await pressIn(tabs, 'Warranty')(page);
  const months = page.locator('[name="WARRANTY_MONTHS"]');
  await months.waitFor();
  expect(await months.inputValue()).toBe('2');
  await open('Rows');
  expect(await question.count()).toBe(0);
});

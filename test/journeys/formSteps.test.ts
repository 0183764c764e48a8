import { afterEach, expect, it } from 'vitest';
import { type App, openApp } from './app';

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

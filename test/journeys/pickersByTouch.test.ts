/*
 * Opens forms in a browser with touch and a mobile layout, to see how dates and sliders are filled
 * in and which libraries the built app loads for them. The opening helper notes the paths that the
 * page requests and looks the scripts up in the build, so a test gets the app together with the
 * libraries found. The last test checks the computed style of a date on a mirrored page.
 */
import { expect, it, onTestFinished } from 'vitest';
import { type Item, item } from '#server/builders/forms';
import { appFolders } from '../../vite.config';
import { openApp } from './app';
import { builtFiles } from './builtFiles';
import { formScreen } from './formScreen';

const { sourcesOf } = builtFiles(appFolders);

async function openForm(items: Item[], userName?: string) {
  const app = await openApp(formScreen(items), { hasTouch: true, isMobile: true });
  onTestFinished(app.close);
  const asked: string[] = [];
  // Listens before the app starts, so that the scripts of the first load count as well. The
  // leading slash is cut off: /a/b.js is noted as a/b.js.
  app.page.on('request', (request) => asked.push(new URL(request.url()).pathname.slice(1)));
  await app.startAtHome({}, '#WORKSPACE_ID=WS1', userName);
  await app.page.locator('.vq-form__group').first().waitFor();
  await app.atRest();
  const sources = sourcesOf(asked.filter((file) => file.endsWith('.js'))).join();
  return {
    ...app,
    libraries: ['air-datepicker', 'nouislider'].filter((name) => sources.includes(name)),
  };
}

it('a form without a date or a slider loads neither library', async () => {
  expect((await openForm([item('PRICE', 'AMOUNT')])).libraries).toEqual([]);
});

it('a finger picks a day, types another, and sets a slider', async () => {
  const { page, errors, libraries } = await openForm([
    item('DAY', 'DATE', { value: '10/03/2026' }),
    item('DAYS', 'SLIDER_FIELD', { maxValue: '10' }),
  ]);
  expect(libraries).toEqual(['air-datepicker', 'nouislider']);
  const input = page.locator('[name="DAY"]');
  await page.getByRole('button', { name: 'Calendar' }).tap();
  // The field holds 10 March 2026, so one step forward brings up April. The calendar marks its
  // days with the month first, while the field shows the day first.
  await page.locator('[data-action="next"]').tap();
  await page.locator('[data-day="04/15/2026"]').tap();
  // The browser raises the click after the touch, and the tap only waits for the touch.
  await expect.poll(() => input.inputValue()).toBe('15/04/2026');

  await input.tap();
  await page.locator('.vq-date-picker').waitFor();
  // Typed text is read with the day first and filled up with zeros, so 1/5/2026 becomes
  // 01/05/2026, the first of May.
  await input.fill('1/5/2026');
  await input.press('Enter');
  await input.blur();
  expect(await input.inputValue()).toBe('01/05/2026');

  // A tap lands in the middle of the element, which is 5 on a slider that goes up to 10.
  await page.locator('.noUi-base').tap();
  await expect.poll(() => page.locator('.noUi-tooltip').innerText()).toBe('5');
  expect(errors).toEqual([]);
});

// The build turns `:dir(rtl)` into a list of languages, which a mirrored page in English does not match.
it('the built styles mirror a date, which still reads from the left', async () => {
  const { page } = await openForm([item('DAY', 'DATE')], 'rtl1');
  const look = await page.locator('[name="DAY"]').evaluate((input) => {
    const { direction, textAlign, paddingLeft } = getComputedStyle(input);
    return [direction, textAlign, paddingLeft];
  });
  expect(look).toEqual(['ltr', 'right', '44px']);
});

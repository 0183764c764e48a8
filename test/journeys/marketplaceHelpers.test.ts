/*
 * These tests check in a running app that the marketplace's shared operations, its form builder
 * and its template helpers work as screens and server scripts use them. One app is opened for the
 * whole file and waits at home until the shared objects exist, so the first test and the template
 * rows run on the same page. The form test opens an app for each user instead, since it needs its
 * own sign-on and its own record of errors.
 */
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { type App, openApp } from './app';

let app: App;

beforeAll(async () => {
  app = await openApp();
  await app.startAtHome();
  await app.page.waitForFunction(() => 'zav' in globalThis && 'util' in zav);
  await app.page.evaluate(() => {
    // The currency list gains three decimals for KWD, which the row that expects "KWD 1.234"
    // relies on. Without such a list the entry goes into a throwaway object and the setup doesn't
    // fail.
    Object.assign(vq.globalcurrency?.metadata?.getCurrDecimalPlaceList() ?? {}, { KWD: '3' });
  });
});

afterAll(() => app.close());

it('screens find the shared operations, and keep values for the session', async () => {
  const result = await app.page.evaluate(() => {
    // The value is read back in two ways: through getGlobal, and straight from the session storage
    // under the name with the prefix "zav_".
    zav.util.setGlobal('wfStage', '3');
    const filters = [
      { FILTER_FIELD: 'a', FILTER_CONSTRAINT: 'contains', FILTER_VALUE: 'x' },
      { FILTER_FIELD: 'b', FILTER_CONSTRAINT: 'in', FILTER_VALUE: ['1', '2'] },
    ];
    return {
      stored: sessionStorage.getItem('zav_wfStage'),
      stage: zav.util.getGlobal('wfStage'),
      request: zav.util.applyDynamicFilter({}, filters),
      charge: zav.util.getCharge(2500),
    };
  });
  expect(result).toEqual({
    stored: '3',
    stage: '3',
    request: {
      IS_FILTER_FORM: true,
      COLUMN_COUNT: 2,
      FILTER1_FIELD: 'a',
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: 'x',
      FILTER2_FIELD: 'b',
      FILTER2_CONSTRAINT: 'in',
      JSON_FILTER_DATA2: '{"FILTER2_VALUE_TXT":["1","2"]}',
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_FILTER_DATA2',
    },
    charge: { percentage: '1%', value: 25 },
  });
});

it.each(['seller1', 'desk1', 'touch1', 'web1'])(
  'on any screen of %s, server scripts can build a form',
  async (userName) => {
    const { page, errors, startAtHome, close } = await openApp();
    // Registered before the first step that can fail, so the app is closed even if the start times
    // out.
    onTestFinished(close);
    await startAtHome({}, '', userName);
    await page.waitForFunction('globalThis.vq?.dfm?.controller');
    // The form is built inside a dialog that the test adds itself, so the field can be found there
    // whatever the screen shows. The builder is used in the callback because its modules have to
    // be loaded first.
    await page.evaluate(`
      const builder = new vq.dfm.controller();
      const survey = document.createElement('dialog');
      document.body.append(survey);
      survey.show();
      WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getMergedArray(['FORM_CONTAINER']), () => {
        builder.initializeFM({});
        builder.addItem('TEXT', { itemId: 'CITY', plainLbl: 'City' });
        builder.drawFM({ containerId: survey });
      });`);
    await page.getByRole('dialog').getByRole('textbox', { name: 'City' }).fill('Pune');
    expect(errors).toEqual([]);
  },
);

/**
 * Of the 48 hours in the template, 30 have passed and 18 remain.
 */
const thirtyHoursAgo = () => new Date(Date.now() - 30 * 3_600_000).toISOString();

// In the ifCond row "10" would come before "9" as text, so "n" proves that numbers are compared.
// In the formatAmount row 250000 is divided by 100000, which gives 2.5L.
it.each([
  ['{{amount v "INR"}}', '1234.5', '₹ 1,234.50'],
  ['{{amount v "KWD"}}', '1.234', 'KWD 1.234'],
  ['{{getExpireDurationClass v "48 HOUR"}}', thirtyHoursAgo(), 'low-alert-duration'],
  ['{{#ucFirst v}}{{/ucFirst}}', '<B>LAMP', '<b>lamp'],
  ['{{#ifCond "10" "<" "9"}}y{{else}}n{{/ifCond}}', '', 'n'],
  ['{{x "v * 2 > 9"}}', 5, 'true'],
  ['{{x "alert(1)"}}', 5, ''],
  ['{{getValueForKey "userName"}}', '', 'Asha'],
  ['{{formatAmount v}}', '250000', '2.5L'],
  ['{{#isSlotIdRequired v}}y{{else}}n{{/isSlotIdRequired}}', 'S1', 'y'],
])('%s of %j reads "%s"', async (template, v, text) => {
  // The read is repeated by the poll, because the text stays empty until the template has called
  // back.
  const read = () =>
    app.page.evaluate(
      ([template, data]) => {
        // Reading the text of a real element shows what a user would see. If the helper left "<b>"
        // unescaped, it would become a tag and the text would be just "lamp".
        const host = document.createElement('p');
        vq.templateManager.createTemplate(template, data).getTemplate((markup) => {
          host.innerHTML = markup;
        });
        return host.textContent;
      },
      [template, { v }] as const,
    );
  await expect.poll(read).toBe(text);
});

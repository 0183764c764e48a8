/*
 * Replaces a text in the server's answers with a word of 200 letters, and checks that the page, in
 * which it must first be visible, doesn't grow wider than its window.
 */
import { expect, it, onTestFinished } from 'vitest';
import { phoneDriver } from '../suites/phone/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';

it.each([
  ['seller1', phoneDriver, 'WIDGETS_WS', 'Water coolers'],
  ['admin1', phoneDriver, 'INCIDENT_SAMPLES_WS', 'An incident names'],
  ['web1', webDriver, 'SUPPLIERS_WS', 'Suppliers deliver'],
])('a word without an end does not widen the page of %s', async (user, driver, workspace, text) => {
  const word = 'W'.repeat(200);
  const editAnswer = (answer: string) => answer.replaceAll(text, word);
  const app = await openApp({ editAnswer }, driver.device);
  onTestFinished(app.close);
  const { page, startAtHome, atRest } = app;
  await startAtHome({}, `#WORKSPACE_ID=${workspace}`, user);
  await page.locator('p:visible', { hasText: word }).first().waitFor();
  await atRest();
  const widths = await page
    .locator('html')
    .evaluate(({ scrollWidth, clientWidth }) => [scrollWidth, clientWidth]);
  // An element whose content overflows sideways has a scroll width above its client width.
  expect(widths[0]).toBe(widths[1]);
});

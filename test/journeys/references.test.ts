/*
 * Visits each workspace of several accounts with the driver for their kind of screen, while the
 * server writes character references into its data, and collects texts that still show such
 * references or stray script values. findRawTexts does the search inside the page. The findings
 * are gathered by workspace and compared once at the end, so a failure names all the workspaces
 * concerned.
 */
import { expect, it, onTestFinished } from 'vitest';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';

/** The values and options of forms, which show the references in them. */
const formTexts = [
  ...['.vq-form__static', '.vq-form__option'],
  ...['.vq-field__text', '.vq-option'],
  ...['.vq-display', '.vq-check'],
  'option',
].join();

/** Runs in the page, and returns the texts in sight that nobody has written for people. */
function findRawTexts(skipped: string): string[] {
  // Matches "&amp;", "&#39;" or a lone "null", but not "nullable" and not "Asha & Co", where a
  // space follows the ampersand.
  const raw = /&#?\w+;|\b(undefined|null|NaN)\b|\[object Object\]/;
  const found: string[] = [];
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const { parentElement: parent, textContent } = texts.currentNode;
    const isInSight = parent?.checkVisibility({ visibilityProperty: true });
    // Text within the skipped form elements may keep its references, so it is left out.
    if (isInSight && raw.test(textContent ?? '') && !parent?.closest(skipped)) {
      found.push(textContent ?? '');
    }
  }
  const labels = ['aria-label', 'title', 'data-original-title', 'alt', 'placeholder'];
  for (const name of labels) {
    // Unlike the texts above, labels count even on hidden elements and in forms.
    for (const element of document.querySelectorAll(`[${name}]`)) {
      const label = element.getAttribute(name) ?? '';
      if (raw.test(label)) found.push(label);
    }
  }
  return found;
}

it.each([
  ['seller1', phoneDriver],
  ['seller2', phoneDriver],
  ['buyer1', phoneDriver],
  ['consignee1', phoneDriver],
  ['admin1', phoneDriver],
  // A wide screen shows an incident beside the list.
  ['helpdesk1', { ...phoneDriver, device: desktopDriver.device }],
  ['desk1', desktopDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])(
  'the workspaces of %s show what the server means, not the references that it writes',
  async (userName, driver) => {
    const app = await openApp(
      { untidy: ['references'], details: { userDetails: { firstName: 'Asha & Co' } } },
      { ...driver.device, deviceScaleFactor: 1 },
    );
    onTestFinished(app.close);
    const { page, server, atRest } = app;
    await app.startAtHome({}, '', userName);
    await page.locator('#CONTENT_DIV > *, [data-tab-id]').first().waitFor();
    const workspaces = server.marketplace.accounts.get(userName)?.workspaces ?? [];
    const raw: Record<string, string[]> = {};
    for (const { WORKSPACE_ID } of workspaces) {
      // Work left from the previous workspace has to end before the driver moves on, and the new
      // one must be drawn before it is searched.
      await atRest();
      await driver.goTo(page, WORKSPACE_ID);
      await atRest();
      // The function is sent to the page as source text, so it can't reach this module's constants
      // and gets the selector as an argument.
      const found = await page.evaluate(findRawTexts, formTexts);
      if (found.length > 0) raw[WORKSPACE_ID] = found;
    }
    expect(raw).toEqual({});
  },
  240_000,
);

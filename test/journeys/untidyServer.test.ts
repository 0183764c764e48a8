/*
 * Walks through the workspaces of one account per test while the server writes its answers in
 * untidy variations, and collects text that was never meant for people. For each workspace the
 * driver of the account's user interface goes there, the app comes to rest, and the page is
 * searched for raw texts and other faults. The findings are gathered by workspace and compared at
 * the end, so one failure shows them all.
 */
import { expect, it, onTestFinished } from 'vitest';
import { variationNames } from '#server/core/transport/variations';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { faultsOf } from './faults';

/** Runs in the page, and returns what shows or is read out although nobody has written it for people. */
function findRawTexts(): string[] {
  const texts: (string | null)[] = [];
  const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (nodes.nextNode()) {
    const { parentElement: parent, textContent } = nodes.currentNode;
    // Plain checkVisibility ignores the CSS property visibility, so the option is needed to leave
    // out text hidden that way.
    if (parent?.checkVisibility({ visibilityProperty: true })) texts.push(textContent);
  }
  // What stands in a field is not a text node, so the walk above does not meet it.
  for (const field of document.querySelectorAll<HTMLInputElement>('input, textarea')) {
    texts.push(field.value);
  }
  for (const name of ['aria-label', 'title', 'data-original-title', 'alt', 'placeholder']) {
    const named = [...document.querySelectorAll(`[${name}]`)];
    texts.push(...named.map((element) => element.getAttribute(name)));
  }
  // "Asha &amp; Co" matches and "Asha & Co" does not. The word boundaries let a word such as
  // "nullify" pass.
  const raw = /&#?\w+;|\b(undefined|null|NaN)\b|\[object Object\]/;
  return texts.filter((text): text is string => raw.test(text ?? ''));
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
  'the workspaces of %s show what the server means, however untidily it writes',
  async (userName, driver) => {
    // The first name contains an ampersand, so an entity left undecoded in it would be found.
    const app = await openApp(
      { untidy: variationNames('all'), details: { userDetails: { firstName: 'Asha & Co' } } },
      { ...driver.device, deviceScaleFactor: 1 },
    );
    onTestFinished(app.close);
    const { page, server, atRest } = app;
    await app.startAtHome({}, '', userName);
    await page.locator('#CONTENT_DIV > *, [data-tab-id]').first().waitFor();
    const workspaces = server.marketplace.accounts.get(userName)?.workspaces ?? [];
    const faults: Record<string, string[]> = {};
    for (const { WORKSPACE_ID } of workspaces) {
      await atRest();
      await driver.goTo(page, WORKSPACE_ID);
      await atRest();
      const found = [...(await page.evaluate(findRawTexts)), ...(await faultsOf(page))];
      if (found.length > 0) faults[WORKSPACE_ID] = found;
    }
    expect(faults).toEqual({});
    expect(app.errors).toEqual([]);
  },
  240_000,
);

/*
 * Opens the app once for each of four users, each with its own driver and device, on a server
 * whose answers are edited to carry hostile texts. One tour of the user's workspaces checks that
 * no such text became a live element and that no template is left unrendered; the same tour is
 * what expectNoLeftovers gets to run. At the end, a failing answer with a link in its message must
 * neither move the page nor set the flag window.hit.
 */
import { expect, it, onTestFinished } from 'vitest';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { answerHostile, otherSite } from './hostileAnswers';
import { expectNoLeftovers } from './leftovers';

it.each([
  ['seller1', phoneDriver],
  ['desk1', desktopDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])(
  'the workspaces of %s bear hostile texts in sealed answers, and leave nothing behind',
  async (userName, driver) => {
    const app = await openApp(
      { encryption: true, editAnswer: answerHostile },
      { ...driver.device, reducedMotion: 'reduce' },
    );
    onTestFinished(app.close);
    const { page, context, server, errors, atRest } = app;
    // Answering the other site here means that a followed link would show up as a changed address,
    // without any real network.
    await context.route(otherSite, (route) => route.fulfill({ body: 'Other site' }));
    await app.startAtHome({}, '', userName);
    // Some texts lose their markup before they show. The text before the markup always stays.
    await page.getByText(`"'>`).first().waitFor({ state: 'attached' });
    await atRest();
    await page.evaluate('vq.setLogEnable(false)');

    const workspaces = server.marketplace.accounts.get(userName)?.workspaces ?? [];
    const visitAll = async () => {
      for (const { WORKSPACE_ID } of workspaces) {
        await driver.goTo(page, WORKSPACE_ID);
        await atRest();
        expect(await page.locator('[onerror]').count(), WORKSPACE_ID).toBe(0);
        // No view shows a template that was written for another binding.
        expect(await page.getByText('{{').count(), WORKSPACE_ID).toBe(0);
      }
    };
    await expectNoLeftovers(app, visitAll, 3);

    const address = page.url();
    const TRANSACTION_ERROR = `Sorry <a id="bait" href="${otherSite}">Go on</a>`;
    server.answer({ path: '/fulfilment/failing' }, { json: { TRANSACTION_ERROR } });
    // With void the expression yields undefined, so evaluate returns at once and does not wait for
    // the request. The click below waits for the dialog instead.
    await page.evaluate("void vq.ajax({ url: '/fulfilment/failing' })");
    await driver.dialogs(page).locator('#bait').click();
    await atRest();
    expect(page.url()).toBe(address);
    expect(await page.evaluate('window.hit')).toBeUndefined();
    expect(errors).toEqual([]);
  },
  240_000,
);

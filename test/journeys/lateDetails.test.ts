/*
 * The server holds back its answer about the user's details while the test fills in a form, and
 * sends it only after something else has changed in between. Whatever the app then does, the typed
 * text must still be there and no question may remain open. The cases differ in what changes, and
 * in whether the app first asks if the input may be lost.
 */
import { expect, it, onTestFinished } from 'vitest';
import { startSession } from '../startSession';
import { type App, openApp } from './app';

/** Another user signs on in a second window of the browser. */
async function signOnElsewhere({ context, server }: App) {
  // Pages of one context share cookies and local storage, so this sign-on also changes what the
  // first window finds there.
  const window = await context.newPage();
  await startSession(context, server, 'seller2');
  await window.goto(`${server.url}/Hybrid.xml`);
  await window.evaluate(() => localStorage.setItem('response', 'of the second'));
  await window.goto(`${server.url}/VQHome.html`);
  await window.locator('[data-item-id$="ortlet" i]:visible').first().waitFor();
}

/** The metadata on the phone turns out to be that of another user with the same name. */
const nameOtherOwner = ({ page }: App) =>
  page.evaluate(() => localStorage.setItem('vq.metadata.METADATA_OWNER|ID', 'other'));

it.each<[string, { link?: string; meet?: (app: App) => Promise<void>; isAsked: boolean }]>([
  ['another user has signed on in a second window', { meet: signOnElsewhere, isAsked: false }],
  ['the metadata is that of a namesake', { meet: nameOtherOwner, isAsked: true }],
  ['a link from outside waits for them', { link: '#WORKSPACE_ID=INCIDENT_WS', isAsked: true }],
])("what is typed before the user's details come stays if %s", async (_, settings) => {
  const { link, meet, isAsked } = settings;
  const app = await openApp();
  onTestFinished(app.close);
  const { page, server } = app;
  // The hold must precede the start, or the details could arrive before anything is typed.
  const release = server.hold({ INPUT_ACTION: 'APP_DETAILS' });
  const stored = { response: 'of the first', ...(link && { IWS: link }) };
  await app.startAtHome(stored, '#WORKSPACE_ID=FORMS_WS', 'seller1');
  await page.getByRole('tab', { name: 'Sending' }).click();
  await page.getByRole('button', { name: 'Book a pickup', exact: true }).click();
  const contact = page.locator('[name=CONTACT]').last();
  await contact.fill('Ravi');
  await meet?.(app);
  // The wait begins before the release, so that a quick answer isn't missed.
  const answered = page.waitForResponse((response) =>
    Boolean(response.request().postData()?.includes('APP_DETAILS')),
  );
  release();
  await answered;
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  // Cancelling keeps the form. In the case without a question, the count at the end shows that
  // none came.
  if (isAsked) await question.getByRole('button', { name: 'Cancel' }).click();
  await app.atRest();
  expect([await contact.inputValue(), await question.count()]).toEqual(['Ravi', 0]);
});

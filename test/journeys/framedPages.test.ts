/*
 * Checks that a page of another origin works inside a frame of the app but can't take the app's
 * place. `openWorkspace` starts an app whose widgets point to `partner` and answers the requests
 * to that host itself, so nothing is fetched from the network. One table of cases puts the same
 * page into a widget, a workspace and a dialog for different users, and the last test follows a
 * link to a PDF into a new window.
 */
import { expect, it, onTestFinished } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { openApp } from './app';

const partner = 'https://partner.test';

/** Tries to leave its frame, and does what a page in a frame may do. */
const partnerPage = `
  <a href="/elsewhere" target="_top">Leave</a>
  <a href="/elsewhere" target="_blank">Window</a>
  <form action="/elsewhere"><button>Send</button></form>
  <script>
    addEventListener('message', ({ data }) => parent.postMessage('heard ' + data, '*'));
  </script>`;

const widgets = [
  widget('OFFERS', 'IFRAME', { view: { FLD_DATA_SRC_ID: `${partner}/offers` } }),
  widget('TERMS', 'IFRAME', { view: { FLD_DATA_SRC_ID: `${partner}/terms.pdf?year=2026` } }),
];

async function openWorkspace(userName: string, WORKSPACE_ACTIVATE_HANDLER = '') {
  const framed = { ...workspace('WS1', [layout('L1', widgets)]), WORKSPACE_ACTIVATE_HANDLER };
  const app = await openApp({ widgets, workspaces: [framed] });
  onTestFinished(app.close);
  // Set on the context and not on the page, so that it also answers in windows that the framed
  // page opens. `/elsewhere` resolves against the partner's address and therefore ends here too,
  // with the short text.
  await app.context.route(`${partner}/**`, (route) => {
    const body = route.request().url().includes('/offers') ? partnerPage : '<p>Elsewhere</p>';
    return route.fulfill({ contentType: 'text/html', body });
  });
  await app.startAtHome({}, '#WORKSPACE_ID=WS1', userName);
  return app;
}

it.each([
  ['a widget on the phone', 'seller1', ''],
  ['a widget on touch screens', 'touch1', ''],
  ['a widget on the desktop', 'desk1', ''],
  ['a workspace of the phone', 'seller1', `${partner}/offers`],
  ['a workspace of the desktop', 'desk1', `${partner}/offers`],
  ['a dialog of the desktop', 'desk1', '', `${partner}/offers?dialog`],
])(
  "a partner's page in %s works, but can't replace the app",
  async (_, userName, handler, inDialog?: string) => {
    const { page, context, atRest } = await openWorkspace(userName, handler);
    if (inDialog) {
      await atRest();
      await page.evaluate((address) => vq.showModalDialog(address, []), inDialog);
    }
    // The dialog's address ends in `?dialog`, so this exact match on `src` can't hit the widget's
    // frame, which shows the same page without it.
    const selector = `iframe[src="${inDialog ?? `${partner}/offers`}"]`;
    const framed = page.frameLocator(selector);
    const opened = context.waitForEvent('page');
    await framed.getByText('Window').click();
    await (await opened).getByText('Elsewhere').waitFor();
    // Noted before 'Leave', whose target `_top` would replace the app, and compared again after
    // 'Send'.
    const address = page.url();
    await framed.getByText('Leave').click();
    // An answer proves that the partner's page still runs in the frame after the click on 'Leave'.
    // The listener is in place before 'hello' goes out, and the page returns it as 'heard hello'.
    const answer = await page.locator(selector).evaluate(
      (frame: HTMLIFrameElement) =>
        new Promise((resolve) => {
          addEventListener('message', ({ data }) => resolve(data), { once: true });
          frame.contentWindow?.postMessage('hello', '*');
        }),
    );
    expect(answer).toBe('heard hello');
    await framed.getByText('Send').click();
    // The form names no target, so its answer replaces the page within the frame.
    await framed.getByText('Elsewhere').waitFor();
    expect(page.url()).toBe(address);
  },
);

it.each(['seller1', 'touch1', 'desk1'])(
  '%s reads a PDF in a window of its own',
  async (userName) => {
    const { page, context } = await openWorkspace(userName);
    const opened = context.waitForEvent('page');
    await page.getByRole('link', { name: 'Open the document' }).click();
    await (await opened).waitForURL(`${partner}/terms.pdf?year=2026`);
  },
);

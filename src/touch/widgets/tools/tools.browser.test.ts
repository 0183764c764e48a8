/*
 * Runs help, print and export in a browser, from the shared handlers or the global function for
 * new windows through to the request sent or the pop-up shown. Where the server's answer matters,
 * it is set up before the tool starts. The tools work asynchronously, so the tests wait for their
 * effects. The tests for print and export build a widget with `showList` and then alter its view,
 * which decides the way that the export code takes.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { container } from '#device/container/container';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Portlet } from '../portlet/portlet';
import { answer, emptyWidget, entry, find, layout, open, prepare } from '../widgetFixture';
import { showHelp } from './helpPopup';
import { widgetListener } from './widgetListener';

beforeEach(async () => {
  // This has to come before `prepare`, since it would otherwise undo the spies that hold back the
  // metadata.
  vi.restoreAllMocks();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  prepare();
  const texts = { NO_DATA_TO_DISP: 'No help', SYSERROR: 'No answer', LBL_CLOSE: 'Close' };
  VRB.addBundle(VRB.getFWBundleKey(), texts);
  await page.viewport(360, 780);
});

const help = () => document.querySelector<HTMLElement>('#HELP_POPUP #scroller');

it('help shows the body of its page without scripts, until its button closes it', async () => {
  const body = '<title>T</title><h1>Help</h1><img src="a.png" onerror="window.hit=1">';
  await commands.answerRequests('/help/m_W1.htm', { body, contentType: 'text/html' });
  vq.openNewWindow?.('/help/m_W1.htm', 'other');
  expect(help()).toBeNull();
  vq.openNewWindow?.('/help/m_W1.htm', 'helpwin');
  await vi.waitFor(() => expect(help()?.textContent).toBe('Help'));
  // The relative a.png is resolved against the address of the help page, which gives /help/a.png,
  // and the onerror attribute is gone.
  expect(help()?.querySelector('img')?.outerHTML).toMatch(/^<img src="[^"]*\/help\/a\.png">$/);
  // A tap beside the pop-up must not close it, since it opens with `isDismissible` set to false.
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  expect(help()?.checkVisibility()).toBe(true);
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(help()).toBeNull();

  // No answer is set up for this address, so the pop-up falls back to the text of NO_DATA_TO_DISP.
  vq.openNewWindow?.('/help/missing.htm', 'helpwin');
  await vi.waitFor(() => expect(help()?.textContent).toBe('No help'));
});

it.each([
  ['another workspace', () => workspaceMetadata.setCurrentWorkspaceId('NEXT')],
  ['the landing page', () => workspaceMetadata.setCardMasterScreen(true)],
])('help that comes when the user is at %s does not open', async (_, leave) => {
  // The metadata holder is shared by the tests and `prepare` doesn't reset this flag, so it would
  // carry over.
  onTestFinished(() => workspaceMetadata.setCardMasterScreen(false));
  const WORKSPACES = ['SHOP', 'NEXT'].map((WORKSPACE_ID) => ({ WORKSPACE_ID, WD_CHANNEL_ID: 'A' }));
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES });
  workspaceMetadata.setCurrentWorkspaceId('SHOP');
  await commands.answerRequests('/help/late.htm', { body: 'Help', contentType: 'text/html' });
  // `showHelp` notes the workspace on screen before it first awaits, so `leave` changes the screen
  // while the page is still on its way.
  const shown = showHelp('/help/late.htm');
  leave();
  await shown;
  expect(help()).toBeNull();
});

/**
 * Opens W1 with an empty view and gives that view the request of a list, which stands in for a
 * real grid. The parameters can be set only after `answer`, because the widget waits for its
 * metadata until then.
 */
function showList(): Portlet {
  const column = { FLD_COLUMN_ID: 'NO', FLD_COLUMN_DISPLAY_NAME_KEY: 'NO', FLD_CHANNEL_ID: 'A' };
  emptyWidget('W1', { FLD_COLUMN_LIST: [column] });
  open(layout('L1', 'STACK', [entry('W1')]));
  answer();
  const portlet = find('#W1').parentCt as Portlet;
  const params = { FILTER1_FIELD: 'NO', start: 20, limit: 20 };
  Object.assign(portlet.mvConf?.viewObj ?? {}, { store: { params } });
  return portlet;
}

it('print sends the last request for all records, and says when the answer is none', async () => {
  const openBrowser = vi.spyOn(container, 'openBrowser' as never);
  workspaceMetadata.setControllerUrl('/records');
  await commands.answerRequests('/records', { body: '{"response":{"value":{}}}' });
  const portlet = showList();
  widgetListener.printHandler({ widgetID: 'W1' }, portlet);
  await expect.element(page.getByText('No answer')).toBeVisible();
  const [request] = await commands.requestsSeen('/records');
  const fields = Object.fromEntries(new URLSearchParams(request?.body));
  expect(fields).toMatchObject({ FILTER1_FIELD: 'NO', INPUT_ACTION: 'PRINT_ACTION' });
  // Left in, start 20 and limit 20 would ask for one page of the list instead of all its records.
  expect(fields).not.toHaveProperty('start');
  expect(fields).not.toHaveProperty('limit');
  expect(openBrowser).not.toHaveBeenCalled();
});

it('print asks for the records of a view that keeps no request', async () => {
  workspaceMetadata.setControllerUrl('/all');
  await commands.answerRequests('/all', { body: '{"response":{"value":{}}}' });
  const portlet = showList();
  // Without a store, `standingRequest` builds the request itself, from the widget's id and the
  // extra parameters of the view.
  const view = { store: undefined, extraParams: { ORDER: '7' } };
  Object.assign(portlet.mvConf?.viewObj ?? {}, view);
  widgetListener.printHandler({ widgetID: 'W1' }, portlet);
  await expect.element(page.getByText('No answer')).toBeVisible();
  const [request] = await commands.requestsSeen('/all');
  const fields = Object.fromEntries(new URLSearchParams(request?.body));
  expect(fields).toMatchObject({ WIDGET_ID: 'W1', ORDER: '7', INPUT_ACTION: 'PRINT_ACTION' });
});

it('print and export of a form leave its document to the form, which has what the user entered', async () => {
  const exportForForms = vi.fn();
  const portlet = showList();
  // A form manager on the view is enough for the export code to leave the work to the form, so no
  // request is prepared.
  Object.assign(portlet.mvConf?.viewObj ?? {}, { fmObj: { exportForForms } });
  widgetListener.printHandler({ widgetID: 'W1' }, portlet);
  // The call comes late because the export code is imported on demand. W1 is the title here, taken
  // from the view's display name.
  await expect.poll(() => exportForForms.mock.calls).toEqual([['HTML', 'W1']]);
  // No frame is passed this time, so it has to be found in the page by the widget's id.
  widgetListener.pdfHandler({ widgetID: 'W1' });
  await expect
    .poll(() => exportForForms.mock.calls)
    .toEqual([
      ['HTML', 'W1'],
      ['PDF', 'W1'],
    ]);
});

/*
 * Goes through the windows for making, changing and removing a workspace as a user would, with a
 * test market in place of the server. `start` opens the market, pretends that a workspace of the
 * user is on show, and cleans up when the test ends. The tests then set the answers they need,
 * call an entry of `Jsutil`, and work with the buttons and messages that appear.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { openMarket } from '#test/market/market';
import '../../session/session';
import { pageWindows } from '../../toolkit/windows/windowGroup';
import '../../windows/dialog';
import './jsutil';

const opening = { INPUT_ACTION: 'ACTION_APPSTORE_INIT_ACTION' };
const saving = { INPUT_ACTION: 'ACTION_APPSTORE_SAVE' };
const deleting = { INPUT_ACTION: 'ACTION_APPSTORE_DELETE' };

/**
 * Gives null, in spite of the type, if no dialog has such an item. The tests use this to see that
 * the window has closed.
 */
const find = (itemId: string) =>
  document.querySelector(`dialog [data-item-id="${itemId}"]`) as HTMLElement;
const action = () => find('storeBtnAction');
/**
 * Undefined while there is no message, so polling for a defined value waits until one appears.
 */
const message = () => document.querySelector('dialog.vq-message')?.textContent;
const mask = () => document.querySelector('dialog.vq-mask');

/** Opens a marketplace in a workspace that the user has made. */
async function start() {
  const market = await openMarket();
  const workspace = { WORKSPACE_ID: 'MINE', SYSTEM_WORKSPACE_IND: 'N' } as const;
  const tabs = { getActiveTab: () => ({ itemId: 'MINE' }) };
  vi.spyOn(workspaceMetadata, 'getWorkspaceManager').mockReturnValue(tabs as never);
  vi.spyOn(workspaceMetadata, 'getWorkSpaceById').mockReturnValue(workspace);
  // A real reload would end the running test.
  const reload = vi.spyOn(page, 'reload').mockReturnValue();
  onTestFinished(() => {
    // Loops over a copy, since destroying a window may change the list.
    for (const window of [...pageWindows.windows]) window.destroy();
    vi.restoreAllMocks();
  });
  return { market, reload };
}

test('a workspace is changed under the name that the user has typed, and saved once', async () => {
  const { market, reload } = await start();
  // Names arrive with escaped characters. The field, the button and the card have to show "&" and
  // not "&amp;".
  const category = { PRODUCT_CATEGORY: 'LISTS', PRODUCT_CATEGORY_DISPLAY_NM: 'Food &amp; drink' };
  const json = {
    PRODUCT_CATEGORY_WIDGETS_MAP: [
      { ...category, WIDGETS: ['TEA'] },
      // The servers send an empty text for an empty list.
      { ...category, WIDGETS: '' },
    ],
    WIDGET_META_DATA: { TEA: { WIDGET_ID: 'TEA', WGT_INDEX: 1, WGT_DISPLAY_NM: 'Tea &amp; more' } },
    LAYOUTS: [{ LAYOUT_ID: 'STACK' }],
    SELECTED_WORKSPACE: {
      WORKSPACE_DISPLAY_NM: 'Mine &amp; yours',
      LAYOUTS: [{ LAYOUT_CATAGORY: 'STACK', WIDGETS: '' }],
    },
  };
  // Set before the window opens, because opening it requests this content.
  await market.answer(opening, { json });
  vq.appstore?.Jsutil?.updateAppstore?.();
  await expect
    .poll(() => find('propertyPanel')?.querySelector('input')?.value)
    .toBe('Mine & yours');
  expect(find('categoryPanel').querySelector('button')?.textContent).toBe('Food & drink');
  expect(find('availableWidgetPanel').querySelector('h4')?.textContent).toBe('Tea & more');

  const refusal = { success: 'false', response: { VALIDATION_ERROR: ['Tea &amp; <b>'] } };
  const undo = await market.answer(saving, { json: refusal });
  await userEvent.click(action());
  // The brackets have to appear as characters. If the text were taken as markup, "<b>" would be
  // missing from the text content.
  await expect.poll(message).toContain('Tea & <b>');
  await userEvent.click(find('dialogBtnOk'));
  // Takes back the refusal, so that the next press gets the answer for success.
  await undo();
  await market.answer(saving, { json: { REPLY_TYPE: 'SUCCESS' } });
  await userEvent.click(action());
  await expect.poll(message).toBeDefined();
  // The page takes some time to reload, and another press would make a second workspace.
  expect(action()).toBeNull();
  await userEvent.click(find('dialogBtnOk'));
  expect(reload).toHaveBeenCalled();
  // The first request was the refused one, so the second holds the successful save. Its name has
  // to be the plain text, not the escaped one.
  const [, request] = await market.untilRequested(saving, 2);
  expect(JSON.parse(String(request?.fields.JSON_DATA))).toMatchObject({
    WORKSPACE_ID: 'MINE',
    WORKSPACE_DISPLAY_NM: 'Mine & yours',
  });
});

test('Escape and "Cancel" close the store, but ask before a design is lost', async () => {
  await start();
  const open = async () => {
    vq.appstore?.Jsutil?.initAppstore?.();
    // Keys go to the element with the focus, so typing has to wait until the name field has it.
    await expect.poll(() => document.activeElement?.tagName).toBe('INPUT');
  };
  await open();
  // Nothing has been typed yet, so the window closes without a question.
  await userEvent.keyboard('{Escape}');
  expect(action()).toBeNull();
  await open();
  await userEvent.keyboard('Mine{Escape}');
  expect([action() !== null, message()]).toEqual([true, expect.anything()]);
  // The store's window has a button with the same item ID, so this one is looked up inside the
  // message.
  await userEvent.click(
    document.querySelector('dialog.vq-message [data-item-id=dialogBtnCancel]') as Element,
  );
  // With the message gone, this is the button of the store's window. It takes the same way as
  // Escape and asks again.
  await userEvent.click(find('dialogBtnCancel'));
  await userEvent.click(find('dialogBtnOk'));
  expect(action()).toBeNull();
});

test('the page waits while a workspace is removed', async () => {
  const { market } = await start();
  // The answer is held back, so the time between request and answer can be looked at.
  const release = await market.hold(deleting, { json: { REPLY_TYPE: 'SUCCESS' } });
  vq.appstore?.Jsutil?.deleteAppstore?.();
  await userEvent.click(action());
  // The window is already closed, but the mask has to stay until the answer comes.
  expect([action(), mask()]).toEqual([null, expect.any(HTMLDialogElement)]);
  await release();
  await expect.poll(message).toBeDefined();
  expect(mask()).toBeNull();
});

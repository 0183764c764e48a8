/*
 * Runs the workspace designer in the browser, from taps and typing to the requests that reach the
 * store. Before each test the page, the texts, the button form and one stored workspace are set up
 * anew, and the designer is opened through its handler. A test first queues the answers of the
 * store, which are used up in the order given, then acts, and finally reads the columns, the
 * messages or the bodies of the requests.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { FormManager } from '#forms/manager/formManager';
import { formsLostWith } from '#forms/submission/standingForms';
import { dragItem } from '#kit/document/gestures/dragFixture';
import { $ } from '#kit/document/jquery';
import { metadataCache } from '#metadata/cache/metadataCache';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { addButtonForm } from '#test/suites/phone/buttonForm';
import { holdTimers } from '#test/waiting';
import { usePrecompiledTemplates } from '../views/viewFixture';
import '../windows/dialog';
import './designerView';

/**
 * A column that is not in the page yields an empty set, so shown reports it as an empty list
 * instead of failing.
 */
const columnsOf = (count: number) =>
  Array.from({ length: count }, (_, index) => $(`[data-item-id="dyv-widgetcontainer-${index}"]`));

/** Returns the widgets of each column. */
const shown = (count: number) =>
  columnsOf(count).map((column) =>
    column
      .find('[data-item-id="dyv-widget"]')
      .get()
      .map(({ dataset }) => dataset.widgetId),
  );

const buttons = ['STACK', 'TWO_COLUMN', 'THREE_COLUMN', 'SAVE', 'CLEAR'];

/** Draws only the head of a widget, which is its handle for dragging. */
class Renderer {
  /**
   * The heading serves two purposes: tests drag a widget by it, and its text tells which app was
   * drawn.
   */
  constructor({ itemId, container }: { itemId: string; container: string }) {
    $(container).html(`<h2 class="dragableWidget">${itemId}</h2>`);
  }

  getItem(): void {}
}

const find = (selector: string) => {
  const all = $(selector).filter(':visible').get();
  expect(all, selector).not.toHaveLength(0);
  // Dialogs can lie on top of each other, and the last visible match belongs to the one added
  // last.
  return all.at(-1) as HTMLElement;
};
const tap = (selector: string) => userEvent.click(find(selector));
/**
 * Clicks synchronously, unlike tap, so that two presses can follow each other before any answer
 * arrives.
 */
const pressButton = (name: string) => find(`[data-item-id="DYV_${name}_BTN"] button`).click();
const nameOf = () => find('input[data-item-id="vq-ws-title"]') as HTMLInputElement;
const message = () => $('.modal:visible').last().text();
const ok = () => tap('[data-item-id="dialogBtnOk"]');

/**
 * The bodies are form-encoded, so each becomes an object of its parameters. JSON_DATA remains a
 * string that the tests parse themselves.
 */
const sent = async () =>
  (await commands.requestsSeen('/store')).map(({ body }) =>
    Object.fromEntries(new URLSearchParams(body)),
  );

const answer = (...answers: object[]) =>
  commands.answerRequests('/store', ...answers.map((one) => ({ body: JSON.stringify(one) })));

const app = (WIDGET_ID: string) => ({
  WIDGET_ID,
  WGT_DISPLAY_NM: WIDGET_ID,
  PRODUCT_CATEGORY: 'P',
});
const catalogue = {
  WIDGET_META_DATA: { W1: app('W1'), W2: app('W2'), W3: app('W3'), DYV_FORM_WGT: app('F') },
  PRODUCT_CATEGORY_WIDGETS_MAP: [{ PRODUCT_CATEGORY: 'ALL', PRODUCT_CATEGORY_DISPLAY_NM: 'All' }],
};

const widget = (WIDGET_ID: string, BLOCK_POSITION: string) => ({ WIDGET_ID, BLOCK_POSITION });
/**
 * In two columns this shows W2 on the left, and W1 above W3 on the right. The name contains tags
 * and an encoded ampersand, to show whether it is decoded and then displayed as plain text.
 */
const ownWorkspace = (): WorkspaceDefinition => ({
  WORKSPACE_ID: 'MINE',
  WORKSPACE_DISPLAY_NM: '<b>Mine</b> &amp; more',
  SYSTEM_WORKSPACE_IND: 'N',
  WD_CHANNEL_ID: 'A',
  POSITION: 7,
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'L1',
      LAYOUT_LAYOUT: 'TWO-COLUMN',
      CHILD_WIDGETS: [widget('W1', 'RIGHT'), widget('W2', 'LEFT'), widget('W3', 'RIGHT')],
    },
  ],
});

/**
 * Taps the select control of each app, which drops an app that is already chosen. The picker
 * appears only after the catalogue has arrived, hence the wait. The message after saving stays
 * open, so callers confirm it with ok when they go on.
 */
async function pick(...widgetIds: string[]): Promise<void> {
  await tap('.dyv-addwidget');
  await vi.waitFor(() => find('.dyv-save'));
  for (const id of widgetIds) {
    await userEvent.click(
      $(`.dyv-app:has([data-widget-id="${id}"]) [data-app-select]`)[0] as Element,
    );
  }
  await tap('.dyv-save');
}

/**
 * The markup replaces the content of main, so a second call starts with a fresh view.
 */
function openView(): void {
  const OWNER = { appendUserContent: (markup: string) => $('main').html(markup) };
  VGH.executeHandler('DYV_VIEW', { OWNER });
}

beforeEach(() => {
  usePrecompiledTemplates();
  for (const dialog of $('.modal').get()) $(dialog).remove();
  $('body')
    .empty()
    .html(`
    <div id="HEADER_DIV"></div>
    <div id="CONTENT_DIV"><div id="workspaceContainer"><main></main></div></div>
    <div id="FOOTER_DIV"></div>`);
  const texts = [
    'ERR_WORKSPACE_DISP_NAME_EMPTY',
    'LBL_CREATE_UPDATE_MSG_FIN',
    'LBL_DELETE_MSG_FIN',
  ];
  // Each text equals its key, so a test can recognise a message by the key.
  VRB.addBundle(VRB.getFWBundleKey(), Object.fromEntries(texts.map((key) => [key, key])));
  VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, Renderer);
  // Metadata arrives at once, unless a test replaces this with answers that it holds back.
  vi.spyOn(metadataCache, 'getMetaData').mockImplementation((_type, _id, callback) =>
    callback('{}'),
  );
  const designer: WorkspaceDefinition = {
    WORKSPACE_ID: 'DYV',
    SYSTEM_WORKSPACE_IND: 'Y',
    WD_CHANNEL_ID: 'A',
  };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [designer, ownWorkspace()] });
  workspaceMetadata.setCurrentWorkspaceId('DYV');
  workspaceMetadata.setControllerUrl('/store');
  addButtonForm(
    'DYV_FORM',
    buttons.map((name) => `DYV_${name}_BTN`),
  );
  // The buttons stand outside main, so they survive when the view is opened again.
  $('main').before(new FormManager({ formId: 'DYV_FORM' }).getFormView());
  openView();
});

it('a user names a workspace, fills two columns and saves', async () => {
  // One answer each for the catalogue, the refused save and the accepted one.
  await answer(catalogue, { REPLY_TYPE: 'ERROR', ERR_MESS: 'No' }, { REPLY_TYPE: 'SUCCESS' });
  pressButton('SAVE');
  expect(message()).toContain('ERR_WORKSPACE_DISP_NAME_EMPTY');
  await ok();
  // A missing name is noticed before anything is sent.
  expect(await sent()).toEqual([]);

  await userEvent.fill(nameOf(), 'My desk');
  pressButton('TWO_COLUMN');
  await vi.waitFor(() => expect($('.dyv-button-active').text()).toContain('TWO_COLUMN'));
  await pick('W1', 'W2', 'W3');
  await ok();
  // The apps are dealt out in turn: indexes 0 and 2 fall to the first column, index 1 to the
  // second.
  expect(shown(2)).toEqual([['W1', 'W3'], ['W2']]);
  expect($('[data-widget-id="F"]')).toHaveLength(0);

  pressButton('SAVE');
  await vi.waitFor(() => expect(message()).toContain('No'));
  await ok();
  expect(nameOf().value).toBe('My desk');
  // Without this, the accepted save would reload the page in which the test runs.
  const reload = vi.spyOn(page, 'reload').mockReturnValue();
  pressButton('SAVE');
  await vi.waitFor(() => expect(message()).toContain('LBL_CREATE_UPDATE_MSG_FIN'));
  // The restart waits until the user has confirmed the message.
  expect(reload).not.toHaveBeenCalled();
  await ok();
  expect(reload).toHaveBeenCalledOnce();

  // These are the request for the catalogue and the first save. The repeated save is not looked
  // at.
  const [request, save] = await sent();
  expect(request).toMatchObject({
    INPUT_ACTION: 'ACTION_APPSTORE_INIT_ACTION',
    PAGE_CODE_TYPE: 'WSDF_CODE',
  });
  expect(save).toMatchObject({
    INPUT_ACTION: 'ACTION_APPSTORE_SAVE',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  // POSITION counts from 1 within each column. BLOCK_POSITION is LEFT even for W2, since the list
  // that holds an entry tells its column.
  const entry = (WIDGET_ID: string, POSITION: number) => ({
    ...{ WIDGET_ID, POSITION, BLOCK_POSITION: 'LEFT', CLOSED_IND: 'N' },
  });
  // The proportion only has to consist of two whole numbers, whose values are left open.
  expect(JSON.parse(save?.JSON_DATA ?? '')).toEqual({
    WORKSPACE_DISPLAY_NM: 'My desk',
    WORKSPACE_LAYOUT: 'STACK',
    SYSTEM_WORKSPACE_IND: 'N',
    CHILD_LAYOUTS: [
      {
        PROPORTION: expect.stringMatching(/^\d+,\d+$/),
        LAYOUT_CATAGORY: 'TWO-COLUMN',
        CHILD_WIDGETS: {
          LEFT: [entry('W1', 1), entry('W3', 2)],
          RIGHT: [entry('W2', 1)],
          CENTER: [],
        },
      },
    ],
  });
});

it('keeps the columns that were chosen before the designer had loaded', async () => {
  // Taken before the spy is installed, so that the delayed request can still reach the real
  // function.
  const { requestScripts } = WUXDOWNLOADMGR;
  let openDesigner = () => {};
  vi.spyOn(WUXDOWNLOADMGR, 'requestScripts').mockImplementation((...request) => {
    const load = () => requestScripts(...request);
    // Only the request that includes FORM_FRAMEWORK waits for openDesigner. All others go through
    // at once.
    if (request[0].includes('FORM_FRAMEWORK')) openDesigner = load;
    else load();
  });
  // The view from the general setup was opened before the spy, so it has to be opened once more.
  openView();
  pressButton('TWO_COLUMN');
  openDesigner();
  expect($('.dyv-widgetcontainer')).toHaveLength(2);
});

it('a double tap opens one picker, and saves a workspace once', async () => {
  await answer(catalogue, { REPLY_TYPE: 'ERROR', ERR_MESS: 'No' });
  // Both calls happen in the same task, so the second comes while the request of the first is
  // still running, and AppStore ignores it.
  const twice = (act: () => void) => {
    for (const one of [act, act]) one();
  };
  twice(() => find('.dyv-addwidget').click());
  await vi.waitFor(() => find('.dyv-save'));
  await tap('.dyv-cancel');
  await userEvent.fill(nameOf(), 'My desk');
  twice(() => pressButton('SAVE'));
  await vi.waitFor(() => expect(message()).toContain('No'));
  // Four presses have led to two requests.
  expect((await sent()).map(({ INPUT_ACTION }) => INPUT_ACTION)).toEqual([
    'ACTION_APPSTORE_INIT_ACTION',
    'ACTION_APPSTORE_SAVE',
  ]);
});

it('what a save would not contain can be entered only after its answer', async () => {
  const refusal = { REPLY_TYPE: 'ERROR', ERR_MESS: 'No' };
  // The answer is held back, so the test can look at the page while the save is running.
  await commands.answerRequests('/store', { body: JSON.stringify(refusal), held: true });
  await userEvent.fill(nameOf(), 'My desk');
  pressButton('SAVE');
  nameOf().focus();
  await userEvent.keyboard(' at home');
  find('.dyv-addwidget').focus();
  // The edited parts are locked: the typed text did not arrive, and neither the field nor the
  // button took the focus.
  expect([nameOf().value, document.activeElement]).toEqual(['My desk', document.body]);
  await commands.releaseAnswers('/store');
  await vi.waitFor(() => expect(message()).toContain('No'));
  await ok();
  // A refusal has to release the lock too, or the user could not correct the workspace.
  await userEvent.fill(nameOf(), 'My desk at home');
});

it('another choice of apps takes none from the workspace that the store does not offer', async () => {
  const { W1, W2 } = catalogue.WIDGET_META_DATA;
  // The store offers W1 and W2, while the workspace also contains W3.
  await answer({ ...catalogue, WIDGET_META_DATA: { W1, W2 } });
  await tap('[data-item-id="dyv-update-ws"]');
  // W1 is chosen already, and the tap takes it away.
  await pick('W1');
  // W1 was dropped by the user. W3 stays, because the picker never showed it and so the user could
  // not have meant to remove it. Sorting leaves the columns out of the comparison.
  expect(shown(2).flat().sort()).toEqual(['W2', 'W3']);
});

it('a save keeps the layouts that the designer does not show', async () => {
  const [first] = ownWorkspace().CHILD_LAYOUTS ?? [];
  const second = {
    LAYOUT_ID: 'L2',
    LAYOUT_DISPLAY_NM: 'More',
    CHILD_WIDGETS: [widget('W1', 'LEFT')],
  };
  // The definition changes after the view was drawn, so the designer must read the current one
  // when the card is tapped.
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      { ...ownWorkspace(), WORKSPACE_LAYOUT: 'TAB', CHILD_LAYOUTS: [first, second] },
    ] as WorkspaceDefinition[],
  });
  await answer({ REPLY_TYPE: 'ERROR', ERR_MESS: 'No' });
  await tap('[data-item-id="dyv-update-ws"]');
  pressButton('SAVE');
  await vi.waitFor(() => expect(message()).toContain('No'));
  const [save] = await sent();
  // The workspace keeps its TAB layout, where a new one gets STACK. The second layout comes along
  // with its name, its widgets grouped by their BLOCK_POSITION.
  expect(JSON.parse(save?.JSON_DATA ?? '')).toMatchObject({
    WORKSPACE_LAYOUT: 'TAB',
    CHILD_LAYOUTS: [
      { LAYOUT_CATAGORY: 'TWO-COLUMN' },
      { LAYOUT_DISPLAY_NM: 'More', CHILD_WIDGETS: { LEFT: [widget('W1', 'LEFT')] } },
    ],
  });
});

it('the user is asked before leaving with what they have designed, but not with what is stored', async () => {
  await answer(catalogue);
  expect(formsLostWith()).toEqual([]);
  await pick('W1');
  await ok();
  // The picked app exists only in the designer, so leaving would lose it.
  expect(formsLostWith()).toHaveLength(1);
  await tap('[data-item-id="dyv-update-ws"]');
  // The tap has only opened a question. Until it is answered, the design remains and no card is
  // being edited.
  expect([shown(1), $('.edit-mode').length]).toEqual([[['W1']], 0]);
  await ok();
  expect(shown(2)).toEqual([['W2'], ['W1', 'W3']]);
  // A workspace that was just opened equals the stored one, so there is nothing to lose until the
  // name changes.
  expect(formsLostWith()).toEqual([]);
  await userEvent.fill(nameOf(), 'My desk');
  expect(formsLostWith()).toHaveLength(1);
});

it('an app that comes late stays out of a slot that now has another app', async () => {
  const arrivals: (() => void)[] = [];
  vi.mocked(metadataCache.getMetaData).mockImplementation((_type, _id, callback) => {
    // Each new callback goes to the front, so the answers later arrive in the reverse order of the
    // requests.
    arrivals.unshift(() => callback('{}'));
  });
  await tap('[data-item-id="dyv-update-ws"]');
  // The new layout deals the apps out again while the first requests are still open, so some
  // answers belong to slots that have changed.
  pressButton('THREE_COLUMN');
  expect(shown(3)).toEqual([['W2'], ['W1'], ['W3']]);
  holdTimers();
  for (const arrive of arrivals) arrive();
  await vi.runAllTimersAsync();
  // Each name appears once and in its own column. An outdated answer that was still drawn would
  // add or misplace one.
  expect($('.dragableWidget').text()).toBe('W2W1W3');
});

it('an app that was just picked can be dragged to another column', async () => {
  await answer(catalogue);
  pressButton('TWO_COLUMN');
  await pick('W1', 'W2', 'W3');
  await ok();
  const head = (name: string) => $(`.dragableWidget:contains(${name})`)[0] as HTMLElement;
  // The text follows the page column by column, so W3 comes before W2. The headings must exist
  // before one can be dragged.
  await vi.waitFor(() => expect($('.dragableWidget').text()).toBe('W1W3W2'));
  await dragItem(head('W1'), head('W2'));
  // Where W1 lands within the second column is left open. Only the numbers and the app that
  // remains in the first are checked.
  await vi.waitFor(() => expect(shown(2).map((column) => column.length)).toEqual([1, 2]));
  expect(shown(2)[0]).toEqual(['W3']);
});

it('a stored workspace is edited in place, and its apps are dealt out anew for another layout', async () => {
  // The stored name once decoded. Its tags must be readable on the card and in the field, not take
  // effect as markup.
  const name = '<b>Mine</b> & more';
  await answer({ REPLY_TYPE: 'ERROR', ERR_MESS: 'No' });
  await tap('[data-item-id="dyv-update-ws"]');
  expect([$('.dyv-ws-icon').text(), nameOf().value]).toEqual([name, name]);
  expect(shown(2)).toEqual([['W2'], ['W1', 'W3']]);
  pressButton('THREE_COLUMN');
  // The order is read column by column, W2, W1, W3, and with three columns each app gets its own.
  expect(shown(3)).toEqual([['W2'], ['W1'], ['W3']]);
  pressButton('SAVE');
  await vi.waitFor(() => expect(message()).toContain('No'));
  const [save] = await sent();
  // The id ties the save to the stored workspace, and the position is one the designer does not
  // show but must keep.
  expect(JSON.parse(save?.JSON_DATA ?? '')).toMatchObject({ WORKSPACE_ID: 'MINE', POSITION: 7 });
  await ok();
  pressButton('CLEAR');
  // Clearing removes the apps but leaves the three columns.
  expect(shown(3)).toEqual([[], [], []]);
});

it('a deleted workspace goes only when the server has deleted it', async () => {
  // The first answer is for the first confirmed deletion, since answering No sends nothing.
  await answer({ REPLY_TYPE: 'ERROR', ERR_MESS: '<i>No</i>' }, { REPLY_TYPE: 'SUCCESS' });
  const remove = async (choice: string) => {
    await tap('[data-item-id="dyv-delete-ws"]');
    await tap(`[data-item-id="dialogBtn${choice}"]`);
  };
  await remove('No');
  expect(await sent()).toEqual([]);
  await remove('Yes');
  // The tags show up in the text of the message, so what the server says is not taken as markup.
  await vi.waitFor(() => expect(message()).toContain('<i>No</i>'));
  await ok();
  // After a refusal the card is still there. It goes only once the success has been confirmed, and
  // the workspace leaves the metadata with it.
  expect($('.dyv-ws-cards')).toHaveLength(1);
  await remove('Yes');
  await vi.waitFor(() => expect(message()).toContain('LBL_DELETE_MSG_FIN'));
  await ok();
  expect($('.dyv-ws-cards')).toHaveLength(0);
  expect(workspaceMetadata.getWorkSpaceById('MINE')).toBeNull();
});

it('a deletion empties the designer, so the next save replaces no workspace', async () => {
  await answer({ REPLY_TYPE: 'SUCCESS' });
  const other = { ...ownWorkspace(), WORKSPACE_ID: 'OTHER' };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [other, ownWorkspace()] });
  openView();
  $('[data-item-id="dyv-update-ws"]').first().trigger('click');
  expect($('.edit-mode')).toHaveLength(1);
  // The edit above went to the first card, whereas tap takes the last visible match.
  await tap('[data-item-id="dyv-delete-ws"]');
  await tap('[data-item-id="dialogBtnYes"]');
  await vi.waitFor(() => expect(message()).toContain('LBL_DELETE_MSG_FIN'));
  await ok();
  // One card is left and none is being edited, so a following save would create a workspace
  // instead of replacing one.
  expect([$('.dyv-ws-cards').length, $('.edit-mode').length]).toEqual([1, 0]);
});

it('another workspace is not deleted together with what the user is designing, unless they agree', async () => {
  await answer({ REPLY_TYPE: 'SUCCESS' });
  await userEvent.fill(nameOf(), 'My desk');
  // Two questions follow each other: whether to delete at all, and whether the unsaved design may
  // be lost. The choice answers the second.
  const remove = async (choice: string) => {
    await tap('[data-item-id="dyv-delete-ws"]');
    await tap('[data-item-id="dialogBtnYes"]');
    await vi.waitFor(() => expect(message()).toContain('will be lost'));
    await tap(`[data-item-id="dialogBtn${choice}"]`);
  };
  await remove('Cancel');
  // Cancelling at the second question keeps the design and sends nothing, although the deletion
  // itself was confirmed.
  expect([nameOf().value, await sent()]).toEqual(['My desk', []]);
  await remove('Ok');
  await vi.waitFor(() => expect(message()).toContain('LBL_DELETE_MSG_FIN'));
});

/*
 * Runs SaveAsView in a browser against a mocked frame and prepared answers. A typical test sets
 * the answers before it starts an action, and then waits for refreshView, whose argument shows
 * what the widget would display. The widget model, the open windows and the page outlive a test,
 * so tests that load a view use widget ids of their own, and windows are closed before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { standIn } from '#test/standIn';
import { watchRequests } from '#test/waiting';
import { widgetModel } from '#workspace/widgets/widgetModel';
import { modalManager } from '../windows/modalManager';
import '../windows/dialog';
import { requestsSent, usePrecompiledTemplates, viewSettings } from '../views/viewFixture';
import { SaveAsView } from './saveAsView';

const records = [{ NAME: 'A' }];
const views = [{ VIEW_ID: 'V4' }, { VIEW_ID: 'V9' }];

/** Opens a list that shows the view V9 of the widget. */
function openList(widgetId = 'W4') {
  const settings = viewSettings(
    { VIEW_ID: 'V9', SYSTEM_VIEW_ID: 'V4', PRODUCT_CODE: 'P' },
    widgetId,
  );
  const { viewConf, md } = settings;
  // The other widget in the container shows the same records.
  const neighbour = { WIDGET_ID: 'W5', VIEWS_LIST: [{ VIEW_ID: 'V4' }] };
  const container = { CONTAINER_FLAG: 'Y', md: { md: { CHILD_WIDGETS: [neighbour] } } };
  Object.assign(viewConf, { parentPortlet: container });
  // hasEnded is not set, so SaveAsView hands the loaded view to this mock.
  const portlet = { viewConf, md, viewId: 'V9', refreshView: vi.fn() };
  const scope = { ...settings, portlet, renderer: { records } };
  document.body.insertAdjacentHTML('beforeend', '<div id="FOOTER_DIV"></div>');
  return { portlet, action: new SaveAsView({ scope: standIn(scope) }) };
}

/** Answers the change, the request for the next view and the request for the widget. */
async function answerAll(change: object, viewId: string): Promise<void> {
  const VIEW_MD = { VIEW_ID: viewId, FLD_VIEW_TYPE: 'LIST' };
  // The widget's answer holds the old state, V9 with both views, so an expected list that differs
  // from it must come from addView or dropView.
  const values = [{ VIEW_MD }, { VIEW_MD: { ...VIEW_MD, VIEW_ID: 'V9' }, VIEWS_LIST: views }];
  const answers = [change, ...values.map((value) => ({ response: { value } }))];
  const replies = answers.map((answer) => ({ body: JSON.stringify(answer) }));
  await commands.answerRequests('/records', ...replies);
}

const press = (button: string) =>
  document.querySelector<HTMLElement>(`[data-item-id="dialogBtn${button}"]`)?.click();

beforeEach(() => {
  for (const one of modalManager.getOpenWindows()) one.hideModal();
  usePrecompiledTemplates();
  workspaceMetadata.setControllerUrl('/records');
});

it('keeps a new view with the widget that shows it', async () => {
  const { action, portlet } = openList('W6');
  await answerAll({ success: true, VIEW_ID: 'V10', SYSTEM_VIEW_ID: 'V4', WIDGET_ID: 'W6' }, 'V10');
  action.saveView();
  await expect.poll(() => document.querySelector('[data-input-id="saveas"]')).not.toBeNull();
  const input = document.querySelector('[data-input-id="saveas"]') as HTMLInputElement;
  const save = document.querySelector<HTMLElement>('[data-button-id="saveas"]');
  // The name is still empty, so this click marks the input and keeps the window open without a
  // request.
  save?.click();
  expect([input.ariaInvalid, document.activeElement]).toEqual(['true', input]);
  // Typing clears the mark, and the blank at the end is trimmed, so 'Mine' is sent.
  await userEvent.type(input, 'Mine ');
  expect(input.ariaInvalid).toBeNull();
  save?.click();
  await expect.poll(() => portlet.refreshView.mock.calls.length).toBe(1);
  expect(portlet.refreshView.mock.calls[0]).toMatchObject([
    { WIDGET_ID: 'W6', VIEWS_LIST: [...views, { VIEW_ID: 'V10' }] },
  ]);
  const [sent] = await requestsSent();
  expect(sent).toMatchObject({
    INPUT_ACTION: 'PREF_SAVE_ACTION',
    WIDGET_ID: 'W6',
    VIEW_DISPLAY_NM: 'Mine',
  });
});

it('removes a view when the user agrees, and shows the standard one', async () => {
  const { action, portlet } = openList();
  await answerAll({ VIEW_ID: 'V9', SYSTEM_VIEW_ID: 'V4', WIDGET_ID: 'W4' }, 'V4');
  // Cancel must send nothing: the list of requests at the end has room for one removal.
  action.updateRemoveView('V9', 'remove');
  press('Cancel');
  action.updateRemoveView('V9', 'remove');
  press('Ok');
  await expect.poll(() => portlet.refreshView.mock.calls.length).toBe(1);
  // The removal clears viewId before it loads V4, and the mocked refreshView doesn't set it again.
  expect(portlet.viewId).toBe('');
  expect(portlet.refreshView.mock.calls[0]).toMatchObject([
    { WIDGET_ID: 'W4', VIEW_MD: { VIEW_ID: 'V4' }, VIEWS_LIST: [{ VIEW_ID: 'V4' }] },
  ]);
  expect(await requestsSent()).toMatchObject([
    { INPUT_ACTION: 'PREF_DELETE_ACTION', PRODUCT_NAME: 'VARNEL', VIEW_ID: 'V9', JSON_DATA: '{}' },
    { INPUT_ACTION: 'INIT_VIEW', PRODUCT_NAME: 'P', VIEW_ID: 'V4' },
    {},
  ]);
});

it.each([
  ['W7', 'update', { VIEW_ID: 'V9' }, { VIEW_ID: 'V9', FLD_SORT_COLUMN: 'PRICE' }],
  ['W8', 'remove', { VIEW_ID: 'V9', SYSTEM_VIEW_ID: 'V4' }, { VIEW_ID: 'V4' }],
] as const)(
  '%s: after an %s of its first view a widget opens with what there is now',
  async (...given) => {
    const [widgetId, action, answer, view] = given;
    const VIEW_MD = { ...view, FLD_VIEW_TYPE: 'LIST' };
    // The server's widget record still has V9 as it was, without FLD_SORT_COLUMN. The reopened
    // widget can therefore equal VIEW_MD only if renewFirstView or dropView has changed the record
    // that widgetModel keeps.
    const earlier = { VIEW_MD: { VIEW_ID: 'V9', FLD_VIEW_TYPE: 'LIST' }, VIEWS_LIST: views };
    const values = [{ VIEW_MD }, earlier].map((value) => ({ response: { value } }));
    const replies = [{ ...answer, WIDGET_ID: widgetId }, ...values];
    await commands.answerRequests(
      '/records',
      ...replies.map((one) => ({ body: JSON.stringify(one) })),
    );
    const { action: save, portlet } = openList(widgetId);
    save.updateRemoveView('V9', action);
    press('Ok');
    await expect.poll(() => portlet.refreshView.mock.calls.length).toBe(1);
    const reopened = new Promise((resolve) =>
      widgetModel.getAppMetadata(widgetId, 1, ({ md }) => resolve(md.VIEW_MD)),
    );
    expect(await reopened).toEqual(VIEW_MD);
  },
);

it('tells why the server refuses a change, as after one in another window', async () => {
  const ERR_MESS = 'There is a view named A &amp; B already.';
  // The scope has no getState, so it doesn't count as an unchanged chart and the update is really
  // sent. ERR_MESS is markup, which is why its entity appears as a plain ampersand on the page.
  const reply = { body: JSON.stringify({ SUBMIT_SUCCESS: 'N', ERR_MESS }) };
  await commands.answerRequests('/records', reply);
  openList().action.updateRemoveView('V9', 'update');
  await expect
    .poll(() => document.body.textContent)
    .toContain('There is a view named A & B already.');
});

it('shows the view that the user has chosen last, whichever answer comes first', async () => {
  const { action, portlet } = openList('W9');
  const answerWith = (VIEW_ID: string, held = false) => {
    const value = { VIEW_MD: { VIEW_ID, FLD_VIEW_TYPE: 'LIST' }, VIEWS_LIST: views };
    return { body: JSON.stringify({ response: { value } }), held };
  };
  // The answer for V4 is held back until V9 is shown. The one for V9 also carries VIEWS_LIST, so
  // it can serve the view as well as the widget.
  await commands.answerRequests('/records', answerWith('V4', true), answerWith('V9'));
  const { untilAnswered } = watchRequests();
  // Each choice needs its own SaveAsView, since the latest action is remembered as an object per
  // frame; one object used twice would take both answers for its latest.
  const choose = (VIEW_ID: string) =>
    new SaveAsView({ scope: action.scope }).afterSaveAsRevertParams({ VIEW_ID, widgetId: 'W9' });
  choose('V4');
  choose('V9');
  const shown = () => portlet.refreshView.mock.calls.map(([{ VIEW_MD }]) => VIEW_MD.VIEW_ID);
  await expect.poll(shown).toEqual(['V9']);
  await commands.releaseAnswers('/records');
  await untilAnswered();
  // A third choice runs the whole path again: had the late V4 been shown, it would stand between
  // the two V9.
  choose('V9');
  await expect.poll(() => shown().length).toBe(2);
  expect(shown()).toEqual(['V9', 'V9']);
});

it('keeps the arrangement although another view comes while the user types its name', async () => {
  const { action, portlet } = openList('W10');
  await answerAll({ success: true, VIEW_ID: 'V10', SYSTEM_VIEW_ID: 'V4', WIDGET_ID: 'W10' }, 'V10');
  action.saveView();
  // Emptying the scope imitates a view that has ended; saving must get by with what the
  // constructor and askName have stored.
  for (const name of Object.keys(action.scope)) Reflect.deleteProperty(action.scope, name);
  (document.querySelector('[data-input-id="saveas"]') as HTMLInputElement).value = 'Mine';
  document.querySelector<HTMLElement>('[data-button-id="saveas"]')?.click();
  await expect.poll(() => portlet.refreshView.mock.calls.length).toBe(1);
  expect((await requestsSent())[0]?.VIEW_DISPLAY_NM).toBe('Mine');
});

it('saves a list only once that has taken the filter which its user has typed', async () => {
  const { action } = openList();
  await answerAll({}, '');
  const finishFilter = vi.fn();
  // With these members the scope's own finishFilter is used, and the mock never calls back by
  // itself, so both actions stay pending.
  Object.assign(action.scope, { getCurrentPage: () => 1, getListState: () => ({}), finishFilter });
  action.saveView();
  action.updateRemoveView('V9', 'update');
  expect([finishFilter.mock.calls.length, modalManager.getOpenWindows()]).toEqual([2, []]);
  expect(await requestsSent()).toEqual([]);
  // Finishes the filter for saveView only, so the window for the name opens.
  finishFilter.mock.calls[0]?.[0]();
  await expect.poll(() => modalManager.getOpenWindows().length).toBe(1);
});

it('leaves the standard view as it is', async () => {
  const { action } = openList();
  await answerAll({}, '');
  // V4 is the SYSTEM_VIEW_ID, which updateRemoveView turns down before it looks at the action.
  action.updateRemoveView('V4', 'update');
  expect(document.querySelectorAll('.vq-dialog-window--error')).toHaveLength(1);
  expect(await requestsSent()).toEqual([]);
});

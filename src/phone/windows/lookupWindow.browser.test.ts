/*
 * Checks the window in which a user picks a record from a widget's list, with a simple component
 * in place of the real widget. The tests play the widget's part: they ask the registered handler
 * for the filter, as a list does when it loads, and raise the double tap on a row. What counts is
 * who receives the record, how long a filter lives, and which windows are open at the end.
 */
import 'templates:jqtbs_UITEMPLATES';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Component } from '#core/components/component';
import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { preferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import '#workspace/templates/templateManager';
import { AppWindow } from './appWindow';
import './dialog';
import { showLookupWin } from './lookupWindow';
import { modalManager } from './modalManager';

/** A widget with a list. The test tells it when to load its first records. */
class ListApp extends Component {
  setEnableEvents = vi.fn();
  attachHandlerFor(event: string, scope: unknown, _key: string, handler: Listener): void {
    this.on(event, handler, scope);
  }
}

/**
 * The widget started last, or undefined if the test has started none.
 */
let app: ListApp | undefined;

/**
 * A call stands for one load of the list and may use up the filter, so the number of calls
 * matters. Without a registered handler it gives undefined.
 */
const askFilter = () => VWEH.getHandler('W4', 'LookupParamHandler')?.();
const openIds = () =>
  [...document.querySelectorAll<HTMLElement>('.modal')].map(({ dataset }) => dataset.modalId);

/**
 * Makes a new object for a lookup, because showLookupWin writes the opened window into the
 * configuration it gets.
 */
const createField = () => ({
  widgetId: 'W4',
  lookUpComp: true,
  getFieldValue: () => '  ABC ',
  dsKeyColumnId: 'CODE',
  itemId: 'BRANCH',
  formId: 'PAYMENT',
  dblClickHandler: vi.fn(),
});

beforeEach(() => {
  document.body.innerHTML = '<div id="FOOTER_DIV"></div>';
  app = undefined;
  const App = class extends ListApp {
    constructor(config: object) {
      super(config);
      app = this;
    }
  };
  replace(vq.lib, 'app', standIn(App));
  preferences.setLoadCompiledTemplate(true);
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
});

afterEach(() => {
  for (const one of modalManager.getOpenWindows()) one.hideModal();
});

it('shows the records that hold what the user has typed, and hands over the chosen one', () => {
  const field = createField();
  showLookupWin(field);
  expect(openIds()).toEqual(['BRANCH-PAYMENT']);
  expect(app).toMatchObject({ WIDGET_ID: 'W4', PORTLET_REQ: true, CONTAINER_FLAG: 'N' });
  // The typed text loses the spaces around it. The filter holds for the first load only, so the
  // next call finds no handler.
  expect(askFilter()).toEqual({ _FIELD: 'CODE', _CONSTRAINT: 'contains', _VALUE_TXT: 'ABC' });
  expect(askFilter()).toBeUndefined();
  app?.raiseEvent('rowdblclick', 0, { CODE: 'ABC1' });
  expect(field.dblClickHandler.mock.calls).toEqual([[0, { CODE: 'ABC1' }]]);
  // The field itself was passed as the configuration, so it is also the this of its handler.
  expect(field.dblClickHandler.mock.contexts).toEqual([field]);
  expect(openIds()).toEqual([]);
});

it('no filter outlives its window, or reaches another lookup of the widget', () => {
  // The list has not loaded yet, so the filter is still unused when the window closes and has to
  // go with it.
  showLookupWin(createField());
  modalManager.closeModalWindow();
  expect(askFilter()).toBeUndefined();

  showLookupWin(createField());
  // This field is empty, and the filter that the lookup before it left unused must not reach its
  // list.
  showLookupWin({ ...createField(), getFieldValue: () => '' });
  expect(askFilter()).toBeUndefined();

  const additionalConfig = { closePrevModal: true, modalId: 'M1' };
  showLookupWin({ ...createField(), getFieldValue: () => 'X', additionalConfig });
  // The second window closes before the new filter is set, so its end cannot take that filter
  // away. The id M1 replaces the one made of item and form.
  expect(openIds()).toEqual(['BRANCH-PAYMENT', 'M1']);
  expect(askFilter()).toMatchObject({ _VALUE_TXT: 'X' });
});

it("a script's own filter stays, except while what the user has typed filters the list", () => {
  const own = { _FIELD: 'CITY', _CONSTRAINT: 'contains', _VALUE_TXT: 'Pune' };
  VWEH.registerHandler('W4', 'LookupParamHandler', () => own);
  onTestFinished(() => VWEH.unregisterHandler('W4', 'LookupParamHandler'));
  showLookupWin({ widgetId: 'W4' });
  expect(askFilter()).toBe(own);

  showLookupWin(createField());
  showLookupWin(createField());
  // The first load gets the typed text. The second gets an empty filter and not the script's own,
  // which would narrow the list to another field.
  expect([askFilter(), askFilter()]).toEqual([expect.objectContaining({ _FIELD: 'CODE' }), {}]);
  modalManager.closeModalWindow();
  // Two lookups have covered the script's handler, and one of their windows is still open, but the
  // handler is back.
  expect(askFilter()).toBe(own);
});

it("the caller's own handler comes before the field's", () => {
  const [field, scope, rowdbclickhandler] = [createField(), {}, vi.fn()];
  showLookupWin({ ...field, rowdbclickhandler, scope });
  app?.raiseEvent('rowdblclick', 0);
  expect(rowdbclickhandler.mock.contexts).toEqual([scope]);
  expect(field.dblClickHandler).not.toHaveBeenCalled();
});

it('a double tap in a window that only shows a widget does what the widget does for it', () => {
  const open = vi.fn();
  VWEH.registerHandler('W4', VWEC.ROW_DBLCLICK, open);
  onTestFinished(() => VWEH.unregisterHandler('W4', VWEC.ROW_DBLCLICK));
  showLookupWin(createField());
  app?.raiseEvent('rowdblclick', 0, { CODE: 'A' });
  expect(open).not.toHaveBeenCalled();
  // Nobody has asked for the record here, so the widget's own handler gets it, with the same
  // arguments, before the window closes.
  showLookupWin({ widgetId: 'W4', enableEvents: true });
  app?.raiseEvent('rowdblclick', 0, { CODE: 'A' });
  expect(open.mock.calls).toEqual([[0, { CODE: 'A' }]]);
  expect(openIds()).toEqual([]);
});

it('without a widget it says so', () => {
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_CONFIRMATION: 'Note', NO_WIDGET_LKP: 'No list' });
  showLookupWin({ lookUpComp: true });
  expect(document.querySelector('.modal')?.textContent).toMatch(/Note\s+No list\s+OK/);
  // The message takes the place of the window, and no widget is started.
  expect(app).toBeUndefined();
});

it('an app window holds a whole widget', () => {
  const opened = new AppWindow({ appId: 'W1' });
  opened.createAppWindow();
  expect(app).toMatchObject({ WIDGET_ID: 'W1', ptScope: opened });
  // Without an id from the caller, the window is named after its number.
  expect(openIds()).toEqual(['modalId-1']);
});

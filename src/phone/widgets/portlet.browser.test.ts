/*
 * Drives whole widgets in a browser. A PhoneWidgetApp is built from a prepared server answer, then
 * the tests click its tools or call its frame, and look at the page, the raised events and the
 * views drawn. TestView takes the place of a real view and notes its id in a shared list. Handlers
 * for the start of an app must be registered before show is called, because show returns only when
 * the view exists.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { Component } from '#core/components/component';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { VACTH } from '#core/registries/handlerRegistries';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { replace } from '#test/replace';
import { holdTimers } from '#test/waiting';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import type { Portlet } from './portlet';
import { PhoneWidgetApp } from './widgetApp';
import '#kit/responsive/dropDowns';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgets } from '#workspace/widgets/widgets';
import { usePrecompiledTemplates } from '../views/viewFixture';
import '../windows/dialog';
import './portlet';

/**
 * The ids of the views in the order in which they were drawn. It is emptied before each test.
 */
const drawn: string[] = [];

class TestView extends Component {
  declare md: WidgetMetadata;

  override initialize(): void {
    drawn.push(this.md.getViewId() ?? '');
  }
}

// The metadata in show names the view type TEST, which leads the app to this class.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEST' }, TestView);
VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, class {});

let widgetNumber = 0;

/** Each test shows a widget of its own, because the app caches metadata. */
async function show(view: ViewMetadata = {}, more: object = {}): Promise<WidgetApp> {
  widgetNumber += 1;
  const VIEW_MD = { VIEW_ID: 'V1', SYSTEM_VIEW_ID: 'V1', FLD_VIEW_TYPE: 'TEST', ...view };
  const value = { VIEW_MD, VIEWS_LIST: [{ VIEW_ID: 'V1', VIEW_DISPLAY_NM: 'Main' }] };
  // The answer must be ready before the app is created, because the app asks for its metadata on
  // its own.
  await commands.answerRequests('/widgets', { body: JSON.stringify({ response: { value } }) });
  const app = new PhoneWidgetApp({
    ...{ WIDGET_ID: `W${widgetNumber}`, elem: 'main', PORTLET_REQ: true },
    ...more,
  });
  // The frame and its view arrive later than the constructor returns, so tests may use app.portlet
  // only after this.
  await vi.waitFor(() => expect(app.renderer).toBeDefined(), 3000);
  return app;
}

beforeEach(() => {
  // Nothing is cached on the device, so there is no need to wait for it.
  replace(vq, 'metaDataLoadCallBackTimer', 0);
  usePrecompiledTemplates();
  workspaceMetadata.setControllerUrl('/widgets');
  // Without animations, slideUp and slideDown finish at once, so visibility can be checked right
  // after a click.
  $.fx.off = true;
  $('body').html('<main></main><div id="FOOTER_DIV"></div>');
  drawn.length = 0;
});

const part = (name: string) => $(`main [data-item-id="${name}"]`);
const isShown = (name: string) => part(name).is(':visible');

it('a collapsed widget opens by its tool, and by the tool for the bar above the view', async () => {
  // The markup arrives with its special characters as entities. The selector .wide.find below
  // matches only if they have been turned back into an element.
  const template = '&lt;b class=&quot;wide find&quot;&gt;Search&lt;&bsol;b&gt;';
  const bar = { TBAR_CONFIG: [{ TEMPLATE_CONFIG: template }] };
  const app = await show({ FLD_INIT_COLLAPSED: 'Y', FLD_TBAR_BUTTONS: bar });
  const raised = vi.fn();
  for (const event of [VWEC.EXPAND, VWEC.COLLAPSED]) app.on(event, () => raised(event));
  expect(isShown('portlet-body')).toBe(false);
  // The widget is still collapsed here, so this one click has to show the bar, narrow the content
  // and open the widget.
  part('portlet_editTool').trigger('click');
  expect(part('portlet-tbar').filter(':visible').find('.wide.find').text()).toBe('Search');
  expect(part('portlet-main-content').is('.col-md-9:not(.col-md-12)')).toBe(true);

  const collapse = part('portlet_collapseTool');
  collapse.trigger('click');
  expect([isShown('portlet-body'), collapse.is('.panel-collapsed')]).toEqual([false, true]);
  collapse.trigger('click');
  expect([isShown('portlet-body'), collapse.is('.panel-collapsed')]).toEqual([true, false]);
  // Just two events: opening the widget through the tool for the bar has raised none.
  expect(raised.mock.calls).toEqual([[VWEC.COLLAPSED], [VWEC.EXPAND]]);
  part('portlet_editTool').trigger('click');
  expect(part('portlet-tbar').is('.hidden')).toBe(true);
  expect(part('portlet-main-content').is('.col-md-12:not(.col-md-9)')).toBe(true);
});

it('a custom tool opens its menu, whose entries run what is registered for them', async () => {
  // A has no child_nodes, and B and C have a MENU_ID in place of a CUSTOM_TOOLS_ID. The menu has
  // to cope with both.
  const list = [
    {
      ...{ CUSTOM_TOOLS_ID: 'ROOT', TOOL_TYPE: 'ROOT' },
      child_nodes: [{ CUSTOM_TOOLS_ID: 'A' }, { MENU_ID: 'B', child_nodes: [{ MENU_ID: 'C' }] }],
    },
  ];
  await show({ FLD_CUSTOM_TOOLS_LIST: JSON.stringify(list) });
  const run = vi.fn();
  VACTH.registerHandler('C', ({ widgetID }: { widgetID: string }) => run(widgetID));
  // The second click fills the same list again, which must still hold two entries and not four.
  for (let tap = 0; tap < 2; tap++) $('[name="portlet_customTool"]').trigger('click');
  const entries = $('ul[data-item-id="portlet_customTool"] > li');
  expect(entries.get().map(({ dataset }) => dataset.itemId)).toEqual(['A', 'B']);
  expect(entries.eq(1).is('.dropdown-submenu')).toBe(true);
  entries.find('[data-item-id="C"] > a').trigger('click');
  // The click on C bubbles through B, yet the handler runs once, and it gets the id of the widget.
  expect(run.mock.calls).toEqual([[`W${widgetNumber}`]]);
});

it('a tool that the view cannot serve says so', async () => {
  await show({ FLD_TOOLS_LIST: 'PDF' });
  part('portlet_pdfTool').trigger('click');
  expect($('.vq-modal__title').text()).toBe('Warning');
});

/**
 * Browsers count the clicks of a double tap in detail, so the second click carries a 2. Both are
 * sent without a pause.
 */
const tapTwice = (name: string) => {
  for (const detail of [1, 2]) {
    part(name)[0]?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
  }
};

it('a double tap on a tool prints once', async () => {
  const print = vi.fn();
  Object.assign(TestView.prototype, { print });
  await show({ FLD_TOOLS_LIST: 'print' });
  tapTwice('portlet_printTool');
  expect(print).toHaveBeenCalledOnce();
});

it('a double tap on a button below the widget sends once', async () => {
  const button = { FLD_BBAR_BTN_ID: 'SEND', FLD_BTN_DISPLAY_NM: 'Send', FLD_CHANNEL_ID: 'A' };
  const app = await show({ FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button] } });
  const send = vi.fn();
  app.on(VWEC.BBAR_BUTTON_CLICK, send);
  tapTwice('SEND');
  expect(send).toHaveBeenCalledOnce();
});

it('a double tap on the cross spares the next widget, which moves up under the finger', async () => {
  vi.spyOn(workspaceMetadata, 'isWidgetCatalogRequired').mockReturnValue(true);
  $('body').prepend('<section data-widgetid="A"></section><section data-widgetid="B"></section>');
  for (const elem of ['[data-widgetid="A"]', '[data-widgetid="B"]']) await show({}, { elem });
  // These widgets stand outside main, so part would not find their tools.
  const crosses = () => $('[data-item-id="portlet_closeTool"]').get() as HTMLElement[];
  expect(crosses()).toHaveLength(2);
  // A real pointer is needed here: the second click lands on whatever has moved to that place,
  // which a dispatched event would not show.
  await userEvent.dblClick(crosses()[0] as HTMLElement);
  expect(crosses()).toHaveLength(1);
});

it('of several switches only the last view is drawn, in place of the old one', async () => {
  const app = await show({ FLD_TOOLS_LIST: 'gear' });
  const { portlet, renderer, WIDGET_ID } = app;
  const ended = vi.fn();
  renderer?.on('destroy', ended);
  // With a single view in the list there is nothing to switch to, so the tool is hidden.
  expect(part('portlet_switchTool').parent().is('.hidden')).toBe(true);
  const VIEWS_LIST = ['V1', 'V2', 'V3'].map((VIEW_ID) => ({ VIEW_ID }));
  // Both switches happen in one go. The first destroys the view V1, and the second overtakes V2
  // before it is drawn, so the list goes from V1 straight to V3.
  for (const VIEW_ID of ['V2', 'V3']) {
    const VIEW_MD = { VIEW_ID, FLD_VIEW_TYPE: 'TEST' as ViewType };
    portlet?.refreshView({ VIEW_MD, VIEWS_LIST, WIDGET_ID });
  }
  expect(ended).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(drawn).toEqual(['V1', 'V3']));
  expect(part('portlet_switchTool').next().text()).toBe('V1V2V3');

  // With the timers held, the widget is removed between the request for a drawing and the drawing
  // itself. The late timers must then draw nothing.
  holdTimers();
  (portlet as Portlet).renderPortletView();
  $('main').remove();
  expect(app.portlet).toBeUndefined();
  await vi.runAllTimersAsync();
  expect(drawn).toEqual(['V1', 'V3']);
});

it('a range of dates goes with the view for which the user has chosen it', async () => {
  const month = { COLUMN_ID: 'DAY', FROM_DATE: '01/02/2024', TO_DATE: '29/02/2024' };
  const VIEW_MD: ViewMetadata = {
    FLD_GLOBAL_DATE_FILTER_IND: 'Y',
    FLD_POSSIBLE_DATE_FILTERS: [{ ...month, IS_DEFAULT_FILTER: 'Y' }],
  };
  const app = await show(VIEW_MD);
  // Merges what the app adds to a request with the range in the frame. The frame's range wins if
  // both have the field.
  const firstDay = () => {
    const [request] = app.raiseEvent(VWEC.EXTRA_PARAMS_HDLR, {});
    return { ...(request as object), ...app.portlet?.dateFilters }.FILTER_DATE_VALUE_DATE;
  };
  expect(firstDay()).toBe('01/02/2024');
  const chosen = { FILTER_RADIO1: 'Y', FILTER_COMBO: '05/01/2024|06/01/2024|1' };
  // From now on the default range is no longer sent. The first part of FILTER_COMBO becomes the
  // first day.
  app.portlet?.applyDateFilter?.(chosen);
  expect(firstDay()).toBe('05/01/2024');
  const switchTo = (view: ViewMetadata) =>
    app.portlet?.refreshView({ VIEW_MD: view, VIEWS_LIST: [], WIDGET_ID: app.WIDGET_ID });
  // Even the same view starts afresh: drawing its date filter drops the chosen range and puts the
  // default one back in force.
  switchTo(VIEW_MD);
  expect(firstDay()).toBe('01/02/2024');
  switchTo({ VIEW_ID: 'WITHOUT_DATES' });
  expect(firstDay()).toBeUndefined();
});

// The view arrives with one filter. For the owner -1 refreshView clears it, which leaves 0, while
// for the owner 7 the 1 remains.
it.each([
  ['of the system loses the filters of the default one', '-1', 0],
  ['that the user has saved keeps its own filters', '7', 1],
])('a view %s', async (_, owner, count) => {
  const app = await show();
  const VIEW_MD: ViewMetadata = {
    VIEW_ID: 'V2',
    DEFAULT_VIEW_IND: 'N',
    FLD_VIEW_TYPE: 'TEST' as ViewType,
    FILTERS: [{ _field: 'CITY' }],
  };
  const VIEWS_LIST = [{ VIEW_ID: 'V2', OD_USER_NO: owner, OD_GCIF: owner }];
  app.portlet?.refreshView({ VIEW_MD, VIEWS_LIST, WIDGET_ID: app.WIDGET_ID });
  expect(app.portlet?.viewMd.getViewFilters()).toHaveLength(count);
});

it('a later view gets the date filter and the buttons that the first one lacks', async () => {
  const app = await show({ FLD_INIT_COLLAPSED: 'Y' });
  const switchTo = (VIEW_MD: ViewMetadata) =>
    app.portlet?.refreshView({ VIEW_MD, VIEWS_LIST: [], WIDGET_ID: app.WIDGET_ID });
  const FLD_VIEW_TYPE = 'TEST' as ViewType;
  const button = { FLD_BBAR_BTN_ID: 'SEND', FLD_BTN_DISPLAY_NM: 'Send', FLD_CHANNEL_ID: 'A' };
  switchTo({
    FLD_VIEW_TYPE,
    FLD_GLOBAL_DATE_FILTER_IND: 'Y',
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button] },
  });
  await expect.poll(() => part('SEND').length).toBe(2);
  // The new footer takes over the display style of the collapsed body, so it must not appear on
  // its own.
  expect([isShown('portlet-body'), isShown('portlet-footer')]).toEqual([false, false]);
  part('portlet_collapseTool').trigger('click');
  expect([isShown('portlet-body'), isShown('portlet-footer')]).toEqual([true, true]);
  // The date filter is added to a body that already has content, and has to come before it.
  expect(part('portlet-global-date').next().is(part('portlet-main-content'))).toBe(true);
  switchTo({ FLD_VIEW_TYPE });
  expect(part('portlet-footer')).toHaveLength(0);
});

it('business code finds the widget and hears its events, unless a caller wants them', async () => {
  const heard: unknown[] = [];
  // The next call of show raises the number by one. The id is worked out early because INIT_APP is
  // raised while the app starts.
  const id = `W${widgetNumber + 1}`;
  // This is a function and not an arrow, because the app is passed as its this.
  const handler = function (this: WidgetApp, ...given: unknown[]) {
    heard.push([this.WIDGET_ID, ...given]);
    return 'answer';
  };
  VWEH.registerHandler(id, VWEC.CELL_CLICK, handler);
  VWEH.registerHandler(id, VWEC.INIT_APP, () => heard.push(widgets.hasWidgetObject(id)));
  const launch = vi.fn();
  replace(vq, 'launch', launch);
  const events = { ROW_CLICK: [{ apiParams: { widgetId: 'W9' } }] };
  const app = await show({}, { JSON_STRING: JSON.stringify({ events }) });
  expect(app.raiseEvent(VWEC.CELL_CLICK, 1, 2)).toEqual(['answer']);
  app.raiseEvent(VWEC.ROW_CLICK);
  expect(launch).toHaveBeenCalledWith({ widgetId: 'W9' });
  app.setEnableEvents(false);
  // With events disabled the registered handler is skipped and its place in the answers is
  // undefined. A handler attached to the app itself still answers, as the next check shows.
  expect(app.raiseEvent(VWEC.CELL_CLICK)).toEqual([undefined]);
  app.attachHandlerFor(VWEC.CELL_CLICK, undefined, 'CELL_CLICK', () => 'own');
  expect(app.raiseEvent(VWEC.CELL_CLICK)).toEqual([undefined, 'own']);
  // The true comes from INIT_APP: the widget could already be found by then. The later clicks have
  // added nothing.
  expect(heard).toEqual([true, [id, 1, 2]]);
});

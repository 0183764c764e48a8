/*
 * Runs the frame of a widget in a real browser, from its header and tools to its footer and its
 * registration for business code. Each test builds a page with one widget through show, which
 * returns the Portlet behind it, and then acts by real clicks or by direct calls. Preferences,
 * texts and handlers live in registries shared by the tests. A preference has to be set before
 * show, because the frame makes its tools while it is constructed.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { systemPreferences } from '#metadata/preferences/preferences';
import { widgets } from '#workspace/widgets/widgets';
import { widgetDirectory } from '../layout/widgetDirectory';
import type { MultiView } from '../multiView/multiView';
import { showWidget } from '../single/showWidget';
import {
  answer,
  emptyWidget,
  entry,
  find,
  layout,
  leave,
  open,
  prepare,
  textsOf,
} from '../widgetFixture';
import type { Portlet } from './portlet';

beforeEach(async () => {
  // Comes before the spy on the logger, which it would otherwise remove again.
  vi.restoreAllMocks();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  prepare();
  widgets.resetWidgetObject();
  // Some tests below set this flag, and it would outlast them.
  systemPreferences.setToolsAsLinearFlag('');
  // The tests find the menu button by the name More, and expect Load again as the text of the
  // refresh tool.
  VRB.addBundle(VRB.getFWBundleKey(), { REFRESH_APP_TOOL: 'Load again', TOOL_TIPS_PIN: 'More' });
  await page.viewport(360, 780);
});

/**
 * The first argument overrides fields of the view's record, the second those of the widget's entry
 * in the layout. Of the four tools listed here, maximize gets no button.
 */
function show(view = {}, more = {}): Portlet {
  emptyWidget('W1', { FLD_TOOLS_LIST: 'REFRESH,maximize, collapse,csv', ...view });
  open(layout('L1', 'STACK', [entry('W1', more)]));
  answer();
  return find('#W1').parentCt as Portlet;
}

const content = () => find('#W1 .widget-content');

it('the header has the title as text, and a menu with the tools that do something here', async () => {
  show({ VIEW_DISPLAY_NM: '<i>Late</i> payments' });
  expect(textsOf('#W1_HEADER .tConfigTitle')).toEqual(['<i>Late</i> payments']);
  await userEvent.click(page.getByRole('button', { name: 'More' }));
  expect(textsOf('.toolTipMenu > button')).toEqual(['Load again', 'collapse', 'CSV']);
});

// A height of 0 counts as not chosen, so the frame takes 100% instead, and the test can only ask
// for a least height. With 300 the frame gets 300px.
it.each([
  ['300', 300],
  ['0', 50],
])('a widget with the height %j is as high as that, or as its content', (height, least) => {
  show({}, { WIDGET_PXL_HT: height });
  expect(find('#W1').offsetHeight).toBeGreaterThanOrEqual(least);
});

it('the collapse tool folds the widget away, and then offers only the way back', async () => {
  const portlet = show({}, { WIDGET_PXL_HT: '300' });
  const events = vi.fn();
  for (const event of [VWEC.COLLAPSED, VWEC.EXPAND]) {
    VWEH.registerHandler('W1', event, ({ VIEW_ID }) => events(event, VIEW_ID));
  }
  const choose = async (tool: string) => {
    await userEvent.click(page.getByRole('button', { name: 'More' }));
    await userEvent.click(page.getByRole('button', { name: tool }));
  };
  expect(portlet.getWidgetObject().offsetHeight).toBe(300);
  const height = () => portlet.getWidgetObject().offsetHeight;
  await choose('collapse');
  // The content is hidden only at the end of its slide, so the test has to poll.
  await expect.poll(() => content().checkVisibility()).toBe(false);
  // A folded frame has the height auto, which leaves little more than the header of the former 300
  // pixels.
  expect(height()).toBeLessThan(100);
  await userEvent.click(page.getByRole('button', { name: 'More' }));
  expect(textsOf('.toolTipMenu > button')).toEqual(['expand']);
  await userEvent.click(page.getByRole('button', { name: 'expand' }));
  // The frame's height is auto while the content slides back, and is set to 300px again on
  // completion.
  await expect.poll(height).toBe(300);
  expect(events.mock.calls).toEqual([
    [VWEC.COLLAPSED, 'W1_VIEW'],
    [VWEC.EXPAND, 'W1_VIEW'],
  ]);
});

it('the content slides away and back, and turns round at a tap on the way', async () => {
  const portlet = show({}, { WIDGET_PXL_HT: '300' });
  const height = () => portlet.getWidgetObject().offsetHeight;
  const open = content().offsetHeight;
  // True only in the middle of a slide, as both the hidden and the full height are excluded.
  const isOnItsWay = () => content().offsetHeight > 0 && content().offsetHeight < open;
  portlet.showContent(false);
  await expect.poll(isOnItsWay, { interval: 10 }).toBe(true);
  // This comes during the slide upwards. showContent first brings that to its end at once, then
  // slides the content down from there.
  portlet.showContent(true);
  await expect.poll(isOnItsWay, { interval: 10 }).toBe(true);
  await expect.poll(height).toBe(300);
  expect(content().offsetHeight).toBe(open);
});

it('a second tap while the menu closes does not run the tool again', () => {
  const run = vi.fn();
  const portlet = show();
  const tools = portlet.generateTools([{ qtip: 'approve', handler: run }]) as HTMLElement;
  // generateTools makes the control but does not place it, so the test puts it into the header
  // itself.
  find('.app-header-text').append(tools);
  tools.click();
  const tool = find('.toolTipMenu > button');
  // Both clicks go to the same element without a pause, so the second arrives before the menu has
  // had time to close.
  tool.click();
  tool.click();
  expect(run).toHaveBeenCalledOnce();
  expect(run.mock.lastCall?.[1]).toBe(portlet);
});

it('the menu of tools closes when its widget leaves the page', async () => {
  show();
  await userEvent.dblClick(page.getByRole('button', { name: 'More' }));
  // The double tap has to leave the menu open, or the check after leaving would prove nothing.
  expect(textsOf('.toolTipMenu > button')).toHaveLength(3);
  leave();
  expect(find('.toolTipMenu')).toBeNull();
});

it('a double tap on the collapse tool folds the widget away', async () => {
  systemPreferences.setToolsAsLinearFlag('Y');
  show();
  // If the second tap counted too, it would unfold the widget again, since the first turns the
  // same icon into expand.
  await userEvent.dblClick(page.getByRole('button', { name: 'collapse' }));
  await expect.poll(() => content().checkVisibility()).toBe(false);
});

it.each(['Y', 'true'])('with the preference %j the tools stand in a line', async (flag) => {
  systemPreferences.setToolsAsLinearFlag(flag);
  show();
  // The first class of an icon tells the tool. Folding replaces that class in place, so the order
  // of classes holds.
  const icons = () =>
    Array.from(
      document.querySelectorAll('.linearIconsHolder span'),
      ({ classList }) => classList[0],
    );
  expect(icons()).toEqual(['mobi-refresh', 'mobi-collapse', 'mobi-CSV']);
  find('.mobi-collapse').click();
  // The icon changes at once, while the content is still sliding.
  expect(icons()).toEqual(['mobi-refresh', 'mobi-expand', 'mobi-CSV']);
  await expect.poll(() => content().checkVisibility()).toBe(false);
  find('.mobi-expand').click();
  find('.mobi-refresh').click();
  expect(icons()).toEqual(['mobi-refresh', 'mobi-collapse', 'mobi-CSV']);
  // Needs no polling, since the content is displayed from the start of its slide, whatever its
  // height.
  expect(content().checkVisibility()).toBe(true);
});

it('a refresh shows the content anew, with the settings of the first view and its date filter', () => {
  const portlet = show();
  const first = portlet.mvConf?.viewObj as MultiView['viewObj'] & { isLookup?: unknown };
  // These settings go on the loader, not on the view, because a refresh starts the new view from
  // the loader.
  Object.assign(portlet.app, { scope: { form: 1 }, extraParamsHandler: vi.fn() });
  portlet.app.widgetConfig.ISLOOKUP = true;
  first.extraParams = { STATE: 'open' };
  // Stands in the content beside the view. After the refresh it accounts for the empty text in the
  // list below, and the new view for W1.
  $(content()).prepend('<div><div id="WUX_FILTER_FORM"></div></div>');
  const ended = vi.fn();
  first.destroy = ended;
  portlet.mvConf?.refreshWidget();
  expect(ended).toHaveBeenCalledOnce();
  expect(textsOf('#W1 .widget-content > *')).toEqual(['', 'W1']);
  const { scope, extraParamsHandler } = portlet.app;
  expect(portlet.mvConf?.viewObj).not.toBe(first);
  expect(portlet.mvConf?.viewObj).toMatchObject({
    scope,
    extraParamsHandler,
    isLookup: true,
    extraParams: { REFRESH_DATA: 'Y' },
  });
});

it('the buttons below reach the business code of the widget, and a double tap counts once', async () => {
  const press = vi.fn();
  // A plain function, because the frame passes its multi-view as this, which an arrow function
  // would not receive.
  VWEH.registerHandler('W1', VWEC.BBAR_BUTTON_CLICK, function (this: unknown, id) {
    press(this, id);
  });
  const serve = vi.fn();
  VWSBHF.registerHandler('COPY', () => serve());
  const button = { FLD_BBAR_BTN_ID: 'APPROVE', FLD_BTN_DISPLAY_NM: 'Approve', FLD_CHANNEL_ID: 'A' };
  const ofSystem = { ...button, FLD_BBAR_BTN_ID: 'COPY', FLD_IS_SYS_BUTTON: 'Y' };
  const portlet = show({ FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button, ofSystem] } });
  // A double click fires two click events, yet the handler may run only once.
  await userEvent.dblClick(find('#W1 [data-role=footer] #APPROVE'));
  expect(press.mock.calls).toEqual([[portlet.mvConf, 'APPROVE']]);
  await userEvent.dblClick(find('#W1 [data-role=footer] #COPY'));
  expect(serve).toHaveBeenCalledOnce();
});

it('when a window closes, business code finds the same widget on the page again', () => {
  const portlet = show();
  const known = () => widgetDirectory().getWidget('W1');
  $('#app').append('<div id="window"></div>');
  showWidget(find('#window'), { WIDGET_ID: 'W1' });
  answer();
  // The id W1 now stands on the page twice, so the search is limited to the window.
  expect(known()).toMatchObject({ portlet: find('#window #W1').parentCt });
  // Ends the frame in the window. registerFrame then drops it from the list for W1 and registers
  // the remaining one, that of the page, again.
  $('#window').remove();
  expect(known()).toMatchObject({ portlet });
});

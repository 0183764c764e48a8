import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VACTH } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { Component } from '../../toolkit/base/component';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import { registerView } from '../../views/registerView';
import type { ViewSettings } from '../../views/view';
import { getTools, showToolIcon } from '../tools/frameTools';
import { openHeader, type Stage, showPlainViews, type viewMd } from './headerFixture';

/** A chart with the members that the tools need. */
class PlainChart extends Component {
  /**
   * The flag is the chart's only state: `loadGrid` sets it, `loadChart` clears it, and the header
   * reads it through `isTableShown` to choose between the two.
   */
  isTable = false;
  getChartTypes = () => ['COLUMN2D', 'PIE2D'];
  getChartType = () => 'COLUMN2D';
  getChartcmpId = () => 'C1';
  disposeAvailable = vi.fn();
  isTableShown = () => this.isTable;
  loadGrid = () => Object.assign(this, { isTable: true });
  loadChart = () => Object.assign(this, { isTable: false });
  switchChart = vi.fn();
  reloadData = vi.fn();
  /**
   * Having no data makes `widgetExpand` reload the chart; with `true` it would leave the chart
   * alone.
   */
  isDataAvailable = () => false;

  constructor({ viewConf }: ViewSettings) {
    super({ html: viewConf.VIEW_MD?.VIEW_ID });
  }
}

showPlainViews();
beforeAll(() => registerView('CHART', PlainChart));

const press = (name: string, role = 'menuitem') =>
  userEvent.click(page.getByRole(role, { name, exact: true }));

/**
 * Takes a CSS selector and leaves out hidden elements, since a closed bar is hidden but keeps its
 * buttons.
 */
const shown = (role: string) =>
  [...document.querySelectorAll<HTMLElement>(role)]
    .filter((entry) => entry.checkVisibility())
    .map(({ textContent }) => textContent);

let stage: Stage;

/**
 * The frame gets its tools before `showToolIcon` sets which of them show, and the widget passes
 * the request for menu entries on to its header.
 */
function open(md: Parameters<typeof viewMd>[1]): PlainChart {
  stage = openHeader({ md });
  for (const tool of getTools()) stage.frame.addTool(tool);
  Object.assign(stage.mvConf, {
    getToolsMenuItems: () => stage.header.getToolsMenuItems(stage.header),
  });
  showToolIcon(stage.frame, stage.header.isToolsAvailable());
  return stage.header.getPanelCmp() as unknown as PlainChart;
}

beforeEach(() => void vi.useRealTimers());
afterEach(() => {
  stage.frame.destroy();
  vi.restoreAllMocks();
});

test('the menu of tools turns into a bar and back, also by keys', async () => {
  open({
    FLD_TOOLS_LIST: 'REFRESH,CSV,SHOWASTOOLBAR',
    FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'CITY', FLD_FILTER_ENABLE_IND: 'Y' }],
  });
  const pin = stage.frame.tool('pin');
  pin?.element.focus();
  await userEvent.keyboard('{Enter}');
  const actions = ['CSV', 'Refresh', 'Filter…'];
  expect(shown('.vq-menu [role=menuitem]')).toEqual([...actions, 'Show as toolbar']);
  // The entry for the toolbar comes after all the actions, so End reaches it.
  await userEvent.keyboard('{End}{Enter}');
  expect(shown('.vq-toolbar button')).toEqual([...actions, 'Show as menu']);
  expect(pin?.isVisible()).toBe(false);
  // The bar takes the focus only if the pin had it when the bar opened.
  expect(document.activeElement?.textContent).toBe('CSV');
  // While the bar stands in for the menu, `isToolsAvailable` reports `TOOLS_IND` as false, so a
  // repeated update must not bring the pin back.
  showToolIcon(stage.frame, stage.header.isToolsAvailable());
  expect(pin?.isVisible()).toBe(false);
  const makeDocument = vi.spyOn(stage.header, 'csvExport').mockReturnValue();
  // The second click of the pair is dropped by the bar's button, so one document is made, not two.
  await userEvent.dblClick(page.getByRole('button', { name: 'CSV' }));
  expect(makeDocument).toHaveBeenCalledOnce();
  await press('Show as menu', 'button');
  expect(shown('.vq-toolbar button')).toEqual([]);
  expect(document.activeElement).toBe(pin?.element);
});

test('a view with a title bar of its own has the menu of tools back, also after another view', () => {
  stage = openHeader({
    md: { FLD_TOOLS_LIST: 'REFRESH,SHOWASTOOLBAR' },
    widget: { isLoadingToolsInside: true },
  });
  const { header } = stage;
  // Looks the panel up on each call, so that it reads the pin of the panel selected at that
  // moment.
  const hasMenu = () => header.getSelectedPanel()?.tool('pin')?.isVisible();
  header.getToolbar();
  header.renderView();
  expect(hasMenu()).toBe(false);
  header.switchMore();
  expect(hasMenu()).toBe(true);
});

test('a chart turns into a table, and offers its types only while it is a chart', async () => {
  const chart = open({ FLD_VIEW_TYPE: 'CHART' });
  const { header } = stage;
  header.getSwitchChartIcon(header)?.showAt(stage.frame.element);
  await press('PIE 2D', 'menuitemradio');
  expect(chart.switchChart).toHaveBeenCalledExactlyOnceWith({
    isChartTypeBeingChanged: true,
    switchChartTo: 'PIE2D',
  });
  // The first call turns the chart into a table, which has no types to offer, hence no menu; the
  // second turns it back.
  header.getSwitchViewIcon(header);
  expect([chart.isTable, header.getSwitchChartIcon(header)]).toEqual([true, undefined]);
  header.getSwitchViewIcon(header);
  expect(chart.isTable).toBe(false);
  header.refresh();
  header.widgetExpand();
  // One reload comes from `refresh`, the other from `widgetExpand`.
  expect(chart.reloadData).toHaveBeenCalledTimes(2);
});

test('a custom tool gets the record of the view, and an unknown one does nothing', async () => {
  const tool = {
    MENU_ID: 'SORT',
    child_nodes: [{ MENU_ID: 'BY_DATE', DISPLAY_NAME: 'By <date>' }],
  };
  open({ FLD_CUSTOM_TOOLS_LIST: JSON.stringify([tool]) });
  const { header } = stage;
  const sort = vi.fn();
  VACTH.registerHandler('BY_DATE', sort);
  header.getCustomToolsMenuItems(header, 'SORT')?.showAt(stage.frame.element);
  await press('By <date>');
  expect(sort).toHaveBeenCalledExactlyOnceWith(header.vmd);
  expect(header.vmd).toMatchObject({ widgetID: 'W1', isDataAvailable: false });
  // No tool has this id, so there are no entries and no menu is made.
  expect(header.getCustomToolsMenuItems(header, 'OTHER')).toBeUndefined();
  // Passing `undefined` lets the default apply, which puts the header itself into `toolScope`.
  header.handleCustomToolAction(header, 'OTHER', undefined);
  // By the header, the action of a tool in the frame reads the selected rows.
  expect(header.vmd).toHaveProperty('toolScope', header);
});

test('the tools that a script adds have their names from the bundle of the widget', () => {
  VRB.addBundle('texts', { LBL_SIGN: 'Sign &amp; send' });
  open({});
  const { header } = stage;
  const sign = { MENU_ID: 'SIGN', DISPLAY_NAME: 'LBL_SIGN' };
  const [entries, tools]: [object[], ToolSettings[]] = [[], []];
  header.getCustomTools({ MENU_ID: 'MORE', child_nodes: [sign] }, entries);
  header.getCustomToolsLinear(sign, tools);
  // "MORE" has no text in the bundle and shows as it is, while the child's text is decoded from
  // "&amp;amp;" to "&amp;".
  expect(entries).toMatchObject([{ text: 'MORE', menu: [{ text: 'Sign & send' }] }]);
  expect(tools).toMatchObject([{ qtip: 'Sign & send' }]);
});

test('the menu of views ticks the one on show, and switches to another', async () => {
  open({});
  const { header } = stage;
  // The spy keeps the view from really changing, so only the chosen id is checked.
  const choose = vi.spyOn(header, 'switchPreference').mockReturnValue();
  header.getPreferenceMenuItems(header)?.showAt(stage.frame.element);
  expect(shown('[aria-checked=true]')).toEqual(['LBL_ALL']);
  await press('My <b>own</b>', 'menuitemradio');
  expect(choose).toHaveBeenCalledExactlyOnceWith('MINE');
});

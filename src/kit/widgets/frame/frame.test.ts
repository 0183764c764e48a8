/*
 * Checks what surrounds a widget's view: the fields for the frame and header templates, titles,
 * tools, bottom buttons and the choice of chart types. Most cases build a WidgetMetadata from a
 * small view record and compare only the fields that matter. The text bundles and the system
 * button handlers are shared registries, so what one case adds is still there for the next.
 */
import { expect, it, vi } from 'vitest';
import { VWSBHF } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { pressButton } from './bottomBar';
import { dockTitle, frameFields, viewTitle } from './frameFields';
import { headerFields } from './headerFields';
import { otherChartTypes } from './otherChartTypes';
import { runViewTool, type ToolView } from './viewTools';

const widget = { WIDGET_ID: 'W1', PORTLET_REQ: true };
const metadata = (VIEW_MD: ViewMetadata, more = {}) => new WidgetMetadata({ VIEW_MD, ...more });

/**
 * Joins the fields of frame and header as one record, and hands the collapsed state that the frame
 * worked out to the header.
 */
function fieldsOf(view: ViewMetadata, more = {}) {
  const frame = frameFields(metadata(view), { ...widget, ...more });
  const surroundings = {
    isCollapsed: frame.COLLAPSED_IND,
    isWideScreen: false,
    isDockable: false,
  };
  return { ...frame, ...headerFields(metadata(view), surroundings) };
}

/**
 * The channel alone decides here whether the button counts: with "A" the frame gets a footer, with
 * "T" it gets none.
 */
const bottomBar = (FLD_CHANNEL_ID: string): ViewMetadata => ({
  FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [{ FLD_BBAR_BTN_ID: 'OK', FLD_CHANNEL_ID }] },
});
const topBar = { TBAR_CONFIG: [{ FORM_ID: 'F' }] };

// PORTLET_REQ must be true for a header, so false wins over a WGT_HEADER_IND of "Y".
// INIT_COLLAPSED can only cancel the collapse that the view asks for.
it.each<[ViewMetadata, object, object]>([
  [{}, {}, { HEADER_REQ: true, CONTAINER_FLAG: 'N', COLLAPSED_IND: false, WGT_FOOTER_IND: false }],
  [{}, { WGT_HEADER_IND: 'N' }, { HEADER_REQ: false }],
  [{}, { PORTLET_REQ: false, WGT_HEADER_IND: 'Y' }, { HEADER_REQ: false }],
  [{ FLD_INIT_COLLAPSED: 'Y' }, {}, { COLLAPSED_IND: true, COLLAPSE_TOOL: true }],
  [{ FLD_INIT_COLLAPSED: 'Y' }, { INIT_COLLAPSED: 'N' }, { COLLAPSED_IND: false }],
  [{ FLD_TBAR_BUTTONS: topBar }, {}, { TBAR_REQD: true, WIDGET_TBAR_CLASS: 'hidden' }],
  [{ FLD_TBAR_BUTTONS: topBar }, { WGT_HEADER_IND: 'N' }, { WIDGET_TBAR_CLASS: '' }],
  [{ FLD_TBAR_BUTTONS: { TBAR_CONFIG: [] } }, {}, { TBAR_REQD: false }],
  [bottomBar('A'), {}, { WGT_FOOTER_IND: true }],
  [bottomBar('T'), {}, { WGT_FOOTER_IND: false }],
  [{ FLD_GLOBAL_DATE_FILTER_IND: 'N' }, {}, { GLOBAL_DATE_FILTER: false }],
  [
    { FLD_TOOLS_LIST: 'refresh,GEAR,Collapse' },
    {},
    { SAVED_VIEWS_TOOLS: false, COLLAPSE_TOOL: false },
  ],
  [{ FLD_TOOLS_LIST: 'showAsToolbar' }, {}, { SHOW_AS_TOOLBAR: true, HAS_TOOLS: false }],
])('the frame of %j with %j', (view, more, fields) => {
  expect(fieldsOf(view, more)).toMatchObject(fields);
});

// The tools come in a fixed order and not in that of the list: "pdf,Excel" gives excel before pdf.
it.each<[ViewMetadata, string[]]>([
  [{ FLD_TOOLS_LIST: 'pdf,Excel,maximize' }, ['excel', 'pdf', 'maximize']],
  [{ FLD_TOOLS_LIST: 'MAXIMIZE,print', FLD_TBAR_BUTTONS: topBar }, ['print', 'edit']],
  [{ FLD_VIEW_TYPE: 'CHART' }, ['customize']],
])('the tools of %j', (view, names) => {
  const ids = fieldsOf(view).TOOLS.map(({ TOOL_ID }) => TOOL_ID);
  expect(ids).toEqual(names.map((name) => `portlet_${name}Tool`));
});

it('custom tools are read as data, with a menu id for a tool id', () => {
  const children = [{ CUSTOM_TOOLS_ID: 'C', DISPLAY_NAME: 'Child' }];
  // The null name falls back to the id, which itself comes from MENU_ID, so both end as "M".
  const list = [{ MENU_ID: 'M', DISPLAY_NAME: null, child_nodes: children }];
  const [tool] = fieldsOf({ FLD_CUSTOM_TOOLS_LIST: JSON.stringify(list) }).CUSTOM_TOOLS_LIST;
  expect(tool).toMatchObject({ CUSTOM_TOOLS_ID: 'M', DISPLAY_NAME: 'M' });
  expect(tool?.child_nodes).toMatchObject([{ DISPLAY_NAME: 'Child', child_nodes: [] }]);
  // Text that is code and not data must yield no tools, and must not stop the frame from being
  // built.
  expect(fieldsOf({ FLD_CUSTOM_TOOLS_LIST: '[alert(1)]' }).CUSTOM_TOOLS_LIST).toEqual([]);
});

it('a title is what the bundles say, else what the metadata says', () => {
  VRB.addBundle('B', { V1: 'One', TWO: 'Two', LBL_W1: 'Widget one' });
  const named = (VIEW_ID: string, VIEW_DISPLAY_NM?: string) =>
    metadata({ FLD_BUNDLE_KEY: 'B', VIEW_ID, VIEW_DISPLAY_NM });
  // The header looks up the view's id first and finds "One". The dock skips that step and takes
  // the text of the display name, "Two".
  expect(viewTitle(named('V1', 'TWO'))).toBe('One');
  expect(dockTitle(named('V1', 'TWO'), '')).toBe('Two');
  expect(viewTitle(named('V2', 'Notes'))).toBe('Notes');
  // With no display name the id between question marks is left, so the dock entry still has a
  // label.
  expect(dockTitle(named('V2'), '')).toBe('?V2?');
  const container = { WGT_DISPLAY_NM: 'TWO', WIDGET_BUNDLE_KEY: 'B' };
  expect(viewTitle(new WidgetMetadata({ MULTI_WIDGET_MD: container }))).toBe('Two');
  const rb = VRB.getBundle('B');
  // "Own title" is no key of the bundle, so the text under LBL_W1 is found before the title is
  // used as it stands.
  expect(fieldsOf({}, { rb, WGT_TITLE: 'Own title' }).WGT_TITLE).toBe('Widget one');
});

const chart: ViewMetadata = { FLD_VIEW_TYPE: 'CHART' };

// `reloadData` stands in for a missing `refresh` on a chart only. The result must be false when
// the renderer lacks the operation or is not there at all.
it.each<[tool: string, view: ToolView | undefined, viewMd: ViewMetadata, isDone: boolean]>([
  ['portlet_refreshTool', { refresh: vi.fn() }, {}, true],
  ['portlet_refreshTool', { reloadData: vi.fn() }, chart, true],
  ['portlet_refreshTool', { reloadData: vi.fn() }, {}, false],
  ['portlet_excelTool', { exportToExcel: vi.fn() }, {}, true],
  ['portlet_rtfTool', {}, chart, false],
  ['portlet_pdfTool', undefined, {}, false],
])('%s on %j', (tool, renderer, viewMd, isDone) => {
  expect(runViewTool(tool, { widgetId: 'W1', viewMd: metadata(viewMd), renderer })).toBe(isDone);
  // A tool that reports false must not have called anything on the renderer.
  for (const operation of Object.values(renderer ?? {})) {
    expect(operation).toHaveBeenCalledTimes(isDone ? 1 : 0);
  }
});

it('a property list can be printed, but not exported', () => {
  const print = vi.fn();

  // Both operations share one mock, so the single call expected at the end also proves that the
  // PDF tool did not reach it.
  const renderer = { print, exportToPDF: print };
  const frame = { widgetId: 'W1', viewMd: metadata({ FLD_VIEW_TYPE: 'PROPERTY' }), renderer };
  expect(runViewTool('portlet_pdfTool', frame)).toBe(false);
  expect(runViewTool('portlet_printTool', frame)).toBe(true);
  expect(print).toHaveBeenCalledOnce();
});

it('buttons tell what the user has selected', () => {
  const raiseEvent = vi.fn();
  const press = (isSystemButton: boolean, view: object) =>
    pressButton({ id: 'OK', isSystemButton, source: 'link' }, view, { raiseEvent });
  press(false, { getSelectedData: () => ['a'], getModifiedData: () => ['b'] });
  press(false, { getSelectedData: () => ['c'] });
  press(false, {});
  expect(raiseEvent.mock.calls).toEqual([
    ['bbuttonclick', 'OK', ['a'], ['b']],
    ['bbuttonclick', 'OK', ['c'], undefined],
    ['bbuttonclick', 'OK', {}, {}],
  ]);
  // Nothing is registered under "OK" yet, so this press has no effect. It has to come before the
  // registration below.
  press(true, {});
  const handler = vi.fn();
  VWSBHF.registerHandler('OK', handler);
  const list = { getSelectedData: () => 1, getModifiedData: () => 2 };
  press(true, list);
  expect(handler.mock.calls).toEqual([[list, 1, 2]]);
  // The handler receives the source of the press as `this`.
  expect(handler.mock.contexts).toEqual(['link']);
  // Still the three presses from above: system buttons raise no event.
  expect(raiseEvent).toHaveBeenCalledTimes(3);
});

it('a chart offers its other types by form and dimension', () => {
  VRB.addBundle(VRB.getFWBundleKey(), { TOOLTIP_COLUMN: 'Columns', TOOLTIP_LINE: 'Line' });
  // The current type is left out. "column3d" finds its text despite the lower case and keeps its
  // spelling as the type. LINE names no dimension, so its label ends in a space.
  expect(otherChartTypes(['COLUMN2D', 'column3d', 'LINE'], 'COLUMN2D')).toEqual([
    { type: 'column3d', label: 'Columns 3D' },
    { type: 'LINE', label: 'Line ' },
  ]);
});

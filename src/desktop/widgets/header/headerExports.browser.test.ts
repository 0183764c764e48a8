/*
 * Checks in a browser what a header sends when a view is exported, printed, copied or asked for as
 * part of a form. Exports leave as posted forms and server prints as addresses for a new window,
 * so the hooks replace both exits and collect the results in posted and opened. The open helper
 * puts up a header and keeps its stage, which afterEach destroys before it restores the spies.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { printDrawing } from '../../printing/printDrawing';
import { Component } from '../../toolkit/base/component';
import { stateStore } from '../../toolkit/state/stateStore';
import { registerView } from '../../views/registerView';
import '../../windows/dialog';
import { showOrders } from './gridFixture';
import { openHeader, type Stage, showPlainViews } from './headerFixture';

let stage: Stage;
let posted: Record<string, string>[];
let opened: URL[];

/**
 * The codes P, S and F differ from those in the grid's own requests, so a test can tell which
 * source an export has used. Values in md replace them.
 */
const open = (md: Partial<ViewMetadata>, widget = {}) => {
  const codes = { PRODUCT_CODE: 'P', SUB_PRODUCT_CODE: 'S', FUNCTION_CODE: 'F' };
  stage = openHeader({ md: { ...codes, FLD_GROUP_HEADER_REQD: 'Y', ...md }, widget });
  return stage.header;
};

/**
 * Shared by all instances of PlainDocument; the form test is the one that reads its calls.
 */
const exportForForms = vi.fn();

/** An organisation chart, a form or a map, with the members that exports need. */
class PlainDocument extends Component {
  fm = { exportForForms };

  constructor() {
    super({ html: '<p>Chief</p>' });
  }

  /**
   * Both answers are yes, yet a map is still refused, because the header turns maps away before it
   * asks the view.
   */
  isOrgAvailable = () => true;
  isFormAvailable = () => true;
  getChartcmpId = () => this.id;
}

showPlainViews();
showOrders();

beforeAll(() => {
  for (const type of ['ORG', 'FORM', 'MAP'] as const) registerView(type, PlainDocument);
});

/**
 * The one column of the orders grid as encoded text. The test for forms parses it, since a form
 * gets the list itself.
 */
const columns = '[{"_id":"NO","_hidden":"N","_dataindex":"NO","_position":1}]';

beforeEach(() => {
  posted = [];
  opened = [];
  VRB.addBundle('texts', { LBL_ALL: 'All orders' });
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setexportServletPath('ExportServlet');
  // The fields are read at the moment of submitting, and no window opens. It has to be a function,
  // not an arrow, because "this" is the form.
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (
    this: HTMLFormElement,
  ) {
    expect(this.target).toBe('_blank');
    posted.push(Object.fromEntries(new FormData(this)) as Record<string, string>);
  });
  vi.spyOn(vq, 'openNewWindow').mockImplementation((address: string) => {
    // The base is needed because the URL constructor throws on a relative address.
    opened.push(new URL(address, location.href));
  });
});

afterEach(() => {
  stage.frame.destroy();
  sessionStorage.clear();
  vi.restoreAllMocks();
});

test('a grid is exported with its filters, order and columns', () => {
  const header = open({ FLD_VIEW_TYPE: 'CLASSIC_GRID' });
  header.applyFilterFromTree('Pune', 'CITY');
  header.ccySelectHandler('W1_SYSTEM', 'EUR');
  // The entry "select" doesn't change the view.
  header.setViewToViewSelector(header.getSelectViewId());
  header.excelExport();
  // PRODUCT_NAME is ORDERS and not P, because the parameters of the grid's store take part in the
  // export and win over the metadata.
  expect(posted).toEqual([
    expect.objectContaining({
      PAGE_CODE_TYPE: 'VDF_CODE',
      PRODUCT_NAME: 'ORDERS',
      INPUT_SUB_PRODUCT: 'SUB',
      INPUT_FUNCTION_CODE: 'FN',
      INPUT_ACTION: 'EXPORT_ACTION',
      GROUP_HEADER_REQD: 'N',
      EXPORT_FORMAT: 'XLS',
      WIDGET_ID: 'W1',
      VIEW_ID: 'SYSTEM',
      CURRENCY_CD: 'EUR',
      FILTER1_FIELD: 'CITY',
      sort: 'NO',
      dir: 'DESC',
      _colProperties: columns,
      WID_BUNDLE_KEY: 'texts',
      VIEW_DISPLAY_NM: 'All orders',
      [systemPreferences.getCSRFKeyName()]: expect.any(String),
    }),
  ]);
});

// CSV is made from the records even while a drawing shows, and "gridview" means that the chart
// shows its records as a table. Only the last row takes the path for drawings.
test.each([
  ['CSV', '<svg/>', { PAGE_CODE_TYPE: 'VDF_CODE', EXPORT_FORMAT: 'CSV', GROUP_HEADER_REQD: 'Y' }],
  ['PDF', 'gridview', { PAGE_CODE_TYPE: 'VDF_CODE', EXPORT_FORMAT: 'PDF', PRODUCT_NAME: 'P' }],
  [
    'PDF',
    '<svg/>',
    { PAGE_CODE_TYPE: 'VECTOR_EXPORT', EXPORT_FORMAT: 'VECTORPDF', HTMLDATA: '<svg/>' },
  ],
])('a chart is exported as %s while it shows %s', (format, content, expected) => {
  const header = open({ FLD_VIEW_TYPE: 'CHART' });
  Object.assign(header.getPanelCmp() as object, { content });
  header.exportTemplate(format);
  expect(posted).toEqual([expect.objectContaining(expected)]);
  expect(posted[0]).not.toHaveProperty('sort');
});

test('an organisation chart is exported and printed as it stands on the page', () => {
  const header = open({ FLD_VIEW_TYPE: 'ORG' });
  header.excelExport();
  // The Excel button asks for XLS, but an organisation chart turns each format other than HTML
  // into CHARTPDF.
  expect(posted).toEqual([
    expect.objectContaining({
      PAGE_CODE_TYPE: 'CHART_EXPORT',
      EXPORT_FORMAT: 'CHARTPDF',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      HTMLDATA: expect.stringContaining('<p>Chief</p>'),
    }),
  ]);
  // Null is what window.open gives when the browser blocks the window, so this also shows that
  // printing copes with that.
  const printed = vi.spyOn(window, 'open').mockReturnValue(null);
  header.print();
  expect([printed.mock.calls.length, opened]).toEqual([1, []]);
});

test('a form makes its own PDF and page for print, and no other file, and a map makes none', async () => {
  const header = open({ FLD_VIEW_TYPE: 'FORM' });
  header.pdfExport();
  header.print();
  const title = header.getViewTitle();
  // Nothing goes to the server here: the PDF button and print both call the form, with the type
  // and the title of the view.
  expect(exportForForms.mock.calls).toEqual([
    ['PDF', title],
    ['HTML', title],
  ]);
  header.csvExport();
  const message = 'Export to CSV is currently not supported for FORM viewtype';
  await expect
    .element(screen.getByRole('dialog', { name: 'Unsupported Type' }))
    .toHaveTextContent(message);
  await screen.getByRole('button', { name: 'OK' }).click();
  // The first stage has to go now, since open overwrites the variable and afterEach destroys just
  // the last one.
  stage.frame.destroy();
  const map = open({ FLD_VIEW_TYPE: 'MAP' });
  const noData = vi.spyOn(map, 'showNoDataErrWin').mockReturnValue();
  map.pdfExport();
  expect(noData).toHaveBeenCalledWith('TOOL_TIPS_PDF');
  expect(posted).toEqual([]);
});

test('a form asks for a grid as a part of its document', () => {
  const header = open({ FLD_VIEW_TYPE: 'CLASSIC_GRID' });
  const handler = vi.fn();
  header.getHtmlExportContentPathParamsForForms(handler);
  // The handler gets one argument, a list with a single object of fields, hence the nested
  // brackets.
  const [[fields]] = handler.mock.calls[0] as [[object]];
  expect(fields).toMatchObject({
    PRODUCT_NAME: 'P',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    GROUP_HEADER_REQD: 'Y',
    EXPORT_FORMAT: 'HTML',
    ONLY_CONTENT: 'Y',
    IS_STREAM_ENABLED: 'N',
    _colProperties: JSON.parse(columns),
  });
  // The title is taken out for a form, although export_grid adds it.
  expect(fields).not.toHaveProperty('VIEW_DISPLAY_NM');
});

test('a view without records, or a system that only simulates, exports and prints nothing', () => {
  const header = open({ FLD_VIEW_TYPE: 'CLASSIC_GRID' });
  const noData = vi.spyOn(header, 'showNoDataErrWin').mockReturnValue();
  const simulated = vi.spyOn(header, 'showSimulationAlertWin').mockReturnValue();
  const store = (header.getGridCmp() as unknown as { store: { removeAll(): void } }).store;
  store.removeAll();
  header.csvExport();
  header.print();
  // VALIDATE only asks for the answer, so this call adds no third window to the two below.
  expect(header.validateExportRequest('VALIDATE')).toBe(false);
  expect(noData.mock.calls).toEqual([['TOOL_TIPS_CSV'], ['TOOL_TIPS_PRINT']]);
  vi.spyOn(systemPreferences, 'isSimulationModeOperation').mockReturnValue('true');
  header.pdfExport();
  // The simulation mode is checked before the content, so its own window comes and the count for
  // missing data stays at 2.
  expect([simulated.mock.calls.length, noData.mock.calls.length]).toEqual([1, 2]);
  expect([posted, opened]).toEqual([[], []]);
});

test('a grid is printed once the user has agreed, and a chart at once', async () => {
  // The widget can bring a currency for each view; USD for SYSTEM shows up below as CURRENCY_CD.
  const scope = { CCY_VIEWS: { SYSTEM: 'USD' } };
  const header = open({ FLD_VIEW_TYPE: 'CLASSIC_GRID' }, { scope });
  header.print();
  // The address may open only after the user has pressed OK.
  expect(opened).toEqual([]);
  await screen.getByRole('button', { name: 'OK' }).click();
  const query = Object.fromEntries(opened[0]?.searchParams ?? []);
  expect(query).toMatchObject({
    EXPORT_FORMAT: 'IMAGE',
    TYPE: 'PRINT',
    VIEW_ID: 'SYSTEM',
    CURRENCY_CD: 'USD',
    _colProperties: columns,
    sort: 'NO',
  });
  stage.frame.destroy();
  open({ FLD_VIEW_TYPE: 'CHART' }).print();
  // The second address comes without a click, since a chart asks no question.
  expect(opened[1]?.searchParams.get('USE_RENDER_MAP')).toBe('Y');
});

test('a drawing is printed once each style sheet has come or failed', async () => {
  // This test needs no header itself, but afterEach has to find a stage that isn't destroyed yet.
  stage = openHeader();
  // The frame lends a real window and document to printDrawing in place of a new window.
  const frame = document.body.appendChild(document.createElement('iframe'));
  const page = frame.contentWindow as Window;
  const steps: string[] = [];
  vi.spyOn(window, 'open').mockReturnValue(page);
  for (const step of ['print', 'close'] as const) page[step] = () => void steps.push(step);
  const sheet = document.createElement('link');
  // The sheet can't be loaded, so printing has to go on after a failure as well as after a
  // success.
  Object.assign(sheet, { rel: 'stylesheet', href: '/missing.css' });
  document.head.append(sheet);
  const drawing = document.createElement('div');
  drawing.innerHTML = '<p>Chief</p>';
  const printed = printDrawing(drawing);
  // Right after the call nothing is printed, because the style sheet is still outstanding.
  expect(steps).toEqual([]);
  await printed;
  expect([steps, page.document.body.textContent]).toEqual([['print', 'close'], 'Chief']);
  sheet.remove();
  frame.remove();
});

test('a copy of the widget opens on the same view', () => {
  const pullOutWidget = class {
    widgetId = 'W9';
  };
  open({}, { pullOutWidget }).pullout();
  // The copy's id W9 leads to the key W9_MVH, under which the view on show is kept.
  expect(stateStore.get('W9_MVH')).toEqual({ _mvhOpt: { sel_vw: 'SYSTEM' } });
});

import { beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import type { SelectionType } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import { WidgetWrapper } from './widgetWrapper';
import '#metadata/moduleLoading/downloadProvider';

const columns = ['AMT', 'AMT_CCY'];

const frame = (
  content: string,
  id = 'W4',
) => `<section data-item-id="portlet" data-frame-of="${id}">
  <header data-item-id="portlet-header"><b data-item-id="portlet-title">Old</b></header>
  <div data-item-id="portlet-body">${content}</div></section>`;

const headers = columns.map(
  (id, index) => `<th data-thindex="${index}" data-column-linked="${id}">${id}</th>`,
);
const row = (index: number) =>
  `<tr data-grid-rowindex="${index}">${columns.map((id) => `<td data-item-data="${id}|${index}">${id}${index}</td>`).join('')}</tr>`;

const list = `<div class="view"><table><tr>${headers.join('')}</tr>${row(0)}${row(1)}${row(2)}</table></div>`;

function openList(selectionType: string, viewType = 'CLASSIC_GRID') {
  const rowSingleClick = vi.fn((tapped: unknown) =>
    (tapped as Element).classList.add('vq-row-active'),
  );
  const view = {
    widgetId: 'W4',
    elem: document.querySelector('.view') as HTMLElement,
    portlet: { getViewType: () => viewType } as never,
    settings: { selectionType: selectionType as SelectionType },
    renderer: { recordsCount: '12', eventHandler: { rowSingleClick } },
    sortColumn: vi.fn(),
    refresh: vi.fn(),
  };
  return { view, rowSingleClick, wrapper: new WidgetWrapper(view) };
}

beforeEach(() => {
  document.body.innerHTML = `<div data-widgetid="W4">${frame(list)}</div>`;
  for (const level of ['info', 'error'] as const) vi.spyOn(LOGGER, level).mockReturnValue();
});

const shown = (selector: string) =>
  [...document.querySelectorAll<HTMLElement>(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent);

it.each([
  ['', []],
  ['ROW_SINGLE', ['1']],
  ['ROW_MULTIPLE', ['1', '2']],
])('selects rows as taps would in a list with the selection "%s"', (type, expected) => {
  const { wrapper, rowSingleClick } = openList(type);
  wrapper.setSelectedRows([1, 2]);
  wrapper.setSelectedRows([1, 2]);
  const tapped = rowSingleClick.mock.calls.map(([element]) => (element as HTMLElement).dataset);
  expect(tapped.map(({ gridRowindex }) => gridRowindex)).toEqual(expected);
});

it('hides and shows the widget and its parts', () => {
  const { wrapper } = openList('');
  wrapper.hide('row-index', 1);
  wrapper.hide('HEADER');
  wrapper.hide('PAGE');
  expect(shown('tr td:first-child, header')).toEqual(['AMT0', 'AMT2']);
  wrapper.show('ROW-INDEX', 1);
  wrapper.hide();
  expect(shown('td')).toEqual([]);
  wrapper.show();
  expect(shown('tr td:first-child')).toEqual(['AMT0', 'AMT1', 'AMT2']);
});

it('hides a column through the menu of columns, so that the list remembers it', () => {
  const tap = vi.fn();
  const entry = (id: string, mark: string) =>
    `<li data-colid="${id}"><i data-item-id="showHideCol" class="${mark}"></i></li>`;
  document.querySelector('table')?.insertAdjacentHTML(
    'beforebegin',
    `<a data-icn-action="show-hide-columns"></a><ul data-action="show-hide-menu">
      ${entry('AMT', 'flaticon-checked')}${entry('AMT_CCY', '')}</ul>`,
  );
  document.querySelector('ul')?.addEventListener('click', ({ target }) => {
    tap((target as Element).parentElement?.dataset.colid);
  });
  const { wrapper } = openList('');
  for (const id of columns) wrapper.hide('COLUMN-ID', id);
  expect(tap.mock.calls).toEqual([['AMT']]);
});

it('marks cells of one column only, and reads the look of the first', () => {
  const { wrapper } = openList('');
  wrapper.setStyle({
    selector: 'column',
    columnId: ['AMT'],
    className: 'late|red',
    delimiter: '|',
  });
  expect(document.querySelectorAll('.late.red')).toHaveLength(3);
  expect(wrapper.getStyle({ selector: 'COLUMN', columnIndex: [0, 1] })).toEqual(['late red', '']);
  expect(wrapper.getStyle()).toBeNull();
});

it('sorts lists, and says why it cannot', () => {
  const { wrapper, view } = openList('');
  expect(wrapper.sort({ sortBy: 'AMT', sortOrder: 'desc' })).toBeUndefined();
  expect(view.sortColumn.mock.calls).toEqual([['AMT', 'DESC']]);
  expect(wrapper.sort({})).toBeNull();
  openList('', 'FORM').wrapper.sort({ sortBy: 'AMT' });
  expect(LOGGER.error).toHaveBeenLastCalledWith('This API is Not Applicable for this view type');
  expect(wrapper.getRecordsCount()).toBe(12);
});

it('finds the frame of a widget in a window, and nothing once the view has ended', () => {
  document.body.innerHTML = `<div class="modal in">${frame(list)}</div>`;
  const { wrapper, view } = openList('');
  wrapper.setTitle('<i>New</i>');
  wrapper.refresh();
  expect(shown('header')).toEqual(['<i>New</i>']);
  Reflect.deleteProperty(view, 'elem');
  wrapper.setTitle('Late');
  wrapper.refresh();
  expect(shown('header')).toEqual(['<i>New</i>']);
  expect(view.refresh).toHaveBeenCalledOnce();
});

it('leaves the titles of the children alone when their container has no frame', () => {
  document.body.innerHTML = `<div data-widgetid="W3">${frame('', 'W4')}</div>`;
  const elem = document.body.firstElementChild as HTMLElement;
  new WidgetWrapper({ widgetId: 'W3', CONTAINER_FLAG: 'Y', elem }).setTitle('New');
  expect(shown('header')).toEqual(['Old']);
});

it('collapses a chart and saves its view through the frame, which charts keep elsewhere', () => {
  document.body.innerHTML = `<div data-widgetid="W4">${frame('<i class="view"></i>')}</div>`;
  const tool = document.createElement('a');
  tool.dataset.itemId = 'portlet_collapseTool';
  document.querySelector('header')?.append(tool);
  const expandCollapsePortlet = vi.fn();
  const saveView = vi.fn();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
  const SaveAsRevert = class {
    saveView = saveView;
  };
  replace(vq.lib, 'saveAsRevert', standIn(SaveAsRevert));
  const chart = { widgetId: 'W4' };
  const portlet = { expandCollapsePortlet, findOwn: () => $(), renderer: chart };
  const elem = document.querySelector('.view') as HTMLElement;
  const md = { getViewType: () => 'CHART' };
  const wrapper = new WidgetWrapper(
    Object.assign(chart, { renderer: standIn<object>({ md, elem, portlet }) }),
  );
  wrapper.collapse();
  expect(expandCollapsePortlet.mock.calls).toEqual([[tool, false]]);
  wrapper.saveView();
  expect(saveView).toHaveBeenCalledOnce();
});

it('names the tabs of a container widget and refreshes the widgets in them', () => {
  const tab = (id: string) =>
    `<div data-item-id="childApp_C_${id}_TabStrip"><b data-item-id="tabStripLbl">${id}</b></div>`;
  document.body.innerHTML = `<div class="parent">${frame(tab('W1') + tab('W2'))}</div>`;
  const CHILD_WIDGETS = ['W1', 'W2'].map((WIDGET_ID) => ({ WIDGET_ID }));
  const md = { md: { CHILD_WIDGETS } } as never;
  const elem = document.querySelector('.parent') as HTMLElement;
  const wrapper = new WidgetWrapper({ widgetId: 'C', CONTAINER_FLAG: 'Y', elem, md });
  wrapper.setTitle([
    { widgetId: 'W1', title: 'A & B' },
    { widgetId: 'W2', html: '<i onclick="hit()">C</i>' },
  ]);
  expect(shown('[data-item-id="tabStripLbl"]')).toEqual(['A & B', 'C']);
  expect(document.querySelector('i')?.outerHTML).toBe('<i>C</i>');
  wrapper.setTitle(undefined as never);
  expect(LOGGER.error).toHaveBeenCalledWith('Invalid API Arguments in set title');
  const refresh = vi.fn();
  widgets.setWidgetObject('W2', { refresh, elem } as object);
  wrapper.refresh();
  expect(refresh).toHaveBeenCalledOnce();
});

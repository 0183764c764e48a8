import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { ColumnsKind, WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import '#kit/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import { LayoutManager } from '#workspace/managers/layoutManager';
import type { WidgetContainer } from '../widgets/widgetContainer';
import '../widgets/widgetContainer';
import './columns/columnLayout';
import { ParentLayout } from '#kit/layouts/parentLayout';
import { holdStep } from '#kit/leaving/leavingFixture';
import { Explorer } from './columns/explorer';
import { MultiColumn } from './columns/multiColumn';
import './parentLayout';
import './stack/stackLayout';

const started = vi.fn();

const widget = (WIDGET_ID: string, POSITION: string, BLOCK_POSITION = ''): WidgetEntry => ({
  WIDGET_ID,
  POSITION,
  BLOCK_POSITION,
  WI_CHANNEL_ID: 'A',
});

const layout = (
  LAYOUT_ID: string,
  LAYOUT_LAYOUT: ColumnsKind,
  widgets: WidgetEntry[],
  share = '',
) => ({
  LAYOUT_ID,
  LAYOUT_LAYOUT,
  LAYOUT_PROPORTION: share,
  LD_CHANNEL_ID: 'A',
  CHILD_WIDGETS: widgets,
});

function open(...CHILD_LAYOUTS: ReturnType<typeof layout>[]): ParentLayout {
  const wsMD: WorkspaceDefinition = {
    WORKSPACE_ID: 'A',
    WD_CHANNEL_ID: 'A',
    WORKSPACE_LAYOUT: 'STACK',
    CHILD_LAYOUTS,
  };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [wsMD] });
  const elem = document.createElement('div');
  document.body.replaceChildren(elem);
  const { layoutContainer } = new LayoutManager({ elem, WORKSPACE_ID: 'A', wsMD, uData: {} });
  return layoutContainer as unknown as ParentLayout;
}

/** Returns the widgets in each of the elements. */
const widgetsIn = (selector: string) =>
  [...document.querySelectorAll(selector)].map((column) =>
    Array.from(column.querySelectorAll<HTMLElement>('[data-widgetid]'), ({ dataset }) =>
      String(dataset.widgetid),
    ).join(''),
  );

beforeEach(() => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  started.mockClear();
  const App = class {
    constructor(config: object) {
      started(config);
    }
  };
  replace(vq.lib, 'app', standIn(App));
});

const numbered = ['A', 'B', 'C', 'D'].map((id, index) => widget(id, String(index + 1)));

it.each([
  ['STACK', '', '.col-lg-12', ['ABCD']],
  ['TWO-COLUMN', '30,70', '.col-sm-4, .col-sm-8', ['AC', 'BD']],
  ['THREE-COLUMN', '', '.col-sm-4[data-block-id]', ['C', 'B', 'AD']],
  ['N-COLUMN', '25,25,50', '.col-sm-3, .col-sm-6', ['AD', 'B', 'C']],
  ['N-COLUMN', '', '.col-sm-12', ['ABCD']],
  ['CAROUSEL', '50,50', '.carousel-inner > .item[data-layout-id="L"]', ['AC', 'BD']],
])('%s with the shares "%s" puts widgets into its columns', (kind, share, columns, expected) => {
  open(layout('L', kind as ColumnsKind, numbered, share));
  expect(widgetsIn(columns)).toEqual(expected);
  expect(started.mock.calls.map(([{ WIDGET_ID }]) => WIDGET_ID).join('')).toBe('ABCD');
});

/** Returns the widgets in the current slides of the carousels. */
const slidesOnShow = () =>
  Array.from(document.querySelectorAll('.item.active'), (item) =>
    item.getAttribute('data-widgetid'),
  ).join();

it.each([
  ['the first widget', numbered.slice(0, 3).reverse(), 'A'],
  ['another one when this device has no first', numbered.slice(1), 'B'],
])('a carousel of widgets opens with %s', (_, widgets, expected) => {
  open(layout('L', 'CAROUSEL', widgets));
  expect(slidesOnShow()).toBe(expected);
});

it('a carousel moves by swipes, but not by those from the edge or inside another one', () => {
  open(layout('L', 'CAROUSEL', numbered.slice(0, 3)));
  const swipe = (type: string, startX = 200, from = document.querySelector('.item.active')) =>
    from?.dispatchEvent(new CustomEvent(type, { bubbles: true, detail: { startX } }));
  swipe('swipeleft');
  expect(slidesOnShow()).toBe('B');
  swipe('swiperight', 15);
  expect(slidesOnShow()).toBe('B');
  swipe('swiperight');
  swipe('swiperight');
  expect(slidesOnShow()).toBe('C');
  const inner = document.querySelector('.item.active');
  inner?.insertAdjacentHTML('beforeend', '<div class="carousel"><b></b></div>');
  swipe('swipeleft', 200, inner?.querySelector('b'));
  expect(slidesOnShow()).toBe('C');
  preferences.setLangDirectionRTL(true);
  onTestFinished(() => preferences.setLangDirectionRTL(false));
  swipe('swipeleft');
  expect(slidesOnShow()).toBe('B');
});

it('a layout replaces all others, with what it was last opened with', () => {
  const stack = open(
    layout('L1', 'STACK', [widget('A', '1')]),
    layout('L2', 'STACK', [widget('B', '1')]),
    layout('L3', 'TWO-COLUMN', [widget('C', '1', 'RIGHT')]),
  );
  expect(widgetsIn('#subworkspaceContainer')).toEqual(['ABC']);
  const dataOfLast = () => started.mock.lastCall?.[0].uData;
  stack.switchLayout('L3', { tabId: '3' });
  expect(widgetsIn('[data-block-id="right"]')).toEqual(['C']);
  stack.switchLayout('L2', { tabId: '2' });
  expect(widgetsIn('#subworkspaceContainer')).toEqual(['B']);
  stack.switchLayout('L2');
  expect(dataOfLast()).toEqual({ tabId: '2' });
  stack.switchLayout('L3');
  expect(dataOfLast()).toBeUndefined();

  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  stack.switchLayout('L4');
  expect(error).toHaveBeenCalledOnce();
  expect(widgetsIn('#subworkspaceContainer')).toEqual(['C']);
});

it('a layout in which the user has typed stays until they agree to lose that', () => {
  const stack = open(
    layout('L1', 'STACK', [widget('A', '1')]),
    layout('L2', 'STACK', [widget('B', '1')]),
  );
  const goOn = holdStep();
  stack.switchLayout('L2');
  expect(widgetsIn('#subworkspaceContainer')).toEqual(['AB']);
  goOn();
  expect(widgetsIn('#subworkspaceContainer')).toEqual(['B']);
});

it('a layout whose arrangement is unknown shows its widgets below each other', () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  open(
    layout('L', 'STACK', [widget('A', '1')]),
    layout('M', 'GRID' as ColumnsKind, [widget('B', '1'), widget('C', '2')]),
  );
  expect(widgetsIn('[data-item-id="widget-container"]')).toEqual(['ABC']);
  expect(new Set(started.mock.calls.map(([{ elem }]) => elem)).size).toBe(3);
});

it("a layout kind of a server's script gets all arguments, and its results come back", () => {
  const operations = [
    'reload',
    'resetUiData',
    'indexOfLayoutId',
    'switchLayout',
    'tabSelectionHandler',
    'tabDeSelectionHandler',
  ] as const;
  class Wheel {}
  for (const name of operations) {
    Object.assign(Wheel.prototype, { [name]: (...given: unknown[]) => [name, ...given] });
  }
  VLCR.registerCmp({ COMP_TYPE: 'WHEEL_LAYOUT_CONTAINER' } as never, Wheel as never);
  const wheel = { WORKSPACE_ID: 'A', WD_CHANNEL_ID: 'A', WORKSPACE_LAYOUT: 'WHEEL' };
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [wheel as WorkspaceDefinition] });
  const parent = new ParentLayout({ WORKSPACE_ID: 'A' });
  expect(operations.map((name) => parent[name]('L', { tabId: 1 }, 'more'))).toEqual(
    operations.map((name) => [name, 'L', { tabId: 1 }, 'more']),
  );
});

it('a closed widget opens again in its own layout', () => {
  const second = { WGT_TITLE: 'Second', JSON_STRING: '{"events":{}}', CONFIG_TYPE: 'WIDGET' };
  open(
    layout('L1', 'STACK', [widget('A', '1')]),
    layout('L2', 'STACK', [{ ...widget('A', '1'), ...second }]),
  );
  const manager = workspaceMetadata.getLayoutManager() as LayoutManager;
  const widgets = manager.widgetContainer as unknown as WidgetContainer;
  for (const layoutId of ['L1', 'L2']) {
    widgets.addApps('A', layoutId);
    expect(started.mock.lastCall?.[0].elem.dataset.layoutId).toBe(layoutId);
  }
  expect(started.mock.lastCall?.[0]).toMatchObject({ ...second, CLOSED_IND: 'N' });
});

it("a container widget's children stand side by side", () => {
  const row = document.createElement('div');
  document.body.replaceChildren(row);
  new MultiColumn({ proportion: [50, 50], parentContainer: row }).renderMultiApps({
    CHILDAPPS: [widget('A', '1'), widget('B', '2', 'LEFT'), widget('C', '3')],
    PARENTDATAWIDGETID: 'P---',
    PARENTID: 'P',
  });
  expect(widgetsIn('.col-sm-6')).toEqual(['P---AP---B', 'P---C']);
});

it.each([
  ['ABCD', ['col-md-3 A', 'col-md-6 B', 'col-md-3 C', 'col-md-12 D']],
  ['AB', ['col-md-3 A', 'col-md-9 B']],
  ['BD', ['col-md-12 B', 'col-md-12 D']],
])('an explorer leaves the room of a missing side to the middle: %s', (ids, expected) => {
  const parentElem = document.createElement('div');
  document.body.replaceChildren(parentElem);
  const CHILD_WIDGETS = numbered.filter(({ WIDGET_ID }) => ids.includes(WIDGET_ID)).reverse();
  const explorer = new Explorer({ WIDGET_ID: 'P', CHILD_WIDGETS, parentElem });
  const columns = [...parentElem.querySelectorAll('.row > *')].map(
    ({ classList, firstElementChild }) =>
      `${classList[1]} ${firstElementChild?.getAttribute('data-widgetid')?.replace('P---', '')}`,
  );
  expect(columns).toEqual(expected);
  explorer.destroy();
  expect(parentElem.childElementCount).toBe(0);
});

import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CommManager } from '#core/bus/commManager';
import { vq } from '#core/root';
import { dragItem } from '#kit/document/dragFixture';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { create } from '../../toolkit/base/component';
import type { WidgetContainerSettings } from '../widgetContainer';
import type { WidgetColumns } from './widgetColumns';
import './widgetContainers';

let container: WidgetColumns;

/** Draws a layout of the current workspace. The widgets are named by one letter each. */
function draw(
  kind: 'stack' | 'twocolumn' | 'threecolumn',
  widgets: (Partial<WidgetEntry> & { WIDGET_ID: string })[],
  settings: Partial<WidgetContainerSettings> = {},
): WidgetColumns {
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      {
        WORKSPACE_ID: 'DESK_WS',
        WD_CHANNEL_ID: 'A',
        CHILD_LAYOUTS: [{ LAYOUT_ID: 'TODAY', CHILD_WIDGETS: widgets }],
      },
    ],
  });
  return show(kind, settings);
}

/** Opens the layout as its metadata stands by now. */
function show(kind: string, settings: Partial<WidgetContainerSettings> = {}): WidgetColumns {
  container = create({
    xtype: `quorvel-${kind}`,
    itemId: 'TODAY',
    childWidgets: workspaceMetadata.getUpdatedLayoutDef('TODAY')?.CHILD_WIDGETS,
    renderTo: document.body,
    ...settings,
  } as WidgetContainerSettings) as WidgetColumns;
  return container;
}

const named = (...names: string[]) => names.map((WIDGET_ID) => ({ WIDGET_ID }));

/** What stands in each column, from the top. */
const columns = () =>
  [...container.element.querySelectorAll('.vq-portal-column')].map((column) =>
    [...column.querySelectorAll('.x-portlet')]
      .map((frame) => (frame as HTMLElement).dataset.itemId?.replace('_PORTLET', ''))
      .join(''),
  );

const header = (widgetId: string): Element =>
  container.element.querySelector(`.vq-portlet-${widgetId} > header`) as Element;

beforeEach(async () => {
  await page.viewport(1000, 900);
  preferences.setAppDrag(true);
  vq.view = {
    ...vq.view,
    appRegisterMap: new Proxy(
      {},
      { get: (_, name) => (name === 'X' ? fail : () => ({ mv: { html: String(name) } })) },
    ),
  };
});

const fail = () => {
  throw new Error('no such widget');
};

afterEach(() => {
  container.destroy();
  VCDM.emptyAppDock();
  vi.useRealTimers();
  document.body.replaceChildren();
});

it.each([
  ['stack', ['ABC']],
  ['twocolumn', ['AC', 'B']],
  ['threecolumn', ['C', 'B', 'A']],
] as const)(
  '%s spreads widgets without a place, and goes on without a faulty one',
  (kind, expected) => {
    draw(kind, [...named('A', 'X', 'B', 'C'), { WIDGET_ID: 'D', CLOSED_IND: 'Y' }]);
    expect(columns()).toEqual(expected);
  },
);

import type { BrowserContextOptions, Page } from 'playwright-core';
import type { View } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelList } from '#server/features/gallery/parcels';
import type { SampleServerOptions } from '#server/sampleServer';
import { type App, openApp } from './app';

/** Makes texts read like their keys, and records the events of taps. */
const script = `
  VRB.getFWBundleValue = (key) => key;
  globalThis.heard = [];
  for (const name of ['cellclick', 'rowclick', 'celldblclick', 'rowdblclick', 'contextclick', 'aftertemplateload']) {
    VWEH.registerHandler('L1', name, (...given) => {
      heard.push([name, ...(name === 'aftertemplateload' ? [] : given)]);
    });
  }
`;

interface Stage {
  viewType: string;
  view?: View;
  records?: object[];
  menu?: object[];
  /** The workspace's business code. */
  code?: string;
  options?: SampleServerOptions;
  context?: BrowserContextOptions;
}

/** Opens a list as the only widget on a wide screen without touch, with a sample server of its own. */
export async function openList(stage: Stage) {
  const { viewType, view, records, menu, code = '', options, context } = stage;
  const widget = parcelList('L1', viewType, { view: { VIEW_ID: 'V1', ...view }, records, menu });
  const app: App = await openApp(
    {
      widgets: [widget],
      workspaces: [workspace('WS1', [layout('LAYOUT1', [widget])])],
      modules: { WSPACE_WS1: script + code },
      ...options,
    },
    { viewport: { width: 1200, height: 800 }, ...context },
  );
  const { page, server } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=WS1');
  const list = page.locator('[data-widgetid="L1"]');
  const requests = () =>
    server.requests
      .map(({ fields }) => fields)
      .filter(({ INPUT_ACTION }) => INPUT_ACTION === 'INIT_DATA_ACTION');
  return {
    ...app,
    list,
    rows: list.locator('[data-grid-records]'),
    /** Returns the list's requests so far. */
    requests,
    /** Returns the events that business code has received since the last call. */
    heard: (): Promise<unknown[][]> => page.evaluate('heard.splice(0)'),
  };
}

export type ListStage = Awaited<ReturnType<typeof openList>>;

/** Business code is told of a tap only after the time for a second one. The row's event comes last. */
export const untilRowEvent = (page: Page) =>
  page.waitForFunction(`heard.some(([name]) => name.startsWith('row'))`);

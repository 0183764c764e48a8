import type { BrowserContextOptions, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { listWidget } from '#server/widgets/lists';
import { type App, openApp } from './app';

const workspace = {
  WORKSPACE_ID: 'WS1',
  WORKSPACE_DISPLAY_NM: 'Lists',
  WORKSPACE_LAYOUT: 'STACK',
  WD_CHANNEL_ID: 'A',
  SYSTEM_WORKSPACE_IND: 'Y',
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'LAYOUT1',
      LAYOUT_LAYOUT: 'STACK',
      LD_CHANNEL_ID: 'A',
      CHILD_WIDGETS: [{ WIDGET_ID: 'L1', WI_CHANNEL_ID: 'A' }],
    },
  ],
};

/** Texts are their own keys, and the events of taps are kept. */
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
  view?: object;
  records?: object[];
  menu?: object[];
  /** Business code of the workspace. */
  code?: string;
  options?: SampleServerOptions;
  context?: BrowserContextOptions;
}

/** A list alone on a wide screen without touch, with a sample server of its own. */
export async function openList(stage: Stage) {
  const { viewType, view, records, menu, code = '', options, context } = stage;
  const widget = listWidget('L1', 'V1', {
    view: { FLD_VIEW_TYPE: viewType, ...view },
    records,
    menu,
  });
  const app: App = await openApp(
    {
      widgets: [widget],
      workspaces: [workspace],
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
    /** The list's requests so far. */
    requests,
    /** What business code has heard since the last time. */
    heard: (): Promise<unknown[][]> => page.evaluate('heard.splice(0)'),
  };
}

export type ListStage = Awaited<ReturnType<typeof openList>>;

/** Taps reach business code only when no second one has come. */
export const settle = (page: Page) => page.waitForTimeout(400);

/** A busy machine takes its time to start the app. */
export const eventually = <Value>(read: () => Value | Promise<Value>) =>
  expect.poll(read, { timeout: 15_000 });

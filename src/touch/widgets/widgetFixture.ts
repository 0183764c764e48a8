/*
 * Sets up a small workspace for tests and puts them in control of when metadata arrives. `prepare`
 * replaces the two model calls with `ask`, which queues each request until `answer` lets it
 * through. A test usually calls `prepare`, fills `records` through `emptyWidget`, calls `open`
 * with its layouts and then `answer`. The queue and the records are shared by the whole module, so
 * `prepare` has to run before each test.
 */
import { vi } from 'vitest';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import '#kit/document/elements/removal';
import '#metadata/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition, WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { containerModel } from '#workspace/widgets/containerModel';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { type MetadataHandler, widgetModel } from '#workspace/widgets/widgetModel';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import '../views/empty/emptyView';
import { WorkspaceContainer } from './layout/workspaceContainer';
import './widgets';

/** What the server answers for each widget. It knows no others. */
export const records: Record<string, WidgetRecord> = {};

interface Waiting {
  widgetId: string;
  answer(): void;
}

let waiting: Waiting[] = [];

function ask(widgetId: string, handle: MetadataHandler, scope: unknown, miss?: () => void): void {
  // The record is looked up when the answer is given, not when the request is made, so a test may
  // still add or change it in between. A widget without a record takes the path for a miss.
  const answer = () => {
    const record = records[widgetId];
    if (!record) miss?.();
    else handle.call(scope, Object.assign(new WidgetMetadata(record), { WIDGET_ID: widgetId }));
  };
  waiting.push({ widgetId, answer });
}

/** Answers the requests for the metadata of these widgets, in this order, or all that wait. */
export function answer(...widgetIds: string[]): void {
  // The list is fixed before the first answer. Requests that an answer sets off, such as those of
  // nested widgets, wait for the next call.
  const wanted = widgetIds.length > 0 ? widgetIds : waiting.map(({ widgetId }) => widgetId);
  for (const id of wanted) {
    const next = waiting.findIndex(({ widgetId }) => widgetId === id);
    waiting.splice(next, 1)[0]?.answer();
  }
}

/** Returns the record of an empty widget, which shows its own id. */
export function emptyWidget(widgetId: string, view: ViewMetadata = {}): void {
  const VIEW_ID = `${widgetId}_VIEW`;
  // Fields passed in `view` come last and so replace the defaults. For W1 the view id is W1_VIEW,
  // and the handler under that id gives a paragraph with W1.
  const VIEW_MD = { VIEW_ID, VIEW_DISPLAY_NM: widgetId, FLD_VIEW_TYPE: 'EMPTY', ...view } as const;
  records[widgetId] = { VIEW_MD };
  VGH.registerHandler(VIEW_ID, () => `<p>${widgetId}</p>`);
}

export const entry = (WIDGET_ID: string, more: Partial<WidgetEntry> = {}): WidgetEntry => ({
  WIDGET_ID,
  WI_CHANNEL_ID: 'A',
  WGT_HEADER_IND: 'Y',
  CONTAINER_FLAG: 'N',
  ...more,
});

export const layout = (
  LAYOUT_ID: string,
  LAYOUT_LAYOUT: string,
  CHILD_WIDGETS: WidgetEntry[],
  LAYOUT_PROPORTION = '',
): LayoutDefinition =>
  ({ LAYOUT_ID, LAYOUT_LAYOUT, LAYOUT_PROPORTION, CHILD_WIDGETS, LD_CHANNEL_ID: 'A' }) as never;

/** Opens a workspace on an empty page, as the address does. */
export function open(...CHILD_LAYOUTS: LayoutDefinition[]): WorkspaceContainer {
  const WORKSPACE_ID = 'SHOP';
  // The definition has to be stored first, since the container is given only the workspace's id.
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ WORKSPACE_ID, WD_CHANNEL_ID: 'A', CHILD_LAYOUTS }],
  });
  return new WorkspaceContainer({ WORKSPACE_ID, uData: vq.HashManager?.getHashData() });
}

export function leave(): void {
  $('#applicationContainer').empty();
}

/** Starts each test with an empty page, and holds back the metadata until `answer`. */
export function prepare(): void {
  // Emptying through jQuery first also clears the data and handlers it keeps for the old elements,
  // which setting `innerHTML` would not do.
  $(document.body).empty();
  document.body.innerHTML = '<div id="app"><div id="applicationContainer"></div></div>';
  waiting = [];
  // Importers hold this very object, so it is cleared key by key.
  for (const id of Object.keys(records)) delete records[id];
  vq.HashManager = undefined;
  // Scripts count as loaded at once, so nothing waits for a download.
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
  // The two calls take the function for a miss at different places: the eighth argument here, the
  // fifth in the one below.
  vi.spyOn(widgetModel, 'getAppMetadata').mockImplementation((...given) =>
    ask(given[0], given[2], given[3], given[7]),
  );
  vi.spyOn(containerModel, 'getMultiAppMetadata').mockImplementation((...given) =>
    ask(given[0], given[2], given[3], given[4]),
  );
}

export const find = (selector: string) => document.querySelector(selector) as HTMLElement;

export const textsOf = (selector: string): string[] =>
  Array.from(document.querySelectorAll(selector), ({ textContent }) => textContent?.trim() ?? '');

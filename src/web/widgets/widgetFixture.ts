/*
 * Sets up widget tests without a server. A test calls `prepare`, then describes widgets and
 * containers under their ids, creates a host and starts an app in it. The replaced metadata calls
 * of `widgetModel` read those descriptions from the shared `records` when a widget asks, so each
 * description must stand there first. The remaining helpers read elements and texts back from the
 * page.
 */
import { vi } from 'vitest';
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { $ } from '#kit/document/jquery';
import '#kit/document/elements/removal';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { widgetModel } from '#workspace/widgets/widgetModel';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { WebViewConfig } from './viewConfig';
import './widgets';

/** What the server answers for each widget. */
export const records: Record<string, WidgetRecord> = {};

/** Shows the widget's id, and begins with an input in which the user can type. */
export class PlainView extends Component {
  /**
   * `declare` emits no field, so a value that a base constructor has assigned is not reset to
   * undefined.
   */
  declare elem: HTMLElement;
  declare WIDGET_ID: string;
  declare viewConf: WebViewConfig['viewConf'];

  override initialize(): void {
    $('<p>').text(this.WIDGET_ID).append('<input>').appendTo(this.elem);
  }
}

export const registerView = (VIEW_TYPE: ViewType, View: typeof PlainView = PlainView): void =>
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE }, standIn(View));

export function describeWidget(widgetId: string, view: ViewMetadata = {}): void {
  // The given view comes last, so its own FLD_VIEW_TYPE wins over EMPTY.
  records[widgetId] = { VIEW_MD: { FLD_VIEW_TYPE: 'EMPTY', ...view } };
}

export function describeContainer(widgetId: string, LAYOUT: string, ...children: WidgetEntry[]) {
  records[widgetId] = { MULTI_WIDGET_MD: { LAYOUT }, CHILD_WIDGETS: children };
}

/** Starts a test with an empty page and a server that answers at once. */
export function prepare(): void {
  // `records` is not cleared here: a description lasts until the same id is described again.
  $(document.body).empty();
  registerView('EMPTY');
  const answer: typeof widgetModel.getMultiWidMetadata = (WIDGET_ID, _version, handler, scope) => {
    const record = records[WIDGET_ID];
    // The handler runs before the call returns. For an id that was never described it does not run
    // at all, so that widget gets no metadata.
    if (record) handler.call(scope, Object.assign(new WidgetMetadata(record), { WIDGET_ID }));
  };
  vi.spyOn(widgetModel, 'getAppMetadata').mockImplementation((id, version, handler, scope) =>
    answer(id, version, handler, scope),
  );
  vi.spyOn(widgetModel, 'getMultiWidMetadata').mockImplementation(answer);
  // No script is loaded; the callback runs at once so that code waiting for scripts goes on.
  replace(globalThis, 'WUXDOWNLOADMGR', { requestScripts: (_, callback) => callback?.() });
}

/** The app's styles lay out the children of the body, so widgets stand deeper, here as in the app. */
export function createHost(): HTMLElement {
  const [content, host] = [document.createElement('main'), document.createElement('div')];
  content.append(host);
  document.body.append(content);
  return host;
}

export const find = (selector: string) => document.querySelector(selector) as HTMLElement;

export const textsOf = (selector: string): string[] =>
  Array.from(document.querySelectorAll(selector), ({ textContent }) => textContent?.trim() ?? '');

/**
 * Unlike `textsOf`, this leaves out elements that are not rendered and keeps the white space
 * around each text.
 */
export const textsShown = (selector: string): string[] =>
  [...document.querySelectorAll(selector)]
    .filter((element) => element.checkVisibility())
    .map(({ textContent }) => textContent ?? '');

import { onTestFinished, vi } from 'vitest';
import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { $ } from '#kit/document/jquery';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WebWidgetApp } from '../../widgets/app/widgetApp';
import { startApp } from '../../widgets/startApp';
import { createHost, describeWidget, prepare } from '../../widgets/widgetFixture';

export { answerData, requestsSent } from '#test/answerData';

/** Shows the widget W1 on an empty page. The test has to import the view's class, which registers itself. */
export function showView(viewMd: ViewMetadata, settings: Partial<WidgetAppConfig> = {}) {
  prepare();
  describeWidget('W1', { VIEW_ID: 'V1', ...viewMd });
  const host = createHost();
  const app = startApp({ elem: host, WIDGET_ID: 'W1', ...settings }) as WebWidgetApp;
  onTestFinished(() => void $(host).remove());
  return { app, host, view: app.renderer };
}

/** Registers business code for an event of the widget W1, and returns a record of its calls. */
export function handle(event: string, handler: Listener = () => undefined) {
  const spy = vi.fn(handler);
  VWEH.registerHandler('W1', event, spy);
  onTestFinished(() => VWEH.unregisterHandler('W1', event));
  return spy;
}

/** Gives the records of all widgets a menu with these entries. */
export function offerMenu(...ids: string[]): void {
  const entries = ids.map((id) => ({ MENU_ID: id, TITLE: id, ICON_CLS: '', BUTTON_CLS: '' }));
  const menu = vi.spyOn(WidgetMetadata.prototype, 'getContextMenu').mockReturnValue(entries);
  onTestFinished(() => menu.mockRestore());
}

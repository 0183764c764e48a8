/*
 * Gives a view under test the surroundings it needs: a host element, metadata, an event registry
 * and the MultiView through which drawings raise events. Handlers are bound to the same fixed
 * widget id that the view gets, so events of the view reach them. Both functions register their
 * clean-up with the running test, so they have to be called from within one.
 */
import { onTestFinished, vi } from 'vitest';
import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { $ } from '#kit/document/jquery';
import type { LoadedViewConfig } from '#workspace/contract/view';
import { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgets } from '#workspace/widgets/widgets';
import { MultiView } from '../widgets/multiView/multiView';

export { answerData, requestsSent } from '#test/answerData';

type ViewClass<View> = new (config: LoadedViewConfig) => View;

/** Builds the view of the widget W1 on an empty page, as the app loader does. */
export function showView<View extends object>(
  View: ViewClass<View>,
  viewMd: ViewMetadata,
  more: Partial<LoadedViewConfig> = {},
) {
  document.body.innerHTML = '<main class="widget-content"></main>';
  const host = document.querySelector('main') as HTMLElement;
  // Given metadata wins over the defaults: a VIEW_ID of V1 replaces V1_MINE, while SYSTEM_VIEW_ID
  // stays V1 unless it is given too.
  const md: ViewMetadata = { VIEW_ID: 'V1_MINE', SYSTEM_VIEW_ID: 'V1', ...viewMd };
  const widgetId = 'W1';
  const appEvents = new AppEventRegistry({ viewType: md.FLD_VIEW_TYPE ?? '', widgetId });
  const multiView = new MultiView({ widgetId, appEvents });
  // A drawing finds the MultiView through this registry, so it is set before the view is built.
  appEvents.setMVObj(multiView);
  onTestFinished(() => {
    $(host).remove();
    widgets.resetWidgetObject();
  });
  const view = new View({
    appendTO: host,
    parentContainer: host,
    md,
    viewMD: md,
    formId: md.FLD_DATA_SRC_ID,
    widgetId,
    workspaceId: 'WS1',
    appEvents,
    scope: undefined,
    extraParamsHandler: undefined,
    extraParams: {},
    ...more,
  });
  return { view, host, multiView, appEvents };
}

/** Registers business code for an event of the widget W1, and returns a record of its calls. */
export function handle(event: string, handler: Listener = () => undefined) {
  const spy = vi.fn(handler);
  VWEH.registerHandler('W1', event, spy);
  onTestFinished(() => VWEH.unregisterHandler('W1', event));
  return spy;
}

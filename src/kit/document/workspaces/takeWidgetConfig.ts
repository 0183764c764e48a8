import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';
import { endWith } from '../elements/endWith';
import { $ } from '../jquery';

/**
 * Starts the app of a widget, which ends with its element. Returns false if the configuration names
 * no widget.
 */
export function takeWidgetConfig(app: WidgetApp, config: WidgetAppConfig): boolean {
  if (isEmpty(app.WIDGET_ID)) {
    LOGGER.error(
      'No WIDGET_ID is configured for the vq.lib.app. Check the instance config object.',
    );
    return false;
  }
  [app.elem] = $(app.elem ?? []).get();
  app.initialConfig = { ...config, elem: app.elem };
  app.enableEvents = true;
  if (app.elem) endWith(app, app.elem);
  return true;
}

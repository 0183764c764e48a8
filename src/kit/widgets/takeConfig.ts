import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import { endWith } from '#kit/document/endWith';
import { $ } from '#kit/document/jquery';
import type { WidgetApp, WidgetAppConfig } from '#workspace/contract/widgetApp';

/** Begins the app of a widget, which ends with its element. Returns false when nobody has said which widget it is. */
export function takeConfig(app: WidgetApp, config: WidgetAppConfig): boolean {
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

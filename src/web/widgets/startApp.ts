import { vq } from '#core/root';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { WebWidgetApp } from './app/widgetApp';

/** Business code may replace the class of widgets, so each use reads it from the root object. */
export const startApp = (config: WidgetAppConfig & Record<string, unknown>) =>
  vq.lib.app && (new vq.lib.app(config) as WebWidgetApp);

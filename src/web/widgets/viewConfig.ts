import type { Registration } from '#core/registries/componentMap';
import type { View, ViewConfig } from '#workspace/contract/view';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { ViewType } from '#workspace/widgets/viewTypes';

/** The settings of a view. The creator of the widget adds members, and may replace any of these. */
export interface WebViewConfig
  extends Pick<ViewConfig, 'md' | 'viewConf' | 'rb' | 'elem'>,
    Omit<WidgetAppConfig, 'elem'> {
  /** True for a child of a container widget. Most such views show no title of their own. */
  loadingInContainer?: boolean;
}

/** Business code that handles the events of a form widget registers such a class. */
export interface FormListener {
  /** The id is that of the widget or of the form's item. */
  raiseEvent(id: string, event: string, value?: unknown): void;
}

declare global {
  interface VqComponents {
    webView: Registration<{ COMP_TYPE: 'APP'; VIEW_TYPE: ViewType }, WebViewConfig, View>;
    webFormListener: Registration<
      { COMP_TYPE: 'LISTENER'; WIDGET_ID: string },
      { fm: unknown },
      FormListener
    >;
  }
}

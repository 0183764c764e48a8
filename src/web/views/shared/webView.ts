import { Component } from '#core/components/component';
import type { Store } from '#core/store/store';
import type { WebViewConfig } from '../../widgets/viewConfig';

/** Has the members that every view gets from its widget. */
export abstract class WebView extends Component {
  declare md: WebViewConfig['md'];
  declare viewConf: WebViewConfig['viewConf'];
  declare rb?: WebViewConfig['rb'];
  declare elem: HTMLElement;
  /** Holds the pairs of the address, and what a launch has added. */
  declare uData?: WebViewConfig['uData'];
  declare WIDGET_ID: string;
  /** The widget gets it when it is registered for business code. */
  declare widgetId: string;
  declare LAYOUT_ID?: string;
  declare WGT_TITLE?: string;
  declare WGT_HEADER_IND?: string;
  declare loadingInContainer?: boolean;
  /** Is missing in a view that asks for no records. */
  declare store?: Store;
}

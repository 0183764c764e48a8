import { Component } from '#core/components/component';
import type { Store } from '#core/store/store';
import { endWith } from '#kit/document/elements/endWith';
import type { RequestingView } from '#kit/widgets/requests/viewRequest';
import type { WebViewConfig } from '../../widgets/viewConfig';

/** Both add fields to a request. Kinds of views differ in which of them decides on a field that both give. */
export type Decider = 'address' | 'businessCode';

/** The base class of all views. A view gets these members from its widget, and ends with its element. */
export abstract class WebView extends Component {
  declare md: WebViewConfig['md'];
  declare viewConf: WebViewConfig['viewConf'];
  rb?: WebViewConfig['rb'];
  declare elem: HTMLElement;
  /** The pairs of the address, and what a launch has added. */
  uData?: WebViewConfig['uData'];
  declare WIDGET_ID: string;
  /** Set when the widget is registered for business code. */
  declare widgetId: string;
  LAYOUT_ID?: string;
  WGT_TITLE?: string;
  WGT_HEADER_IND?: string;
  loadingInContainer?: boolean;
  /** Missing in a view that asks for no records. */
  store?: Store;

  /** What the view gives for its requests. */
  get requestSource(): RequestingView {
    const { WIDGET_ID: widgetId, LAYOUT_ID: layoutId, md, uData, viewConf } = this;
    return { widgetId, layoutId, viewMd: md.getViewMD(), uData, viewConf };
  }

  /** Puts the element of the view on the page. */
  protected mount(element: HTMLElement): void {
    this.addItem(element);
    this.setCmp(element);
    this.elem.append(element);
    endWith(this, element);
  }
}

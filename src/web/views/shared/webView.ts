import { Component } from '#core/components/component';
import type { Store } from '#core/store/store';
import { endWith } from '#kit/document/endWith';
import type { RequestingView } from '#kit/widgets/requests/viewRequest';
import type { WebViewConfig } from '../../widgets/viewConfig';

/** Both add fields to a request. Kinds of views differ in which of them decides on a field that both give. */
export type Decider = 'address' | 'businessCode';

/** Has the members that every view gets from its widget, and ends with its element. */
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

  /** What the view gives for its requests. */
  get requestSource(): RequestingView {
    const { WIDGET_ID: widgetId, LAYOUT_ID: layoutId, md, uData, viewConf } = this;
    return { widgetId, layoutId, viewMd: md.getViewMD(), uData, viewConf };
  }

  /** Puts the element of the view on the page. */
  protected stand(place: HTMLElement): void {
    this.addItem(place);
    this.setCmp(place);
    this.elem.append(place);
    endWith(this, place);
  }
}

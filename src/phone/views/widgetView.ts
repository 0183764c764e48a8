import { Component } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import { endWith } from '#kit/document/endWith';
import { $ } from '#kit/document/jquery';
import type { WidgetOwner } from '#kit/widgets/widgetRequest';
import type { ViewMetadata, WidgetMetadata } from '#workspace/widgets/widgetMetadata';

/** A view lives in an element of a frame, until the frame shows another view or leaves the page. */
export abstract class WidgetView extends Component {
  declare md: WidgetMetadata;
  declare viewMd: ViewMetadata;
  declare widgetId: string;
  /** The widget's app. */
  declare viewConf: WidgetOwner;
  /** The place for the view in its frame. */
  declare elem: HTMLElement;
  /** The widget's own frame. */
  declare portlet?: { dateFilters?: RequestParams };
  /** The frame around it: for a widget inside another one, that of the other. */
  declare parentPortlet?: unknown;
  declare widgetInitialized?: boolean;

  override initialize(): void {
    this.widgetId = this.md.WIDGET_ID;
    this.viewMd = this.md.getViewMD() ?? {};
    const { elem } = this;
    endWith(this, elem);
    this.own(() => $(elem).empty());
    // What runs while the view draws already looks for the widget, which is registered after this.
    queueMicrotask(this.whileAlive(() => this.start()));
  }

  /** Draws the view for the first time. */
  protected abstract start(): void;
}

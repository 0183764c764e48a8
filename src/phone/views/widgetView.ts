import { Component } from '#core/components/component';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import type { Handler } from '#kit/document/listen';
import { listen } from '#kit/document/listen';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { drawTemplate } from '#kit/views/drawTemplate';
import { FailedLoad } from '#kit/widgets/failedLoad';
import type { View } from '#workspace/contract/view';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

/**
 * The base class of the phone's views. A view lives in an element of its frame, until the frame
 * shows another view or is removed. Drawing and listening through this class stop when the view is
 * destroyed.
 */
export abstract class WidgetView extends Component implements View {
  declare md: WidgetMetadata;
  /** The raw record, for business code and templates. The view itself reads its settings. */
  declare viewMd: ViewMetadata;
  declare widgetId: string;
  declare viewConf: WidgetApp;
  declare elem: HTMLElement;
  portlet?: WidgetFrame;
  parentPortlet?: WidgetFrame;
  widgetInitialized?: boolean;
  declare failedLoad: FailedLoad;

  override initialize(): void {
    this.widgetId = this.md.WIDGET_ID;
    this.viewMd = this.md.getViewMD() ?? {};
    const { elem } = this;
    endWith(this, elem);
    this.failedLoad = new FailedLoad(
      this,
      noticeIn(() => elem),
      () => (this as View).refresh?.(),
    );
    this.own(() => $(elem).empty());
    // Business code looks for the widget while the view is drawn, but it is registered only after
    // this.
    queueMicrotask(this.whileAlive(() => this.start()));
  }

  /** Draws the view for the first time. */
  protected abstract start(): void;

  /** Calls back with the markup of a template, unless the view has ended by then. */
  draw(file: string, data: unknown, insert: (markup: string) => void): void {
    drawTemplate(file, data, this.whileAlive(insert));
  }

  /** Listens to the matching elements inside the view, including those that are drawn later. */
  listen(events: string, selector: string, handler: Handler): void {
    listen(this, this.elem, events, selector, handler);
  }
}

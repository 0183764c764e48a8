import { Component } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import { endWith } from '#kit/document/elements/endWith';
import type { Handler } from '#kit/document/listen';
import { listen } from '#kit/document/listen';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { drawTemplate } from '#kit/views/drawTemplate';
import { announcements } from '#kit/views/viewAnnouncements';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { clearContent } from '../widgets/clearContent';
import type { MultiView } from '../widgets/multiView/multiView';

/**
 * The base class of the touch binding's views. A view lives in the content of its frame, until the widget is
 * refreshed or leaves the page. Drawing and listening through this class stop then.
 */
export abstract class TouchView extends Component {
  /** The view draws into this element, which may also hold the widget's date filter. */
  declare appendTO: HTMLElement;
  declare md: ViewMetadata;
  declare widgetId: string;
  workspaceId?: string;
  declare appEvents: AppEventRegistry;
  /** A form that shows the widget, or business code, may add fields to the requests with these. */
  declare scope: unknown;
  declare extraParamsHandler: unknown;
  declare extraParams: RequestParams;
  isLookup?: unknown;
  declare failedLoad: FailedLoad;

  override initialize(): void {
    const { appendTO, md, widgetId } = this;
    // Scripts may build a view without one.
    this.appEvents ??= new AppEventRegistry({ viewType: md.FLD_VIEW_TYPE ?? '', widgetId });
    this.failedLoad = new FailedLoad(
      this,
      noticeIn(() => appendTO),
      () => this.multiView?.refreshWidgetData(this.extraParams),
    );
    // A launch finds the menu of a record by this.
    appendTO.dataset.viewId = md.VIEW_ID ?? '';
    endWith(this, appendTO);
    this.own(() => clearContent(appendTO));
    this.multiView?.setViewObj(this);
    this.start();
    announcements.raiseEvent('firstdrawing');
  }

  /** Draws the view for the first time. Business code can already find the widget. */
  protected abstract start(): void;

  get multiView(): MultiView | undefined {
    return this.appEvents.getMVObj() as MultiView | undefined;
  }

  /** Raises an event of the widget, and returns what its business code answers. */
  raise(event: string, ...given: unknown[]): unknown {
    return this.multiView?.raiseEvent(event, given);
  }

  /** Calls back with the markup of a template, unless the view has ended before it arrives. */
  draw(file: string, data: unknown, onMarkup: (markup: string) => void): void {
    drawTemplate(file, data, this.whileAlive(onMarkup));
  }

  /** Listens to the matching elements inside the view, also to those that are drawn later. */
  listen(events: string, selector: string, handler: Handler): void {
    listen(this, this.appendTO, events, selector, handler);
  }
}

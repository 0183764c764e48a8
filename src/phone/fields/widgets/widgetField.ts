import './widgets.css';
import { Lifetime } from '#core/components/lifetime';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { type FormWidget, formUtil } from '#kit/widgets/formWidgets';
import type { WidgetHost } from '#kit/widgets/inForms/passedEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { DisplayItem } from '../display/displayItem';

/** The base of the two fields that show a widget. Such a field holds no value. */
export abstract class WidgetField extends DisplayItem implements WidgetHost {
  app?: WidgetApp;
  /** Lasts from the request for a widget until the next one, so that a late answer builds nothing. */
  private request?: Lifetime;

  /** Returns the element for this widget, or nothing when the field does not show it now. */
  protected abstract holderOf(widgetId: string): HTMLElement | undefined;

  protected abstract listenTo(app: WidgetApp): void;

  override generateFieldSpecificEvents(): void {
    this.drawing.own(() => this.dropWidget());
  }

  /** Builds the widget of a header record, and removes the present one. */
  getWidgetInsideFormMd(record: FormWidget): void {
    const elem = this.hasEnded ? undefined : this.holderOf(record.WIDGET_ID);
    if (!elem || !vq.lib.app) return;
    this.dropWidget();
    $(elem).empty();
    const app = new vq.lib.app({ elem, PORTLET_REQ: true, ...record });
    this.app = app;
    this.listenTo(app);
    this.updateScreenViewData();
  }

  override setValue(): void {}

  override validate(): boolean {
    return true;
  }

  /** The controls in the cell are the widget's own, and work in view mode too. */
  override showState(): void {}

  /** Otherwise the user would have to leave the form for a widget that was lost with the connection. */
  protected requestWidget(): void {
    this.dropWidget();
    const { widgetId } = this;
    if (!widgetId) return;
    const request = new Lifetime();
    this.request = request;
    const notice = noticeIn(() => this.holderOf(widgetId));
    const failedLoad = new FailedLoad(request, notice, () => this.requestWidget());
    const build = (record: FormWidget) => this.getWidgetInsideFormMd(record);
    const config = { WIDGET_ID: widgetId, failure: () => failedLoad.tell() };
    formUtil.getMDForFormWidget(config, request.whileAlive(build), this);
  }

  private dropWidget(): void {
    this.request?.end();
    this.app?.destroy();
    this.app = undefined;
  }
}

import './wux-widgetpanel.vqtpl';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { EmbeddedWidget } from '#forms/screenView/formScreenView';
import { formListRequest } from '#kit/widgets/inForms/formListRequest';
import { exportedList, refreshWidget } from '#kit/widgets/inForms/panelWidget';
import { operationsOf, panelRoutes, takeEvents } from '#kit/widgets/inForms/passedEvents';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { registerField } from '../base/registerField';
import { WidgetField } from './widgetField';

/** Shows one widget in a form, and passes its events on to the form's listener. */
export class WidgetPanel extends WidgetField {
  /** A panel that starts hidden stays without this, and builds its widget anew whenever it is shown. */
  initialLoad?: true;
  declare preparedParams: RequestParams[];

  override massageFieldSpecificMD(): void {
    this.preparedParams = [];
  }

  override generateFieldSpecificEvents(): void {
    super.generateFieldSpecificEvents();
    if (this.visibleInd === 'N') return;
    this.initialLoad = true;
    this.requestWidget();
  }

  override setVisibleFields(isShown: unknown): void {
    super.setVisibleFields(Boolean(isShown));
    if (isShown && this.formCompRendered && !this.initialLoad) this.requestWidget();
  }

  /** Prepares the export each time that the list has drawn its rows, so it follows filter and sort. */
  handleDataLoaded(): void {
    const list = this.app && exportedList(this.app);
    const request = list && formListRequest(list);
    if (!request) return;
    this.preparedParams = [request];
    this.updateScreenViewData();
  }

  exportParams(): RequestParams[] {
    return this.preparedParams;
  }

  override getScreenViewData(): EmbeddedWidget {
    return { widgetID: this.widgetId, exportParams: this.preparedParams };
  }

  refreshWidgetData(): void {
    if (this.app) refreshWidget(this.app);
  }

  protected holderOf(): HTMLElement | undefined {
    return this.control[0];
  }

  protected listenTo(app: WidgetApp): void {
    takeEvents(this, app, panelRoutes);
    app.attachHandlerFor(VWEC.DRILL_DOWN, this, 'DRILL_DOWN');
    app.on(VWEC.AFTER_TEMPLATE_LOAD, this.handleDataLoaded, this);
  }
}

Object.assign(WidgetPanel.prototype, operationsOf(panelRoutes));

registerField('vq.lib.WidgetPanel', WidgetPanel, ['wux-widgetpanel']);

import { elementsOf } from '#core/components/component';
import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { EmbeddedWidget } from '#forms/screenView/formScreenView';
import type { LoadedFrame } from '#workspace/contract/widgetFrame';
import type { Placement } from '#workspace/managers/appLoader';
import { showDynamicWidget } from '#workspace/widgets/dynamicWidget';
import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import { formListRequest } from '../../widgets/inForms/formListRequest';
import { Field, type FieldTraits } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';
import { fieldBinding } from '../binding';
import './widgetPanel.css';

/** Shows a widget in a form, from the first time that the panel is visible. */
export class WidgetPanel extends Field {
  widgetId?: string;
  /** The widget finds its form and the id of its item by these two. */
  declare fm: FormManager;
  declare wpConfig: FieldConfig;
  declare widgetInitialized: boolean;
  private frame?: LoadedFrame;

  override initialize(config: FieldConfig): void {
    this.wpConfig = config;
    this.widgetInitialized = false;
    super.initialize(config);
    this.fm = this.formManager;
    if (config.visibleInd === 'Y' && !this.hidden) this.showItem();
    else this.hideItem();
  }

  /** The controls in the panel are the widget's own. */
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, hasValue: false, isContainer: true };
  }

  protected override createWrapper(): HTMLElement {
    const { itemId, config } = this;
    const className = config.customctlCls || 'wux-widgetpanel';
    return element('div', { id: itemId, 'data-item-id': itemId, class: className });
  }

  afterShow(): void {
    if (!this.widgetInitialized) this.intiateWidget();
  }

  intiateWidget(): void {
    this.widgetInitialized = true;
    showDynamicWidget({
      containerId: this.itemId,
      renderTo: 'FORM',
      widgetId: this.widgetId ?? '',
      extraParamsHandler: this.extraParamsHandler,
      scope: this,
    });
  }

  /** Takes the widget that has been built. One that comes late, or beside another, ends at once. */
  appendChild({ PORTLET, scope }: Partial<Placement>): void {
    if (!PORTLET || !scope) return;
    if (this.hasEnded || this.getWidget()) {
      PORTLET.destroy();
      return;
    }
    this.frame = PORTLET;
    this.wrapper.append(...elementsOf(PORTLET.getItem(0) ?? []));
    PORTLET.initiateWidget(scope);
  }

  getWidget(): Element | undefined {
    return this.wrapper.firstElementChild ?? undefined;
  }

  clearComponentDOM(): void {
    $(this.wrapper).empty();
  }

  refreshWidgetData(): void {
    this.clearComponentDOM();
    this.intiateWidget();
  }

  /** Returns what the form's document needs for the rows of the list. */
  override getScreenViewData(): EmbeddedWidget {
    const { frame, widgetId: widgetID } = this;
    const list = frame?.hasEnded === false ? fieldBinding().exportedList(frame) : undefined;
    const request = list && formListRequest(list);
    return { widgetID, exportParams: request && [request] };
  }

  /** Lets the form add to each request of its widget. */
  extraParamsHandler(params: RequestParams): RequestParams {
    const added = this.raiseFormEvent(VFEC.BEFORE_LOAD, params);
    return isObject(added) ? Object.assign(params, added) : params;
  }
}

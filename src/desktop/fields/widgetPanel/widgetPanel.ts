import type { Listener } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { apply } from '#core/values/copy';
import type { Flag } from '#core/values/flags';
import { isObject } from '#core/values/kinds';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import type { EmbeddedWidget } from '#forms/screenView/formScreenView';
import { panelRoutes } from '#kit/widgets/inForms/passedEvents';
import { getWidgetheight } from '#workspace/utilities/widgetHeights';
import { formItem } from '../../forms/items/formItem';
import { registerType } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import {
  type FormWidget,
  type FormWidgetPanel,
  getMDForFormWidget,
  initiateWidgetForForm,
} from '../../widgets/building/formWidget';
import { addResizer } from '../../widgets/building/resizablePanel';
import { setWidgetHeight } from '../../widgets/containers/setWidgetHeight';
import type { MultiView } from '../../widgets/multiView/multiView';
import type { WidgetPanel as Widget } from '../../widgets/widget';
import './widgetPanel.css';

interface ChangedRow {
  data: Record<string, unknown>;
}

const defaultRows = 10;

/** What a widget needs besides its rows. */
const frame = 35;

const isWhole = (given: unknown): boolean => /^\d+$/.test(String(given ?? ''));

/** Shows one widget in a form, whose code adds to its requests and hears of its events. */
export class WidgetPanel extends formItem(Panel) implements FormWidgetPanel {
  declare widgetId: string;
  resizableInd?: Flag;
  /** Holds the widget's own ways to add to its requests. */
  declare handlers: Listener[];
  /** The form's document shows the widget by these. */
  exportParams?: RequestParams[];
  declare private isAsked: boolean;

  override settingsOf(item: ItemConfig) {
    const rows = isWhole(item.maxNumLines) ? item.maxNumLines : defaultRows;
    return {
      ...super.settingsOf(item),
      ...{ handlers: [], isAsked: false },
      header: false,
      border: true,
      cls: 'wux-form-widget',
      layout: 'fit',
      height: getWidgetheight(rows) + frame,
    };
  }

  /** A panel that is out of sight gets its widget when it first shows. */
  override afterRender(): void {
    super.afterRender();
    addResizer(this);
    this.on('show', () => this.requestWidget());
    if (!this.hidden) this.requestWidget();
  }

  override getScreenViewData(): EmbeddedWidget {
    return { widgetID: this.widgetId, exportParams: this.exportParams };
  }

  /** Builds the widget that the server has described. */
  successhandler(description: FormWidget): void {
    const widget = initiateWidgetForForm({
      ...description,
      height: this.getInnerHeight(),
      isParentPortlet: true,
    });
    if (widget) this.add(widget.mv);
    this.owner?.doLayout();
  }

  addHandler(handler: Listener): void {
    this.handlers.push(handler);
  }

  /** The form's own fields win over those of the widget. */
  extraParamsHandler(fields: RequestParams): RequestParams {
    const add = (given: unknown) => isObject(given) && apply(fields, given);
    for (const handler of this.handlers) add(handler(fields));
    add(this.raiseFormEvent(VFEC.BEFORE_LOAD, fields));
    return fields;
  }

  loadHandler(): void {
    (this.widget as MultiView | undefined)?.getHtmlExportContentPathParamsForForms?.((fields) => {
      this.exportParams = fields as RequestParams[];
      this.updateScreenViewData();
    }, this);
  }

  /** Business code asks the form to load the widget's data anew. */
  refreshWidgetData(): void {
    (this.widget as MultiView | undefined)?.mvh?.refresh();
  }

  /** The form grows and shrinks with the panel. */
  resizerAction(_resizer: unknown, _width: number, _height: number): void {
    if (this.widget) setWidgetHeight(this.widget, this.getInnerHeight());
    this.owner?.doLayout();
  }

  cellclick(...given: unknown[]): void {
    this.raiseFormEvent(panelRoutes.cellclick.to, ...given);
  }

  celldblclick(...given: unknown[]): void {
    this.raiseFormEvent(panelRoutes.celldblclick.to, ...given);
  }

  rowclick(...given: unknown[]): void {
    this.raiseFormEvent(panelRoutes.rowclick.to, ...given);
  }

  rowdblclick(rowIndex: number, record: unknown): void {
    this.raiseFormEvent(panelRoutes.rowdblclick.to, rowIndex, record);
  }

  /** Handlers tell from the changed rows to which widget they belong. */
  cellDataChangeHandler(
    columnId: string,
    value: unknown,
    record: unknown,
    changed: ChangedRow[],
    widgetId: string,
  ): void {
    for (const { data } of changed) data.widgetId = widgetId;
    this.raiseFormEvent(panelRoutes.cellDataChange.to, columnId, value, record, changed);
  }

  private get widget(): Widget | undefined {
    return this.items[0] as Widget | undefined;
  }

  private requestWidget(): void {
    if (this.isAsked || this.widget) return;
    this.isAsked = true;
    getMDForFormWidget(
      {
        WIDGET_ID: this.widgetId,
        containerPanel: this,
        complete: () => {
          this.isAsked = false;
        },
      },
      this.whileAlive((description: FormWidget) => this.successhandler(description)),
    );
  }
}

registerType('wux-widgetpanel', WidgetPanel);
publish('varnel.formElement.WidgetPanel', WidgetPanel);

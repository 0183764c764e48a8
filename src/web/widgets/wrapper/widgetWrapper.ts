import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import type { RequestParams } from '#core/server/requestConfig';
import type { Store } from '#core/store/store';
import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { writeSlots } from '#kit/lists/filters/filterSlots';
import { childWidgets } from '#kit/widgets/wrapper/childWidgets';
import { filterFields } from '#kit/widgets/wrapper/filterFields';
import type { ScriptFilter } from '#kit/widgets/wrapper/filterLists';
import { showError, showMissing } from '#kit/widgets/wrapper/showError';
import { type ChangedStore, changeStore } from '#kit/widgets/wrapper/storeChange';
import { unsupported } from '#kit/widgets/wrapper/targets';
import type { View } from '#workspace/contract/view';
import type { StoreChange } from '#workspace/widgets/widgetManager';
import { type RendererObject, widgets } from '#workspace/widgets/widgets';
import type { WidgetChildren } from '../children/widgetChildren';

/** The view of a widget. For a container widget, it is the app. */
interface WrappedView extends RendererObject, Partial<Omit<View, 'store'>> {
  /** Missing in a view without records. */
  store?: Pick<Store, 'params'> & ChangedStore;
  multiWidgetManager?: WidgetChildren;
  getExactSelections?(): unknown[];
  updateParams?(fields: RequestParams): void;
}

/** Returns the selector of a part of the widget that can be hidden by a name of its own. */
function partNamed(name: string, widgetId: string, value: unknown): string | undefined {
  // A container also holds the views of its children.
  const view = `[item_id="${CSS.escape(`WGT_${widgetId}`)}"]`;
  const ofRow = `[record_curr="${CSS.escape(String(value))}"]`;
  if (name === 'HEADER') return `.${CSS.escape(`${widgetId}-title`)}`;
  if (name === 'FOOTER') return `${view} > .bbar`;
  return name === 'ROW-INDEX' ? `${view} tr:is(${ofRow}, :has(> ${ofRow}))` : undefined;
}

/** Gives business code the operations on a widget that work in every binding. */
export class WidgetWrapper {
  constructor(readonly widgetObject: WrappedView) {}

  /** Business code finds its own elements in here. */
  get widgetDOM(): JQuery {
    return $<HTMLElement>(this.widgetObject.elem ?? []);
  }

  private get viewType(): string {
    return this.widgetObject.md?.getViewType() ?? 'Unknown';
  }

  private get children() {
    return childWidgets({ CHILD_WIDGETS: this.widgetObject.multiWidgetManager?.records });
  }

  getChildWidgetIds(): object[] {
    return this.children;
  }

  refresh(): void {
    for (const { WIDGET_ID = '' } of this.children) widgets.getWidget(WIDGET_ID)?.refresh();
    this.widgetObject.reloadData?.();
  }

  /** Returns the records that the user has ticked. */
  getSelectedRows(): unknown[] | undefined {
    return this.widgetObject.getExactSelections?.();
  }

  /** Asks for the first page of the records that also match these filters. */
  applyFilter(filters: ScriptFilter[]): void {
    const { widgetObject: view } = this;
    const { store } = view;
    if (!store || !view.updateParams) {
      showMissing(this.viewType);
      return;
    }
    const fields = filterFields(store.params, filters);
    if (!fields) {
      showError();
      return;
    }
    writeSlots(store.params, []);
    view.updateParams(fields);
    view.reloadData?.();
  }

  updateStoreData(records: object[], options: StoreChange = {}): void {
    const { store } = this.widgetObject;
    if (!isArray(records)) LOGGER.error('Invalid format of data: ', records);
    else if (store) changeStore(store, records, options, this);
    else showMissing(this.viewType);
  }

  show(part = '', value: unknown = ''): void {
    this.toggle(part, value, true);
  }

  hide(part = '', value: unknown = ''): void {
    this.toggle(part, value, false);
  }

  /** Without a part, this shows or hides the whole widget. */
  private toggle(part: string, value: unknown, isShown: boolean): void {
    const { widgetDOM } = this;
    if (!part) {
      widgetDOM.prop('hidden', !isShown);
      return;
    }
    const selector = partNamed(part.toUpperCase(), this.widgetObject.widgetId ?? '', value);
    if (selector) widgetDOM.find(selector).css('display', isShown ? '' : 'none');
    else showError(unsupported(part));
  }

  /** A container also holds the titles of its children. */
  setTitle(title: unknown): void {
    this.widgetDOM
      .find(`.${CSS.escape(`${this.widgetObject.widgetId}-title`)} > h1`)
      .first()
      .text(String(title));
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper);

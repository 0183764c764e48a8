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

/** Gives business code the operations on a widget that work in every binding. */
export class WidgetWrapper {
  constructor(private readonly view: WrappedView) {}

  private get viewType(): string {
    return this.view.md?.getViewType() ?? 'Unknown';
  }

  private get children() {
    return childWidgets({ CHILD_WIDGETS: this.view.multiWidgetManager?.records });
  }

  getChildWidgetIds(): object[] {
    return this.children;
  }

  refresh(): void {
    for (const { WIDGET_ID = '' } of this.children) widgets.getWidget(WIDGET_ID)?.refresh();
    this.view.reloadData?.();
  }

  /** Returns the records that the user has ticked. */
  getSelectedRows(): unknown[] | undefined {
    return this.view.getExactSelections?.();
  }

  /** Asks for the first page of the records that also match these filters. */
  applyFilter(filters: ScriptFilter[]): void {
    const { view } = this;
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
    const { store } = this.view;
    if (!isArray(records)) LOGGER.error('Invalid format of data: ', records);
    else if (store) changeStore(store, records, options, this);
    else showMissing(this.viewType);
  }

  show(): void {
    $(this.view.elem ?? []).removeAttr('hidden');
  }

  hide(): void {
    $(this.view.elem ?? []).attr('hidden', 'hidden');
  }

  /** A container also holds the titles of its children. */
  setTitle(title: unknown): void {
    const { elem = [], widgetId } = this.view;
    $(elem as HTMLElement)
      .find(`.${CSS.escape(`${widgetId}-title`)} > h1`)
      .first()
      .text(String(title));
  }
}

VLCR.registerCmp({ COMP_TYPE: 'WIDGET_WRAPPER' }, WidgetWrapper);

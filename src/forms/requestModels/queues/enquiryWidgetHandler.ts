import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { Filters } from '#core/server/filterChain';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty, isFunction } from '#core/values/kinds';
import type { WidgetManager } from '#workspace/widgets/widgetManager';
import { widgets } from '#workspace/widgets/widgets';
import type { Launch } from '../launch';
import { queueFilter, queueFilterName } from './queueFilter';
import { translateRow } from './queueRecords';
import { libraryWidget, queueWidgets } from './queues';
import type { QueueTotals } from './queueTotals';
import { builtInHandlers, type MenuConfig, type RowHandler } from './rowHandlers';

/** The operations on the tabs of a container widget on the page. */
export interface QueueTabs {
  showQueueTotal(category: WidgetManager, queueId: string, total?: number): void;
  showCategoryTotal(library: WidgetManager, categoryId: string, total?: number): void;
  isOnPage(queue: WidgetManager): boolean;
}

/** The menu ids by the names of their actions. */
type Menus = Record<string, string>;

/** Any list may use these ids, so if business code has registered a handler for one, that stays. */
const generalMenus = ['APPROVE', 'VIEW', 'DELETE', 'EDIT'];

function addParentId(this: { parentAppId?: string }, params: RequestParams): RequestParams {
  params.parentId = this.parentAppId || libraryWidget;
  return params;
}

const refreshAlerts = () => widgets.getWidget('WGT_ALERT')?.refresh();

/** Connects the queues of requests, and the lists of live records, with the workflow. */
export class EnquiryWidgetHandler {
  private readonly handlers: Map<string, RowHandler>;

  constructor(
    launch: Launch,
    private readonly totals: QueueTotals,
    private readonly tabs: QueueTabs,
  ) {
    this.handlers = new Map(Object.entries(builtInHandlers(launch)));
  }

  attachEnquiryWidgetHandlers(menus?: Menus): boolean {
    if (!this.attachLiveWidgetHandlers(menus)) return false;
    Filters.unregister('ajax', queueFilterName);
    Filters.register('ajax', () => queueFilter((...total) => this.takeTotal(...total)));
    for (const widgetId of queueWidgets) {
      VWEH.registerHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR, addParentId);
      VWEH.registerHandler(widgetId, VWEC.BEFORE_TEMPLATE_LOAD, translateRow);
    }
    this.subscribeAlert();
    return true;
  }

  attachLiveWidgetHandlers(menus?: Menus): boolean {
    if (isEmpty(menus)) return false;
    for (const [action, menuId] of Object.entries(menus)) {
      if (generalMenus.includes(menuId) && VMHR.getHandler(menuId)) continue;
      VMHR.registerHandler(menuId, (config: MenuConfig) => this.run(`${action}Handler`, config));
    }
    return true;
  }

  subscribeAlert(): void {
    MessageBus.subscribe('ReqMdlrEventRaised', '', this, refreshAlerts);
  }

  attachHandlerToHandlerList(name: string, handler: RowHandler): void {
    this.handlers.set(name, handler);
  }

  /** Removes the function with that name, whichever it is. */
  removeHandlerFromHandlerList(name: string, handler?: unknown): boolean {
    if (isFunction(handler)) this.handlers.delete(name);
    return isFunction(handler);
  }

  getHandler(name: string): RowHandler | undefined {
    return this.handlers.get(name);
  }

  /**
   * Reloads the queues on the page. Some bindings keep only the open one there, and load the others
   * whenever their tabs open.
   */
  refreshWidget(): void {
    if (!widgets.hasWidgetObject(libraryWidget)) return;
    for (const widgetId of queueWidgets) {
      const queue = widgets.getWidget(widgetId);
      if (queue && this.tabs.isOnPage(queue)) queue.refresh();
    }
    this.setParentTotal();
  }

  /** Reloads the list of a model's live records, if it is on the page. */
  refreshLiveWidget(modelId: string): void {
    const list = widgets.getWidget(`${modelId}_APP`);
    if (list && this.tabs.isOnPage(list)) list.refresh();
  }

  setTotalCount(queueId: string, categoryId: string): void {
    const category = widgets.getWidget(categoryId);
    if (!category) return;
    this.tabs.showQueueTotal(category, queueId, this.totals.getTotal(queueId, categoryId));
    this.showCategoryTotal(categoryId);
  }

  setParentTotal(): void {
    this.totals.parentCountFlag = true;
    try {
      const children = widgets.getWidget(this.totals.parentAppId)?.getChildWidgetIds() ?? [];
      for (const { WIDGET_ID } of children as { WIDGET_ID: string }[]) {
        // Without categories, these are the tabs of the queues themselves, which must keep their
        // counts.
        if (!queueWidgets.includes(WIDGET_ID)) this.showCategoryTotal(WIDGET_ID);
      }
    } catch (error) {
      LOGGER.error((error as Error).message);
    }
  }

  private showCategoryTotal(categoryId: string): void {
    const library = widgets.getWidget(this.totals.parentAppId);
    if (library) this.tabs.showCategoryTotal(library, categoryId, this.totals.getTotal(categoryId));
  }

  private takeTotal(queueId: string, categoryId: string, total: number): void {
    if (!this.totals.parentCountFlag) this.setParentTotal();
    this.totals.setTotal(queueId, categoryId, total);
    this.setTotalCount(queueId, categoryId);
  }

  /** Looks up the handler at each tap, because business code may replace it at any time. */
  private run(name: string, config: MenuConfig): void {
    const handler = this.getHandler(name);
    if (handler) handler(config.record.data, config.record.widObj, config as never);
    else LOGGER.warn(`The request models have no ${name}.`);
  }
}

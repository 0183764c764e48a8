import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { Column } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { RecordMenuRoot, SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { Emitter } from '../../toolkit/base/emitter';
import { defaultFields, loadViews, type ViewsRequest } from './loadViews';
import { viewKinds } from './viewKinds';

/** Says what the user has done to a saved view. */
export interface ViewChange extends SavedView {
  PREF_ACTION?: string;
  WIDGET_ID?: string;
}

interface HeaderRecord extends WidgetRecord {
  ACC_GROUP_LIST?: unknown;
}

const isOwned = ({ OD_USER_NO }: SavedView): boolean =>
  !isEmpty(OD_USER_NO) && String(OD_USER_NO) !== '-1';

/** Holds the metadata of all widgets' views, and fetches what is missing. */
class ViewsModel extends Emitter {
  /** Later code looks up the menus of a view here, by its id. */
  declare contextList: Record<string, RecordMenuRoot[] | undefined>;
  declare private views: Map<string, WidgetRecord>;
  declare private viewsLists: Map<string, SavedView[]>;
  declare private defaultViews: Map<string, string>;
  /** Holds, for each widget, the ids of the views that the user may see, also of those that are not offered. */
  declare private entitledViews: Map<string, (string | undefined)[]>;
  /** Holds the groups of accounts that each view can show. */
  declare accountGroups: Map<string, unknown>;
  /** Describes the widgets that hold others, by their ids. */
  declare containers: Map<string, WidgetRecord>;

  override construct(): void {
    super.construct();
    this.contextList = Object.create(null);
    this.views = new Map();
    this.viewsLists = new Map();
    this.defaultViews = new Map();
    this.entitledViews = new Map();
    this.accountGroups = new Map();
    this.containers = new Map();
  }

  /** The cache of the device answers first. */
  initAjaxReq(request: ViewsRequest): void {
    loadViews(request, (record, widgetId, isForAll) => {
      const viewId = record.VIEW_MD?.VIEW_ID ?? '';
      if (!isEmpty(record.CONTEXT_MENU_LIST)) {
        this.setContextMenuList(viewId, record.CONTEXT_MENU_LIST);
      }
      if (isForAll) {
        this.setViews(widgetId, record);
        this.setAccGrpList(record);
      } else this.addViewMeta(viewId, record);
    });
  }

  getParams = defaultFields;

  /** Takes over what the server has sent about a widget, with its default view. */
  setViews(widgetId: string, record: WidgetRecord): void {
    const { VIEW_MD, VIEW_ADDL_MD } = record;
    const viewId = VIEW_MD?.VIEW_ID ?? '';
    this.addViewMeta(viewId, { VIEW_MD, VIEW_ADDL_MD });
    this.setViewsList(widgetId, record);
    this.setDefaultView(widgetId, viewId);
  }

  /** Other views of the system are not offered. The one behind a saved view says what the user may do. */
  setViewsList(widgetId: string, { VIEWS_LIST, VIEW_MD }: WidgetRecord): void {
    const all = VIEWS_LIST || [];
    const entitled = all.filter(({ IS_ENTITLED }) => IS_ENTITLED === 'Y');
    this.entitledViews.set(
      widgetId,
      entitled.map(({ VIEW_ID }) => VIEW_ID),
    );
    const kept = all.filter(
      ({ DEFAULT_VIEW_IND, OD_USER_NO, VIEW_ID }) =>
        DEFAULT_VIEW_IND === 'Y' ||
        String(OD_USER_NO) !== '-1' ||
        VIEW_ID === VIEW_MD?.SYSTEM_VIEW_ID,
    );
    // The headers that are open hold on to the list, also when a lookup has asked for the widget anew.
    const list = this.viewsLists.get(widgetId) ?? [];
    list.splice(0, list.length, ...kept);
    this.viewsLists.set(widgetId, list);
  }

  /** Returns the model's own list, to which callers may add. */
  getViewsList(widgetId: string): SavedView[] | undefined {
    return this.viewsLists.get(widgetId);
  }

  /** Returns true when the list had the view. */
  deleteView(widgetId: string, viewId: string): true | undefined {
    const list = this.getViewsList(widgetId) ?? [];
    const position = list.findIndex(({ VIEW_ID }) => VIEW_ID === viewId);
    if (position < 0) return undefined;
    list.splice(position, 1);
    return true;
  }

  addViewMeta(viewId: string, record: WidgetRecord): void {
    this.views.set(viewId, record);
  }

  getView(viewId: string): WidgetRecord | undefined {
    return this.views.get(viewId);
  }

  getViewMetaData(viewId: string) {
    return this.getView(viewId)?.VIEW_MD;
  }

  /** The view is fetched again when it is next used. */
  deleteViewMeta(viewId: string): void {
    this.views.delete(viewId);
  }

  setDefaultView(widgetId: string, viewId: string): void {
    this.defaultViews.set(widgetId, viewId);
  }

  getDefaultView(widgetId: string): string | undefined {
    return this.defaultViews.get(widgetId);
  }

  /** Describes a widget by its default view, together with the list of all. */
  getViewDefinition(widgetId: string): WidgetMetadata | undefined {
    const view = this.getView(this.getDefaultView(widgetId) ?? '');
    if (!view) return undefined;
    const VIEWS_LIST = this.getViewsList(widgetId);
    const definition = new WidgetMetadata({ ...view, VIEWS_LIST });
    definition.WIDGET_ID = widgetId;
    return definition;
  }

  isWidgetExist(widgetId: string): boolean {
    return this.viewsLists.has(widgetId);
  }

  isWidgetEntitled(widgetId: string): boolean {
    return this.isViewEntitled(widgetId, this.getView(this.getDefaultView(widgetId) ?? ''));
  }

  /** The right to a view is the right to the view of the system from which it was made. */
  isViewEntitled(widgetId: string, view?: WidgetRecord): boolean {
    const systemViewId = view?.VIEW_MD?.SYSTEM_VIEW_ID;
    return Boolean(systemViewId && this.entitledViews.get(widgetId)?.includes(systemViewId));
  }

  /** The views of a search widget each have a form in which the user asks for records. */
  isSearchMode(widgetId: string): boolean {
    const list = this.getViewsList(widgetId) ?? [];
    return list.some(({ INQUIRY_SUPPORT_CLASS }) => !isEmpty(INQUIRY_SUPPORT_CLASS));
  }

  /** The name of such a view is a key of the widget's bundle. */
  isSystemView(view: SavedView): boolean {
    return view.CUSTOMIZE_IND !== 'Y' && !isOwned(view);
  }

  /** Leaves out the columns of other devices. */
  getColumnList(view: WidgetRecord): Column[] {
    return new WidgetMetadata(view).getColumnList();
  }

  setContextMenuList(viewId: string, list: WidgetRecord['CONTEXT_MENU_LIST']): void {
    this.contextList[viewId] = list || undefined;
  }

  getContextMenuList(viewId: string): RecordMenuRoot[] | undefined {
    return this.contextList[viewId];
  }

  setAccGrpList({ VIEW_MD, ACC_GROUP_LIST }: HeaderRecord): void {
    this.accountGroups.set(VIEW_MD?.VIEW_ID ?? '', ACC_GROUP_LIST);
  }

  setMultiWidgetMd(record: WidgetRecord): void {
    this.containers.set(record.MULTI_WIDGET_MD?.WIDGET_ID ?? '', record);
  }

  /** The dock calls it. Whether a widget is open stands in the workspace's metadata. */
  markWidgetOpened(_widgetId: string): void {}

  widgetPrfChanged(change: ViewChange): void {
    if (change.PREF_ACTION === 'PREF_DELETE_ACTION') this.handleDeleteViewAction(change);
    else if (change.PREF_ACTION === 'PREF_SAVE_ACTION') this.handleUpdateViewAction(change);
    else if (change.PREF_ACTION === 'PREF_SAVE_NEW_ACTION') this.handleCreateViewAction(change);
  }

  /** Runs after a save too, so that a view that replaces one stands in the list only once. */
  handleDeleteViewAction({ WIDGET_ID = '', VIEW_ID = '' }: ViewChange): void {
    this.deleteView(WIDGET_ID, VIEW_ID);
    this.deleteViewMeta(VIEW_ID);
  }

  handleUpdateViewAction({ VIEW_ID = '' }: ViewChange): void {
    this.deleteViewMeta(VIEW_ID);
  }

  handleCreateViewAction({ PREF_ACTION, WIDGET_ID = '', ...view }: ViewChange): void {
    this.getViewsList(WIDGET_ID)?.push({ ...view, CUSTOMIZE_IND: 'Y' });
  }
}

export const QMM = Object.assign(new ViewsModel(), viewKinds);

publish('vq.view.MultiViewModel', QMM);
globalThis.QMM = QMM;

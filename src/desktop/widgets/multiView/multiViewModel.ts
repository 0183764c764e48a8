import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import type { Column } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { RecordMenuRoot, SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import { Emitter } from '../../toolkit/base/emitter';
import { defaultFields, loadViews, type ViewsRequest } from './loadViews';
import { viewKinds } from './viewKinds';

/** A change of a saved view by the user. */
export interface ViewChange extends SavedView {
  PREF_ACTION?: string;
  WIDGET_ID?: string;
}

interface HeaderRecord extends WidgetRecord {
  ACC_GROUP_LIST?: unknown;
}

const isOwned = ({ OD_USER_NO }: SavedView): boolean =>
  !isEmpty(OD_USER_NO) && String(OD_USER_NO) !== '-1';

/** Keeps the metadata of all widgets' views, and loads what is missing. */
class ViewsModel extends Emitter {
  /** The menus of records by the id of their view. */
  declare contextList: Record<string, RecordMenuRoot[] | undefined>;
  declare private views: Map<string, WidgetRecord>;
  declare private viewsLists: Map<string, SavedView[]>;
  declare private defaultViews: Map<string, string>;
  /** For each widget, the ids of the views that the user may see, also of those that are not offered. */
  declare private entitledViews: Map<string, (string | undefined)[]>;
  /** The groups of accounts that each view can show. */
  declare accountGroups: Map<string, unknown>;
  /** The records of the widgets that hold others, by their ids. */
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

  /** Loads views, if possible from the cache of the device. */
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

  /** Stores the record of a widget and its default view, as the server has sent them. */
  setViews(widgetId: string, record: WidgetRecord): void {
    const { VIEW_MD, VIEW_ADDL_MD } = record;
    const viewId = VIEW_MD?.VIEW_ID ?? '';
    this.addViewMeta(viewId, { VIEW_MD, VIEW_ADDL_MD });
    this.setViewsList(widgetId, record);
    this.setDefaultView(widgetId, viewId);
  }

  /** Stores the list of views. Views of the system other than the default one are not offered. */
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
    // The list itself is changed, since open headers hold it, also when a lookup has loaded the widget again.
    const list = this.viewsLists.get(widgetId) ?? [];
    list.splice(0, list.length, ...kept);
    this.viewsLists.set(widgetId, list);
  }

  /** Returns the model's own list. Callers may add to it. */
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

  /** After this the view is loaded again when it is next used. */
  deleteViewMeta(viewId: string): void {
    this.views.delete(viewId);
  }

  setDefaultView(widgetId: string, viewId: string): void {
    this.defaultViews.set(widgetId, viewId);
  }

  getDefaultView(widgetId: string): string | undefined {
    return this.defaultViews.get(widgetId);
  }

  /** Returns the record of the widget's default view, together with the list of all. */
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

  /** Says whether the user may see a view. For a saved view, the view of the system behind it counts. */
  isViewEntitled(widgetId: string, view?: WidgetRecord): boolean {
    const systemViewId = view?.VIEW_MD?.SYSTEM_VIEW_ID;
    return Boolean(systemViewId && this.entitledViews.get(widgetId)?.includes(systemViewId));
  }

  /** Says whether the user of the widget has to fill in a form before it loads records. */
  isSearchMode(widgetId: string): boolean {
    const list = this.getViewsList(widgetId) ?? [];
    return list.some(({ INQUIRY_SUPPORT_CLASS }) => !isEmpty(INQUIRY_SUPPORT_CLASS));
  }

  /** Says whether a view belongs to the system. Its name is then a key of the widget's bundle. */
  isSystemView(view: SavedView): boolean {
    return view.CUSTOMIZE_IND !== 'Y' && !isOwned(view);
  }

  /** Returns the columns of a view without those for other devices. */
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

  /**
   * Called by the dock. There is nothing to do, since the metadata of the workspace says whether a widget is open.
   */
  markWidgetOpened(_widgetId: string): void {}

  widgetPrfChanged(change: ViewChange): void {
    if (change.PREF_ACTION === 'PREF_DELETE_ACTION') this.handleDeleteViewAction(change);
    else if (change.PREF_ACTION === 'PREF_SAVE_ACTION') this.handleUpdateViewAction(change);
    else if (change.PREF_ACTION === 'PREF_SAVE_NEW_ACTION') this.handleCreateViewAction(change);
  }

  /** Also runs after a view has been saved, so that the list has the view only once. */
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

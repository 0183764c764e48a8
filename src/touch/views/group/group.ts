/*
 * Builds the grouped list of a widget by gathering what the widget knows into one scope object for
 * a GroupView. The start step copies the fields first, because createItem reads them from the
 * instance. Loading and drawing then happen in the GroupView and its store, while this class
 * decides how long that store lives.
 */
import { datePreferences } from '#core/dates/datePreferences';
import { requestFormat } from '#core/dates/typedDates';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { TouchView } from '../touchView';
import { GroupView } from './groupView';

/** The grouped list of a widget. */
export class Group extends TouchView {
  declare widgetID: string;
  declare parent: HTMLElement;
  groupingColumns?: string[] | '';
  additionalParams?: unknown;
  listListeners?: unknown;
  declare groupView: GroupView;

  protected override start(): void {
    this.widgetID = this.widgetId;
    this.parent = this.appendTO;
    this.groupingColumns = this.md.FLD_GROUPING_COLUMNS;
    this.createItem();
  }

  createItem(): void {
    const { md, widgetID, parent, appEvents, scope, extraParamsHandler } = this;
    const { extraParams, additionalParams, failedLoad } = this;
    this.groupView = new GroupView({
      utilityScope: {
        md,
        id: md.VIEW_ID ?? '',
        widgetID,
        appEvtRegistry: appEvents,
        accumulate: true,
        scope,
        extraParamsHandler,
        extraParams,
        additionalParams,
        parent,
        serverDateFormat: requestFormat,
        outDateFormat: datePreferences.getDateFormat(),
        failedLoad,
      },
    });
    // The constant ties this very store to the view's lifetime, even if a later createItem
    // replaces groupView.
    const { store } = this.groupView;
    this.own(() => store.destroy());
  }

  get store() {
    // Undefined until createItem has run.
    return this.groupView?.store;
  }

  reloadData(): void {
    this.groupView.reloadData();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'GROUP' }, Group);
publish('vq.lib.group', Group);

import type { Listener } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { isArray } from '#core/values/kinds';
import { MultiView } from '../widgets/multiView/multiView';
import type { MultiViewSettings } from '../widgets/multiView/multiViewTypes';
import type { ListRecord } from './recordSearch';

/** A record, or the list of those that are ticked. The name is that of the lookup. */
export type Chosen = (ListRecord | ListRecord[]) & { __LOOKUP_NAME?: string };

/** The component that opens the window. The handlers run with it as `this`. */
export interface LookupCaller {
  bundleKey?: string;
  /** Set by the window. */
  isWindowVisible?: boolean;
  /** Runs when the user has closed the window without a choice. */
  lookupCloseHandler?(caller: LookupCaller): void;
  /** The window of a component is destroyed with it. */
  own?(cleanUp: () => void): void;
}

/** The settings of a lookup. Server screens write them, too. */
export interface LookupDescription {
  widgetId: string;
  /** The name with which the chosen record is marked. */
  lookupId?: string;
  scope: LookupCaller;
  /** The bundle to use if the caller has none. */
  resourceBundleKey?: string;
  winWidth?: number;
  /** The height of the list. */
  winHeight?: number | string;
  /** Changes the fields of each request of the list. */
  reqparamshandler?(fields: RequestParams): RequestParams | undefined;
  /** Runs with the chosen record. Older screens pass three arguments of their own. */
  rowdbclickhandler?: Listener;
  /** Runs with the selected records when the user presses a button below the list. */
  multiSelectHandler?(chosen: Chosen, buttonId: string): void;
  /** The values that have been chosen before. The list removes those that the user deselects. */
  showselectedRowsinLookUp?: { COLUMN_ID: string; VALUES: unknown[] };
}

declare global {
  interface VqRoot {
    Lookup: typeof Lookup;
  }
}

const mark = (chosen: Chosen, __LOOKUP_NAME?: string): Chosen =>
  Object.assign(isArray(chosen) ? [...chosen] : { ...chosen }, { __LOOKUP_NAME });

/** Shows the records of a widget, and passes on the one that the user clicks, once or twice. */
export class Lookup {
  readonly mv: MultiView;

  /** The callback runs after each choice. */
  constructor(
    private readonly description: LookupDescription,
    private readonly finish: () => void = () => {},
  ) {
    const { scope, lookupId, rowdbclickhandler, multiSelectHandler } = description;
    const { showselectedRowsinLookUp } = description;
    const settings: MultiViewSettings = {
      // These are for the list, which reads some of them.
      ...{ lookupId, rowdbclickhandler, multiSelectHandler, showselectedRowsinLookUp },
      ...{ handlerScope: scope, enableEnterkey: true, isLookup: true },
      id: description.widgetId,
      bundle: scope.bundleKey || description.resourceBundleKey,
      cacheMetaData: false,
      extraParamsHandler: description.reqparamshandler,
      listeners: {
        [VWEC.CELL_CLICK]: (column, _value, record, row) => {
          // A click on a check box only ticks the row. Enter, which has no row, always chooses.
          if (column || row === undefined) this.takeRecord(record, row);
        },
        // The grid raises one double click for two quick clicks. On the line of a group, the event is passed, too.
        [VWEC.CELL_DBLCLICK]: (column, _value, record, event) => {
          if (column && !event) this.takeRecord(record);
        },
        [VWEC.BBAR_BUTTON_CLICK]: (id, selected) => this.takeSelected(selected, id),
      },
    };
    this.mv = new MultiView(settings);
  }

  setParentHeight(height: number): void {
    this.mv.setHeight(height);
  }

  private takeRecord(record: ListRecord, rowIndex?: number): void {
    const { lookupId, rowdbclickhandler, scope } = this.description;
    runSafely(() => rowdbclickhandler?.call(scope, this.mv, mark(record, lookupId), rowIndex));
    this.finish();
  }

  private takeSelected(selected: Chosen, buttonId: string): void {
    const { lookupId, multiSelectHandler, scope } = this.description;
    runSafely(() => multiSelectHandler?.call(scope, mark(selected, lookupId), buttonId));
    this.finish();
  }
}

vq.Lookup = Lookup;

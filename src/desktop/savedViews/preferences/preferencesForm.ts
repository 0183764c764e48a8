/*
 * Joins the sections for columns, grouping, filters and sorting in one panel for a single view.
 * The constructor works out the columns and the saved filters once, shares them with the sections,
 * and makes the panel from the fields of these. The rows of filters are filled last. From then on
 * the form answers its owner: it reports changes, marks faults and collects the values to send,
 * for which it asks the sections as well as the panel.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import { OlderFormPanel } from '../../olderForms/base/olderFormPanel';
import { OlderComboBox } from '../../olderForms/comboBox/olderComboBox';
import type { Item } from '../../toolkit/base/container';
import { type AccountGroup, createUsableAccGrpList, getFilteredAccGrpIds } from './accountGroups';
import { ColumnsSection } from './columnsSection';
import { FilterRow } from './filterRow';
import { savedFilters } from './filterRules';
import { GroupingSection } from './groupingSection';
import { MultiViewConstants } from './multiViewConstants';
import type { EditedView, ViewFields } from './preferencesTypes';
import { SortSection } from './sortSection';
import { defaultFlag, viewChoices } from './viewChoices';
import { viewColumns } from './viewColumns';

interface FormContent {
  edited: EditedView;
  views: SavedView[];
  accountGroups: AccountGroup[];
  /** Runs when the user has chosen another view to change. */
  selectView(selector: OlderComboBox): void;
}

/**
 * This is a function so that the key is read when a field is made, not when the module loads.
 */
const bundle = () => ({ combundleKey: VRB.getFWBundleKey() });

/** Contains the fields for one view. For another view a new form is made. */
export class PreferencesForm {
  readonly panel: OlderFormPanel;
  private readonly selector: OlderComboBox;
  private readonly columns: ColumnsSection;
  private readonly grouping: GroupingSection;
  private readonly filters: FilterRow[];
  private readonly sort: SortSection;

  constructor(private readonly content: FormContent) {
    const { edited, accountGroups } = content;
    const { VIEW_MD: view } = edited;
    const columns = viewColumns(view);
    const saved = savedFilters(view, columns);
    // A column that can't be filtered is still offered if a saved filter uses it. Otherwise the
    // row would have no entry for the column of that filter.
    const filterable = columns.filter(
      ({ key, isFilterable }) => isFilterable || saved.some(({ column }) => column === key),
    );
    // The selector and all sections have to exist before the panel is made, because getFormItems
    // reads them from this object.
    this.selector = this.createViewSelector();
    this.columns = new ColumnsSection(view, columns);
    // The sections don't know each other. Grouping by account reaches the field for the end of the
    // day, which belongs to the columns, through the function passed here.
    this.grouping = new GroupingSection(
      view,
      columns,
      createUsableAccGrpList(accountGroups, getFilteredAccGrpIds(view)),
      (isShown) => this.columns.showEndOfDay(isShown),
    );
    // There are two rows, however many filters are saved. The position links a row to its saved
    // filter and to its title.
    this.filters = ([0, 1] as const).map((position) => new FilterRow(position, filterable));
    this.sort = new SortSection(view, columns);
    this.panel = new OlderFormPanel({
      id: 'SMRY_FILTER_FORM',
      bundleKey: VRB.getFWBundleKey(),
      border: false,
      autoScroll: true,
      width: 936,
      labelWidth: 140,
      items: this.getFormItems(),
    });
    // The rows are filled once the panel has their fields. With one saved filter, the first row
    // shows it and the second starts without a column.
    this.filters.forEach((row, position) => {
      const filter = saved[position];
      if (filter) row.showSaved(filter);
      else row.chooseColumn();
    });
  }

  getFormItems(): Item[] {
    const { columns, grouping, filters, sort } = this;
    const titles = [
      frameworkText('LBL_FILTER_BY', 'Filter by'),
      frameworkText('LBL_FILTER_AND', 'and by'),
    ];
    return [
      this.selector,
      columns.group,
      columns.createColumnOrder(),
      this.createLastColHand(),
      grouping.grouping,
      grouping.accounts,
      ...filters.map((row, position) => row.createItem(titles[position])),
      sort.createSortByField(),
      this.defaultViewSetCombo(),
    ];
  }

  createViewSelector(): OlderComboBox {
    const { edited, views, selectView } = this.content;
    // Keys and labels come from the same list, so that they match by index.
    const choices = viewChoices(views, edited.VIEW_MD);
    return new OlderComboBox({
      ...bundle(),
      id: MultiViewConstants.SELECT_VIEW,
      fieldLabel: 'LBL_SELECT_VIEW',
      includeSelect: false,
      rawKeys: choices.map(({ key }) => key),
      rawValues: choices.map(({ label }) => label),
      value: edited.VIEW_MD.VIEW_ID,
      listeners: { select: () => selectView(this.selector) },
    });
  }

  createLastColHand(): OlderComboBox {
    // Only the first entry counts. If the list is missing or empty, both settings are undefined,
    // which hides the field below.
    const [preferences = {}] = this.content.edited.VIEW_MD.ADDN_PREFS || [];
    const { PREF_LST_COL_MTHD: value, PREF_LST_COL_MTHD_IND: flag } = preferences;
    return new OlderComboBox({
      ...bundle(),
      id: MultiViewConstants.LAST_COL,
      fieldLabel: 'LBL_LAST_COL',
      includeSelect: false,
      resourcePrefix: 'LBL_',
      rawKeys: ['INCLUSIVE', 'EXCLUSIVE'],
      value,
      // Most views have no setting for their last column.
      hidden: flag === 'N' || !(flag || value),
    });
  }

  defaultViewSetCombo(): OlderComboBox {
    const { edited, views } = this.content;
    return new OlderComboBox({
      ...bundle(),
      id: MultiViewConstants.IS_DEFAULT_VIEW,
      fieldLabel: 'LBL_DEFAULT_VIEW',
      includeSelect: false,
      resourcePrefix: 'LBL_',
      rawKeys: ['Y', 'N'],
      value: defaultFlag(views, edited.VIEW_MD),
    });
  }

  /** Runs a function after each change. The choice of another view doesn't count as one. */
  onChange(listener: () => void): void {
    // Only the fields that are in the form at the time of this call get the listener.
    for (const field of this.panel.getForm().items) {
      if (field !== this.selector) field.on('change', listener);
    }
  }

  focus(): void {
    this.selector.focus();
  }

  /** Shows the edited view in the selector again, after another one couldn't be opened. */
  showEditedView(): void {
    this.selector.setValue(this.content.edited.VIEW_MD.VIEW_ID);
  }

  /** Returns the names of the views that the user can change. */
  getViewNames(): string[] {
    const { views, edited } = this.content;
    return viewChoices(views, edited.VIEW_MD).map(({ label }) => label);
  }

  hasChosenColumn(): boolean {
    return this.columns.hasChosenColumn();
  }

  /** Returns the user's settings, with this name for the view. */
  getViewFields(viewName: string): ViewFields {
    // This selects all columns in the list, whose value is what is selected.
    const columnOrder = this.columns.getColumnOrder();
    // Later sources win, so the order matters. The rows come after the form's own values and can
    // replace them, for instance with an empty text for a field that no longer suits the column.
    // The entries at the end replace both.
    return Object.assign(
      this.panel.getForm().getValues(),
      ...this.filters.map((row) => row.getFields()),
      {
        MULTI_SELECT: columnOrder.join(),
        COLUMNS_GROUP: this.columns.getShownColumns().join(),
        VIEW_NAME: viewName,
      },
    );
  }

  /** Marks all fields with errors, and scrolls to the first one. */
  markFaults(): boolean {
    // All rows are marked before the first fault is picked. A search that stopped at the first
    // fault would leave the second row unmarked. Rows without a fault drop out in the filter.
    const [first] = this.filters.map((row) => row.markFaults()).filter(Boolean);
    first?.focus();
    return first !== undefined;
  }
}

import type { RequestParams } from '#core/server/requestConfig';
import { ChosenFilters } from '#kit/lists/filters/chosenFilters';
import { joinEarlierFilters } from '#kit/lists/filters/earlierFilters';
import { filterRows } from '#kit/lists/filters/filterRows';
import { takeFilters } from '#kit/lists/filters/requestFields';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { Container } from '../../toolkit/base/container';
import { FilterLine } from './filterLine';
import { submitOnEnter } from './submitOnEnter';
import './filterForm.css';

interface FilterFormSettings {
  view: WidgetRecord;
  /** The fields of the view's requests. */
  fields: RequestParams;
}

/** Contains a line for each column by which the user can filter a view. Enter in one of them raises "submit". */
export class FilterForm extends Container {
  declare view: WidgetRecord;
  declare fields: RequestParams;
  declare items: FilterLine[];

  constructor(settings: FilterFormSettings) {
    super({ ...settings, cls: 'vq-filter-form' } as object);
  }

  override initComponent(): void {
    super.initComponent();
    const filters = this.filtersInForce().state.columnFilters();
    const lines = filterRows(new WidgetMetadata(this.view)).map((row) => {
      const filter = filters.find(({ _FIELD }) => _FIELD === row.column);
      return new FilterLine({ row, filter });
    });
    this.add(lines);
  }

  override initEvents(): void {
    super.initEvents();
    submitOnEnter(this);
  }

  override focus(): void {
    this.items[0]?.focus();
  }

  /**
   * Returns the fields of a request with these filters. If a value is wrong, it is marked, and the result is
   * undefined.
   */
  read(): RequestParams | undefined {
    const filters = this.filtersInForce();
    const refused = this.items.filter((line) => !line.putInto(filters));
    refused[0]?.focus();
    if (refused.length > 0) return undefined;
    const changed = this.items.filter(({ isChanged }) => isChanged).map(({ row }) => row.column);
    return joinEarlierFilters(filters.state.mergeFilterParams(), this.fields, changed);
  }

  private filtersInForce(): ChosenFilters {
    const filters = new ChosenFilters(this, []);
    takeFilters({ ...this.fields }, filters.state);
    return filters;
  }
}

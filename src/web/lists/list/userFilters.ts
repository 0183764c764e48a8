import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { type FilterSlot, slotsIn, writeSlots } from '#kit/lists/filters/filterSlots';
import { dataTypes, noTime } from '../../widgets/dataTypes/dataTypes';

/** A filter for the records that have this value in a column. */
export interface FilterEntry {
  columnId: string;
  columnType?: string;
  val?: unknown;
}

const constraints = new Map([
  ['string', 'contains'],
  ['int', '='],
  ['float', '='],
  ['date', 'dtEquals'],
]);

function slotOf({ columnId, columnType = '', val }: FilterEntry): FilterSlot {
  const isDate = columnType === 'date';
  const constraint = constraints.get(columnType);
  return {
    _FIELD: columnId,
    _VALUE_DATE: isDate ? dataTypes.convertDateValueToUserPreferedFmt(val) : '',
    _VALUE_DATE2: '',
    _VALUE_TIME: isDate ? dataTypes.convertDateObjectToStandardFmt(val) : noTime,
    _VALUE_TIME2: noTime,
    ...(constraint && { _CONSTRAINT: constraint }),
    _VALUE_TXT: val,
  };
}

/** Numbers the user's filters after those of business code, which stay when the user filters again. */
export class UserFilters {
  /** The user's filters in the next request, as texts that identify them. */
  private own: string[] = [];
  private shown: string[] = [];

  /** Call this when the records for these filters have arrived. */
  keep(): void {
    this.shown = this.own;
  }

  /** Call this when they haven't arrived. The next request then has the earlier filters again. */
  takeBack(): void {
    this.own = this.shown;
  }

  /** Removes the user's filters from a request. */
  clear(params: RequestParams): void {
    const slots = slotsIn(params);
    for (const filter of this.own) {
      const index = slots.map((slot) => JSON.stringify(slot)).lastIndexOf(filter);
      if (index >= 0) slots.splice(index, 1);
    }
    this.own = [];
    // The field may be there without any filter.
    delete params.IS_FILTER_FORM;
    writeSlots(params, slots);
  }

  /** Returns the fields of these filters, numbered for the request that they go into. */
  fieldsOf(entries: FilterEntry[], params: RequestParams): RequestParams {
    const slots = entries
      .filter(({ columnType, val }) => !isEmpty(columnType) && !isEmpty(val))
      .map(slotOf);
    if (slots.length === 0) return {};
    const earlier = slotsIn(params).length;
    this.own = slots.map((slot) => JSON.stringify(slot));
    const fields: RequestParams = {
      COLUMN_COUNT: earlier + slots.length,
      IS_FILTER_FORM: true,
    };
    for (const [index, slot] of slots.entries()) {
      for (const [member, value] of Object.entries(slot)) {
        fields[`FILTER${earlier + index + 1}${member}`] = value;
      }
    }
    return fields;
  }
}

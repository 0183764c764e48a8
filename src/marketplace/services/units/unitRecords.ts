import { plainText } from '#core/dialogs/plainText';
import type { ListAnswer } from '#core/store/listAnswer';
import { isString } from '#core/values/kinds';
import type { Versioned } from '#core/values/recordVersions';
import type { Operation } from '#kit/widgets/requests/operationFields';
import { stringToJson } from '../../common/values/texts';
import type { UnitField } from '../../orders/record/orderRecord';
import { isViewSuccess, readViewAnswer } from '../../orders/requests/answers';
import { chosenService } from '../chosen/chosenService';
import { recordsIn } from '../requests/records';
import { serviceStore } from '../serviceStore';
import { rememberVersions } from './shownVersions';
import { emptyModel } from './unitModel';

/** Asks for the units of a service. */
export const unitsOperation: Operation = { CONSUMABLE_API: 'GET_CONSUMABLE_UNIT_DATA' };

/** A person or vehicle that works for a contract in one of its slots. */
export interface Unit extends Versioned {
  consumable_unit_data_id: string | number;
  slot: string;
  /** The server sends both as booleans or as texts. The templates compare texts. */
  is_active: string;
  is_approved: string;
  /** The values by the codes of their columns. */
  consumable_unit_fields_data: unknown;
  wfStage?: string;
}

/** The templates draw the whole table from this one record. */
export interface UnitTable {
  headerColumns: UnitField[];
  cosumableData: Unit[];
  /** The server's reason for refusing the list of units. */
  message?: string;
}

function readUnit(unit: Unit): Unit {
  const { is_active, is_approved, consumable_unit_fields_data: fields } = unit;
  return {
    ...unit,
    is_active: String(is_active),
    is_approved: String(is_approved),
    consumable_unit_fields_data: isString(fields) ? stringToJson(fields, 'units') : fields,
  };
}

/** Converts the server's answer into one record, from which the table is drawn. */
export function takeUnits(
  _widgetId: string,
  _request: unknown,
  _networkState: unknown,
  answer: ListAnswer<object>,
): void {
  emptyModel();
  const result = readViewAnswer(answer);
  const cosumableData = recordsIn<Unit>(result, 'units').map(readUnit);
  rememberVersions(cosumableData);
  serviceStore.logCycleWfStage = cosumableData[0]?.wfStage || 'AutoCreated';
  const headerColumns = chosenService()?.item?.consumable_unit_fields?.elements ?? [];
  const message = isViewSuccess(result) ? undefined : plainText(result.message ?? '');
  const table: UnitTable = { headerColumns, cosumableData, message };
  answer.response.value.ALL_RECORDS = [table];
}

import { publish } from '#core/registries/publish';
import { ns } from '#core/values/namespace';
import type { ItemDefinition } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';
import { toPreferedDate } from '../../../common/templateHelpers/dates';
import type { Choices } from './choices';

/** A value that is recorded for a service. */
export interface LogSheetParameter {
  data_type: string;
  variable_name: string;
  display_name: string;
}

/** Server scripts find the parts of the log sheet's form under this name. */
export interface LogSheetServices {
  /** The service whose parameters the form may show. No screen sets it. */
  logSheetResponse?: { specifications?: { log_sheet_params?: Record<string, LogSheetParameter> } };
  /** The live form of the open log diary. */
  diaryLogForm: { fm?: FormManager };
}

export const logSheetServices = ns('vq.zav.services') as LogSheetServices;
logSheetServices.diaryLogForm ??= {};

const fact = (itemId: string, plainLbl: string): ItemDefinition => ({
  itemId,
  plainLbl,
  itemType: 'TEXT',
  readOnlyInd: 'Y',
  editableInd: 'N',
  labelAlignType: 'left',
});

const choice = (itemId: string, plainLbl: string): ItemDefinition => ({
  itemId,
  plainLbl,
  itemType: 'COMBO',
  readOnlyInd: 'N',
  editableInd: 'Y',
  requiredInd: 'Y',
  labelAlignType: 'left',
  rawKeys: [],
  rawValues: [],
});

const noItems: ItemDefinition[] = [];

/**
 * The definition of the form that chooses what the log diary shows. Its options and values stay until they are
 * replaced.
 */
export const serviceLogFormMap = {
  FormConfig: { formId: 'DIARY_LOG_FORM', totalColumns: 2, labelAlignType: 'left' },
  modelData: { LOG_DATE: toPreferedDate(new Date()) } as Record<string, unknown>,
  preStaticItemsConfig: [
    fact('Order_Number', 'Order No.'),
    fact('Service_Provider', 'Service Provider'),
    fact('Contract_Start_Date', 'Contract Start Date'),
    fact('Contract_End_Date', 'Contract End Date'),
    choice('Services_DDL', 'Services'),
    choice('Consignee_Name', 'Consignee name'),
    choice('Billing_Cycle', 'Billing Cycle'),
    fact('Location', 'Location'),
    choice('Aggregation_Cycle', 'Log Verification Cycle'),
  ],
  postStaticItemsConfig: noItems,
};

/** Only affects forms that are built after this call. */
export function offerInConfig(itemId: string, { keys, vals }: Choices): void {
  const item = serviceLogFormMap.preStaticItemsConfig.find((one) => one.itemId === itemId);
  Object.assign(item ?? {}, { rawKeys: keys, rawValues: vals });
}

/** The item for each data type of a parameter. */
export const typeMapping: Record<string, ItemDefinition | undefined> = {
  number: { itemType: 'TEXT', vType: 'NUMBER' },
  boolean: { itemType: 'CHECKBOX', rawKeys: ['Y'] },
  string: { itemType: 'TEXT' },
};

publish('vq.zav.services.serviceLogFormMap', serviceLogFormMap);
publish('vq.zav.typeMapping', typeMapping);

import { VMHR } from '#core/registries/contextMenuHandlers';
import { openWithRecord } from '../launching/openForm';

/** An entry of a record's menu, with the record for which it was offered. */
export interface RecordAction {
  itemId: string;
  wsId?: string;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  actionCode?: string;
  pageCode?: string;
  hostCode?: string;
  contextActionType?: string;
  grid?: unknown;
  addnlConfig?: object;
  record?: { data?: unknown };
  formContainerId?: string;
  formId?: string;
}

/** Runs what business code has registered for the entry. */
export function customMenuHandler(entry: RecordAction): void {
  VMHR.executeHandler(entry.itemId, {
    menuId: entry.itemId,
    wsId: entry.wsId,
    productCode: entry.productCode,
    subProductCode: entry.subProductCode,
    functionCode: entry.functionCode,
    actionCode: entry.actionCode,
    pageCode: entry.pageCode,
    hostCode: entry.hostCode,
    contextActionType: entry.contextActionType,
    grid: entry.grid,
    addnlConfig: entry.addnlConfig,
    record: entry.record,
  });
}

/** Server scripts also call this with `new`. Some hand over the record's values by themselves, and no entry. */
export function formHandlerExecutor(
  entry: Partial<RecordAction> | undefined | null,
  containerId: string,
  formId: string,
  data: unknown = entry?.record?.data,
): void {
  openWithRecord(formId, containerId, data);
}

export function callFormContainerHandler(entry: RecordAction): void {
  formHandlerExecutor(entry, entry.formContainerId ?? '', entry.formId ?? '');
}

export function menuclickHandler(entry: RecordAction): void {
  if (entry.formContainerId) callFormContainerHandler(entry);
  else customMenuHandler(entry);
}

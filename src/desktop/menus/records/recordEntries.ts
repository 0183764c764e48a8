import { plainText } from '#core/dialogs/plainText';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VRB } from '#core/texts/resourceBundle';
import { openWithRecord } from '#kit/launching/openForm';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { type MenuRecord, viewOf } from './recordViews';

/** Returns what an entry of a menu carries of its node. */
export const entryOf = (node: RecordMenuNode, viewId: string, record: MenuRecord) => ({
  itemId: node.menu_id,
  wsId: viewId,
  productCode: node.od_product_code,
  subProductCode: node.od_subprod_code,
  functionCode: node.od_function_code,
  actionCode: node.action,
  pageCode: node.page_code,
  hostCode: node.host_code,
  contextActionType: node.context_type,
  grid: node.grid ?? '',
  addnlConfig: node.addnlConfig ?? {},
  record,
  eventId: node.event_id,
  formContainerId: node.form_container_id,
  formId: node.form_id,
});

export type RecordEntry = ReturnType<typeof entryOf>;

/** Returns the name of an entry in the user's language. */
export function nameOf({ display_key_nm }: RecordMenuNode, viewId: string): string {
  const bundleKey = viewOf(viewId)?.FLD_BUNDLE_KEY || VRB.getFWBundleKey();
  return plainText(VRB.getBundleValue(bundleKey, `LBL_${display_key_nm}`)) || display_key_nm;
}

/** Runs what business code has registered for the entry. */
export function customMenuHandler(entry: RecordEntry): void {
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

/** Server scripts call this with "new" too. */
export function formHandlerExecutor(
  { record }: Partial<RecordEntry>,
  containerId: string,
  formId: string,
): void {
  openWithRecord(formId, containerId, record?.data);
}

export function callFormContainerHandler(entry: RecordEntry): void {
  formHandlerExecutor(entry, entry.formContainerId ?? '', entry.formId ?? '');
}

export function menuclickHandler(entry: RecordEntry): void {
  if (entry.formContainerId) callFormContainerHandler(entry);
  else customMenuHandler(entry);
}

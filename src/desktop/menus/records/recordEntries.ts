import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { type MenuRecord, viewOf } from './recordViews';

/** Returns the members that an entry of a menu has from its node. */
export const recordEntryOf = (node: RecordMenuNode, viewId: string, record: MenuRecord) => ({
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

/** Returns the name of an entry in the user's language. */
export function recordNameOf({ display_key_nm }: RecordMenuNode, viewId: string): string {
  const bundleKey = viewOf(viewId)?.FLD_BUNDLE_KEY || VRB.getFWBundleKey();
  return bundleText(bundleKey, `LBL_${display_key_nm}`) || display_key_nm;
}

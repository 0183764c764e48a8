import { isEmpty } from '#core/values/kinds';
import { markupOf } from '#core/values/texts';
import { textOf } from '../dialogs';
import type { GeneratedReport } from '../records';

/** Returns the markup that says how a run has gone. The server writes character references into texts. */
export function statusMessage(row: GeneratedReport): string {
  const entries = {
    LBL_RPT_NAME: row.REPORT_NAME,
    LBL_REF_NO: row.REPORT_INSTANCE_ID,
    LBL_STATUS: row.STATUS,
    ...(!isEmpty(row.ERROR_MSG) && { LBL_STATUS_MSG: row.ERROR_MSG }),
  };
  return Object.entries(entries)
    .map(([key, value]) => `<b>${textOf(key)} : </b>${markupOf(value)}`)
    .join('<BR/><BR/>');
}

import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import type { ModelData } from '#forms/model/modelData';
import { type AvailableReport, codesOf, type ReportCodes } from '../records';
import { topics } from '../topics';

export interface ReportAction {
  verb: string;
  /** Returns the fields of this action's request in addition to the common ones. */
  body(values: ModelData): RequestParams;
  /** The key of the texts for both results, which end in "_SUCCESS" and "_FAILURE". */
  textKey: string;
  /** Published as soon as the action has succeeded. */
  onAnswer?: string[];
  /** Published when the user has confirmed the success. */
  onOk?: string[];
}

const asJson = (body: object): RequestParams => ({
  JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  JSON_DATA: encode(body),
});

const formBody = (values: ModelData) => asJson({ reportDetails: [values] });

const deleteBody = (report: AvailableReport) =>
  asJson({ REPORT_ID: report.REPORT_ID, ...codesOf(report), IS_SCHEDULED: report.IS_SCHEDULED });

const { reloadTree, reloadList } = topics;

export const actions = {
  save: { verb: 'SAVE_REPORT', body: formBody, textKey: 'MSG_REPORT_SAVE', onOk: [reloadTree] },
  saveAndRun: {
    verb: 'SAVE_RUN_REPORT',
    body: formBody,
    textKey: 'MSG_REPORT_SAVE_AND_RUN',
    onAnswer: [reloadTree, reloadList],
  },
  run: { verb: 'RUN_REPORT', body: formBody, textKey: 'MSG_REPORT_RUN', onAnswer: [reloadList] },
  schedule: {
    verb: 'SAVE_SCHEDULE_REPORT',
    body: formBody,
    textKey: 'MSG_REPORT_SCHEDULE',
    onAnswer: [reloadTree],
  },
  delete: {
    verb: 'DELETE_REPORT',
    body: deleteBody,
    textKey: 'MSG_REPORT_DELETE',
    onAnswer: [reloadTree],
  },
  runNow: { verb: 'RUN_REPORT_INSTANCE', body: (values) => values, textKey: 'MSG_REPORT_RUN_NOW' },
} satisfies Record<string, ReportAction>;

/** Returns the common fields of all actions' requests. */
export const envelope = (INPUT_ACTION: string, codes: ReportCodes): RequestParams => ({
  PAGE_CODE_TYPE: 'RDF_CODE',
  INPUT_ACTION,
  PRODUCT_NAME: codes.REPORT_PROD_CODE,
  INPUT_PRODUCT: codes.REPORT_PROD_CODE,
  INPUT_SUB_PRODUCT: codes.REPORT_SUB_PROD_CODE,
  INPUT_FUNCTION_CODE: codes.REPORT_FUNC_CODE,
});

import { frameworkText } from '#core/texts/frameworkText';
import '#core/dialogs/dialog';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { isObject } from '#core/values/kinds';
import type { Launch, LaunchConfig } from '../launch';
import { awaitedChecks } from './awaitedChecks';

/** A request in a queue. The rows of a live list have the fields of its own records. */
export interface RequestRow {
  RM_MODEL_ID?: string;
  RM_SM_REF_NUMBER?: string;
  VERSION?: unknown;
  STATUS?: unknown;
}

/** The argument of a menu entry's handler. */
export interface MenuConfig {
  record: { data: RequestRow; widObj?: MenuOwner };
  /** The view, if the binding's menus have one. */
  scope?: MenuOwner;
}

/** The widget with the menu. In some bindings, its id is that of the component. */
interface MenuOwner {
  widgetId?: string;
  itemId?: string;
}

export type RowHandler = (row: RequestRow, widget: MenuOwner | undefined, config: never) => void;

const referenceOf = ({ RM_SM_REF_NUMBER, VERSION }: RequestRow): LaunchConfig => ({
  REFERENCE_NUMBER: RM_SM_REF_NUMBER || undefined,
  VERSION,
});

/** A queue's filter converts the code to a map. */
const statusOf = ({ STATUS }: RequestRow) =>
  String(isObject(STATUS) ? Object.keys(STATUS) : STATUS);

function askToDelete(remove: () => void): void {
  // Under the form of another request, the question would later seem to be about that one.
  awaitedChecks.delete(undefined);
  const dialog = new vq.Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK_CANCEL',
    title: frameworkText('LBL_WARN', 'Warning'),
    message:
      VRB.getFWBundleValue('REQ_DEL_CONFIRM_MSG') || 'Do you really want to delete the request? ',
    okHandler() {
      dialog.close();
      remove();
    },
    cancelHandler: () => dialog.close(),
  });
  dialog.show();
}

/** Returns the default handlers for the menus of queues and live lists, by name. */
export function builtInHandlers(launch: Launch): Record<string, RowHandler> {
  const launchRow = (row: RequestRow, mode: string, config = referenceOf(row)) =>
    launch(row.RM_MODEL_ID ?? '', mode, config);
  const view = (row: RequestRow) => launchRow(row, 'VIEW');
  const live =
    (LIVE_MODE: LaunchConfig['LIVE_MODE']) =>
    (row: RequestRow, widget: MenuOwner | undefined, { scope }: MenuConfig) => {
      const WIDGET_ID = scope?.widgetId ?? widget?.itemId ?? '';
      const record = { WIDGET_ID, IS_LIVE_WIDGET: true, RECORD_DATA: row, LIVE_MODE };
      // The id of a live list consists of its model's name and an ending such as "_APP".
      launch(WIDGET_ID.slice(0, -4), 'VIEW', { ...referenceOf(row), ...record });
    };
  return {
    approveHandler: view,
    viewHandler: view,
    editHandler: view,
    deleteHandler: (row) => askToDelete(() => launchRow(row, 'DELETE')),
    initiateHandler(row) {
      const isBegun = statusOf(row).toUpperCase() === 'IN';
      launchRow(row, 'INITIATE', isBegun ? referenceOf(row) : { VERSION: row.VERSION });
    },
    liveeditHandler: live('EDIT'),
    livedeleteHandler: live('DELETE'),
    contextHandler: (row, _scope, action: string) => launchRow(row, action.toUpperCase()),
    rejectHandler: () => LOGGER.info('reject handler clicked'),
  };
}

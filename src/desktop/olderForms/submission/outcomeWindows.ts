/*
 * Builds the windows that tell the user how transactions went. Data from the server becomes rows
 * of labels and values, which a dialog then shows as its message. Confirmations share one path,
 * whose closing can also close the window behind, whereas failures get a dialog of their own that
 * hands a cancellation to `vq.cancelHandler` when it closes. Only the message of a confirmation is
 * put in as markup; other values are decoded and inserted as text.
 */
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { getFormattedDateAndTime } from '#workspace/utilities/dates';
import { byId } from '../../toolkit/base/componentTable';
import type { Window } from '../../toolkit/windows/window';
import { Dialog } from '../../windows/dialog';
import './outcomeWindows.css';

declare global {
  // Merges the handler into the type of the global root. It is optional, so code has to check for
  // it before a call.
  interface VqRoot {
    /** Defined by the server's screens. */
    cancelHandler?(cancellation: object): void;
  }
}

/** The result of a transaction, as the server sends it. */
export interface Confirmation {
  /** The message, as markup. */
  message?: string | null;
  status?: string | null;
  transaction_ref?: string | null;
  date_time?: string | null;
  transaction?: string | null;
}

/** The server may send a single text without a list around it. */
type Texts = string | string[] | null;

export interface FailedTransactions {
  failed_msg?: string | null;
  failed_ref?: Texts;
  /** The reason for each reference. */
  failed_message?: Texts;
  end_msg?: string | null;
  INPUT_REFERENCE_NO?: unknown;
  INPUT_VER_NO?: unknown;
  PRODUCT_NAME?: unknown;
  INPUT_FUNCTION_CODE?: unknown;
  INPUT_SUB_PRODUCT?: unknown;
  SELECTED_RECORDS?: unknown;
  PAGE_CODE_TYPE?: unknown;
}

function block(className: string, ...content: (string | Node)[]): HTMLElement {
  const element = document.createElement('div');
  element.className = className;
  // `append` turns strings into text nodes, so tags in a value show as characters instead of
  // becoming elements.
  element.append(...content);
  return element;
}

/** Makes a row of pairs, each with the key of a label and a value. */
const valueRow = (...pairs: [key: string, value: unknown][]): HTMLElement =>
  block(
    'first-row-confirm',
    ...pairs.flatMap(([key, value]) => [
      block('label-field-confirm', `${frameworkText(key)} :`),
      block('value-field-confirm', htmlDecode(value)),
    ]),
  );

const messageLine = (text?: string | null): HTMLElement =>
  block('first-row-singleline', htmlDecode(text));

const contentOf = (...rows: HTMLElement[]) => block('custom-confirm-window-inner', ...rows);

function confirmationRows(confirmation: Confirmation): HTMLElement[] {
  const { message, status, transaction_ref, date_time, transaction } = confirmation;
  // Starts as an empty line and is then filled with markup, which `messageLine` itself would show
  // as text. The markup has to pass through `cleanMarkup` before it reaches `innerHTML`.
  const messageRow = messageLine();
  messageRow.innerHTML = cleanMarkup(message ?? '');
  // The order of the rows is fixed, and a missing value leaves its row in place with an empty
  // value. The status is looked up as a text: "X" would use the key "ACTIVITY_STATUS_X".
  return [
    valueRow(['LBL_STATUS', status && frameworkText(`ACTIVITY_STATUS_${status}`)]),
    messageRow,
    valueRow(['LBL_TXN_REF_NUM', transaction_ref]),
    valueRow(['LBL_DATE_TIME', getFormattedDateAndTime(date_time)]),
    valueRow(['LBL_TXN_TYPE', transaction]),
  ];
}

/** Shows a confirmation. The window from which the transaction was sent closes together with it. */
function showConfirmation(message: HTMLElement, parentId?: string): void {
  const dialog = new Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'CLOSE',
    title: frameworkText('LBL_CONFIRMATION', 'Confirmation'),
    width: 560,
    height: 260,
    autoScroll: true,
    message,
    // The dialog closes first, so trouble with the parent can't keep it open. The parent is looked
    // up only now, and may be gone or never have been named; then nothing more happens.
    close_Handler() {
      dialog.close();
      const parent = parentId ? (byId(parentId) as Window | undefined) : undefined;
      runSafely(() => parent?.close());
    },
  });
  dialog.show();
}

export function showConfMesWin(confirmation: Confirmation, parentId?: string): void {
  showConfirmation(contentOf(...confirmationRows(confirmation)), parentId);
}

/** Shows the results of several transactions, with one block for each. */
export function showMultiTxnsConfMsg(
  confirmations: Confirmation | Confirmation[],
  parentId?: string,
): void {
  // `flat` lets a single confirmation pass as a list of one.
  const blocks = [confirmations].flat().map((one) => contentOf(...confirmationRows(one)));
  showConfirmation(block('', ...blocks), parentId);
}

/**
 * Gives one row for each reference, between the failure message and the closing text. Without a
 * failure message there are no rows at all, even if references came.
 */
function failureRows(failures: FailedTransactions): HTMLElement[] {
  const { failed_msg, failed_ref, failed_message, end_msg } = failures;
  if (!failed_msg) return [];
  // Undefined stands for no reasons at all, and then the rows leave out the label for them, too.
  const reasons = isEmpty(failed_message) ? undefined : [failed_message].flat();
  // Reference and reason belong together by position. "T1" with "Late" gives one row with two
  // pairs; a null reference list gives no row, and a reference beyond the end of the reasons gets
  // an empty one.
  const rows = [failed_ref ?? []]
    .flat()
    .map((reference, index) =>
      valueRow(
        ['LBL_TXN_REF_NUM', reference],
        ...(reasons ? [['LBL_REASON', reasons[index]] as [string, unknown]] : []),
      ),
    );
  return [messageLine(failed_msg), ...rows, messageLine(end_msg)];
}

/**
 * Passes the identifying data of the failures on to the screen's handler. Version and reference
 * stand both beside `params` and in it, and the product name is in there twice, under its own key
 * and as `INPUT_PRODUCT`.
 */
function cancel(failures: FailedTransactions): void {
  const { INPUT_REFERENCE_NO, INPUT_VER_NO, PRODUCT_NAME } = failures;
  const { INPUT_FUNCTION_CODE, INPUT_SUB_PRODUCT, SELECTED_RECORDS, PAGE_CODE_TYPE } = failures;
  const params = {
    INPUT_REFERENCE_NO,
    PRODUCT_NAME,
    INPUT_VER_NO,
    INPUT_PRODUCT: PRODUCT_NAME,
    INPUT_FUNCTION_CODE,
    INPUT_SUB_PRODUCT,
    SELECTED_RECORDS,
    PAGE_CODE_TYPE,
  };
  // Without a handler the cancellation is only logged as an error, and nothing is thrown into the
  // closing of the window.
  if (vq.cancelHandler) vq.cancelHandler({ INPUT_VER_NO, INPUT_REFERENCE_NO, params });
  else LOGGER.error('No screen takes the cancellation of failed transactions.');
}

/** Lists the failed transactions. They are cancelled when the user closes the window. */
export function showMutiTxnErrMsgConfWin(failures: FailedTransactions): void {
  const dialog = new Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'CLOSE',
    closeIconRequired: true,
    title: frameworkText('LBL_ERROR', 'Error'),
    width: 546,
    height: 350,
    autoScroll: true,
    message: contentOf(...failureRows(failures)),
    // The cancellation hangs on the closing itself, so it happens for the Escape key as well as
    // for the button.
    closeHandler: () => cancel(failures),
    // The button only finishes the dialog, which leads to `closeHandler`. Calling `cancel` here as
    // well would send the cancellation twice.
    closebuttonHandler: () => dialog.finish(),
  });
  dialog.show();
}

publish('vq.showConfMesWin', showConfMesWin);
publish('vq.showMultiTxnsConfMsg', showMultiTxnsConfMsg);
publish('vq.showMutiTxnErrMsgConfWin', showMutiTxnErrMsgConfWin);

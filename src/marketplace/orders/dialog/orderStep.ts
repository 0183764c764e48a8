import { leaving } from '#core/leaving/leaving';
import type { OrderDialog } from './orderDialog';

/**
 * What is to be done with one order. All handlers of its window share this object. Scripts of the server pass one to an
 * operation, or get it from the app.
 */
export interface OrderStep {
  /** The contract's number. */
  orderNo: string;
  /** The list that reloads when the order has changed. */
  widgetId: string;
  action?: 'ACCEPT_ORDER' | 'DECLINE_ORDER';
  /** The window for accepting or declining the order. */
  acceptDialog?: OrderDialog;
  /** The window for a one-time code alone. */
  otpDialog?: OrderDialog;
  /** The `data-btn-id` of the control that was tapped last. */
  targetButton?: string;
  /** The address and the amount of the charge, once the user has chosen where to send the bill. */
  billingAddress?: object;
  amount?: string;
  /** The order's value, from which the charge follows if there is no amount. */
  totalValue?: string;
  /** What the server is to do with the one-time code. */
  userAction?: string;
  /** "orderCancellation" if the code confirms the answer to a buyer who wants to cancel the order. */
  eventType?: string;
  /** That answer, "Y" or "N". */
  user_response?: string;
}

const dialogOf = ({ acceptDialog, otpDialog }: OrderStep) => otpDialog ?? acceptDialog;

/** A script of the server may pass a window of its own. */
export type OpenWindow = Pick<OrderDialog, 'close'> & Partial<Pick<OrderDialog, 'isOpen'>>;

/**
 * Tells after a wait whether the next step is still wanted. A user who has closed the window no longer wants it, and one who
 * is being asked whether to lose their entries answers first.
 */
export async function isWindowOpen(window?: Partial<OpenWindow>): Promise<boolean> {
  await leaving.untilAnswered();
  return window?.isOpen !== false;
}

/** Tells the same for the step's own window. */
export const isWanted = (step: OrderStep): Promise<boolean> => isWindowOpen(dialogOf(step));

export const closeDialog = (step: OrderStep): void => dialogOf(step)?.close();

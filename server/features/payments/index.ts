/*
 * Assembles the payments feature from its lists, charts, actions, script and help page. The app's
 * script sends the two actions, and refreshes the lists and charts once a booking has ended.
 */
import { serverScript } from '../../builders/scripts';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { Feature } from '../../core/feature';
import { html, page } from '../../core/transport/page';
import { markAsPaid, sendReminder } from './actions';
import { dueChart, paidGauge } from './charts';
import { donePayments, duePayments } from './lists';
import texts from './texts.json';

const atRight = { BLOCK_POSITION: 'RIGHT' };

/**
 * The due list and its chart share the wide column, while the paid list and the gauge go to the
 * right.
 */
const paymentsWorkspace = workspace('PAYMENT', [
  layout(
    'PAYMENTS',
    [duePayments, slot(donePayments, atRight), dueChart, slot(paidGauge, atRight)],
    { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '60,40' },
  ),
]);

/** Serves the amounts that buyers owe a seller, for the touch screens. */
export const payments: Feature = {
  workspaces: [paymentsWorkspace],
  // Users without this workspace get none of its widgets. The actions rely on this, as they refuse
  // anyone who lacks the due list.
  widgets: ({ workspaces }) =>
    workspaces.includes(paymentsWorkspace.WORKSPACE_ID)
      ? [duePayments, donePayments, dueChart, paidGauge]
      : [],
  texts,
  modules: serverScript('payments', 'WSPACE_PAYMENT'),
  dependencies: { WSPACE_PAYMENT: ['MESSAGES'] },
  actions: {
    'MARK_AS_PAID / PAYMENTS': markAsPaid,
    'SEND_REMINDER / PAYMENTS': sendReminder,
  },
  routes: {
    [`/fulfilment/help_files/en_US/m_${duePayments.id}_Help.htm`]: () =>
      page(
        'Payments due',
        html`<p>The list has what buyers still owe you. Tap a payment to see what you can do with it. On a narrow screen, this first shows the rest of the payment. Tap that, too.</p>
<p>You can't mark a payment as paid while it is on hold.</p>`,
      ),
  },
};

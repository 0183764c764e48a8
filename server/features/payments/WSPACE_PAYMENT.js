const { tell } = market;

const due = 'PAYMENTS_DUE_APP';
const done = 'PAYMENTS_DONE_APP';
const charts = ['PAYMENTS_CHART_APP', 'PAID_GAUGE_APP'];

/** Business code chooses the paging of a list before the list starts. */
const pageBy = (paginationType) =>
  function choosePaging() {
    this.paginationType = paginationType;
  };

VWEH.registerHandler(due, VWEC.VQAPPBEFOREINITIALIZE, pageBy('byNumber'));
VWEH.registerHandler(done, VWEC.VQAPPBEFOREINITIALIZE, pageBy('bySwipe'));

VWEH.registerHandler(due, VWEC.AFTER_TEMPLATE_LOAD, () =>
  vq.widgets.getWidget(due).createColumnFilter(),
);

/** Changes the payment whose menu was opened, and refreshes the lists. */
const change =
  (action, changed = []) =>
  ({ record }) =>
    vq.ajax({
      params: {
        INPUT_ACTION: action,
        PAGE_CODE_TYPE: 'PAYMENTS',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        PRODUCT_NAME: 'VARNEL',
        NO: record.data.NO,
      },
      isChange: true,
      success: ({ MESSAGE }) => tell('Payments', MESSAGE),
      // If the answer is lost, the lists show what has become of the payment.
      complete() {
        for (const widgetId of changed) vq.widgets.getWidget(widgetId)?.refresh();
      },
    });

VMHR.registerHandler('SEND_REMINDER', change('SEND_REMINDER'));
VMHR.registerHandler('MARK_AS_PAID', change('MARK_AS_PAID', [due, done, ...charts]));

VWEH.registerHandler(charts[0], VWEC.DRILL_DOWN, (_, { X_LABEL, Y_VALUE }) =>
  tell(
    'Payments',
    `${X_LABEL}: ₹ ${vq.amountFormatter.getInstance().basicFormatter(Y_VALUE, 2)} are due.`,
  ),
);

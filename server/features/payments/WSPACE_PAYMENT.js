const { askFirst, tell } = market;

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

/** Changes the payment whose menu was opened. */
const change =
  (action, complete) =>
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
      complete,
    });

/** If the answer is lost, the lists show what has become of the payment. */
function showChange() {
  // A refresh would lead away from the user's page and filter.
  vq.widgets.getWidget(due)?.widgetObject.widgetObject.createStore?.();
  for (const widgetId of [done, ...charts]) vq.widgets.getWidget(widgetId)?.refresh();
}

const markAsPaid = change('MARK_AS_PAID', showChange);

VMHR.registerHandler('SEND_REMINDER', change('SEND_REMINDER'));
// A payment can't be taken back.
VMHR.registerHandler('MARK_AS_PAID', (context) => {
  const { NO, BUYER } = context.record.data;
  askFirst('Payments', `Book the payment ${NO} by ${BUYER}?`, () => markAsPaid(context));
});

VWEH.registerHandler(charts[0], VWEC.DRILL_DOWN, (_, { X_LABEL, Y_VALUE }) =>
  tell(
    'Payments',
    `${X_LABEL}: ₹ ${vq.amountFormatter.getInstance().basicFormatter(Y_VALUE, 2)} are due.`,
  ),
);

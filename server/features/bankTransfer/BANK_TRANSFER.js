const PAGE_CODE_TYPE = 'BANK_TRANSFER';
const bundleKey = 'bankTransfer';

const textOf = (key) => VRB.getBundleValue(bundleKey, key);

/** Returns the date some days from today as servers write dates. */
function dayFromNow(days) {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return date.toLocaleDateString('en-GB');
}

/** The panel of the open form. */
let panel;

/** A lookup of parcels shows the number of the chosen one. */
const lookup = (id) => ({
  id,
  buttonTextKey: 'LBL_LOOKUP',
  lookupMetadata: {
    widgetId: 'PARCEL_LOOKUP_APP',
    filterColumn: 'NO',
    filterType: 'string',
    scope: {},
    rowdbclickhandler(_source, parcel) {
      panel
        .getForm()
        .findField(id)
        .setValue((parcel.data ?? parcel).NO);
    },
  },
});

const member = (type, id, settings) => ({ xtype: `quorvel-${type}`, id, ...settings });

const group = (id, items) =>
  member('fieldset', id, {
    title: textOf(`LBL_${id}`),
    labelWidth: 150,
    style: 'margin-block-end: 12px',
    items,
  });

const required = { required: true };

const account = () => [
  member('displayfield', 'ACCOUNT', { value: 'Nagpur Traders, 1188 0001', anchor: '100%' }),
  member('staticamountfield', 'BALANCE', { value: '750000' }),
  member('staticdatefield', 'BALANCE_DAY', { value: new Date() }),
  new vq.formelement.StaticField({ id: 'BRANCH', value: 'Pune, Camp' }),
];

const payee = () => [
  member('textfield', 'PAYEE', {
    ...required,
    validationType: 'portalSupported',
    allowSpaces: true,
  }),
  member('combobox', 'BANK', {
    ...required,
    rawKeys: ['COOP', 'SAVINGS', 'POST'],
    rawValues: ['Cooperative bank', 'Savings bank', 'Post office'],
  }),
  member('radio', 'BY_TOMORROW', { name: 'SPEED', inputValue: 'DAY', checked: true }),
  member('radio', 'AT_ONCE', { name: 'SPEED', inputValue: 'NOW' }),
];

const payment = () => [
  member('amountfield', 'AMOUNT', required),
  member('datefield', 'PAY_ON', required),
  member('datecombobox', 'REPEAT_ON', {
    dateKeys: [7, 14, 28].map(dayFromNow),
    dateValues: [7, 14, 28].map((days) => new Date(Date.now() + days * 86_400_000)),
  }),
  new vq.formelement.SpinnerField({ id: 'INSTALMENTS', value: 1, minValue: 1, maxValue: 12 }),
  new vq.formelement.NumberField({ id: 'TAX', maxValue: 100 }),
];

/** The label describes the short list, so its frame has neither a title nor a number. */
function recipients() {
  const list = new vq.formelement.MultiSelect({
    id: 'INFORM',
    store: [
      ['PAYEE', 'The payee'],
      ['OFFICE', 'The head office'],
    ],
    height: 60,
  });
  list.frame.setTitle('');
  list.countBar.hide();
  list.listPanel.setHeight(58);
  return list;
}

const purpose = () => [
  member('textarea', 'REMARK', { maxLength: 140 }),
  recipients(),
  member('checkbox', 'KEEP', { bundleKey, boxLabel: 'LBL_KEEP' }),
];

/** In a fluid form "-" leaves a cell empty, and "|" ends the row. */
const parcels = () =>
  member('fluidform', 'PARCELS', {
    bundleKey,
    style: 'padding-inline: 7px',
    items: [
      member('editablelookup', 'PARCEL', lookup('PARCEL')),
      member('lookup', 'RETURNED', lookup('RETURNED')),
      '|',
      new vq.formelement.LookupField({ ...lookup('REPLACED'), width: 214 }),
      '-',
      '|',
      member('statictextarea', 'TERMS', { value: textOf('TXT_TERMS'), width: 500 }),
    ],
  });

const fees = () =>
  new vq.formelement.InformationPanel({
    id: 'FEES',
    items: [member('label', 'FEES_TEXT', { style: 'padding: 8px' })],
  });

const column = (...items) => ({
  xtype: 'panel',
  header: false,
  columnWidth: 0.5,
  style: 'padding-inline: 6px',
  items,
});

/** After a refusal, the form keeps the typed values. A transfer that has failed later is withdrawn. */
function showFailure(_form, { result }) {
  if (result.failed_msg) vq.showMutiTxnErrMsgConfWin(result);
}

vq.cancelHandler ??= ({ params }) =>
  vq.ajax({
    params: { ...params, INPUT_ACTION: 'WITHDRAW_TRANSFER', PAGE_CODE_TYPE },
    isChange: true,
  });

/** Opens the window from which a seller pays. */
vq.openBankTransfer = () => {
  // A second click may come while the first one still loads this script.
  if (panel && !panel.isDestroyed) return;
  panel = new vq.formelement.FormPanel({
    id: 'TRANSFER_FORM',
    bundleKey,
    header: false,
    items: [
      {
        xtype: 'panel',
        header: false,
        layout: 'column',
        items: [
          column(group('ACCOUNT_SET', account()), group('PAYEE_SET', payee()), fees()),
          column(group('PAYMENT_SET', payment()), group('PURPOSE_SET', purpose())),
        ],
      },
      parcels(),
    ],
  });
  // Tells the server whether this transfer has been sent before, since an answer may get lost.
  const WINDOW_KEY = `${Date.now()} ${Math.random()}`;
  const send = () =>
    vq.submitHandler({
      formid: panel.id,
      action: 'SAVE_TRANSFER_ACTION',
      params: { PAGE_CODE_TYPE, WINDOW_KEY },
      clientValidation: true,
      success: (_form, { result }) => vq.showConfMesWin(result, window.id),
      failure: showFailure,
    });
  const window = new vq.Window({
    id: 'TRANSFER_WINDOW',
    title: 'LBL_TRANSFER',
    bundleKey,
    width: 900,
    items: [panel],
    buttons: [
      { text: textOf('LBL_CANCEL'), cls: 'portal_neg_btn', handler: () => window.leave() },
      { text: textOf('LBL_SEND'), cls: 'portal_pos_btn', handler: send },
    ],
  });
  window.show();
};

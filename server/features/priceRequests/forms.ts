import { action, form, formContainer, group, item, mandatory, rows } from '../../builders/forms';
import { modelId } from './priceChange';

export const bundle = 'priceRequests';

const parts = { bundleKey: bundle, sync: 'never' } as const;

const requestFields = ['REQ_MODELER_REF_NO', 'REQ_MODELER_MAKER_DATE', 'REQ_MODELER_MAKER_ID'].map(
  (id) => item(id, 'TEXT'),
);

const priceRow = form(
  'PRICES',
  [
    item('FROM_QTY', 'TEXT', { vType: 'NUMBER' }),
    item('PRICE', 'AMOUNT', { linkedCurrComp: 'INR' }),
  ],
  { ...parts, totalColumns: '2' },
);

const priceForm = form(
  `${modelId}_FORM`,
  [
    group('PRECONFIRM_PANEL', 'PANEL', requestFields),
    mandatory('PRODUCT', 'TEXT', { maxLength: '60' }),
    mandatory('REASON', 'TEXT', { maxLength: '120' }),
    // A product has a base price and at most one for larger quantities.
    rows(priceRow, 2),
  ],
  parts,
);

/** The checker sees one of the two fields. */
const remarkForm = form(
  'REQ_REJ_APPR_FRM',
  [item('REQ_APPROV_COMMENT', 'TEXTAREA'), mandatory('REQ_REJECT_REASON', 'TEXTAREA')],
  parts,
);

export const forms = [priceForm, priceRow, remarkForm];

const negative = { ACTION_TYPE: 'NEGATIVE' };

export const formContainers = [
  formContainer(`${priceForm.id}_CONT`, priceForm, {
    // The cross does what Cancel does.
    EXIT_ACTION: 'CUSTOM',
    // The app shows only the actions that the state of the request allows.
    ACTIONS: [
      action('REQ_MODEL_INIT|SUBMIT', { EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'Y' } }),
      action('REQ_MODEL_INIT|SAVE_DRAFT'),
      action('REQ_MODEL_APPROVE|APPROVE'),
      action('REQ_MODEL_APPROVE|REJECT', negative),
      action('REQ_MODEL_INIT|DELETE', negative),
    ],
  }),
];

import { form, formContainer, item } from '../../builders/forms';
import { modelId } from './priceChange';

export const bundle = 'priceRequests';

const onTop = { bundleKey: bundle, labelAlignType: 'TOP' };
const mandatory = { requiredInd: 'Y' };

const requestFields = ['REQ_MODELER_REF_NO', 'REQ_MODELER_MAKER_DATE', 'REQ_MODELER_MAKER_ID'];

const priceForm = form(
  `${modelId}_FORM`,
  [
    item('PRECONFIRM_PANEL', 'PANEL', {
      containerInd: 'Y',
      children: requestFields.map((id) => item(id, 'TEXT')),
    }),
    item('PRODUCT', 'TEXT', { ...mandatory, maxLength: '60' }),
    item('REASON', 'TEXT', { ...mandatory, maxLength: '120' }),
    item('PRICES', 'FORM', {
      ...onTop,
      formId: 'PRICES',
      initialMultiplicity: '1',
      children: [
        item('FROM_QTY', 'TEXT', { vType: 'NUMBER' }),
        item('PRICE', 'AMOUNT', { linkedCurrComp: 'INR' }),
      ],
    }),
  ],
  onTop,
);

/** The checker sees one of the two fields. */
const remarkForm = form(
  'REQ_REJ_APPR_FRM',
  [item('REQ_APPROV_COMMENT', 'TEXTAREA'), item('REQ_REJECT_REASON', 'TEXTAREA', mandatory)],
  onTop,
);

const containerId = `${priceForm.id}_CONT`;

/** The app shows those that the state of the request allows. */
const actions = [
  {
    ACTION_ID: 'REQ_MODEL_INIT|SUBMIT',
    ACTION_TYPE: 'POSITIVE',
    EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'Y' },
  },
  { ACTION_ID: 'REQ_MODEL_INIT|SAVE_DRAFT', ACTION_TYPE: 'POSITIVE' },
  { ACTION_ID: 'REQ_MODEL_APPROVE|APPROVE', ACTION_TYPE: 'POSITIVE' },
  { ACTION_ID: 'REQ_MODEL_APPROVE|REJECT', ACTION_TYPE: 'NEGATIVE' },
  { ACTION_ID: 'REQ_MODEL_INIT|DELETE', ACTION_TYPE: 'NEGATIVE' },
];

export const forms = [priceForm, remarkForm];

export const formContainers = [
  formContainer(containerId, priceForm, {
    BUNDLE_KEY: bundle,
    CLOSED_IND: 'N',
    ACTIONS: actions.map((action, index) => ({
      ...action,
      CONTAINER_ID: containerId,
      POSITION: String(index + 1),
    })),
  }),
];

/*
 * Runs the form in which a notice is completed, previewed and sent. `start` attaches the handlers
 * before the form is drawn; after drawing, the summary in the model's `responseData` fills the
 * fields. A preview travels through `vq.zav`: the button stores subject and text there and
 * launches a widget, whose request the local answer at the end serves from the stored copy.
 * Sending is left to `registerForm`, to which `complete` adds the role.
 */
import { vq } from '#core/root';
import { bundleText } from '#core/texts/bundleText';
import { isEmpty, isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModalWindow } from '#workspace/contract/window';
import { fillPanel } from '../../common/forms/fillPanel';
import { answerLocally } from '../../common/localAnswers/localAnswer';
import { registerForm } from '../forms/registerForm';
import type { ShowCause } from '../requests/askShowCause';
import './notice.css';
import './noticeProducts.vqtpl';
import './send_scn_preview.vqtpl';

interface NoticePreview {
  subjectVal: unknown;
  descriptionVal: unknown;
}

declare global {
  interface VqZav {
    /** The notice as it was at its last preview. */
    sendSCNPrview?: NoticePreview;
  }
}

const ids = {
  goods: 'PRODUCTS_NAME',
  warning: 'SEVERITY_MSG',
  reason: 'SCN_SUB_CATEGORY',
  course: 'SYSTEM_RECOMMENDED',
  subject: 'SCN_SUBJECT',
  text: 'SCN_DESC',
  preview: 'SCN_PREVIEW',
};

const previewWidget = 'SCN_TEMPLATE_PREVIEW_APP';

/** Fills the form from the summary with which it was opened. */
function showSummary(form: FormManager): void {
  const { responseData, RAISED_AGINST_ROLE: accused } = form.getModelData();
  const { DEVIATION_COUNT: notice, VALUES } = responseData as ShowCause;
  const goods = VALUES || [];
  const concernsGoods = accused === 'SELLER' && goods.length > 0;
  form.setVisibleFields([ids.goods], concernsGoods);
  if (concernsGoods) void fillPanel(form, ids.goods, 'noticeProducts.vqtpl', goods);

  // The text's key is built from role and severity: 'SELLER' with 'SERIOUS' looks up
  // SELLER_SCN_SERIOUS_MESSAGE.
  const warning = `${accused}_SCN_${notice.SEVERITY_TYPE}_MESSAGE`;
  form.model.setValue(ids.warning, bundleText('fulfilment', warning));
  // An empty proposal leaves the fields unlocked and unfilled. Otherwise reason, course and text
  // are locked below, while the subject is filled but not locked.
  if (isEmpty(notice)) return;
  form.setEnabledFields([ids.reason, ids.course, ids.text], false);
  form.model.setValue(ids.reason, htmlDecode(notice.REASON_NAME));
  form.model.setValue(ids.course, htmlDecode(notice.PROCEED_TO));
  form.model.setValue(ids.text, htmlDecode(notice.NOTICE_MESSAGE));
  form.model.setValue(ids.subject, htmlDecode(notice.NOTICE_SUBJECT));
}

/**
 * Stays undefined until the first preview window has reported itself through the launch callback.
 */
let shown: ModalWindow | undefined;

const closePreview = (): void => shown?.hideModal();

/** Shows the notice as the recipient will see it, in place of an earlier preview. */
function showPreview({ model }: FormManager): void {
  // Stored before the launch, because the widget's records come from here. It is a copy, so later
  // typing appears only after another preview.
  vq.zav.sendSCNPrview = {
    subjectVal: model.getValue(ids.subject),
    descriptionVal: model.getValue(ids.text),
  };
  closePreview();
  vq.launch?.({
    widgetId: previewWidget,
    modalId: 'SCN-PREVIEW-MODAL',
    // Must not become an arrow function, since the window arrives as `this`.
    callback(this: ModalWindow) {
      shown = this;
    },
  });
}

registerForm('SENDSCN_FORM', {
  name: 'sendSCN',
  start(form) {
    form.registerHandler(VFEC.POST_FORM_RENDERER, () => showSummary(form));
    form.registerHandler(VFEC.CLICK, ids.preview, () => showPreview(form));
    form.own(closePreview);
  },
  // The server reads the role under both names.
  complete: ({ model }) => ({ RAISED_AGAINST_ROLE: model.getValue('RAISED_AGINST_ROLE') }),
});

answerLocally({
  [previewWidget]() {
    const { sendSCNPrview: notice } = vq.zav;
    return isObject(notice) ? { records: [notice], isSummary: true } : undefined;
  },
});

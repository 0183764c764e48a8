import { leaving } from '#core/leaving/leaving';
import { VABR } from '#core/registries/handlerRegistries';
import { ajax } from '#core/server/ajax';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import type { ActionConfig } from '../../contract/container';
import { showExportFailure } from '../../exportResult';
import { FormManager } from '../../manager/formManager';
import { closeContainer } from '../openContainers';

interface OwnAddress {
  MASKED_MAIL_ID?: string;
  DEFAULT_MAIL_ID?: string;
}

interface AddressAnswer {
  response?: { value?: { HEADER_FORM_METADATA?: OwnAddress } };
}

const formId = 'EXPORT_TO_EMAIL_FORM';
const containerId = 'EXPORT_TO_EMAIL_CONT';

/** The form that each open e-mail form will send, with its title. */
const exports = new WeakMap<FormManager, { form: FormManager; title?: string }>();

/** The e-mail forms that are still loading the user's own address. A tap on "Send" waits for it. */
const loading = new WeakMap<FormManager, ActionConfig | undefined>();

const isForUser = (mail: FormManager): boolean => mail.getModelData().DEFAULT_ID_IND === 'DEF';

function loadOwnAddress(mail: FormManager): void {
  loading.set(mail, undefined);
  const show = ({ MASKED_MAIL_ID = '', DEFAULT_MAIL_ID = '' }: OwnAddress = {}) => {
    if (mail.hasEnded) return;
    mail.model.setValue('DEFAULT_ID_TEXT', MASKED_MAIL_ID);
    mail.model.setValue('DEFAULT_MAIL', DEFAULT_MAIL_ID);
    const tap = loading.get(mail);
    loading.delete(mail);
    if (tap && isForUser(mail)) send(tap);
  };
  ajax({
    params: {
      PAGE_CODE_TYPE: 'FDF_CODE',
      PRODUCT_NAME: 'VARNEL',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: 'GET_USER_MAIL_ID',
    },
    success: (answer: AddressAnswer | null) => show(answer?.response?.value?.HEADER_FORM_METADATA),
    complete() {
      if (loading.has(mail)) show();
    },
  });
}

function prepare(mail: FormManager): void {
  mail.updateComboRawStore('EXP_FORMAT_SELECTION', ['PDF'], ['PDF']);
  mail.model.setValue('EXP_FORMAT_SELECTION', 'PDF');
  mail.model.setValue('DEFAULT_ID_IND', 'DEF');
  mail.model.setValue('ALTERNATE_ID_IND', '');
  mail.setReadOnlyFields(['DEFAULT_ID_TEXT', 'ALTERNATE_ID_TEXT'], true);
  loadOwnAddress(mail);
}

function askForAddress(mail: FormManager, textKey: string): undefined {
  mail.markInvalid('ALTERNATE_ID_TEXT', VRB.getFWBundleValue(textKey));
}

/** Returns undefined, and marks the field, if the user still has to enter an address. */
function chosenRecipient(mail: FormManager): string | undefined {
  const data = mail.getModelData() as Record<string, string | undefined>;
  if (data.ALTERNATE_ID_IND === 'ALT') {
    // A phone's keyboard adds a blank after a word that it has completed.
    return data.ALTERNATE_ID_TEXT?.trim() || askForAddress(mail, 'ERR_INVALID_EMAIL');
  }
  const isOwnUnknown = data.DEFAULT_ID_IND === 'DEF' && isEmpty(data.DEFAULT_ID_TEXT);
  if (!isOwnUnknown && data.DEFAULT_MAIL) return data.DEFAULT_MAIL;
  mail.model.setValue('DEFAULT_ID_IND', '');
  mail.model.setValue('ALTERNATE_ID_IND', 'ALT');
  mail.setReadOnlyFields(['ALTERNATE_ID_TEXT'], false);
  return askForAddress(mail, 'ERR_INVALID_DEFAULT_EMAIL');
}

function send(tap: ActionConfig): void {
  const { formObj: mail, btnRef } = tap;
  if (loading.has(mail) && isForUser(mail)) {
    loading.set(mail, tap);
    return;
  }
  const { form, title } = exports.get(mail) ?? {};
  const recipient = mail.isFormValid() ? chosenRecipient(mail) : undefined;
  if (!recipient) return;
  const close = () => closeContainer(btnRef.formContainerObj);
  if (!form?.isInitialized || form.hasEnded) {
    showExportFailure();
    // It may have been sent and closed while the user entered an address. If it is only late, they can try again.
    if (!form || form.hasEnded) close();
    return;
  }
  const release = leaving.beginRequest({ isChange: true, sentForms: [mail] });
  form.isEmail = 'Y';
  form.SEND_TO = recipient;
  form.exportForForms('PDF', title, (isSent) => {
    release();
    if (isSent) close();
  });
}

/** Asks for a recipient in another container. The server then mails the form as a PDF. */
export function mailForm(form: FormManager, title?: string): void {
  VABR.registerHandler('SEND', containerId, send);
  WUXDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER', formId]), () => {
    // The manager imports the tools, so importing it here would create a cycle.
    const containers = ownGlobal('WUXFORMCONTAINER');
    if (form.hasEnded || !containers) return;
    const mail = new FormManager({ formId, listeners: { initialized: prepare } });
    exports.set(mail, { form, title });
    containers.getWindowByFormObj(mail, containerId, undefined, () => mail.destroy());
  });
}

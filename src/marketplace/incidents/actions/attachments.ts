/*
 * Lets the user add documents to an incident and refreshes the list of documents afterwards. The
 * attach form follows the selection and shows its button if `mayAttach` agrees; a click opens the
 * upload form with the incident's number. That form sends the files and gives the answer to
 * `showUpload`, which is also a global function. After a success the form closes and the list
 * refreshes once the dialog calls back.
 */
import { vq } from '#core/root';
import { htmlEncode } from '#core/values/texts';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { FileEntry } from '#forms/uploads/uploadAnswer';
import type { UploadResult } from '#forms/uploads/uploadPanels';
import { widgets } from '#workspace/widgets/widgets';
import { listenToForm } from '../../common/forms/formListener';
import { closeForm } from '../../common/forms/openForm';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { guardButtons } from '../../common/screens/formGuard';
import { openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import type { IncidentRecord } from '../incidentRecord';
import { followSelection, isLeaving } from '../selection/selection';
import { widgetIds } from '../workspace/widgetIds';
import { currentActor } from './currentActor';
import { mayAttach } from './usableActions';

declare global {
  // It has to be `var`: a `let` or `const` here would not add the name to the type of
  // `globalThis`.
  var uploadAttachmentHandler: typeof showUpload;
}

const ids = { add: 'ATTACHMENT_BTN', upload: 'ATT_UPLOAD_BTN' };

function show(fm: FormManager, incident: IncidentRecord): void {
  // An empty incident clears the number, so that of an earlier one does not stay in the model.
  fm.model.setValue('INCIDENT_ID', incident.INCIDENT_ID ?? '', true);
  fm.setVisibleFields([ids.add], mayAttach(currentActor(), incident));
}

/** Lets the user add documents to the selected incident. */
function attachAdding(fm: FormManager): void {
  fm.registerHandler(VFEC.POST_FORM_RENDERER, () => {
    if (!vq.zav.SELECTED_INCIDENT) show(fm, {});
    followSelection('attachments', fm, (incident) => show(fm, incident));
  });
  fm.registerHandler(VFEC.CLICK, ids.add, () => {
    if (isLeaving()) return;
    // Read at the click, so the upload form gets the number that the model holds at that moment.
    const INCIDENT_ID = fm.model.getValue('INCIDENT_ID');
    void guardButtons(fm, [ids.add], () => openIncidentForm('ATT_UPLOAD_FORM', { INCIDENT_ID }));
  });
}

interface Upload {
  FileData?: FileEntry[];
  message?: string;
}

/** Shows the result of an upload. The form's window closes when all files are stored. */
function showUpload(answer: Upload | UploadResult, form?: FormManager): void {
  const { FileData = [], message }: Upload = answer === 'uploaded' ? {} : answer;
  // An answer that lists no files counts as a failure, even if it has a message. An empty message
  // gives way to the standard text.
  if (FileData.length === 0) {
    const text = 'Error occured while uploading your attachment. Please contact support.';
    showError(message || text);
    return;
  }
  // `join` without an argument puts bare commas between the names: a.pdf and b.pdf become
  // "a.pdf,b.pdf".
  const names = FileData.map(({ originalFileName }) => originalFileName).join();
  const text = message || `Attachment ${htmlEncode(names)} uploaded successfully.`;
  // A caller of the global function may have no form to close. The list is refreshed either way.
  showDialogBox('SUCCESS', 'Success', text, () => {
    if (form) closeForm(form);
    refreshDocuments();
  });
}

function refreshDocuments(): void {
  widgets.getWidget(widgetIds.attachments)?.refresh();
}

/** Resolves however the upload ends. The panel itself tells the user of files that it cannot send. */
const upload = (form: FormManager) =>
  new Promise<void>((resolve) => {
    const finish = (answer: UploadResult) => {
      // The promise resolves once the dialog has been asked for, without waiting for its callback.
      showUpload(answer, form);
      resolve();
    };
    const fail = () => {
      // The handler for a lost answer has gone with the form, and the user is to check whether the document has arrived.
      if (form.hasEnded) refreshDocuments();
      resolve();
    };
    form.uploadFile('state', finish, fail);
  });

registerForm('ATT_UPLOAD_FORM', {
  start(form) {
    form.uploadIsChange = true;
    form.registerHandler(VFEC.ANSWER_LOST, refreshDocuments);
    form.registerHandler(VFEC.CLICK, ids.upload, () => {
      // An invalid form sends nothing, and its button is not guarded.
      if (form.isFormValid()) void guardButtons(form, [ids.upload], () => upload(form));
    });
  },
});
listenToForm('INCIDENT_ATTACH_FM', attachAdding, 'vq.form.listeners.AttachForm');
globalThis.uploadAttachmentHandler = showUpload;

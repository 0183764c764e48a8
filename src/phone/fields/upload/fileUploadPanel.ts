/*
 * Lets a user choose files, keeps them waiting in a queue and sends them when `uploadFiles` is
 * called. `massageFieldSpecificMD` has to run first, since it creates the queue and the inputs
 * that nearly everything else reads. Adding, removing and sending all end in `showFiles`, which
 * takes over the value and redraws the rows. Rows and inputs share the keys that `FileInputs`
 * hands out, so a tap on a row leads back from its key to the file. The answer to an upload passes
 * through the queue before it is drawn, told to the user and reported to the caller.
 */
import { bundleText } from '#core/texts/bundleText';
import { frameworkText } from '#core/texts/frameworkText';
import './fileUploadPanel.css';
import './wux-fileuploadpanel.vqtpl';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { UploadPanel } from '#forms/contract/panels';
import { judgeFiles } from '#forms/uploads/judgeFiles';
import {
  type FileEntry,
  messagesOf,
  type UploadOutcome,
  unsentOutcome,
  uploadFailureMessage,
  wrongTypeMessage,
} from '#forms/uploads/uploadAnswer';
import { exceedsSizeLimit, isAcceptedFile, totalSize } from '#forms/uploads/uploadLimits';
import { UploadQueue } from '#forms/uploads/uploadQueue';
import { shownFiles } from '#forms/values/texts/shownFiles';
import { screenViewData } from '#forms/values/texts/shownText';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { listen } from '#kit/document/listen';
import { createChooser } from '#kit/files/fileChooser';
import { sendFiles } from '#kit/files/sendFiles';
import { systemPreferences } from '#metadata/preferences/preferences';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';
import { FileInputs } from './fileInputs';
import { removeControls, uploadedRow, waitingRow } from './fileRows';
import { emptyFileMessage, sealedSuccessMessage, showUploadDialog } from './uploadDialog';
import { UploadProgress } from './uploadProgress';

/** Collects files, and sends them when its form asks. Its value is the list of the stored files. */
export class FileUploadPanel extends FormElements implements UploadPanel {
  filesList?: HTMLElement;
  declare private files: UploadQueue<File>;
  declare private inputs: FileInputs;
  declare private progress: UploadProgress;

  override massageFieldSpecificMD(): void {
    // The address is passed as a function, so the queue reads it at the time of use and not at
    // this early point.
    this.files = new UploadQueue(this.model, () => this.address);
    this.inputs = new FileInputs(this.itemId);
  }

  override generateFieldSpecificEvents(): void {
    const { cell, control, drawing } = this;
    const chooser = createChooser(this.uploadFileFormats);
    cell.append(chooser);
    this.filesList = this.part('vq-fileList');
    this.progress = new UploadProgress(cell);
    listen(drawing, control, 'click', () => chooser.click());
    listen(drawing, chooser, 'change', () => {
      // The spread copies the files into an array of its own, because clearing the value below
      // also empties the chooser's list.
      const chosen = [...(chooser.files ?? [])];
      // An input that kept its files would not report the same choice again.
      chooser.value = '';
      // The field may have stopped taking input while the chooser was open, so this is asked when
      // the choice arrives.
      if (this.takesInput()) this.addFiles(chosen);
    });
    // The listener sits on the list and picks out the buttons by selector, so the rows can be
    // replaced on each redraw without binding anything again.
    listen(drawing, this.filesList, 'click', removeControls, ({ currentTarget }) => {
      this.removeOnTap(currentTarget.name);
    });
  }

  // Files

  get fileStore(): readonly File[] {
    return this.files.waiting;
  }

  get tot_fileSize(): number {
    return totalSize(this.files.waiting);
  }

  get fileUploadedFlag(): boolean {
    return this.files.stored.length > 0;
  }

  get fileData(): FileEntry[] {
    return this.files.fileData;
  }

  uploadReady(): HTMLInputElement[] {
    return this.files.waiting.map((file) => this.inputs.of(file));
  }

  validateFileFormats(fileName: string): boolean {
    return isAcceptedFile(fileName, this.uploadFileFormats);
  }

  /**
   * An unknown key removes nothing, but the rows are still redrawn and the result is still true.
   */
  removeFile(key: string): true {
    const file = this.fileOf(key);
    if (file) this.files.remove(file);
    this.showFiles();
    return true;
  }

  /** Without keys it removes all waiting files. Only then, and with the flag, the form hears of it. */
  removeFiles(clearsAll?: boolean, keys?: string[] | null): void {
    // An empty list counts as no list: `removeFiles(true, [])` goes on to empty the whole queue.
    if (keys?.length) {
      for (const key of keys) this.removeFile(key);
      return;
    }
    // Only an explicit `false` from the handler keeps the files. A handler that returns nothing
    // lets the removal go on.
    if (clearsAll && this.handleBeforeQueueClear() === false) return;
    this.files.remove(...this.files.waiting);
    this.showFiles();
    if (clearsAll) this.handleQueueClear();
  }

  uploadFiles(report?: (outcome: UploadOutcome<File>) => void): void {
    // The handler below may remove files, so the list from before it is compared with the queue
    // after it. With three files waiting and one removed by the handler, `report` first gets that
    // one as unsent, and later the outcome for the other two. A caller must therefore expect two
    // reports. With nothing waiting there is no report at all.
    const asked = this.files.waiting;
    if (!exceedsSizeLimit(asked)) this.handleBeforeUpload();
    const files = asked.filter((file) => this.files.waiting.includes(file));
    // The form waits for every file, also for one that the handler has just removed.
    const removed = asked.filter((file) => !files.includes(file));
    if (removed.length > 0) report?.(unsentOutcome(removed, ''));
    if (files.length === 0) return;

    const { itemId, formId, formManager: manager } = this;
    const isSealed = Boolean(systemPreferences.isNeedEncryption());
    this.progress.start(isSealed);
    sendFiles({ itemId, formId, manager }, files, this.progress.block, (answer) => {
      // Files can also be removed while the request runs. Settling, messages and report all use
      // this filtered outcome, not the raw answer.
      const outcome = this.files.withoutRemoved(answer);
      // The index of a removed row belongs to another row by now.
      if (!this.hasEnded) this.files.settle(outcome);
      this.showFiles();
      const isStored = outcome.unsent.length === 0;
      // Whoever has gone on in the meantime still reads what has become of a change.
      const isAwaited = !manager.hasEnded || manager.uploadIsChange;
      // The success text needs both a sealed request and an outcome without unsent files, since a
      // request with a bar has already shown its progress.
      if (isAwaited) this.showOutcome(messagesOf(outcome), isSealed && isStored);
      report?.({ ...outcome, FileData: outcome.stored.map(({ entry }) => entry) });
    });
  }

  resetUploadPanel(): void {
    this.files.reset();
    this.showCleared();
  }

  // Value, checks and state

  override getFieldValue(): unknown {
    return this.files.stored;
  }

  /** The rows show the model's records, and the files that are not in the model yet. */
  override setFieldValue(): void {
    const uploaded =
      bundleText(this.bundleKey, 'LBL_UPLOADED') || frameworkText('LBL_UPLOADED', 'Uploaded');
    // `FileInputs` returns the same input for the same file on each redraw, so the names in the
    // form and the keys of the waiting rows stay equal.
    this.part('vq-uploadForm').replaceChildren(...this.uploadReady());
    this.filesList?.replaceChildren(
      ...shownFiles(this.files.stored).map((file) => uploadedRow(file, uploaded)),
      ...this.files.waiting.map((file) => waitingRow(file.name, this.inputs.of(file).name)),
    );
    this.showState();
  }

  /** Stores the value first, since the rows are drawn from the model. */
  override updateValue(value: unknown): void {
    this.updateModelData(value);
    this.values.show(this.getValue());
  }

  override showCleared(): void {
    this.files.forget();
    super.showCleared();
  }

  override reset(): void {
    this.files.forget();
    super.reset();
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.files.stored, this);
  }

  /**
   * The passed value is ignored, because it lacks the files that are not sent yet. One stored and
   * two waiting files are judged as three names.
   */
  override judgeValue(_value: unknown, rules: CheckRules): Verdict {
    const stored = shownFiles(this.files.stored).map(({ filename }) => filename);
    return judgeFiles([...stored, ...this.files.waiting.map(({ name }) => name)], rules);
  }

  /** A panel that has an uploaded file takes no mark. */
  override markInvalid(message?: string): void {
    // The message is kept for later reading, and an empty one does not overwrite the former
    // detail.
    if (this.fileUploadedFlag) this.ErrMsgDetail = message || this.ErrMsgDetail;
    else super.markInvalid(message);
  }

  override showState(): void {
    super.showState();
    this.compRef.find('[data-control]').attr('aria-disabled', String(!this.takesInput()));
  }

  private addFiles(chosen: File[]): void {
    // The two filters run in turn so that each loss gets its own message. Of five chosen files
    // with one wrong type and one empty, four are allowed and three accepted, and both dialogs
    // appear. A file of the wrong type that is also empty counts only as a wrong type.
    const allowed = chosen.filter(({ name }) => this.validateFileFormats(name));
    const accepted = allowed.filter(({ size }) => size > 0);
    for (const file of accepted) {
      // The two handlers enclose the change for each file: the first runs before the file is in
      // the queue, the second after the rows and the error mark are up to date.
      this.handleBeforefileAdd(file.name);
      this.files.add(file);
      this.showFiles();
      this.setValid(true);
      this.clearInvalid();
      this.handleFileAdd(file.name);
    }
    if (allowed.length < chosen.length) showUploadDialog(wrongTypeMessage());
    if (accepted.length < allowed.length) showUploadDialog(emptyFileMessage());
  }

  private removeOnTap(key: string): void {
    const file = this.fileOf(key);
    // A tap can come from a row whose file has already gone, or while the field takes no input.
    // Neither may reach the handlers.
    if (!file || !this.takesInput()) return;
    this.handleBeforeFileRemove(file.name);
    this.removeFile(key);
    dropSecondTap();
    this.progress.hideRefusal();
    // The control that had the focus has gone with its row.
    this.control[0]?.focus({ preventScroll: true });
    this.handleFileRemove(file.name);
  }

  private showFiles(): void {
    // The queue changes at once, but the display waits until the field is drawn. The value is
    // taken over before the rows and the screen data are renewed from it.
    this.whenDrawn(() => {
      this.value = this.getValue();
      this.setFieldValue();
      this.updateScreenViewData();
    });
  }

  /** Without a bar, the user reads when all files are stored. */
  private showOutcome(messages: string[], tellsSuccess: boolean): void {
    // Any message other than the general failure counts as a refusal and leaves the bar in its
    // failed look until a dialog is confirmed. A general failure alone, or no message, just hides
    // the progress.
    const isRefused = messages.some((message) => message !== uploadFailureMessage());
    if (isRefused) this.progress.showRefusal();
    else this.progress.hide();
    for (const message of messages) showUploadDialog(message, () => this.progress.hideRefusal());
    if (tellsSuccess) showUploadDialog(sealedSuccessMessage());
  }

  private fileOf(key: string): File | undefined {
    // Keys are counted, not positions. For the item `docs`, the first two inputs are `docs_file1`
    // and `docs_file2`; when the first file goes, the second keeps its key. Two files of the same
    // name still differ, since the inputs are held per file object.
    return this.files.waiting.find((file) => this.inputs.of(file).name === key);
  }

  private part(name: string): HTMLElement {
    return this.cell.querySelector(`[data-item-id="${name}"]`) as HTMLElement;
  }
}

registerField('vq.lib.formElement.FileUploadPanel', FileUploadPanel, ['wux-fileuploadpanel']);

/*
 * Drives an upload field from the choice of a file to the stored answer. A chosen file is checked
 * and joins the store, where it waits until uploadFiles or onUpload is called. The uploader then
 * works on the same rows and reports back by events, which write the form's value and refresh the
 * buttons. The form's handlers are asked along the way and can refuse an added file, a single
 * removal or an upload by returning false.
 */
import { showErrorDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, mandatoryMessage, type Verdict } from '#forms/checks/judge';
import type * as contract from '#forms/contract/panels';
import { VFEC } from '#forms/formEvents';
import { askHandler } from '#forms/uploads/askHandler';
import { judgeFiles } from '#forms/uploads/judgeFiles';
import { type FileEntry, unsentOutcome, wrongTypeMessage } from '#forms/uploads/uploadAnswer';
import { isAcceptedFile } from '#forms/uploads/uploadLimits';
import { acceptedFormats } from '#forms/uploads/uploadOptions';
import { PageIds } from '#kit/document/elements/pageIds';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { registerType } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { formField } from '../base/formField';
import type { BrowseButton } from './browseButton';
import type { FileLine, FileList } from './fileList';
import { fileOf, fileStateOf, removedFile, updateRow } from './fileQueue';
import { FilesField } from './filesField';
import { fileTip, type LineTexts, lineTexts, percentageOf } from './fileTip';
import { FileUploader, type Report } from './fileUploader';
import { UploadBar } from './uploadBar';
import { WaitingLine } from './waitingLine';
import './uploadPanel.css';

/** Says who has removed a file. While all files are removed, this is the file's index. */
type Cause = 'clickEvent' | '-1' | number;

const defaults = () => ({
  ...lineTexts(),
  removeAllText: frameworkText('LBL_REMOVE_ALL_FILES', 'Remove all files'),
  stopAllText: frameworkText('LBL_STOP_ALL_UPLOADS', 'Stop all uploads'),
  removeAllIconCls: 'flaticon-remove',
  stopIconCls: 'flaticon-close',
});

/** Collects files in a list, and sends them when its form asks. */
export class UploadPanel extends formField(FilesField) implements contract.UploadPanel, LineTexts {
  /** The largest number of files, or -1 for any number. A single one makes room for the next. */
  uploadCount?: number | string;
  uploadFileFormats?: string;
  allowedMimeTypes?: string;
  uploadButton?: unknown;
  buttonsAt?: string;
  /** All files go in one request. */
  singleUpload?: boolean;
  defaulttoolTipText?: string;
  /**
   * Typed here without a value; derive supplies these texts from defaults().
   */
  declare fileQueuedText: string;
  declare fileUploadingText: string;
  declare fileDoneText: string;
  declare fileFailedText: string;
  declare fileStoppedText: string;
  declare clickRemoveText: string;
  declare clickStopText: string;
  declare errorText: string;
  declare removeAllText: string;
  declare stopAllText: string;
  declare removeAllIconCls: string;
  declare stopIconCls: string;
  declare uploader: FileUploader;
  declare private pageIds: PageIds;
  declare private bar: UploadBar;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), ...defaults() };
  }

  /**
   * The order matters: the base class calls frameSettings, which needs pageIds, and it creates the
   * store, which the uploader needs.
   */
  override initComponent(): void {
    this.pageIds = new PageIds(this);
    this.addClass('vq-upload-files');
    super.initComponent();
    // No model is given, so the uploader's own writing to the form does nothing. The 'answered'
    // listener does it instead, whenever a request has ended or was stopped.
    this.uploader = new FileUploader({
      store: this.store,
      panel: this,
      singleUpload: this.singleUpload,
    });
    this.uploader.on('allfinished', () => this.updateButtons());
    this.uploader.on('answered', () => this.storeFiles());
    this.uploader.on('progress', this.onProgress, this);
    this.on('invalid', () => this.dressMark());
    this.on('valid', () => this.removeClass('uploadpanelerrorCt'));
  }

  /**
   * Runs inside the base class's initComponent, before the uploader exists, so the handlers look
   * it up only at the click.
   */
  override frameSettings(): PanelSettings {
    this.bar = new UploadBar({
      removeAllText: this.removeAllText,
      stopAllText: this.stopAllText,
      removeAllIconCls: this.removeAllIconCls,
      stopIconCls: this.stopIconCls,
      startId: this.pageIds.of(`${this.itemId}_UploadBtn`),
      hasStart: Boolean(this.uploadButton),
      formats: acceptedFormats(this),
      add: (button) => this.onAddFile(button),
      start: () => this.uploadClick(),
      clear: () => (this.uploading ? this.uploader.stopAll() : this.removeAll()),
    });
    const bar = this.buttonsAt === 'tbar' ? 'tbar' : 'bbar';
    return { border: true, [bar]: this.bar.items };
  }

  /**
   * The line gets functions instead of values, so it can ask again for the current tip and for
   * whether input is taken.
   */
  override createLine(row: Row): FileLine {
    return new WaitingLine(
      row,
      (values) => this.getQtip(values),
      () => !this.takesInput(),
    );
  }

  override afterRender(): void {
    super.afterRender();
    if (this.getMessage()) this.dressMark();
    this.updateButtons();
  }

  override initEvents(): void {
    super.initEvents();
    // One listener serves all lines. The place of the li among its siblings is used as the row's
    // index, so the list must show the rows in the store's order.
    this.listen(this.list.element, 'click', (event) => {
      const node = (event.target as Element).closest('li');
      if (node)
        this.onViewClick(this.list, [...this.list.element.children].indexOf(node), node, event);
    });
  }

  override focus(): void {
    this.bar.addButton.focus();
  }

  override beforeDestroy(): void {
    // Comes first, because stopping the running files still notes their state in the rows and
    // reports them as unsent.
    this.uploader.destroy();
    super.beforeDestroy();
  }

  // Files

  /** Takes the file that the user has chosen. */
  onAddFile(button: BrowseButton): void {
    const { store, uploadCount } = this;
    this.bar.startButton.enable();
    const { name = '' } = button.getInputFile().files?.[0] ?? {};
    // The handler sees the queue without the new file. Only false refuses it.
    if (this.ask(VFEC.BEFORE_FILE_ADD, name, uploadCount, store) === false) return;
    if (!isAcceptedFile(name, acceptedFormats(this))) {
      showErrorDialog(frameworkText('LBL_ERROR', 'Error'), wrongTypeMessage());
      return;
    }
    // '3' gives a limit of 3, so a fourth file is dropped without a message; -1, or a text that is
    // no number, gives no limit.
    const isLimited = !isEmpty(uploadCount) && Number(uploadCount) >= 0;
    const limit = isLimited ? Number(uploadCount) : Number.POSITIVE_INFINITY;
    // Reached only by an accepted file, so a refused one doesn't cost the user the file already
    // there. The removal handlers aren't asked.
    if (limit === 1) store.removeAll();
    else if (store.getCount() >= limit) return;
    const row = store.addFile(button.detachInputFile(), id());
    this.updateButtons();
    this.ask(VFEC.FILE_ADD, store, row);
    this.clearInvalid();
    this.updateScreenViewData();
  }

  onRemoveFile(row: Row, cause: Cause = '-1'): void {
    if (this.ask(VFEC.BEFORE_FILE_REMOVE, removedFile(row), cause) === false) return;
    this.store.remove(row);
    dropSecondTap();
    // The value is stored before FILE_REMOVE is raised, so the handler finds the form up to date.
    this.storeFiles();
    this.updateButtons();
    this.ask(VFEC.FILE_REMOVE, this.store.entries, cause);
  }

  /** The form's handler can keep all files, but no single one. */
  removeAll(cause: Cause = '-1'): boolean {
    const { store } = this;
    if (this.ask(VFEC.BEFORE_QUEUE_CLEAR, store.entries, cause) === false) return false;
    // A copy, since the loop removes rows from the store. With three files the handler gets the
    // indexes 0, 1 and 2, their places before the removal.
    const rows = [...store.rows];
    for (const [index, row] of rows.entries()) {
      this.ask(VFEC.BEFORE_FILE_REMOVE, removedFile(row), index);
      store.remove(row);
    }
    if (rows.length > 0) dropSecondTap();
    // A form without files stays as it was.
    if (rows.length > 0 || !isEmpty(this.fieldValue.stored)) this.storeFiles();
    this.updateButtons();
    this.ask(VFEC.QUEUE_CLEAR, store.entries, cause);
    return true;
  }

  /** A click on a file's icon removes the file, or stops its upload. */
  onViewClick(_list: FileList, position: number, _node: Element, { target }: Event): void {
    const row = this.store.getAt(position);
    const isOnIcon = (target as Element).closest('[class*="ux-up-icon-"]');
    if (!row || !isOnIcon || !this.takesInput()) return;
    if (fileStateOf(row) === 'uploading') this.uploader.stopUpload(row);
    else this.onRemoveFile(row, 'clickEvent');
    // The icon that had the focus may have gone with its line.
    if (!this.element.contains(document.activeElement)) this.focus();
  }

  getQtip(values: Record<string, unknown>): string {
    return fileTip(values, this);
  }

  // Uploading

  get uploading(): boolean {
    return this.uploader.isRunning;
  }

  get fileUploadedFlag(): boolean {
    return this.store.rows.some((row) => fileStateOf(row) === 'done');
  }

  get fileData(): FileEntry[] {
    return this.store.answers;
  }

  uploadReady(): readonly Row[] {
    return this.store.waiting;
  }

  /** The form's handler is asked once for all files of this panel. */
  uploadFiles(report: Report, index: number, total: number): void {
    // Listed before the handler runs: a file that the handler removes is then held back by
    // sendRows and reported as unsent, so the report covers all files that were waiting.
    const asked = this.store.waiting;
    if (this.ask(VFEC.BEFORE_UPLOAD, index, total) !== false) this.uploader.sendRows(asked, report);
    else report(unsentOutcome(asked.map(fileOf), ''));
    this.updateButtons();
  }

  /** Sends the files of this panel alone, unless the form's handler refuses that. */
  onUpload(...[done, queuedCount, total, box]: Parameters<FileUploader['upload']>): boolean {
    // On a refusal neither the callback nor the box is touched; the caller learns of it from the
    // false. True doesn't mean that something was sent, as an empty queue gives it too.
    if (this.ask(VFEC.BEFORE_UPLOAD, queuedCount, total) === false) return false;
    this.uploader.upload(done, queuedCount, total, box);
    this.updateButtons();
    return true;
  }

  /**
   * Sends nothing itself; what the click starts is up to the form's handler.
   */
  uploadClick(): void {
    this.ask('uploadClick', this.uploadCount, this.store);
  }

  onProgress(_uploader: FileUploader, _figures: object, row?: Row): void {
    // The uploader has put the byte counts into the row by now, so 1 of 3 bytes gives 33.3.
    // Progress of files that share one request comes without a row, so their percentage isn't
    // updated.
    if (row) updateRow(row, { pctComplete: percentageOf(row.data) });
  }

  /**
   * Works the state out anew at each call, so run it after a change to the queue, the uploads or
   * the read-only state.
   */
  updateButtons(): void {
    const { uploading, store } = this;
    this.bar.show({ uploading, takesInput: this.takesInput(), hasFiles: store.getCount() > 0 });
  }

  resetUploadPanel(): void {
    this.removeAll();
  }

  // Value, checks and state

  override reset(): void {
    // Empties the store directly, so unlike in removeAll no handler is asked here or can keep the
    // files.
    this.store.removeAll();
    super.reset();
  }

  showCleared(): void {
    this.store.removeAll();
    this.setFieldValue('');
  }

  override showGiven(value: unknown): void {
    super.showGiven(value);
    this.updateButtons();
  }

  override getScreenViewData(): unknown {
    return this.store.rows.map((row) => ({
      shortName: row.get('shortName'),
      state: fileStateOf(row),
    }));
  }

  override judgeValue(_value: unknown, rules: CheckRules): Verdict {
    // Judges the files in the list, waiting and failed ones included, not the value passed in.
    const names = this.store.rows.map((row) => String(row.get('fileName')));
    return judgeFiles(names, rules);
  }

  /** The check before sending calls this too. Its mark must not outlast its reason, as one of code does. */
  override markInvalid(message = this.defaulttoolTipText): void {
    super.markInvalid(message);
    this.mark.isOwn = message === mandatoryMessage(this.elemLabel);
  }

  /** The panel has one icon of its own. */
  addErrorIcon(_containerId: string, message?: string): void {
    this.markInvalid(message);
  }

  removeErrorIcon(): void {
    this.clearInvalid();
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    // The lines learn through a function whether input is taken, so they are refreshed to ask
    // again.
    this.list.refresh();
    this.updateButtons();
  }

  /** The index of a removed row belongs to another row by now. */
  private storeFiles(): void {
    if (!this.isDestroyed) this.syncModelData();
  }

  /**
   * Returns the handler's answer as it is. Callers that heed it compare with false, so no answer
   * counts as consent.
   */
  private ask(event: string, ...values: unknown[]): unknown {
    return askHandler(this.manager, event, this.itemId, values);
  }

  /** Pages find the icon by its id and class. */
  private dressMark(): void {
    this.addClass('uploadpanelerrorCt');
    // Before rendering there is no element and so no icon; afterRender calls this again if a
    // message is set by then.
    const icon = this.element?.querySelector('.x-form-invalid-icon');
    if (!icon) return;
    icon.classList.add('uploadpanelinvalid-icon');
    icon.id = this.pageIds.of('uploadpanelinvalid');
    this.input.setAttribute('aria-describedby', icon.id);
  }
}

registerType('wux-fileuploadpanel', UploadPanel);
publish('varnel.formElement.UploadPanel', UploadPanel);

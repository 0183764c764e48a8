import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { id } from '#core/values/ids';
import { isEmpty } from '#core/values/kinds';
import { type CheckRules, mandatoryMessage, type Verdict } from '#forms/checks/judge';
import type * as contract from '#forms/contract/panels';
import { VFEC } from '#forms/formEvents';
import { storedValue } from '#forms/rows/fieldAddress';
import { judgeFiles } from '#forms/uploads/judgeFiles';
import { type FileEntry, unsentOutcome } from '#forms/uploads/uploadAnswer';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { PageIds } from '#kit/document/pageIds';
import '../../toolkit/bars/toolbar';
import { registerType } from '../../toolkit/base/component';
import { Button } from '../../toolkit/buttons/button';
import type { Row } from '../../toolkit/data/row';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { formField } from '../base/formField';
import { BrowseButton } from './browseButton';
import type { FileLine, FileList } from './fileList';
import { fileOf, stateOf } from './fileQueue';
import { FilesField } from './filesField';
import { fileTip, type LineTexts, lineTexts, percentageOf } from './fileTip';
import { FileUploader, type Report } from './fileUploader';
import { WaitingLine } from './waitingLine';
import './uploadPanel.css';

/** Says who has removed a file. During a clear, its place in the list stands here. */
type Cause = 'clickEvent' | '-1' | number;

/** Names only what is known of the file. */
const removedFile = ({ data }: Row) => ({
  fileName: data.fileName,
  state: data.state,
  ...(data.attachmentRefNumber ? { attachmentRefNumber: data.attachmentRefNumber } : {}),
  ...(data.enryptedFileName ? { enryptedFileName: data.enryptedFileName } : {}),
});

const defaults = {
  ...lineTexts,
  removeAllText: 'Remove all files',
  stopAllText: 'Stop all uploads',
  removeAllIconCls: 'flaticon-remove',
  stopIconCls: 'flaticon-close',
};

/** Collects files in a list, and sends them when its form asks. */
export class UploadPanel extends formField(FilesField) implements contract.UploadPanel, LineTexts {
  /** Is the largest number of files. A single one makes room for the next. */
  declare uploadCount?: number | string;
  declare uploadButton?: unknown;
  declare buttonsAt?: string;
  declare defaulttoolTipText?: string;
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
  declare uploading: boolean;
  declare uploader: FileUploader;
  declare private pageIds: PageIds;
  declare private addButton: BrowseButton;
  declare private startButton: Button;
  declare private removeAllButton: Button;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), ...defaults };
  }

  override initComponent(): void {
    this.pageIds = new PageIds(this);
    this.addClass('vq-upload-files');
    super.initComponent();
    this.uploading = false;
    this.uploader = new FileUploader({ store: this.queue, sourceOf: () => this.uploadSource });
    this.uploader.on('allfinished', () => this.noteUpload());
    this.uploader.on('filefinished', () => this.storeFiles());
    this.uploader.on('progress', this.onProgress, this);
    this.on('invalid', () => this.dressMark());
    this.on('valid', () => this.removeClass('uploadpanelerrorCt'));
  }

  /** The button that adds comes first in its bar, and the one that removes all files last. */
  override frameSettings(): PanelSettings {
    this.addButton = new BrowseButton({
      text: 'Add Files',
      iconCls: 'flaticon-add',
      handler: () => this.onAddFile(this.addButton),
    });
    this.startButton = new Button({
      id: this.pageIds.of(`${this.itemId}_UploadBtn`),
      text: 'Upload',
      disabled: true,
      hidden: !this.uploadButton,
      handler: () => this.uploadClick(),
    });
    this.removeAllButton = new Button({
      iconCls: this.removeAllIconCls,
      tip: this.removeAllText,
      handler: () => (this.uploading ? this.uploader.stopAll() : this.removeAll()),
    });
    const { addButton, startButton, removeAllButton } = this;
    const bar = [addButton, startButton, { xtype: 'filler' }, removeAllButton];
    return { border: true, [this.buttonsAt === 'tbar' ? 'tbar' : 'bbar']: bar };
  }

  override createLine(row: Row): FileLine {
    return new WaitingLine(row, (values) => this.getQtip(values));
  }

  override afterRender(): void {
    super.afterRender();
    if (this.getMessage()) this.dressMark();
    this.updateButtons();
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.list.element, 'click', (event) => {
      const node = (event.target as Element).closest('li');
      if (node)
        this.onViewClick(this.list, [...this.list.element.children].indexOf(node), node, event);
    });
  }

  override focus(): void {
    this.addButton.focus();
  }

  override beforeDestroy(): void {
    this.uploader.destroy();
    super.beforeDestroy();
  }

  // Files

  /** Takes the file that the user has chosen. */
  onAddFile(button: BrowseButton): void {
    const { queue, uploadCount } = this;
    this.startButton.enable();
    const name = button.getInputFile().files?.[0]?.name;
    if (this.ask(VFEC.BEFORE_FILE_ADD, name, uploadCount, queue) === false) return;
    const limit = isEmpty(uploadCount) ? Number.POSITIVE_INFINITY : Number(uploadCount);
    if (limit === 1) queue.removeAll();
    else if (queue.getCount() >= limit) return;
    const row = queue.addFile(button.detachInputFile(), id());
    this.updateButtons();
    this.ask(VFEC.FILE_ADD, queue, row);
    this.clearInvalid();
    this.updateScreenViewData();
  }

  onRemoveFile(row: Row, cause: Cause = '-1'): void {
    if (this.ask(VFEC.BEFORE_FILE_REMOVE, removedFile(row), cause) === false) return;
    this.queue.remove(row);
    this.storeFiles();
    this.updateButtons();
    this.ask(VFEC.FILE_REMOVE, this.queue.entries, cause);
  }

  /** The form's handler can keep all files, but no single one. */
  removeAll(cause: Cause = '-1'): boolean {
    const { queue } = this;
    if (this.ask(VFEC.BEFORE_QUEUE_CLEAR, queue.entries, cause) === false) return false;
    for (const [place, row] of [...queue.rows].entries()) {
      this.ask(VFEC.BEFORE_FILE_REMOVE, removedFile(row), place);
    }
    queue.removeAll();
    // A form in which nobody has chosen a file stays as it was.
    if (!isEmpty(storedValue(this.model.md, this.address))) this.storeFiles();
    this.updateScreenViewData();
    this.updateButtons();
    this.ask(VFEC.QUEUE_CLEAR, queue.entries, cause);
    return true;
  }

  /** A click on a file's icon removes the file, or stops its upload. */
  onViewClick(_list: FileList, position: number, _node: Element, { target }: Event): void {
    const row = this.queue.getAt(position);
    const isOnIcon = (target as Element).closest('[class*="ux-up-icon-"]');
    if (!row || !isOnIcon || !this.takesInput()) return;
    if (stateOf(row) === 'uploading') this.uploader.stopUpload(row);
    else this.onRemoveFile(row, 'clickEvent');
    // The icon that had the focus may have gone with its line.
    if (!this.element.contains(document.activeElement)) this.focus();
  }

  getQtip(values: Record<string, unknown>): string {
    return fileTip(values, this);
  }

  // Uploading

  get fileUploadedFlag(): boolean {
    return this.queue.rows.some((row) => stateOf(row) === 'done');
  }

  get fileData(): FileEntry[] {
    return this.queue.answers;
  }

  uploadReady(): readonly Row[] {
    return this.queue.waiting;
  }

  /** The form's handler is asked once for all files of this panel. */
  uploadFiles(report: Report, place: number, total: number): void {
    const asked = this.queue.waiting;
    if (this.ask(VFEC.BEFORE_UPLOAD, place, total) !== false) this.uploader.upload(asked, report);
    else report(unsentOutcome(asked.map(fileOf), ''));
    this.noteUpload();
  }

  uploadClick(): void {
    this.ask('uploadClick', this.uploadCount, this.queue);
  }

  onProgress(_uploader: FileUploader, _figures: object, row?: Row): void {
    row?.set('pctComplete', percentageOf(row.data));
  }

  updateButtons(): void {
    const { uploading, addButton, removeAllButton } = this;
    const takesInput = this.takesInput();
    addButton.setDisabled(uploading || !takesInput);
    removeAllButton.setDisabled(!takesInput || this.queue.getCount() === 0);
    if (uploading) removeAllButton.setIcon(this.stopIconCls, this.stopAllText);
    else removeAllButton.setIcon(this.removeAllIconCls, this.removeAllText);
  }

  resetUploadPanel(): void {
    this.removeAll();
  }

  // Value, checks and state

  override reset(): void {
    this.queue.removeAll();
    super.reset();
  }

  showCleared(): void {
    this.queue.removeAll();
    this.setFieldValue('');
  }

  override setFieldValue(value: unknown): void {
    super.setFieldValue(value);
    this.updateButtons();
  }

  override getScreenViewData(): unknown {
    return this.queue.rows.map((row) => ({
      shortName: row.get('shortName'),
      state: stateOf(row),
    }));
  }

  override judgeValue(_value: unknown, rules: CheckRules): Verdict {
    const names = this.queue.rows.map((row) => String(row.get('fileName')));
    return judgeFiles(names, rules);
  }

  /** The check before sending calls this too. Its mark must not outlast its reason, as one of code does. */
  override markInvalid(message = this.defaulttoolTipText): void {
    super.markInvalid(message);
    this.mark.isOwn = message === mandatoryMessage(this.elemLabel);
  }

  /** The panel has one icon, in a place of its own. */
  addErrorIcon(_containerId: string, message?: string): void {
    this.markInvalid(message);
  }

  removeErrorIcon(): void {
    this.clearInvalid();
  }

  get elemLabel(): string {
    return this.fieldLabel ?? '';
  }

  protected override showReadOnly(): void {
    super.showReadOnly();
    this.updateButtons();
  }

  private get uploadSource(): UploadSource {
    const { itemId, formId, manager } = this;
    return { itemId, formId, manager, lacksFormData: true };
  }

  private noteUpload(): void {
    this.uploading = this.uploader.isRunning;
    this.updateButtons();
  }

  /** The index of a removed row belongs to another row by now. */
  private storeFiles(): void {
    if (!this.isDestroyed) this.syncModelData();
  }

  /** The handler gets neither the event's name nor the row. What it throws must not hold up an upload. */
  private ask(event: string, ...values: unknown[]): unknown {
    const { manager, itemId } = this;
    const entry = manager.register[`${event}|${itemId}`];
    let answer: unknown;
    runSafely(() => {
      answer = entry?.handler.call(entry.mScope, manager, itemId, ...values);
    });
    return answer;
  }

  /** Pages find the icon by its id and class. */
  private dressMark(): void {
    this.addClass('uploadpanelerrorCt');
    const icon = this.element?.querySelector('.x-form-invalid-icon');
    if (!icon) return;
    icon.classList.add('uploadpanelinvalid-icon');
    icon.id = this.pageIds.of('uploadpanelinvalid');
    this.input.setAttribute('aria-describedby', icon.id);
  }
}

registerType('wux-fileuploadpanel', UploadPanel);
publish('varnel.formElement.UploadPanel', UploadPanel);

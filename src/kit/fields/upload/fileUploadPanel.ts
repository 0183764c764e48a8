import { frameworkText } from '#core/texts/frameworkText';
import type { UploadPanel as UploadingField } from '#forms/contract/panels';
import { VFEC } from '#forms/formEvents';
import { rowOf } from '#forms/rows/fieldAddress';
import { askHandler } from '#forms/uploads/askHandler';
import { type FileUpload, isStored } from '#forms/uploads/fileProcessor';
import type { PanelRecord } from '#forms/uploads/fileRecords';
import type { FileEntry, NamedFile, UploadOutcome } from '#forms/uploads/uploadAnswer';
import { type UploadOptions, uploadOptions } from '#forms/uploads/uploadOptions';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { Field, type FieldTraits } from '../base/field';
import type { FieldConfig } from '../base/fieldConfig';
import { type PanelField, UploadPanel } from './uploadPanel';
import './upload.css';

/** Says what has become of these files. One that was removed has no message, since the user knows. */
const outcomeOf = (items: FileUpload[]): UploadOutcome<NamedFile> => ({
  stored: items.flatMap(({ answer }) => answer ?? []),
  unsent: items
    .filter((item) => !isStored(item))
    .map((file) => {
      const { error: message = '', isLost, isRemoved } = file;
      return { file, message, isLost, isRemoved };
    }),
});

/** Collects files for its form. Its value in the model lists what has become of each that was sent. */
export class FileUploadPanel extends Field implements UploadingField, PanelField {
  declare uploadCmp: UploadPanel;
  uploadFileFormats?: string;
  /** The message of a mandatory field without files. */
  declare defaulttoolTipText: string;

  protected override get traits(): Partial<FieldTraits> {
    return { invalidClass: 'wux-formfileupload-bg' };
  }

  protected override build(): void {
    const config: FieldConfig & Partial<UploadOptions> = this.config;
    this.defaulttoolTipText = frameworkText(
      'uploadPanelInvalidText',
      'Please upload atlest one file',
    );
    this.blankText = this.defaulttoolTipText;
    this.uploadFileFormats = config.allowedMimeTypes || config.uploadFileFormats;
    this.createUploadPanel(uploadOptions(config));
  }

  createUploadPanel(options: UploadOptions): void {
    const label = this.createLabel();
    label.id = this.pageIds.of(`${this.itemId}_label`);
    this.uploadCmp = new UploadPanel(this, options);
    const panel = this.createControl('div', {
      ...this.getFieldConfig(),
      'aria-labelledby': label.id,
    });
    panel.append(...this.uploadCmp.parts);
    this.wrapper.append(label, panel);
  }

  getFieldConfig(): Record<string, string> {
    return { class: `wux-fileuploadpanel ${this.config.cls ?? ''}`.trim(), role: 'group' };
  }

  override getValidationField(): Element | undefined {
    return this.getControl();
  }

  /** The title of this field is its label. */
  override setTitle(title: string): void {
    if (title?.trim()) this.setFieldLabel(title);
  }

  // Files

  getFileStatus() {
    return this.uploadCmp.getUploadFileStatus();
  }

  getQueue(): FileUpload[] {
    return this.uploadCmp.getQueue();
  }

  /** Removes all files. A field that ends passes true, which removes its elements. */
  override removeAll(isEnding = false): void {
    if (isEnding) super.removeAll(true);
    else this.uploadCmp.removeAll();
  }

  /** Sends the waiting files. Calls back with "uploaded" only if all of them are stored. */
  onUpload(handler?: (result: 'uploaded' | 'notuploaded') => void, total?: number): void {
    this.uploadCmp.startUpload(handler, total);
  }

  ask(event: string, ...values: unknown[]): unknown {
    if (event === VFEC.BEFORE_UPLOAD || event === VFEC.BEFORE_FILE_ADD) this.clearInvalid();
    return askHandler(this.formManager, event, this.itemId, values);
  }

  get uploadSource(): UploadSource {
    const { itemId, formId, formManager: manager } = this;
    return { itemId, formId, manager };
  }

  // The upload of the whole form

  uploadReady(): FileUpload[] {
    return this.getQueue();
  }

  get fileUploadedFlag(): boolean {
    return this.uploadCmp.items.some(isStored);
  }

  get fileData(): FileEntry[] {
    return this.uploadCmp.items.flatMap(({ answer }) => answer?.entry ?? []);
  }

  get missingFileText(): string {
    return this.defaulttoolTipText;
  }

  uploadFiles(report: (outcome: UploadOutcome<NamedFile>) => void): void {
    const asked = this.getQueue();
    const isStarted = this.uploadCmp.upload((items) => report(outcomeOf(items)));
    if (!isStarted) report(outcomeOf(asked));
  }

  /** A reset of the form leaves no mark. */
  resetUploadPanel(): void {
    this.removeAll();
    this.clearInvalid();
  }

  // Value and checks

  override getValue(): unknown {
    return this.getFileStatus();
  }

  protected override showValue(value: unknown): void {
    this.uploadCmp.follow(value);
  }

  /** Only asks the form about the files. The model gets them when they have been sent. */
  override syncModelData(): void {
    if (this.raiseFormEvent(VFEC.VALIDATE, this.getValue()) !== false) this.clearInvalid();
  }

  /** Any file will do, also one that has failed. It takes away a mark that code has set, too. */
  override validate(): boolean {
    if (this.getFileStatus().length > 0) this.clearInvalid();
    return this.hidden || super.validate();
  }

  showCleared(): void {
    this.uploadCmp.forget();
    this.setValue('');
  }

  override reset(): void {
    this.uploadCmp.forget();
    super.reset();
  }

  /** The records don't mark the form as changed. Still, the user would lose the files with it. */
  storeRecords(records: PanelRecord[]): void {
    const { model, address, hasEnded } = this;
    if (hasEnded) return;
    this.value = records;
    model.entries.note(model.md, address);
    model.updateValue(address.itemId, records, true, ...rowOf(address));
    if (!this.hasEnded) this.updateScreenViewData();
  }
}

/*
 * Draws a file input and collects the chosen files in a queue until the form asks for them to be
 * sent. After sending, the outcome goes to the queue, then to the message line and last to the
 * caller. Whether the item counts as filled depends on the stored files, not on the waiting ones.
 */
import type { ItemConfig } from '#forms/contract/itemConfig';
import type { UploadPanel } from '#forms/contract/panels';
import type { ValueAddress } from '#forms/model/modelData';
import { messagesOf, type UploadOutcome } from '#forms/uploads/uploadAnswer';
import { isAcceptedFile } from '#forms/uploads/uploadLimits';
import { UploadQueue } from '#forms/uploads/uploadQueue';
import { sendFiles } from '#kit/files/sendFiles';
import { labelOf } from './field';

/** Draws a file input and a line for its message, which also tells why an upload has failed. */
export class Uploads implements UploadPanel {
  readonly isFormField = true;
  readonly queue: UploadQueue<File>;
  readonly elemLabel: string;
  allowBlank: boolean;
  private readonly message = document.createElement('output');

  constructor(
    private readonly cell: HTMLElement,
    private readonly item: ItemConfig,
  ) {
    // The queue gets the item itself as its address, so it sees a new `index` that Rows has
    // written into it.
    this.queue = new UploadQueue(item.model, () => item as ValueAddress);
    this.elemLabel = labelOf(item);
    this.allowBlank = item.requiredInd !== 'Y';
    const input = Object.assign(document.createElement('input'), { type: 'file', multiple: true });
    input.addEventListener('change', () => {
      for (const file of input.files ?? []) {
        // A file of a format that isn't accepted is left out without a message.
        if (isAcceptedFile(file.name, item.uploadFileFormats)) this.queue.add(file);
      }
      // Must follow the loop, since it also empties the list of files. Without it, choosing the
      // same file again would fire no event.
      input.value = '';
    });
    cell.append(input, this.message);
  }

  get fileUploadedFlag(): boolean {
    return this.queue.stored.length > 0;
  }

  get fileData() {
    return this.queue.fileData;
  }

  uploadReady(): readonly File[] {
    return this.queue.waiting;
  }

  uploadFiles(report: (outcome: UploadOutcome<File>) => void): void {
    sendFiles(this.item, this.queue.waiting, this.cell, (outcome) => {
      // Settled before the report, so that the caller already finds the new state of the queue.
      this.queue.settle(outcome);
      // An outcome without messages empties the line and so removes an earlier failure.
      this.message.value = messagesOf(outcome).join(' ');
      report(outcome);
    });
  }

  resetUploadPanel(): void {
    this.queue.reset();
  }

  reset(): void {
    this.resetUploadPanel();
  }

  markInvalid(message = ''): void {
    this.message.value = message;
  }

  clearInvalid(): void {
    this.message.value = '';
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  isVisible(): boolean {
    return !this.cell.closest('[hidden]');
  }
}

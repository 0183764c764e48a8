import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { isInRow, type ValueAddress } from '#forms/model/modelData';
import { raiseFieldEvent } from '#forms/rows/fieldAddress';

interface Raiser {
  readonly formManager: FormManager;
  readonly address: ValueAddress;
  getValue(): unknown;
  uploadReady?(): ArrayLike<unknown>;
}

const raise = (field: Raiser, event: string, ...values: unknown[]) =>
  raiseFieldEvent(field.formManager, event, field.address, ...values);

/** The events of an upload panel end with the number of the waiting files and their list. */
function raiseWithFiles(field: Raiser, event: string, ...values: unknown[]): unknown {
  const ready = field.uploadReady?.() ?? [];
  return raise(field, event, ...values, ready.length, ready);
}

const fileEvent = (event: string) =>
  function (this: Raiser, fileName: string): unknown {
    return raiseWithFiles(this, event, fileName);
  };

const queueEvent = (event: string) =>
  function (this: Raiser): unknown {
    return raiseWithFiles(this, event);
  };

/** Each of these runs the form's handler for an event of the field. In a row, the row follows the values. */
export const fieldEvents = {
  raiseFormEvent(this: Raiser, event: string, ...values: unknown[]): unknown {
    return raise(this, event, ...values);
  },
  handleClickEvent(this: Raiser): void {
    raise(this, VFEC.CLICK, ...(isInRow(this.address) ? [this.getValue()] : []));
  },
  handleDateClear(this: Raiser): void {
    raise(this, VFEC.DATE_CLEAR, this.getValue());
  },
  handleAfterSelectEvent(this: Raiser): void {
    raise(this, VFEC.AFTER_SELECT, this.getValue());
  },
  /** Only a handler that returns exactly false refuses the value. */
  handleValidateEvent(this: Raiser, value: unknown): boolean {
    return raise(this, VFEC.VALIDATE, value) !== false;
  },
  handleBeforefileAdd: fileEvent(VFEC.BEFORE_FILE_ADD),
  handleFileAdd: fileEvent(VFEC.FILE_ADD),
  handleBeforeFileRemove: fileEvent(VFEC.BEFORE_FILE_REMOVE),
  handleFileRemove: fileEvent(VFEC.FILE_REMOVE),
  handleBeforeUpload: queueEvent(VFEC.BEFORE_UPLOAD),
  /** A handler that returns false keeps the files. */
  handleBeforeQueueClear: queueEvent(VFEC.BEFORE_QUEUE_CLEAR),
  handleQueueClear: queueEvent(VFEC.QUEUE_CLEAR),
};

export type FieldEvents = typeof fieldEvents;

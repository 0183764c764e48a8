/*
 * Builds the list rows of an upload field, one kind for a file that still waits and one for a file
 * that is stored. Both kinds get the name first and the control last, but only the waiting row has
 * a button that carries the file's key.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { ShownFile } from '#forms/values/texts/shownFiles';

/**
 * The tag matters: the check mark of a stored row is a span with the same `data-item-type`, and
 * must not match.
 */
export const removeControls = 'button[data-item-type="vq-fileRemove"]';

/** The control ends the row. It shows an icon and a text. */
function createRow(fileName: string, control: HTMLElement, icon: string, text = ''): HTMLElement {
  const row = document.createElement('li');
  const name = document.createElement('span');
  // The `bdi` keeps a right-to-left name from reordering the text beside it.
  const isolated = document.createElement('bdi');
  isolated.textContent = fileName;
  name.className = 'vq-upload__name';
  name.append(isolated);
  control.dataset.itemType = 'vq-fileRemove';
  control.append(Object.assign(document.createElement('i'), { className: icon }), text);
  row.append(name, control);
  return row;
}

export function waitingRow(fileName: string, key: string): HTMLElement {
  const control = Object.assign(document.createElement('button'), {
    type: 'button',
    name: key,
    className: 'vq-icon-button vq-fileRemove',
    ariaLabel: `${frameworkText('LBL_REMOVE', 'Remove')} ${fileName}`,
  });
  return createRow(fileName, control, 'flaticon-close');
}

export function uploadedRow(file: ShownFile, uploadedText: string): HTMLElement {
  const mark = Object.assign(document.createElement('span'), { className: 'vq-upload__done' });
  const row = createRow(file.filename, mark, 'flaticon-checked', uploadedText);
  row.dataset.itemData = file.attachmentRefNumber;
  return row;
}

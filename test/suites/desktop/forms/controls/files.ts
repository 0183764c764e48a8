/*
 * Shows an upload panel's file names, joined by ", "; the form driver adds files itself.
 */
import type { Controls } from '../../../forms/fields/control';

const listed = {
  shown: (cell: HTMLElement) =>
    [...cell.querySelectorAll('.vq-file-name')].map((name) => name.textContent).join(', '),
};

export const controls: Controls = {
  'wux-fileuploadpanel': listed,
  'vq-staticuploadpanel': listed,
};

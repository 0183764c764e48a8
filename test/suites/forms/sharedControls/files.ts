/*
 * Reads an upload field as its file names, joined by commas.
 */
import type { Controls } from '../fields/control';

export const controls: Controls = {
  'wux-fileuploadpanel': {
    shown: (cell) =>
      [...cell.querySelectorAll('.vq-file__name')].map((name) => name.textContent).join(', '),
  },
};

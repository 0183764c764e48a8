/*
 * Shows a panel by the text of its body alone.
 */
import { type Controls, within } from '../../../forms/fields/control';

export const controls: Controls = {
  'wux-panel': { shown: (cell) => within(cell, '.vq-panel-body').textContent },
};

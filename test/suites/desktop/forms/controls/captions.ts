/*
 * Reads captions, buttons, links and logos in desktop forms. None of these controls has an
 * `enter`, so the form driver throws when a case tries to fill one.
 */
import { type Control, type Controls, within } from '../../../forms/fields/control';

const wholeCell: Control = { shown: (cell) => cell.textContent.trim() };

export const controls: Controls = {
  'wux-button': wholeCell,
  'wux-conditionalMandatoryText': wholeCell,
  'wux-hyperlink': wholeCell,
  // The marker doesn't belong to the text.
  'wux-label': { shown: (cell) => cell.firstChild?.textContent ?? '' },
  'wux-logo': { shown: (cell) => within(cell, 'img').getAttribute('src') ?? '' },
  'wux-mandatoryText': wholeCell,
  'wux-title': wholeCell,
};

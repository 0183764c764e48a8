import { standingForms, viewOf } from '#forms/submission/standingForms';
import { widgetOf } from '../document/forms/formParts';
import { controlAt, controlsIn } from '../document/markup/controls';
import { type EntryPlace, followField } from './entries';

/**
 * A drop-down outside of the records only chooses what is shown, as a field for searching does. Some of our own screens
 * keep what the user has entered until they return.
 */
const fields =
  ':is(input:not([type="search"]), textarea, select[data-row-index], [data-row-index] select):not([data-keeps-entries] *)';

/**
 * Describes what the user enters into the fields that a server's template or business code has drawn in a view. There are
 * buttons among them, and also in the bar below the view.
 */
export function templateEntries(
  view: HTMLElement,
  bottomButtons: string,
): EntryPlace & Required<Pick<EntryPlace, 'follow'>> {
  view.dataset.template = '';
  /** A script may draw a form or another widget into the view, which knows by itself what the user has entered. */
  const isInOwnPart = (field: Element) =>
    widgetOf(field) !== widgetOf(view) ||
    standingForms().some((form) => {
      const part = viewOf(form);
      return part !== view && view.contains(part) && part?.contains(field);
    });

  return {
    area: view,
    fields,
    buttons: `${bottomButtons}, [data-template] :is(button, [data-single-click="true"])`,
    follow(field) {
      const isThere = followField(field);
      return () => isThere() && !isInOwnPart(field);
    },
    rowAt(element) {
      const rowIndex = controlAt(element, '[data-row-index]')?.dataset.rowIndex;
      const row = `[data-row-index="${CSS.escape(rowIndex ?? '')}"]`;
      // The button for the whole template may name a record, too, but not one whose fields stand elsewhere.
      const isRow = controlsIn(view, `${row} ${fields}, ${fields}${row}`).length > 0;
      return isRow ? rowIndex : undefined;
    },
  };
}

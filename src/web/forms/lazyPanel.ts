import { LazzyFormPanel } from '#kit/fields/form/lazyFormPanel';

/** Scripts of web pages find the fields of a form, or of a plain sub-form, by this id. */
export const panelId = (formId: string): string => `${formId}_lazzypanel`;

/** Holds the fields of a form, or of one row of a sub-form. */
export class WebLazyPanel extends LazzyFormPanel {
  override createRow(): HTMLElement {
    const row = super.createRow();
    row.classList.add('lazzyformpanel');
    if (!this.multiFormInd) row.id = panelId(this.formId);
    return row;
  }
}

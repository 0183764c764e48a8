import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { registerFields } from '#kit/fields/form/fieldClasses';
import type { FormPanel } from '#kit/fields/form/formPanel';
import { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { LazzyFormPanel } from '#kit/fields/form/lazyFormPanel';
// The classes of this file take the place of the shared ones.
import '../fields/fieldTable';

/** Scripts of web pages find the fields of a form, or of a plain sub-form, by this id. */
const panelId = (formId: string): string => `${formId}_lazzypanel`;

class WebLazyPanel extends LazzyFormPanel {
  override createRow(): HTMLElement {
    const row = super.createRow();
    row.classList.add('lazzyformpanel');
    if (!this.multiFormInd) row.id = panelId(this.formId);
    return row;
  }
}

class WebFormWrapper extends LibFormWrapper {
  override find(...[itemId, row]: Parameters<LibFormWrapper['find']>) {
    return super.find(itemId, row) ?? super.find(panelId(itemId), row);
  }

  /** Checks the fields in all tabs, and not only those in the open one. */
  override doFormValidation(): boolean {
    const panel = this.formPanel?.parentCt as FormPanel | undefined;
    this.status = panel?.doValidate() ?? false;
    return this.status;
  }
}

registerFields([['LazzyFormPanel', WebLazyPanel, ['wux-lazzyformpanel']]]);
publish('vq.lib.LibFormWrapper', WebFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, WebFormWrapper);

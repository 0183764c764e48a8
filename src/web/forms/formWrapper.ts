/*
 * Provides the form wrapper of web pages, both under a published name and as the registered
 * `FORM_WRAPPER` component. It widens the shared wrapper's search and its validation.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { FormPanel } from '#kit/fields/form/formPanel';
import { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { panelId } from './lazyPanel';

class WebFormWrapper extends LibFormWrapper {
  /**
   * The plain id goes first. If "F1" finds nothing, the search runs again for "F1_lazzypanel".
   */
  override find(...[itemId, row]: Parameters<LibFormWrapper['find']>) {
    return super.find(itemId, row) ?? super.find(panelId(itemId), row);
  }

  /** Checks the fields in all tabs, not only those in the open one. */
  override doFormValidation(): boolean {
    const panel = this.formPanel?.parentCt as FormPanel | undefined;
    // Without a panel or its parent the result is false, so the form doesn't pass as valid.
    return this.noteResult(panel?.doValidate() ?? false);
  }
}

publish('vq.lib.LibFormWrapper', WebFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, WebFormWrapper);

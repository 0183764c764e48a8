import type { Owner } from '#core/components/lifetime';
import type { FormField } from '../../contract/field';
import type { FormManager } from '../formManager';

type DrawnItem = FormField & Partial<Pick<Owner, 'hasEnded'>>;

/**
 * Returns the items of a form to their start, for the `reset` of every wrapper. The form resets its upload panels by
 * itself. Repeated rows are reset as a whole, which may end some of the later items.
 */
export function resetItems(
  form: Pick<FormManager, 'resetUploadPanel'>,
  items: Iterable<DrawnItem>,
): void {
  form.resetUploadPanel();
  for (const item of items) {
    if (!item.hasEnded && item.xtype !== 'wux-fileuploadpanel') item.reset?.();
  }
}

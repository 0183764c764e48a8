import type { FormField, Layable } from '../../contract/field';
import type { LiveForm, Row } from '../liveForm';

type Laid = Pick<LiveForm, 'wrapper' | 'wrapperPanel'>;

/** Only bindings that size their components with scripts have `doLayout`. */
export function layOut({ wrapperPanel }: Laid, component?: Layable): void {
  const changed = component ?? wrapperPanel;
  (changed.ownerCt ?? changed).doLayout?.();
}

/**
 * In a binding that uses styles for the layout, a component has no container, and the whole form
 * need not be laid out for one field.
 */
export function layOutAround(form: Laid, { ownerCt }: FormField): void {
  if (ownerCt) layOut(form, ownerCt);
}

export function setShown(
  form: LiveForm,
  itemId: string,
  field: FormField,
  isShown: boolean,
  row: Row = [],
): void {
  // An export contains what the user sees, so it has to be updated as well.
  form.screenView.updateVisibility(field.formId, itemId, isShown, ...row);
  if (!isShown) {
    (field.hideItem ?? field.hide)?.call(field);
  } else if (field.showItem) {
    field.showItem();
  } else {
    field.show?.();
    field.doResize?.();
  }
  (form.wrapperPanel.ownerCt ?? form.wrapper).doLayout?.();
}

export function setEnabled(form: Laid, field: FormField, isEnabled: boolean): void {
  if (isEnabled) field.enable?.();
  else field.disable?.();
  layOutAround(form, field);
}

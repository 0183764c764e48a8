import type { FormManager } from '#forms/manager/formManager';

/** The first error may lie far above the button that was tapped. */
export const showFirstError = (form: FormManager): void =>
  form.getFormView().querySelector('[aria-invalid="true"]')?.scrollIntoView({ block: 'center' });

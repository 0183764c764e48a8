import { isEmpty } from '#core/values/kinds';
import type { FormField } from '#forms/contract/field';
import { isUploadPanel } from '#forms/uploads/uploadPanels';

/**
 * Shows the model's value in a field. An empty field is not marked as invalid, since the user may
 * not have reached it yet. An upload panel keeps the files that are waiting.
 */
export function showStored(field: FormField, value: unknown): void {
  const hasWaitingFiles = isUploadPanel(field) && field.uploadReady().length > 0;
  if (isEmpty(value) && field.showCleared && !hasWaitingFiles) field.showCleared();
  else field.setValue?.(value ?? '', false);
}

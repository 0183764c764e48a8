import { LOGGER } from '#core/log/logger';

type Library = typeof import('./datePicker');

let loading: Promise<Library | undefined> | undefined;

/** All fields share one load. A failed one is tried again. */
export function loadDatePicker(): Promise<Library | undefined> {
  loading ??= import('./datePicker').catch((error) => {
    loading = undefined;
    LOGGER.error('The date picker could not be loaded.', error);
    return undefined;
  });
  return loading;
}

import type { LogDiaryForm } from './diaryForm';
import { logSheetServices } from './logSheetConfig';

const choice = () => logSheetServices.diaryLogForm.fm?.listenerScope as LogDiaryForm | undefined;

/**
 * Loads the rows of the shown week anew, since a save changes totals and first values. Resolves when the
 * store has them and the table is being drawn.
 */
export const reloadRows = async (): Promise<void> => choice()?.reloadRows();

/** Loads the weeks too, since a submission changes their state. The chosen week stays chosen. */
export const reloadCycles = async (): Promise<void> => choice()?.reloadCycles();

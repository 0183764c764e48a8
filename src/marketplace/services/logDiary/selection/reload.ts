import type { Owner } from '#core/components/lifetime';

/** Is what the choice of a week offers to the table below it. */
export interface ShownWeek {
  reloadRows(): Promise<void>;
  reloadCycles(): Promise<void>;
}

let shown: ShownWeek | undefined;

/** The week counts as shown until its screen ends or shows another choice. */
export function setShownWeek(week: ShownWeek, screen: Owner): void {
  shown = week;
  screen.own(() => {
    if (shown === week) shown = undefined;
  });
}

/**
 * Loads the rows of the shown week anew, since a save changes totals and first values. Resolves when the
 * store has them and the table is being drawn.
 */
export const reloadRows = async (): Promise<void> => shown?.reloadRows();

/** Loads the weeks too, since a submission changes their state. The chosen week stays chosen. */
export const reloadCycles = async (): Promise<void> => shown?.reloadCycles();

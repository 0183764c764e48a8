import type { Owner } from '#core/components/lifetime';

/** What the form with the chosen week offers to the table below it. */
export interface ShownWeek {
  reloadRows(): Promise<void>;
  reloadCycles(): Promise<void>;
  tellFailure(drawn: Element): void;
  showChoice(): void;
}

let shown: ShownWeek | undefined;

/** Keeps the shown week until its screen ends or shows another one. */
export function setShownWeek(week: ShownWeek, screen: Owner): void {
  shown = week;
  screen.own(() => {
    if (shown === week) shown = undefined;
  });
}

/**
 * Reloads the rows of the shown week, since a save changes totals and drawn values. Resolves when the rows are in the
 * store, and the table is being drawn.
 */
export const reloadRows = async (): Promise<void> => shown?.reloadRows();

/** Also reloads the weeks, since a submission changes their state. The chosen week stays chosen. */
export const reloadCycles = async (): Promise<void> => shown?.reloadCycles();

/**
 * Says why a drawn table has no rows. Until the form for choosing a week has been drawn, nobody has asked for any, so
 * the table can't tell that there are none.
 */
export function explainNoRows(drawn: Element): void {
  if (shown) shown.tellFailure(drawn);
  else drawn.querySelector('.no-data-alert')?.remove();
}

/** Scrolls to where the user chooses another week, which may be far above the buttons. */
export const showChoice = (): void => shown?.showChoice();

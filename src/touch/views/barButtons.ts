/** Finds the buttons in the bar below a view. */
export const barButtons = '[data-role="footer"] button';

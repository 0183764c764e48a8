/** Finds the buttons in the bar below a view. */
export const barButtons = '.portal_pos_btn, .portal_neg_btn';

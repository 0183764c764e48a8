import { frameParts } from '#kit/widgets/frame/frameParts';

/** Finds the buttons in the bar below a view. */
export const barButtons = `${frameParts.footer} [system_btn_ind]`;

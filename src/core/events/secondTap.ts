/**
 * Returns whether a tap follows another one on the same spot at once, like the second tap of a
 * hasty user.
 */
export const isSecondTap = ({ detail = 0 }: { detail?: number }): boolean => detail > 1;

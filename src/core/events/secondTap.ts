/** Returns whether a tap follows another one at the same place at once, as the second tap of a hasty user does. */
export const isSecondTap = ({ detail = 0 }: { detail?: number }): boolean => detail > 1;

/** Returns an object with only the members that a test needs, typed as a whole one. */
export const standIn = <Whole>(part: unknown): Whole => part as Whole;

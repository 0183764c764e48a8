/** Lets an object with only the members that a test needs stand in for a whole one. */
export const standIn = <Whole>(part: unknown): Whole => part as Whole;

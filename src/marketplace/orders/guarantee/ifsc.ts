/** The code of a bank's branch has four letters, a zero, and six letters or digits. */
export const isIfsc = (value: unknown): boolean => /^[a-z]{4}0[a-z\d]{6}$/i.test(String(value));

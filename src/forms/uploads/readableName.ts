/** These letters turn around what follows them, and so hide the ending that tells what a file is. */
const turningLetters = /[\u202a-\u202e\u2066-\u2069]/g;

/** Returns the name of a file as it may be shown. Other users have chosen it. */
export const readableName = (name: unknown): string =>
  String(name ?? '').replace(turningLetters, '');

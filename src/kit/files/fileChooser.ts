/** Returns these extensions in the form that a file input takes. */
export const acceptedEndings = (formats: string): string =>
  formats === '*'
    ? ''
    : formats
        .split(',')
        .filter(Boolean)
        .map((ending) => `.${ending}`)
        .join();

/**
 * Returns the input that opens the system's file chooser, which offers files with these extensions.
 */
export function createChooser(formats = '', name = ''): HTMLInputElement {
  const input = document.createElement('input');
  const accept = acceptedEndings(formats);
  return Object.assign(input, { type: 'file', multiple: true, hidden: true, accept, name });
}

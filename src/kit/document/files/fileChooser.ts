/**
 * Returns the input that opens the system's file chooser, which offers files with these extensions.
 */
export function createChooser(formats = '', name = ''): HTMLInputElement {
  const endings = formats.split(',').filter(Boolean);
  const accept = formats === '*' ? '' : endings.map((ending) => `.${ending}`).join();
  const input = document.createElement('input');
  return Object.assign(input, { type: 'file', multiple: true, hidden: true, accept, name });
}

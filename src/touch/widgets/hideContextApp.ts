import { elementWithId } from '#kit/document/markup/controls';
/** The button for the services of a record goes together with the widgets that show the record. */
export function hideContextApp(): void {
  const launcher = elementWithId('context-app-img');
  if (launcher) launcher.style.display = 'none';
}

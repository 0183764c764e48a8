/** The button that opens the services of a record goes with the widgets in which the record stood. */
export function hideContextApp(): void {
  const launcher = document.getElementById('context-app-img');
  if (launcher) launcher.style.display = 'none';
}

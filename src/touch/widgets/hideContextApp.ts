/** The button for the services of a record goes together with the widgets that show the record. */
export function hideContextApp(): void {
  const launcher = document.getElementById('context-app-img');
  if (launcher) launcher.style.display = 'none';
}

/**
 * Says why the session has ended, if the address has the id of a text for that. It says so once:
 * the address changes, so a reload shows the usual page.
 */
export function showEnding(): void {
  const text = document.getElementById(location.hash.slice(1));
  if (!text) return;
  text.hidden = false;
  history.replaceState(null, '', location.pathname + location.search);
}

/**
 * Another firm's page may cover itself at jQuery's event "ajaxStart" until "ajaxStop". The app announces its requests by an
 * event of the first name, but never the second, and has a mask of its own. So it ends that firm's wait at once, after all
 * listeners have heard of its start.
 */
document.addEventListener('ajaxStart', () => {
  queueMicrotask(() => document.dispatchEvent(new CustomEvent('ajaxStop')));
});

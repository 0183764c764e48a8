const { submit } = HTMLFormElement.prototype;

/**
 * An export posts a form to a new window, often when its test has already ended. Vite would answer it with the
 * test runner's page, and that page and the one under test would answer each other without end.
 */
HTMLFormElement.prototype.submit = function submitHere() {
  if (this.target !== '_blank') submit.call(this);
};

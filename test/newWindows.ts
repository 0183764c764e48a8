const { submit } = HTMLFormElement.prototype;

/**
 * An export submits a form to a new window, often after its test has ended. Vite would answer with the test runner's
 * page, and that page and the tested one would answer each other without end.
 */
HTMLFormElement.prototype.submit = function submitHere() {
  if (this.target !== '_blank') submit.call(this);
};

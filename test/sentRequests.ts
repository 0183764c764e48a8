const open = new Set<XMLHttpRequest>();
const { send } = XMLHttpRequest.prototype;

XMLHttpRequest.prototype.send = function sendNoted(body) {
  open.add(this);
  this.addEventListener('loadend', () => open.delete(this));
  send.call(this, body);
};

/** An answer that comes when its test has ended would open its message over a later one. */
export async function endRequests(): Promise<void> {
  for (const request of open) request.abort();
  // Whoever has asked may tell of the failure a moment later.
  await new Promise((resolve) => setTimeout(resolve));
}

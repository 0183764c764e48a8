const open = new Set<XMLHttpRequest>();
const { send } = XMLHttpRequest.prototype;

XMLHttpRequest.prototype.send = function sendNoted(body) {
  open.add(this);
  this.addEventListener('loadend', () => open.delete(this));
  send.call(this, body);
};

/** If an answer arrived after the end of its test, its message would open over a later one. */
export async function endRequests(): Promise<void> {
  for (const request of open) request.abort();
  // The callers may report the failure a moment later.
  await new Promise((resolve) => setTimeout(resolve));
}

/** Tells the address of a page from the id of a handler. Only pages of the web may stand within ours. */
export function isPageAddress(text: string): boolean {
  const link = document.createElement('a');
  link.href = text;
  return /\/|\.(html?|jsp)\b/i.test(text) && /^https?:$/.test(link.protocol);
}

export function embedPage(place: HTMLElement, address: string): void {
  const frame = document.createElement('iframe');
  frame.className = 'vq-embedded-page';
  frame.src = address;
  place.append(frame);
}

const loadingParts = 'audio, video, source, input[type="image" i]';

/** The browser reads an address in a style also where another property names it through a variable. */
const hasAddress = (property: string, value: string): boolean =>
  property.startsWith('--') || /(url|src|image|image-set)\(/i.test(value);

function dropAddresses({ style }: HTMLElement): void {
  for (const property of [...style]) {
    if (hasAddress(property, style.getPropertyValue(property))) style.removeProperty(property);
  }
}

/**
 * Other sites must not learn when a user reads a message. So only its pictures load, without the address of the
 * app.
 */
export function dropLoadingParts(nodes: DocumentFragment): void {
  for (const part of nodes.querySelectorAll(loadingParts)) part.remove();
  for (const picture of nodes.querySelectorAll('img')) picture.referrerPolicy = 'no-referrer';
  for (const element of nodes.querySelectorAll('[background]')) {
    element.removeAttribute('background');
  }
  for (const element of nodes.querySelectorAll<HTMLElement>('[style]')) dropAddresses(element);
}

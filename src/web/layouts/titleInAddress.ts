import { vq } from '#core/root';

/** Code that shows the title of the page reads it from the address, and needs a text there. */
export function keepTitleInAddress(): void {
  const address = vq.HashManager?.getHashData();
  if (address) address.P_TITLE ||= ' ';
}

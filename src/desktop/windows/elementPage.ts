import { vq } from '#core/root';

const features =
  'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=no,resizable=no,border=thin';

interface ElementPage {
  /** Names the server's page. */
  page: string;
  /** The page copies this element out of ours. */
  elementId: string;
  windowName: string;
  bounds: string;
}

/** Opens a page that prints or explains an element, in a small browser window. */
export function openElementPage({ page, elementId, windowName, bounds }: ElementPage): void {
  const address = `/quorvelweb/quorvel/jsps/${page}?elementIdForConfirmationMsg=${elementId}`;
  vq.openNewWindow?.(address, windowName, `${features},${bounds}`);
}

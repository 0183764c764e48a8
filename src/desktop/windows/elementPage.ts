import { vq } from '#core/root';

const features =
  'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=no,resizable=no,border=thin';

interface ElementPage {
  /** The name of the server's page. */
  page: string;
  /** The id of the element that the page copies from ours. */
  elementId: string;
  windowName: string;
  bounds: string;
}

/** Opens a page of the server in a small browser window. It prints or explains an element. */
export function openElementPage({ page, elementId, windowName, bounds }: ElementPage): void {
  const address = `/quorvelweb/quorvel/jsps/${page}?elementIdForConfirmationMsg=${elementId}`;
  vq.openNewWindow?.(address, windowName, `${features},${bounds}`);
}

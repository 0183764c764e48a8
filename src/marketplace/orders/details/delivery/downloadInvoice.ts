import { askAction } from '../../requests/requests';
import { tellOutcome } from './outcome';

/** Makes the server send the document to the user. The app itself only gets a message. */
export async function downloadInvoice(shipment_number: string): Promise<void> {
  const result = await askAction('DOWNLOAD_INVOICE', { shipment_number });
  if (result) tellOutcome(result);
}

Object.assign(globalThis, { downloadInvoice });

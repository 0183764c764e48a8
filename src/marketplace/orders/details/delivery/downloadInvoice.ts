import { askAction } from '../../requests/requests';
import { tellOutcome } from './outcome';

/** The server sends the document by itself. The app gets a message only. */
export async function downloadInvoice(shipment_number: string): Promise<void> {
  const result = await askAction('DOWNLOAD_INVOICE', { shipment_number });
  if (result) tellOutcome(result);
}

Object.assign(globalThis, { downloadInvoice });

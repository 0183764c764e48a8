import type { Feature } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { forSignedOn } from '../../core/sessions/signedOn';
import type { Answer } from '../../core/transport/answer';
import { firstPageLink, page, signOnFirst } from '../../core/transport/page';
import { pdfPage } from '../../core/transport/pdf';
import type { SampleRequest } from '../../core/transport/request';
import { papers } from './papers';

/** A document of another party is refused like an unknown one, so nobody can find out which numbers exist. */
function sendDocument({ fields }: SampleRequest, context: Context): Answer {
  const [field, kind] = Object.entries(papers).find(([name]) => fields[name]) ?? [];
  const number = (field && fields[field]) ?? '';
  const lines = kind?.lines(number, context);
  if (!kind || !lines) return page('You have no such document', firstPageLink, 404);
  return { type: 'application/pdf', body: pdfPage(`${kind.title} ${number}`, lines) };
}

/** Serves contracts, receipts, guarantees and shipment notes to the parties of an order. */
export const orderDocuments: Feature = {
  routes: { '/fulfilment/fds': forSignedOn(sendDocument, signOnFirst) },
};

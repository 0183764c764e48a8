/*
 * Answers with a PDF that shows the first non-empty number among the request's fields, or just the
 * word "Document" if there is none.
 */
import type { Answer } from '../../core/transport/answer';
import { pdfPage } from '../../core/transport/pdf';
import type { SampleRequest } from '../../core/transport/request';

/**
 * The order decides: a request with both contractId and shipmentNumber shows contractId.
 */
const numberFields = [
  'contractId',
  'contract_number',
  'contractNumber',
  'shipmentNumber',
  'sequenceNumber',
];

/** Stands in for the contract document service. */
export function contractDocument({ fields }: SampleRequest): Answer {
  const name = numberFields.find((field) => fields[field]) ?? '';
  return { type: 'application/pdf', body: pdfPage(`Document ${fields[name] ?? ''}`) };
}

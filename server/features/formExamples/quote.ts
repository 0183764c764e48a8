import { buttonRow, choice, item, mandatory, rows, table } from '../../builders/forms';
import type { Action } from '../../core/feature';
import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import { attachmentsOf } from '../attachments/attachments';
import {
  exampleForm,
  extensible,
  fieldSet,
  inRupees,
  twoColumns,
  wide,
  withHelp,
} from './exampleForm';
import { type Fault, isAboveZero, keep, keptOf, textOf, type Values } from './keeping';

const lineRow = exampleForm('QUOTE_LINE', [
  mandatory('ITEM', 'TEXT', { maxLength: '60' }),
  mandatory('UNIT_PRICE', 'AMOUNT', inRupees),
  item('QUANTITY', 'TEXT', { vType: 'NUMBER' }),
  item('REMARK', 'TEXTAREA', { maxLength: '200' }),
]);

const deliveryRow = exampleForm(
  'QUOTE_DELIVERY',
  [
    mandatory('PLACE', 'TEXT', { maxLength: '60' }),
    choice('TRANSPORT', 'RADIO_GROUP', { ROAD: 'By road', RAIL: 'By rail' }),
    item('REMOVE_DELIVERY', 'BUTTON'),
  ],
  // The field set around the rows has their title.
  { totalColumns: '3', formTitle: '' },
);

export const quoteForm = exampleForm(
  'QUOTE_FORM',
  [
    mandatory('BUYER', 'TEXT', { maxLength: '60' }),
    item('OFFERED_ON', 'DATE'),
    fieldSet(
      'LINES_SET',
      [table(lineRow, 1, { dsKeyColumnId: 'ITEM,UNIT_PRICE', ...twoColumns, ...extensible })],
      wide,
    ),
    fieldSet('DELIVERIES_SET', [rows(deliveryRow), item('ADD_DELIVERY', 'BUTTON')], wide),
    mandatory('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'pdf,jpg', ...withHelp, ...wide }),
    buttonRow('FORM_BUTTONS', ['PREVIEW', 'SEND_QUOTE'], 'SEND_QUOTE'),
  ],
  twoColumns,
);

export const quoteForms = [quoteForm, lineRow, deliveryRow];

const english = { buyer: 'City Library, Nashik', items: ['Pencil', 'Desk lamp'], place: 'Nashik' };
const urdu = { buyer: 'مرکزی لائبریری', items: ['پنسل', 'میز کا لیمپ'], place: 'لکھنؤ' };

/** Returns the quote that users see before they have sent one. */
function draftOf({ settings }: Context): Values {
  const { buyer, items, place } = settings.setLangDirectionRTL ? urdu : english;
  return {
    BUYER: buyer,
    QUOTE_LINE: [
      { ITEM: items[0], UNIT_PRICE: '12.34', QUANTITY: '500', REMARK: '' },
      { ITEM: items[1], UNIT_PRICE: '1249.5', QUANTITY: '40', REMARK: '' },
    ],
    QUOTE_DELIVERY: { PLACE: [place, 'Pune'], TRANSPORT: ['ROAD', 'RAIL'] },
  };
}

/**
 * Returns the user's last quote to begin the next one with, but dated today, and without its signed papers, which would reach another
 * buyer. The desktop shows no table of items, so a quote that is sent from there must have none that the user can't see.
 */
export const storedQuote: Action = (_, context) => {
  const stored = keptOf(quoteForm.id, context).at(-1) ?? draftOf(context);
  const { QUOTE_LINE, PAPERS: _papers, ...shown } = stored;
  const isDesktop = context.user.binding === 'desktop';
  const values = { ...shown, OFFERED_ON: displayTime(context.now()).slice(0, 10) };
  return { ...header, VALUES: isDesktop ? values : { ...values, QUOTE_LINE } };
};

const recordsIn = (list: unknown): Values[] => (Array.isArray(list) ? list.map(Object) : []);

function faultOf(values: Values, context: Context): Fault | undefined {
  if (!textOf(values.BUYER)) return ['The quote needs a buyer.', 'BUYER'];
  const lines = recordsIn(values.QUOTE_LINE);
  // The desktop shows no table, so a quote that was started there may have no items.
  if (values.QUOTE_LINE && lines.length === 0) return ['The quote needs at least one item.'];
  const index = lines.findIndex(({ UNIT_PRICE }) => !isAboveZero(UNIT_PRICE));
  if (index >= 0) return [`The price of item ${index + 1} must be above zero.`];
  const isStored = ({ enryptedFileName }: Values) =>
    attachmentsOf(context).has(textOf(enryptedFileName));
  const papers = recordsIn(values.PAPERS);
  if (papers.length === 0 || !papers.every(isStored)) return ['Upload the signed quote.', 'PAPERS'];
}

export const sendQuote = keep(quoteForm.id, { faultOf, confirmation: 'Your quote is sent.' });

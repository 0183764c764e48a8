/*
 * Builds the tiles with the latest bids and auctions, and the calendar entries for their
 * deadlines, from the same two lists of subjects. A document's number and deadline both follow
 * from its position in its list, so tiles and calendar agree without shared records. Reordering a
 * list or inserting a subject thus changes the numbers and deadlines of those after it.
 */
import { form, item, mainAction } from '../../builders/forms';
import { templateTile } from '../../builders/screenTemplates';
import { formWidget } from '../../builders/widgets';
import { dayFrom, dayFromNow } from './days';

/**
 * Index 0 gives 4101, so the third auction is RA-4103. Bids and auctions reuse the same numbers,
 * and only the prefix tells them apart.
 */
const tenderNumber = (kind: string, index: number) => `${kind}-${4101 + index}`;

/** The deadlines of documents start with the day after tomorrow. */
const daysLeft = (index: number) => 2 + 3 * index;

/** Builds a tile with a list of documents. */
export const documentTile = (id: string, template: string, kind: string, subjects: string[]) =>
  templateTile(id, template, {
    // The template gets a single record that holds the whole list. As this is a function, the
    // closing dates are worked out for each request.
    records: (_, context) => [
      {
        totalDocumentCount: subjects.length,
        redirectURL: kind,
        documentList: subjects.map((docDescription, index) => ({
          id: index + 1,
          tenderNo: tenderNumber(kind, index),
          closingDate: dayFromNow(daysLeft(index), context),
          docDescription,
          redirectUrl: tenderNumber(kind, index),
        })),
      },
    ],
  });

export const bidsForm = form('BID_2_5', [item('MORE_BIDS', 'BUTTON', mainAction)], {
  formTitle: '',
});

/**
 * These five close in 2, 5, 8, 11 and 14 days.
 */
const bids = [
  '120 office chairs',
  '40 laser printers',
  '600 LED lamps',
  '25 water purifiers',
  'Cleaning for a year',
];
/**
 * The deadlines count from the start of each list, so these close on the same days as the first
 * three bids.
 */
const auctions = ['80 desktop computers', '300 ceiling fans', '2,000 blankets'];

/** Returns what closes on which day, for the calendar. */
export const tenderDays = (now: Date) =>
  Object.entries({ BID: bids, RA: auctions }).flatMap(([kind, subjects]) =>
    subjects.map((subject, index) => ({
      DATE: dayFrom(now, daysLeft(index)),
      TEXT: `${tenderNumber(kind, index)} closes: ${subject}`,
    })),
  );

export const tenderTiles = [
  documentTile('LATEST_BIDS_APP', 'latest_bids', 'BID', bids),
  documentTile('LATEST_AUCTIONS_APP', 'latest_auctions', 'RA', auctions),
  formWidget('BIDS_FORM_APP', bidsForm),
];

import { form, item, mainAction } from '../../builders/forms';
import { templateTile } from '../../builders/screenTemplates';
import { formWidget } from '../../builders/widgets';
import { dayFromNow } from './days';

/** Builds a tile with a list of documents. Their deadlines start with the day after tomorrow. */
export const documentTile = (id: string, template: string, kind: string, subjects: string[]) =>
  templateTile(id, template, {
    records: (_, context) => [
      {
        totalDocumentCount: subjects.length,
        redirectURL: kind,
        documentList: subjects.map((docDescription, index) => ({
          id: index + 1,
          tenderNo: `${kind}-${4101 + index}`,
          closingDate: dayFromNow(2 + 3 * index, context),
          docDescription,
          redirectUrl: `${kind}-${4101 + index}`,
        })),
      },
    ],
  });

export const bidsForm = form('BID_2_5', [item('MORE_BIDS', 'BUTTON', mainAction)], {
  formTitle: '',
});

export const tenderTiles = [
  documentTile('LATEST_BIDS_APP', 'latest_bids', 'BID', [
    '120 office chairs',
    '40 laser printers',
    '600 LED lamps',
    '25 water purifiers',
    'Cleaning for a year',
  ]),
  documentTile('LATEST_AUCTIONS_APP', 'latest_auctions', 'RA', [
    '80 desktop computers',
    '300 ceiling fans',
    '2,000 blankets',
  ]),
  formWidget('BIDS_FORM_APP', bidsForm),
];

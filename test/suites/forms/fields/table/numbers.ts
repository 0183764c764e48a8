import type { FieldKind } from '../kind';

/** A value that is no number or date shows as it stands. */
const hostile = (text: string) => ({ stored: text, shown: text });

export const numbers: FieldKind[] = [
  {
    itemType: 'AMOUNT',
    properties: { linkedCurrComp: 'INR', appendCurrMode: 'SUF_CODE' },
    samples: [
      { stored: '1234.5', shown: '1,234.50 INR', entered: '1234.5' },
      { stored: '20', shown: '20.00 INR', entered: '20' },
    ],
    hostile,
  },
  {
    itemType: 'RATE_FIELD',
    samples: [
      { stored: '4.121', shown: '4.12', entered: '4.121' },
      { stored: '-7', shown: '-7.00', entered: '-7' },
    ],
    hostile,
  },
  {
    itemType: 'DATE',
    samples: [
      { stored: '05/03/2026', shown: '05/03/2026' },
      { stored: '01/12/2025', shown: '01/12/2025', entered: '1/12/2025' },
    ],
    hostile,
  },
];

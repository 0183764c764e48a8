/*
 * Lists the kinds whose stored text is a number or a date and is formatted for display. The shown
 * text may thus differ from the stored one, and `entered` is given where the user types something
 * other than what is shown.
 */
import type { FieldKind } from '../kind';

/** A text that is no number or date is shown as it is. */
const hostile = (text: string) => ({ stored: text, shown: text });

/**
 * Formatting must not change the model: 4.121 is shown as 4.12 but stays stored in full. A typed
 * date is completed instead, so 1/12/2025 is stored as 01/12/2025.
 */
export const numbers: FieldKind[] = [
  {
    itemType: 'AMOUNT',
    otherForms: ['zeros', 'number'],
    properties: { linkedCurrComp: 'INR', appendCurrMode: 'SUF_CODE' },
    samples: [
      { stored: '1234.5', shown: '1,234.50 INR', entered: '1234.5' },
      { stored: '20', shown: '20.00 INR', entered: '20' },
    ],
    hostile,
  },
  {
    itemType: 'RATE_FIELD',
    otherForms: ['zeros', 'number'],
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
  {
    itemType: 'SPINNER',
    otherForms: ['zeros', 'number'],
    properties: { minValue: '1', maxValue: '5000' },
    samples: [
      { stored: '1500', shown: '1,500', entered: '1500' },
      { stored: '12', shown: '12' },
    ],
    hostile,
  },
  {
    itemType: 'SLIDER_FIELD',
    otherForms: ['zeros', 'number'],
    properties: { minValue: '10', maxValue: '30' },
    samples: [
      { stored: '15', shown: '15' },
      { stored: '25', shown: '25' },
    ],
    // A slider has no place for a text that is not a number, so it is expected to show nothing.
    hostile: (text) => ({ stored: text, shown: '' }),
  },
];

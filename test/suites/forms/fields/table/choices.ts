/*
 * Lists the kinds whose value is mostly a choice: from options, from a lookup, or between on and
 * off. Small functions build the rows that several item types share, and a spread with later
 * properties adapts them. Such a property replaces the shared one as a whole and is not merged
 * with it.
 */
import type { FieldKind } from '../kind';

/**
 * Keys and labels belong together by position: the model holds PN, and the user sees Pune.
 */
const cities = { rawKeys: ['PN', 'AG', 'KO'], rawValues: ['Pune', 'Agra', 'Kochi'] };

/** Returns a single option, whose key and label are this text. */
const offering = (text: string) => ({ rawKeys: [text], rawValues: [text] });

const oneKeyOf = (itemType: string): FieldKind => ({
  itemType,
  properties: cities,
  otherForms: ['references', 'blanks'],
  samples: [
    { stored: 'PN', shown: 'Pune' },
    { stored: 'KO', shown: 'Kochi' },
  ],
  // The text is both key and label of the single option, so the stored value finds its option and
  // the text is shown.
  hostile: (text) => ({ properties: offering(text), stored: text, shown: text }),
});

/**
 * The model holds a list of keys, and the labels are shown joined by a comma. The second sample
 * adds one key to the first, so going from one to the other is a single change.
 */
const severalKeysOf = (itemType: string): FieldKind => ({
  itemType,
  properties: cities,
  otherForms: ['references', 'blanks'],
  samples: [
    { stored: ['PN'], shown: 'Pune' },
    { stored: ['PN', 'KO'], shown: 'Pune, Kochi' },
  ],
  hostile: (text) => ({ properties: offering(text), stored: [text], shown: text }),
});

/**
 * It has no options here, so the stored key itself is what the user sees.
 */
const lookup: FieldKind = {
  itemType: 'LOOKUP',
  samples: [
    { stored: 'P-17', shown: 'P-17' },
    { stored: 'P-23', shown: 'P-23' },
  ],
  hostile: (text) => ({ stored: text, shown: text }),
};

/**
 * An empty text stands for the unticked CHECKBOX, while TOGGLE stores booleans and shows `off`
 * even without a value. COLOR_FIELD must complete what is typed: 1a7f4b is stored as #1A7F4B.
 */
export const choices: FieldKind[] = [
  { ...oneKeyOf('COMBO'), tellsChoice: true },
  { ...oneKeyOf('ICONCOMBO'), tellsChoice: true },
  oneKeyOf('RADIO_GROUP'),
  severalKeysOf('CHECKBOX_GROUP'),
  lookup,
  { ...lookup, itemType: 'INDPNDNT_LKUP', lacks: ['input'] },
  {
    itemType: 'AUTO_SUGGEST',
    otherForms: ['references'],
    properties: cities,
    samples: [
      { stored: 'Pune', shown: 'Pune' },
      { stored: 'Kochi', shown: 'Kochi' },
    ],
    // Unlike the combos, this type stores the label itself and not the key.
    hostile: (text) => ({ properties: offering(text), stored: text, shown: text }),
  },
  // Two bindings store texts.
  { ...severalKeysOf('ITEMSELECTOR'), otherForms: ['references'] },
  {
    ...severalKeysOf('MUL_SEL_COMBO'),
    tellsChoice: true,
    // The keys are stored in alphabetical order.
    samples: [
      { stored: ['PN'], shown: 'Pune' },
      { stored: ['KO', 'PN'], shown: 'Kochi, Pune' },
    ],
  },
  {
    itemType: 'CHECKBOX',
    otherForms: ['references'],
    properties: { rawKeys: ['OK'], rawValues: ['Agreed'] },
    samples: [
      { stored: 'OK', shown: 'Agreed' },
      { stored: '', shown: '' },
    ],
    hostile: (text) => ({
      properties: { ...offering(text), toolTipMsg: text },
      stored: text,
      shown: text,
    }),
  },
  {
    itemType: 'TOGGLE',
    properties: { readOnlyInd: 'N' },
    samples: [
      { stored: true, shown: 'on' },
      { stored: false, shown: 'off' },
    ],
    blank: 'off',
  },
  {
    itemType: 'COLOR_FIELD',
    samples: [
      { stored: '#14508C', shown: '#14508C' },
      { stored: '#1A7F4B', shown: '#1A7F4B', entered: '1a7f4b' },
    ],
    hostile: (text) => ({ stored: text, shown: text }),
  },
];

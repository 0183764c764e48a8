import type { FieldKind } from '../kind';

const cities = { rawKeys: ['PN', 'AG', 'KO'], rawValues: ['Pune', 'Agra', 'Kochi'] };

/** The text is both the key and the label of the only option. */
const offering = (text: string) => ({ rawKeys: [text], rawValues: [text] });

export const oneKeyOf = (itemType: string): FieldKind => ({
  itemType,
  properties: cities,
  samples: [
    { stored: 'PN', shown: 'Pune' },
    { stored: 'KO', shown: 'Kochi' },
  ],
  hostile: (text) => ({ properties: offering(text), stored: text, shown: text }),
});

export const severalKeysOf = (itemType: string): FieldKind => ({
  itemType,
  properties: cities,
  samples: [
    { stored: ['PN'], shown: 'Pune' },
    { stored: ['PN', 'KO'], shown: 'Pune, Kochi' },
  ],
  hostile: (text) => ({ properties: offering(text), stored: [text], shown: text }),
});

const lookup: FieldKind = {
  itemType: 'LOOKUP',
  samples: [
    { stored: 'P-17', shown: 'P-17' },
    { stored: 'P-23', shown: 'P-23' },
  ],
  hostile: (text) => ({ stored: text, shown: text }),
};

export const choices: FieldKind[] = [
  oneKeyOf('COMBO'),
  oneKeyOf('RADIO_GROUP'),
  severalKeysOf('CHECKBOX_GROUP'),
  lookup,
  { ...lookup, itemType: 'INDPNDNT_LKUP', lacks: ['input'] },
];

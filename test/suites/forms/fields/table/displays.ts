/*
 * Lists the kinds that users look at but do not fill in. Some show the value of the model, the
 * others draw something that does not depend on it. What they lack decides which tests are
 * declared for them.
 */
import type { Feature, FieldKind } from '../kind';
import { label } from '../stage';

const onlyShown: Feature[] = ['input', 'label', 'message'];

const cities: FieldKind['samples'] = [
  { stored: 'Pune', shown: 'Pune' },
  { stored: 'Agra', shown: 'Agra' },
];

/** Such an item shows its label until it has a value. */
const captioned = (itemType: string): FieldKind => ({
  itemType,
  otherForms: ['references'],
  samples: cities,
  blank: label,
  lacks: onlyShown,
  // Here the text must appear literally, as characters and not as markup.
  hostile: (text) => ({ stored: text, shown: text }),
});

/** A picture only shows for sure if it can be loaded. */
const dot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNkYAAAAAYAAjCB0C8AAAAASUVORK5CYII=';

/**
 * The samples are needed by the type and still go into the model, but no test waits for their
 * text, because the kind lacks `value`. `rest` comes last, so it can override the defaults.
 */
const valueless = (itemType: string, rest?: Partial<FieldKind>): FieldKind => ({
  itemType,
  samples: cities,
  lacks: ['value', ...onlyShown],
  ...rest,
});

export const displays: FieldKind[] = [
  ...['LABEL', 'TITLE', 'HYPERLINK', 'DISPLAYFIELD'].map(captioned),
  {
    itemType: 'INFOPANEL',
    samples: [
      { stored: '<b>Pune</b>', shown: 'Pune' },
      { stored: 'Agra', shown: 'Agra' },
    ],
    lacks: onlyShown,
    // This type renders markup, so there is no literal text to expect, and `shown` is left out.
    hostile: (text) => ({ stored: text }),
  },
  valueless('BUTTON'),
  valueless('MAND_TEXT'),
  valueless('COND_MAND_TEXT'),
  valueless('LOGO', {
    properties: { defaultPath: dot, rawValues: [dot] },
    hostile: (text) => ({ properties: { defaultPath: text, rawValues: [text] }, stored: text }),
  }),
  valueless('IMAGEPANEL', {
    properties: {
      rawKeys: ['FRONT', 'SIDE', 'SIDE'],
      rawValues: ['front.png', 'left.png', 'right.png'],
    },
    // These properties replace the pictures above, so the text is the only key and the only file
    // name.
    hostile: (text) => ({ properties: { rawKeys: [text], rawValues: [text] }, stored: '' }),
  }),
];

import type { FieldKind } from '../kind';

export const texts: FieldKind[] = [
  {
    itemType: 'TEXT',
    samples: [
      { stored: 'Pune', shown: 'Pune' },
      { stored: 'Agra', shown: 'Agra' },
    ],
    hostile: (text) => ({ stored: text, shown: text }),
  },
];

/*
 * Lists the kinds that store a text as it was typed. Three rows share the item type TEXT and
 * differ in their properties, so `variant` tells them apart in the names of the tests.
 */
import type { FieldKind } from '../kind';

/**
 * Both passwords look the same in view mode, although one has six characters and the other four,
 * so their length is not given away.
 */
export const texts: FieldKind[] = [
  {
    itemType: 'TEXT',
    otherForms: ['references'],
    samples: [
      { stored: 'Pune', shown: 'Pune' },
      { stored: 'Agra', shown: 'Agra' },
    ],
    hostile: (text) => ({ stored: text, shown: text }),
  },
  {
    itemType: 'TEXT',
    variant: 'with digits',
    properties: { vType: 'NUMERIC', maxLength: '4' },
    otherForms: ['zeros', 'number'],
    samples: [
      { stored: '1250', shown: '1250' },
      { stored: '7', shown: '7' },
    ],
  },
  {
    itemType: 'TEXT',
    variant: 'with an address',
    properties: { vType: 'EMAIL' },
    otherForms: ['references'],
    samples: [
      { stored: 'asha@example.com', shown: 'asha@example.com' },
      { stored: 'ravi@example.com', shown: 'ravi@example.com' },
    ],
  },
  {
    itemType: 'TEXTAREA',
    otherForms: ['references'],
    samples: [
      { stored: 'Gate 2\nPune', shown: 'Gate 2\nPune' },
      { stored: 'Gate 5\nAgra', shown: 'Gate 5\nAgra' },
    ],
    hostile: (text) => ({ stored: text, shown: text }),
  },
  {
    itemType: 'PASSWORD',
    otherForms: ['references'],
    samples: [
      { stored: 's3cret', shown: 's3cret', viewed: '••••••••' },
      { stored: 'op3n', shown: 'op3n', viewed: '••••••••' },
    ],
    // The text is not expected in readable form, so the test checks just that no markup of it
    // comes alive.
    hostile: (text) => ({ stored: text }),
  },
  {
    itemType: 'HTMLEDITOR',
    samples: [
      { stored: 'Teak', shown: 'Teak' },
      { stored: 'Oak', shown: 'Oak' },
    ],
    lacks: ['message'],
    hostile: (text) => ({ stored: text }),
  },
  {
    itemType: 'HIDDEN',
    samples: [
      { stored: 'A-1', shown: 'A-1' },
      { stored: 'B-2', shown: 'B-2' },
    ],
    lacks: ['input', 'label', 'message', 'sight'],
    // Nobody sees this item, but its value still goes through the model, and label and messages do
    // not apply.
    hostile: (text) => ({ stored: text }),
  },
];

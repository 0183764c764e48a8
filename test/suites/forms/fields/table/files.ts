/*
 * Describes the upload panel, whose value is a list of file records and whose shown text is the
 * joined file names.
 */
import type { FieldKind } from '../kind';

/**
 * Positions number the records: a.pdf gets AT-0 and b.jpg gets AT-1.
 */
const recordsOf = (...names: string[]) =>
  names.map((filename, index) => ({ state: 'done', filename, enryptedFileName: `AT-${index}` }));

export const files: FieldKind[] = [
  {
    itemType: 'UPLOADPANEL',
    properties: { uploadFileFormats: 'pdf,jpg' },
    samples: [
      { stored: recordsOf('a.pdf', 'b.jpg'), shown: 'a.pdf, b.jpg' },
      { stored: recordsOf('c.pdf'), shown: 'c.pdf' },
    ],
    // A chosen file is only in the model after its upload.
    lacks: ['input', 'restart'],
    hostile: (text) => ({ stored: recordsOf(text), shown: text }),
  },
];
